#include "engine/scene/Director.h"
#include "modes/tower/SceneTower.h"
#include "ui/Screens.h"

using engine::Director;

void Screens::enterTower() {
    Director::getInstance().replaceScene(SceneTower::create(TOWER_CHOOSER, false));
}

void Screens::pushTower() {
    Director::getInstance().pushScene(SceneTower::create(TOWER_CHOOSER, true));
}

void Screens::returnToTower() {
    Director::getInstance().replaceScene(SceneTower::create(TOWER_TOWER, SceneTower::mIsPushScene));
}

void Screens::returnToTrail() {
    Director::getInstance().replaceScene(SceneTower::create(TOWER_TRAIL, SceneTower::mIsPushScene));
}
