/// Shows what a score box of the event holds, and the score that opens it.
#pragma once

#include "ui/kit/PopupLayer.h"

class LimitShowBoxLayer : public PopupLayer {
public:
    /// Null when there is no such box.
    static LimitShowBoxLayer* create(int boxIndex) { return engine::create<LimitShowBoxLayer>(boxIndex); }
    bool init(int boxIndex);

private:
    using PopupLayer::init;
};
