/*
 * Enters the love screen by replacing the scene or pushing one; LoveScene::create gets true when
 * pushed.
 */
#include "affection/window/LoveScene.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"

void Screens::enterLove() {
    engine::Director::getInstance().replaceScene(LoveScene::create(false));
}

void Screens::pushLove() {
    engine::Director::getInstance().pushScene(LoveScene::create(true));
}
