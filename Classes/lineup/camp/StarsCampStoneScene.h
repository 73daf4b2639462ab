/// The scene of a hero's star stones; always pushed.
#pragma once

#include "lineup/camp/StarsCampStoneLayer.h"
#include "ui/kit/ScreenScene.h"

class StarsCampStoneScene : public ScreenScene {
public:
    static StarsCampStoneScene* create() { return engine::create<StarsCampStoneScene>(); }
    bool init() override {
        return initWith([] { return StarsCampStoneLayer::create(); }, "main_1");
    }
};
