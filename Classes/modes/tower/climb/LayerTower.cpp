#include "modes/tower/climb/LayerTower.h"

#include "Utils/SoundUtils.h"
#include "Utils/TimeUtils.h"
#include "guide/GuideManager.h"
#include "lineup/formation/FormationTypes.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "modes/tower/climb/LayerTrailRanking.h"
#include "modes/tower/climb/LayerTrailRewardPreview.h"
#include "modes/tower/floors/FloorLadder.h"
#include "modes/tower/floors/FloorProgress.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/VipBuyPanels.h"

using namespace engine;

namespace {

constexpr int kTowerGuide = 10020;
constexpr int kFloorsBeforeSweep = 10;

TowerModel& model() {
    return *TowerModel::getInstance();
}

TowerController& controller() {
    return *TowerController::getInstance();
}

void openDialog(Widget* panel) {
    panel->setVisible(true);
    ActionCreator::runCommDlgAction(panel->need("Img_Bg"), nullptr);
}

}  // namespace

bool LayerTower::init() {
    setVisible(false);
    mLadder = engine::create<FloorLadder>(TOWER_TOWER, [this](TOWER_FIGHT_TYPE) { onFloorTargetClicked(); });
    addChild(mLadder);
    mRoot = loadLayout(this, "Image/UINewtower/UINewtower_tower.ExportJson");
    for (const char* sheet : {"Pnl_Tower", "Pnl_Reward", "Pnl_Sweep", "Pnl_Sweep_Settlement"})
        mRoot->need(sheet)->setContentSize(mRoot->getContentSize());
    CustomScrollBar::addTo(mRoot->need<ScrollView>("ScrollView_Content"));
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_TOWER, [this] { scheduleOnce("close", [this](float) { removeFromParent(); }); }, 3);
    mResetPanels = VipBuyPanels::addTo(this, 3, {"是否确认重置爬塔？", "重置", "今日爬塔重置次数已用完"},
                                       [this] { buyReset(); });

    auto hide = [this](const char* panel) { return [=, this] { setShown(mRoot, panel, false); }; };
    auto sweep = [this] {
        setShown(mRoot, "Pnl_Sweep", false);
        controller().handleTowerSweep();
    };
    bindButtons(mRoot, {{"Btn_Tower_Ranking", [this] { showRanking(); }},
                        {"Btn_Tower_Reward", [this] { addChild(LayerTrailRewardPreview::create(), 5); }},
                        {"Btn_Box", [this] { setShown(mRoot, "Pnl_Reward", true); }, ""},
                        {"Pnl_Reward", hide("Pnl_Reward"), ""},
                        {"Btn_Tower_Reset", ofToday([this] { askReset(); })},
                        {"Btn_Tower_Sweep", [this] { askSweep(); }},
                        {"Btn_Sweep_OK", sweep},
                        {"Btn_Sweep_Cancel", hide("Pnl_Sweep")},
                        {"Btn_Sweep_Settlement_Close", hide("Pnl_Sweep_Settlement")}});
    setDeliberate({mRoot->need("Btn_Sweep_OK")});

    model().addObserver(this);
    askServer(this, [] { controller().handleTowerMainInfo(); });
    return true;
}

void LayerTower::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    switch (event.id) {
        case OBS_TOWER_TOWER_INFO:
            updateMainInfo();
            if (!isVisible()) {
                setVisible(true);
                SoundUtils::playSoundEffect("quanping");
                for (auto* name :
                     {"Btn_Tower_Ranking", "Btn_Tower_Reward", "Btn_Tower_Reset", "Btn_Tower_Sweep"})
                    ActionCreator::runCommBtnAction(mRoot->need(name), nullptr);
            }
            GuideManager::getInstance()->startGuide(kTowerGuide);
            return;
        case OBS_TOWER_TOWER_FLOOR:
            mLadder->follow();
            return updateReward();
        case OBS_TOWER_TOWER_RESET:
            return onReset();
        case OBS_TOWER_SWEEP_COUNTDOWN:
            return showSweepTime(*event.data.as<const int>());
        case OBS_TOWER_SWEEP_SETTLEMENT:
            return showSweepSettlement(*event.data.as<const tagTowerSweepSettlement>());
    }
}

void LayerTower::onFloorTargetClicked() {
    if (mSweeping) return CustomTips::show("扫荡中，无法手动挑战");
    if (!model().towerInfo.topFlag) Screens::pushFormation(FORMATION_TOWER);
}

void LayerTower::showRanking() {
    // One whose request failed is still there, unseen.
    if (mRanking) mRanking->removeFromParent();
    Node* ranking = LayerTrailRanking::create(TOWER_TOWER);
    mRanking = ranking;
    if (ranking) addChild(ranking, 5);
}

void LayerTower::updateMainInfo() {
    const tagTowerMainInfo& info = model().towerInfo;
    setText(mRoot, "Lab_Max_Floor", info.topFloor);
    showFloorProgress(mRoot, TOWER_TOWER, info.floorCount, info.curFloor);
    showResetOrSweep(info.curFloor >= info.topFloor && info.topFloor > 1);
    showSweepTime(info.sweeping ? info.needSeconds : 0);

    if (info.cleanUpFlag && !info.sweeping)
        controller().handleTowerSweepSettlement();
    else
        controller().checkUISweepSettlement(false);
}

void LayerTower::updateReward() {
    const tagBarrierInfo* floor = model().findTowerFloor(model().towerInfo.curFloor);
    if (!floor) return;
    setText(mRoot, "Lab_Exp", floor->exp);
    setText(mRoot, "Lab_Coin", floor->coin);
    setShown(mRoot, "Btn_Box", !floor->towerRewardShow.empty());
    for (UIToolHeader* icon :
         putItemRow(mRoot->need("Panel_12"), toItemCounts(floor->towerRewardShow), Align::Middle, 44)) {
        const Vec2 below = icon->getContentSize().middle() - Vec2{0, 68};
        addText(icon, getItemName(icon->getToolId()), 20, {255, 255, 255}, below)->setOutline({121, 3, 3}, 2);
    }
}

void LayerTower::showResetOrSweep(bool reset) {
    setShown(mRoot, "Btn_Tower_Reset", reset);
    setShown(mRoot, "Btn_Tower_Sweep", !reset);
}

// --- the sweep

void LayerTower::askSweep() {
    const tagTowerMainInfo& info = model().towerInfo;
    if (info.topFloor < kFloorsBeforeSweep) return CustomTips::show("通关10层后开启扫荡");
    const int floors = info.topFloor >= info.curFloor ? info.topFloor - info.curFloor + 1 : info.topFloor;
    setText(mRoot, "Lab_Floor", format("%d层", info.topFloor));
    setText(mRoot, "Lab_Time", formatTime(floors * TowerModel::getSweepSingleTime(), ':'));
    openDialog(mRoot->need("Pnl_Sweep"));
}

void LayerTower::showSweepTime(int seconds) {
    mSweeping = seconds > 0;
    setUsable(mRoot->need("Btn_Tower_Sweep"), !mSweeping);
    setShown(mRoot, "Lab_time_1", mSweeping);
    setShown(mRoot, "Lab_time_2", mSweeping);
    setText(mRoot, "Lab_time_2", formatTime(seconds, ':'));
}

void LayerTower::showSweepSettlement(const tagTowerSweepSettlement& settlement) {
    openDialog(mRoot->need("Pnl_Sweep_Settlement"));
    setText(mRoot, "Lab_Settlement_Coin", settlement.getCoin);
    setText(mRoot, "Lab_Settlement_Exp", settlement.getExp);
    auto* list = mRoot->need<ScrollView>("ScrollView_Content");
    const ItemCounts items = toItemCounts(settlement.getItemList);
    fillGrid(list, {{list->getContentSize().width / 4, 112}, 4}, items.size(), [&](int index) {
        UIToolHeader* icon = createItemIcon(items[index]);
        if (icon) icon->setScale(0.8f);
        return icon;
    });

    controller().checkUISweepSettlement(true);
    mLadder->forgetFloor();
    controller().handleTowerMainInfo();
}

// --- the reset

void LayerTower::askReset() {
    if (controller().handlePreResetTower())
        return CustomPop::confirm(this, "重置后返回第一关，是否确认？",
                                  [] { controller().handleResetTower(); });
    VipBuyPanels::Terms terms{model().getTowerResetCost(), model().getCurVipLeftTimes(),
                              model().getCurMaxTimes()};
    if (terms.price < 0) return CustomTips::show("今日购买次数不足");
    terms.nextVip = model().getNextValidVip(terms.nextAllowed);
    mResetPanels->offer(terms);
}

void LayerTower::buyReset() {
    if (controller().handlePreResetTower2()) return controller().handleResetTower();
    askReset();  // the offer stays below the hint
    showPopup(CustomGoldTips::create());
}

void LayerTower::onReset() {
    mLadder->initFloor();
    showResetOrSweep(false);
    updateReward();
    showFloorProgress(mRoot, TOWER_TOWER, model().towerInfo.floorCount, 1);
}
