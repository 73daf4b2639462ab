/*
 * Opens the tactics scene in place of the current one or on top of it; only the pushed scene is
 * told to close by popping.
 */
#include "engine/scene/Director.h"
#include "lineup/tactics/SceneTactics.h"
#include "ui/Screens.h"

void Screens::enterTactics() {
    engine::Director::getInstance().replaceScene(SceneTactics::create(false));
}

void Screens::pushTactics() {
    engine::Director::getInstance().pushScene(SceneTactics::create(true));
}
