/*
 * Carries a wish for sweeps through two stages: prepare has ChapterController judge it and either
 * offers what is lacking or calls start with a count and a way of paying, and startSweep hands
 * these to the controller. The dialog starts its first run on entering. After that ChapterModel's
 * events drive it: a state event clears the list or brings the buttons back, and a result event
 * adds rows and refreshes the page behind.
 */
#include "campaign/barrier/LayerSweep.h"

#include <utility>

#include "Utils/SoundUtils.h"
#include "campaign/BarrierModel.h"
#include "campaign/CampaignIds.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/barrier/LayerBarrier.h"
#include "campaign/barrier/SweepSettlementNode.h"
#include "core/MainModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/LevelUpController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

void startSweep(int count, int payWithGold) {
    std::string refusal;
    if (!ChapterController::getInstance()->handleStartSweep(count, refusal, payWithGold) && !refusal.empty())
        CustomPop::show(refusal);
}

// The callback copies price, count and start, since it runs after this function has returned. Gold
// is checked only on confirmation; at a price of 5 a sweep, 10 sweeps ask for 50.
void offerToPayWithGold(int count, LayerBarrier* page, const LayerSweep::Start& start) {
    const int price = BarrierModel::getInstance()->getSweepPrice() * count;
    auto onOk = [=] {
        if (checkGold(price)) start(count, 1);
    };
    CustomPop::confirm(page, format("扫荡券不足，是否花费%d金币扫荡%d次？", price, count), onOk);
}

}  // namespace

// The count passed on is the controller's, not `times`; the 0 or 1 beside it says whether gold
// pays.
void LayerSweep::prepare(int times, LayerBarrier* page, const Start& start) {
    std::string refusal;
    int count = 0;
    switch (ChapterController::getInstance()->handlePreStartSweep(times, refusal, count)) {
        case SWEEP_NO_TIMES:
            return page->checkBuyCondition();
        case SWEEP_NO_POWER:
            return Screens::buyMore(COMMON_BUY_POWER);
        case SWEEP_NO_TICKETS:
            return offerToPayWithGold(count, page, start);
        default:
            return start(count, 0);
    }
}

bool LayerSweep::init(LayerBarrier* page, int times, int count, int payWithGold) {
    mPage = page;
    mTimes = times;
    mCount = count;
    mPayWithGold = payWithGold;
    mRoot = loadLayout(this, "Image/UIBarrier/UISweep.ExportJson");
    mResults = mRoot->need<ScrollView>("ScrollView_Settlement");
    CustomScrollBar::addTo(mResults);
    bindButtons(mRoot, {{"Btn_Close", [this] { close(); }}, {"Btn_Continue", [this] { sweepAgain(); }}});
    setDeliberate({mRoot->need("Btn_Continue")});
    showStock();
    askServerAgain(this, [this] { showStock(); });
    ChapterModel::getInstance()->addObserver(this);
    MainModel::getInstance()->addObserver(this);
    return true;
}

void LayerSweep::onEnter() {
    // It enters again when the player comes back from recharging.
    if (!std::exchange(mFirstEnter, false)) return;
    startSweep(mCount, mPayWithGold);
    SoundUtils::playSoundEffect(kPopupSound);
    ActionCreator::runCommDlgAction(mRoot->need("Img_Bg"), nullptr);
}

// Asks for mTimes again, not mCount, so that the controller works out anew what can be had. With
// startSweep as the callback, the new run reports into this same dialog.
void LayerSweep::sweepAgain() {
    prepare(mTimes, mPage, startSweep);
}

// The removal is left to the scheduler, so that the button is not destroyed while its own callback
// is still running.
void LayerSweep::close() {
    scheduleOnce("LayerSweep::close", [this](float) { removeFromParent(); });
}

void LayerSweep::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.sender != ChapterModel::getInstance()) return showStock();
    if (event.id == CM_SWEEP_STATE) updateSweepState(event.data.as<const tagSweepState>()->sweeping);
    if (event.id != CM_SWEEP_RESULT) return;
    addRows(*event.data.as<const std::vector<tagSweepSettlement>>());
    showStock();
    mPage->updatePower(MainModel::getInstance()->getMainParam().power);
    mPage->updateDayCount();
}

/// The buttons go only once the server has granted the sweep: after a refusal nothing would bring them back.
void LayerSweep::updateSweepState(bool sweeping) {
    setShown(mRoot, "Btn_Close", !sweeping);
    setShown(mRoot, "Btn_Continue", !sweeping);
    if (sweeping)
        mResults->removeAllChildren();
    else
        LevelUpController::getInstance()->checkLevelUp(nullptr);
}

// The results are taken as a growing list: with 2 rows standing and 3 results, only results[2]
// gets a row. This relies on updateSweepState emptying the list when a run begins.
void LayerSweep::addRows(const std::vector<tagSweepSettlement>& results) {
    for (size_t i = mResults->getChildren().size(); i < results.size(); ++i)
        mResults->addChild(SweepSettlementNode::create(results[i]));

    float height = 0;
    for (auto& row : mResults->getChildren())
        height += row->getContentSize().height;
    mResults->setInnerContainerSize({mResults->getContentSize().width, height});
    // Rows hang down from their position, so the first one starts at the upper edge: in a
    // container 540 high, rows of 220 and 320 get their tops at 540 and 320. The edge is read back
    // from the container, not taken from the sum.
    Vec2 top{mResults->getInnerContainerSize().width / 2, mResults->getInnerContainerSize().height};
    for (auto& row : mResults->getChildren()) {
        row->setPosition(top);
        top.y -= row->getContentSize().height;
    }
    mResults->scrollToBottom(0.2f);
}

void LayerSweep::showStock() {
    setText(mRoot, "Lab_Power", MainModel::getInstance()->getMainParam().power);
    setText(mRoot, "Lab_Energy", ToolModel::getInstance()->searchNumByTemplateId(kSweepTicket));
}
