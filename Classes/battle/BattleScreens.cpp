#include "battle/SceneFightLoading.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"

void Screens::enterFight(FIGHT_TYPE type, int id) {
    engine::Director::getInstance().replaceScene(SceneFightLoading::create(type, id));
}

void Screens::pushFight(FIGHT_TYPE type, int id) {
    engine::Director::getInstance().pushScene(SceneFightLoading::create(type, id));
}
