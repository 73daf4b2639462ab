/*
 * Opens the talent scene on top of the current one.
 */
#include "engine/scene/Director.h"
#include "lineup/talent/TalentScene.h"
#include "ui/Screens.h"

void Screens::pushTalent() {
    engine::Director::getInstance().pushScene(TalentScene::create());
}
