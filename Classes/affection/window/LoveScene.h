/// The affection window's scene.
#pragma once

#include "affection/window/LoveLayer.h"
#include "ui/kit/ScreenScene.h"

class LoveScene : public ScreenScene {
public:
    static LoveScene* create(bool pushed) { return engine::create<LoveScene>(pushed); }
    bool init(bool pushed) {
        return initWith([pushed] { return LoveLayer::create(pushed); }, "main_3");
    }

private:
    using ScreenScene::init;
};
