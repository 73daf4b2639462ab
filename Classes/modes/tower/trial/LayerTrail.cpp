#include "modes/tower/trial/LayerTrail.h"

#include <algorithm>

#include "Utils/SoundUtils.h"
#include "core/MainModel.h"
#include "guide/GuideManager.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "modes/tower/floors/FloorLadder.h"
#include "modes/tower/floors/FloorProgress.h"
#include "modes/tower/trial/LayerOp.h"
#include "modes/tower/trial/LayerTrailReward.h"
#include "modes/tower/trial/LayerTreasure.h"
#include "shop/market/SHOP_TYPE.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"

using namespace engine;

namespace {

constexpr int kTrialGuide = 10021;
constexpr char kAwaitReward[] = "LayerTrail::awaitReward";

TowerModel& model() {
    return *TowerModel::getInstance();
}

}  // namespace

bool LayerTrail::init() {
    setVisible(false);
    mLadder = engine::create<FloorLadder>(TOWER_TRAIL, [this](TOWER_FIGHT_TYPE type) {
        if (ensureUpToDate()) onFloorTargetClicked(type);
    });
    addChild(mLadder);
    mRoot = loadLayout(this, "Image/UINewtower/UINewtower_trail.ExportJson");
    mRoot->need("Pnl_Trail")->setContentSize(mRoot->getContentSize());
    mBonusRow = takePattern(mRoot, "Pnl_Bonus");
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_TRIAL, [this] { scheduleOnce("close", [this](float) { removeFromParent(); }); }, 3);

    bindButton(mRoot->need("Btn_Store"), [] { Screens::pushShop(SHOP_TRAIL); });
    mRoot->need("Btn_Buff")->addTouchEventListener([this](Widget*, TouchEventType type) {
        if (type != TouchEventType::Moved) setShown(mRoot, "Img_Arrow", type == TouchEventType::Began);
    });

    model().addObserver(this);
    askServer(this, [] { TowerController::getInstance()->handleTailMainInfo(); });
    return true;
}

void LayerTrail::onEnter() {
    SoundUtils::playSoundEffect("quanping");
    // Back from the market, which pays out of the player's own record.
    if (isVisible()) model().setScore(MainModel::getInstance()->getMainParam().trials);
}

void LayerTrail::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case OBS_TOWER_TRAIL_INFO:
            updateMainInfo(model().trailInfo);
            setVisible(true);
            GuideManager::getInstance()->startGuide(kTrialGuide);
            return;
        case OBS_TOWER_TRAIL_FLOOR:
            mLadder->follow();
            updateProgress();
            // Its window observes the model, which is in the middle of telling.
            return scheduleOnce("offer", [this](float) { showOffer(); });
        case OBS_TOWER_TRAIL_REWARD:
            return showReward(*eventOf(param).data.as<const std::map<int, int>>());
        case OBS_TOWER_SCORE:
            return setText(mRoot, "Lab_Trail_Score", model().trailInfo.score);
    }
}

void LayerTrail::updateMainInfo(const tagTrailMainInfo& info) {
    setText(mRoot, "Lab_Trail_Score", info.score);
    setText(mRoot, "Lab_Trail_Star", info.starNum);
    updateProgress();
    showBonuses(info.buffList);
}

void LayerTrail::showBonuses(const std::map<std::string, float>& bonuses) {
    setShown(mRoot, "Lab_Buff_None", bonuses.empty());
    Widget* tips = mRoot->need("Img_Buff_Tips");
    const float height = 100 + 30 * std::max(static_cast<float>(bonuses.size()) - 2, 0.f);
    tips->removeAllChildren();
    tips->setContentSize({190, height});
    float y = height - 48;
    for (const auto& [name, value] : bonuses) {
        Widget* row = mBonusRow->clone();
        setText(row, "Lab_Bonus_Name", name);
        setText(row, "Lab_Bonus_Value", format("%+g%%", value * 100));
        row->setPosition(0, y);
        tips->addChild(row);
        y -= 30;
    }
}

void LayerTrail::updateProgress() {
    showFloorProgress(mRoot, TOWER_TRAIL, model().trailInfo.floorCount, model().getTrailCurFloor());
}

void LayerTrail::onFloorTargetClicked(TOWER_FIGHT_TYPE type) {
    if (model().trailInfo.topFlag) return;
    if (type == TOWER_FIGHT_BATTLE) return openWindow(LayerOp::create(POP_WND_OPPONENTS), 3);
    TowerController::getInstance()->handleTrailReward();
    schedule(kAwaitReward, [this](float) {
        if (TowerController::getInstance()->isRewardAwaited()) return;
        unschedule(kAwaitReward);
        // Refused or given up: the server may have passed this floor.
        TowerController::getInstance()->handleTailMainInfo();
    });
}

void LayerTrail::showReward(const std::map<int, int>& gains) {
    unschedule(kAwaitReward);
    if (mWindow) return;  // the reply has come twice
    if (!gains.empty())
        openWindow(LayerTrailReward::create(gains, [this] { onLayerTrailRewardClose(); }), 9);
    else
        scheduleOnce("reward", [this](float) { onLayerTrailRewardClose(); });
}

void LayerTrail::showOffer() {
    if (mWindow) return;
    if (model().isBuffTriggered())
        openWindow(LayerOp::create(POP_WND_BUFFS, [this] { scrollFloor(); }), 4);
    else if (model().hasTreasure())
        openWindow(LayerTreasure::create([this] { scrollFloor(); }), 5);
}

void LayerTrail::onLayerTrailRewardClose() {
    mWindow = nullptr;
    TowerController::getInstance()->handleRewardClose() ? showOffer() : scrollFloor();
}

void LayerTrail::scrollFloor() {
    mLadder->scrollFloor();
    updateProgress();
}

void LayerTrail::openWindow(Node* window, int zOrder) {
    mWindow = window;
    if (window) addChild(window, zOrder);
}
