/*
 * Opens the leaderboards by wrapping `RankTopLayer` in a plain `ScreenScene`. Each entry tells the
 * layer whether it was pushed, and `pushRankTop` sets the board before the layer is built.
 */
#include "engine/scene/Director.h"
#include "maincity/ranking/RankTopLayer.h"
#include "ui/Screens.h"
#include "ui/kit/ScreenScene.h"

namespace {

engine::Scene* createRankTopScene(bool pushed) {
    return ScreenScene::create(RankTopLayer::create(pushed), "main_1", "");
}

}  // namespace

void Screens::enterRankTop() {
    engine::Director::getInstance().replaceScene(createRankTopScene(false));
}

void Screens::pushRankTop(int rankType) {
    RankTopModel::getInstance()->setCurRankTopType(static_cast<rankTopType>(rankType));
    engine::Director::getInstance().pushScene(createRankTopScene(true));
}
