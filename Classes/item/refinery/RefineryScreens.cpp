/*
 * Opens the refinery in place of the running scene or on top of it; the flag tells the layer
 * which.
 */
#include "engine/scene/Director.h"
#include "item/refinery/RefineryScene.h"
#include "ui/Screens.h"

void Screens::enterRefinery() {
    engine::Director::getInstance().replaceScene(RefineryScene::create(false));
}

void Screens::pushRefinery() {
    engine::Director::getInstance().pushScene(RefineryScene::create(true));
}
