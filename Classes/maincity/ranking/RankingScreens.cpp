/*
 * Opens the leaderboards as a `RankTopScene`, which replaces the running scene or is pushed over
 * it with a chosen board.
 */
#include "engine/scene/Director.h"
#include "maincity/ranking/RankTopScene.h"
#include "ui/Screens.h"

void Screens::enterRankTop() {
    engine::Director::getInstance().replaceScene(RankTopScene::createScene(false));
}

void Screens::pushRankTop(int rankType) {
    RankTopModel::getInstance()->setCurRankTopType(static_cast<rankTopType>(rankType));
    engine::Director::getInstance().pushScene(RankTopScene::createScene(true));
}
