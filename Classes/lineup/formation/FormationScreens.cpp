/*
 * Opens the line-up in place of the running scene for the city, or on top of it.
 */
#include "engine/scene/Director.h"
#include "lineup/formation/SceneFormation.h"
#include "ui/Screens.h"

void Screens::enterFormation() {
    engine::Director::getInstance().replaceScene(SceneFormation::create(FORMATION_CITY));
}

void Screens::pushFormation(Formation_Mode mode) {
    engine::Director::getInstance().pushScene(SceneFormation::create(mode));
}
