#include "affection/window/LoveMapChoice.h"

#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveWidgets.h"
#include "affection/treasure/LoveTreasureScene.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"

using namespace engine;

namespace {

constexpr int kCards = 4;
constexpr int kDifficulties = 5;
constexpr float kStampScale = 0.4f;

const std::vector<PLAY_MAP>& maps() {
    return LoveModel::getInstance()->getTreasure().maps;
}

}  // namespace

LoveMapChoice::LoveMapChoice(LoveStage& stage, LoveHeroView& hero)
    : mStage(stage),
      mHero(hero),
      mBoard(stage.getRoot()->need("Pnl_play/Img_di"), SlidingWidget::kRight),
      mInfo(stage.getRoot()->need("Panel_mapInfo")) {
    bindButton(mInfo, [this] { mInfo->setVisible(false); });
    for (int index = 0; index < kCards; ++index)
        bindButton(mBoard->need(format("map%d", index + 1)),
                   ofToday([this, index] { onChoosePlayInfo(index); }));
}

void LoveMapChoice::intiPlay(bool firstEntry) {
    if (firstEntry) {
        mBoard.waitOutside();
        mHero.stepAside({-400, -15}, 0.7f, false);
    }
    float stampDelay = 0.8f;
    for (int index = 0; index < kCards; ++index) {
        Widget* card = mBoard->need(format("map%d", index + 1));
        card->setVisible(index < std::ssize(maps()));
        if (!card->isVisible()) continue;
        const PLAY_MAP map = maps()[index];
        love::showTreasure(card, map.id);
        for (int level = 1; level <= kDifficulties; ++level)
            setShown(card, format("Img_Difficult%d", level), level == love::getMapDifficulty(map.id));

        auto* stamp = card->need<Picture>("Img_Result");
        stamp->stopAllActions();
        stamp->setScale(kStampScale);
        stamp->setVisible(map.flg == PLAY_MAP::kFound || map.flg == PLAY_MAP::kFailed);
        stamp->loadTexture(love::getMapStampPath(map.flg == PLAY_MAP::kFound));
        if (!stamp->isVisible() || (!firstEntry && index != mChosenMapIndex)) continue;
        stamp->setScale(0.6f);
        stamp->runAction(sequence({delay(stampDelay), scaleTo(0.2f, kStampScale)}));
        stampDelay += 0.2f;
    }
}

void LoveMapChoice::enterPlay() {
    mBoard.enter();
    mStage.getTalkBox().enter([this] { mStage.setHeroRandSay("taskAnswer"); });
}

void LoveMapChoice::exitPlay() {
    mAwaitedMapId.reset();
    mInfo->setVisible(false);
    mBoard.leave();
}

void LoveMapChoice::onChoosePlayInfo(int index) {
    if (index >= std::ssize(maps())) return;
    mChosenMapIndex = index;
    const PLAY_MAP map = maps()[index];
    if (map.flg == PLAY_MAP::kFailed) CustomTips::show("该宝物探索失败！");
    if (map.flg == PLAY_MAP::kFound) CustomTips::show("该宝物探索成功！");
    if (map.flg != PLAY_MAP::kUnplayed) return;

    Widget* go = love::putMapInfo(mInfo->need("Pnl_Task"), "PlayInfo", map.id)->need("Btn_Go");
    go->setVisible(true);
    bindButton(go, [this, mapId = map.id] {
        if (mStage.getHero().playCount < 1) return CustomTips::show("每个角色只能参与一次！");
        mInfo->setVisible(false);
        mAwaitedMapId = mapId;
        LoveController::chooseMap(mStage.getPetId(), mapId);
    });
    setDeliberate({go});
    mInfo->setVisible(true);
}

void LoveMapChoice::onMapChosen() {
    // A request that was sent again is answered twice.
    if (const auto mapId = std::exchange(mAwaitedMapId, std::nullopt))
        Director::getInstance().pushScene(LoveTreasureScene::create(*mapId, mStage.getPetId()));
}
