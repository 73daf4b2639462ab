/// The scene of the refinery.
#pragma once

#include "guide/GuideManager.h"
#include "item/refinery/RefineryLayer.h"
#include "ui/kit/ScreenScene.h"

class RefineryScene : public ScreenScene {
public:
    static RefineryScene* create(bool isPush) { return engine::create<RefineryScene>(isPush); }
    // The callback holds its own copy of isPush, so the layer gets the right value whenever
    // initWith builds it.
    bool init(bool isPush) {
        return initWith([isPush] { return RefineryLayer::create(isPush); }, "main_2");
    }
    void onEnter() override { GuideManager::getInstance()->startGuide(kGuide); }

private:
    using ScreenScene::init;

    static constexpr int kGuide = 10025;
};
