/// The affection window's scene. It keeps the controller, also while a treasure map is pushed over it.
#pragma once

#include "affection/LoveController.h"
#include "affection/window/LoveLayer.h"
#include "ui/kit/ScreenScene.h"

class LoveScene : public ScreenScene {
public:
    static LoveScene* create(bool pushed) { return engine::create<LoveScene>(pushed); }
    bool init(bool pushed) { return initWith(LoveLayer::create(pushed), "main_3"); }

private:
    using ScreenScene::init;

    LoveController mController;
};
