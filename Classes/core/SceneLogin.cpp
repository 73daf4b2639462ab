#include "core/SceneLogin.h"

#include "core/LayerLogin.h"
#include "maincity/MainBuildingLayer.h"

bool SceneLogin::init() {
    if (!Scene::init()) return false;
    mLayer = LayerLogin::create();
    addChild(mLayer);
    MainBuildingLayer::setInitialPercent();
    return true;
}
