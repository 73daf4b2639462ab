/// The popup of what the player has drawn: a row for each set of boxes.
#pragma once

#include "ui/kit/PopupLayer.h"

class MyGroupActivityHistory : public PopupLayer {
public:
    static MyGroupActivityHistory* create() { return engine::create<MyGroupActivityHistory>(); }
    bool init() override;
};
