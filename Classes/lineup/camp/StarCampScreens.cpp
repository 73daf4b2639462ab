/*
 * Enters the star camp by replacing the running scene with StarsCampScene.
 */
#include "engine/scene/Director.h"
#include "lineup/camp/StarsCampScene.h"
#include "ui/Screens.h"

void Screens::enterStarCamp() {
    engine::Director::getInstance().replaceScene(StarsCampScene::create());
}
