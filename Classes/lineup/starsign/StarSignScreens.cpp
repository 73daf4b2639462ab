#include "engine/scene/Director.h"
#include "lineup/starsign/StarsSUScene.h"
#include "ui/Screens.h"

void Screens::enterStarSign() {
    engine::Director::getInstance().replaceScene(StarsSUScene::create(false));
}

void Screens::pushStarSign() {
    engine::Director::getInstance().pushScene(StarsSUScene::create(true));
}
