/*
 * Opens the world boss by replacing the running scene.
 */
#include "campaign/boss/BossScene.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"

void Screens::enterBoss() {
    engine::Director::getInstance().replaceScene(BossScene::create());
}
