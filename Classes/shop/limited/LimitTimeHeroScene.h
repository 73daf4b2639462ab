/// The scene of the limited-time hero event.
#pragma once

#include "shop/limited/LimitTimeHeroLayer.h"
#include "ui/kit/ScreenScene.h"

class LimitTimeHeroScene : public ScreenScene {
public:
    static LimitTimeHeroScene* create() { return engine::create<LimitTimeHeroScene>(); }
    bool init() override {
        return initWith([] { return LimitTimeHeroLayer::create(); }, "main_1", "");
    }
};
