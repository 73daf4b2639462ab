#include "engine/scene/Director.h"
#include "modes/arena/PvpModel.h"
#include "modes/arena/PvpScene.h"
#include "ui/Screens.h"

using engine::Director;

void Screens::enterPvp() {
    Director::getInstance().replaceScene(PvpScene::create(false));
}

void Screens::returnToPvp(bool won) {
    PvpModel::getInstance()->isFightWin = won;
    Director::getInstance().replaceScene(PvpScene::create(PvpScene::m_isPushScene));
}
