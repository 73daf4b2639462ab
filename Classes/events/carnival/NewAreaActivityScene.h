/// The carnival's scene.
#pragma once

#include "events/carnival/NewAreaActivityLayer.h"
#include "ui/kit/ScreenScene.h"

// Builds no view itself: `init` hands the base a function that makes the carnival's layer, and
// returns the base's result.
class NewAreaActivityScene : public ScreenScene {
public:
    static NewAreaActivityScene* create() { return engine::create<NewAreaActivityScene>(); }

    bool init() override {
        return initWith([] { return NewAreaActivityLayer::create(); }, "main_1", "");
    }
};
