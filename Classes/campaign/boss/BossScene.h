/// The scene of the world boss.
#pragma once

#include "campaign/boss/BossLayer.h"
#include "ui/kit/ScreenScene.h"

class BossScene : public ScreenScene {
public:
    static BossScene* create() { return engine::create<BossScene>(); }
    bool init() override {
        // Passes a factory, not a finished layer: a BossLayer is made only when initWith calls it.
        return initWith([] { return BossLayer::create(); }, "main_1", "");
    }
};
