/*
 * Holds the login layer, and calls the static setInitialPercent whenever a login scene is built.
 */
#include "core/login/screens/SceneLogin.h"

#include "core/login/screens/LayerLogin.h"
#include "maincity/MainBuildingLayer.h"

bool SceneLogin::init() {
    if (!Scene::init()) return false;
    mLayer = LayerLogin::create();
    addChild(mLayer);
    MainBuildingLayer::setInitialPercent();
    return true;
}
