/// The scene of the talent screen; always pushed.
#pragma once

#include "ui/kit/ScreenScene.h"

class TalentScene : public ScreenScene {
public:
    static TalentScene* create() { return engine::create<TalentScene>(); }
    bool init() override;
};
