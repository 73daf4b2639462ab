#include "campaign/dungeon/LayerActivity.h"

#include <algorithm>

#include "Utils/SoundUtils.h"
#include "campaign/dungeon/ActivityBarrierNode.h"
#include "campaign/dungeon/ActivityController.h"
#include "campaign/dungeon/ActivityModel.h"
#include "campaign/dungeon/ActivityNode.h"
#include "lineup/formation/FormationTypes.h"
#include "maincity/LevelUpController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/CommonBuyModel.h"
#include "ui/popups/PopReward.h"
#include "ui/popups/VipBuyPanels.h"

using namespace engine;

namespace {

constexpr size_t kDifficulties = 3;
constexpr float kCarouselWidth = 1080;

ActivityModel& model() {
    return *ActivityModel::getInstance();
}

}  // namespace

bool LayerActivity::init(bool pushed) {
    mChoice.pushed = pushed;
    mChoice.restore();
    mRoot = loadLayout(this, "Image/UIActivity/UIMain.ExportJson", kHallBackdrop);
    auto* bar = LayerCommHeadInfo::addTo(
        mRoot, HEAD_INFO_ACTIVITY_DUNGEON, [pushed] { ScreenScene::goBack(pushed); }, 9);
    bar->setPosition(Vec2{} - mRoot->getPosition());
    mDifficulty = mRoot->need("Pnl_Difficulty");
    mDifficulty->setContentSize(mRoot->getContentSize());
    mDifficulty->setZOrder(bar->getZOrder() + 1);
    bindButton(mDifficulty->need("Btn_Close"), [this] { mDifficulty->setVisible(false); });
    mBuyPanels = VipBuyPanels::addTo(
        this, 3, {"是否增加1次挑战机会？", "购买", "该关卡购买挑战次数已用完"},
        [this] { ActivityController::getInstance()->handleBuyActivityTimes(mChoice.activityId, 1); });
    model().addObserver(this);
    askServer(this, [] { ActivityController::getInstance()->handleActivityState(); });
    return true;
}

void LayerActivity::onEnter() {
    // A second screen of dungeons may have lain over this one.
    mChoice.restore();
    updateCounts();
}

std::vector<int> LayerActivity::getPlace() const {
    return {mChoice.activityId, mChoice.type, mDifficulty->isVisible()};
}

void LayerActivity::goTo(const std::vector<int>& place) {
    mChoice.activityId = place[0];
    mChoice.type = static_cast<ACTIVITY_TYPE>(place[1]);
    mChoice.restore();
    if (place[2]) onActivityEnter(place[0]);
}

void LayerActivity::updateSelf(void* param) {
    // Under another scene, the events may be meant for that second screen.
    if (!isOnStage() && !mCards.empty()) return;
    const ObserverParam& event = eventOf(param);
    switch (event.id) {
        case CM_ACTIVITY_LIST:
            return showCards(*event.data.as<const std::vector<tagUI_ACTIVITY_NODE_PARAM>>());
        case CM_ACTIVITY_STATE:
            return updateCounts();
        case CM_ACTIVITY_BOUGHT:
            return mWantsSweep ? onSweep(mChoice.barrierId) : onChallenge(mChoice.barrierId);
        case CM_ACTIVITY_SWEPT:
            return showSweepRewards(*event.data.as<const ItemAmounts>());
    }
}

// --- the cards

void LayerActivity::showCards(const std::vector<tagUI_ACTIVITY_NODE_PARAM>& activities) {
    if (activities.empty()) return CustomTips::show("当前没有活动");
    // Asked for again, they may have other counts.
    if (std::ranges::equal(activities, mCards, {}, &tagUI_ACTIVITY_NODE_PARAM::activityId,
                           &ActivityNode::getActivityId))
        return updateCounts();
    Widget* holder = mRoot->need("Pnl_Activity");
    holder->removeAllChildren();
    mCards.clear();
    for (const tagUI_ACTIVITY_NODE_PARAM& activity : activities) {
        auto* card =
            ActivityNode::create(activity, [this, id = activity.activityId] { onActivityEnter(id); });
        card->setPosition(0, -20);
        holder->addChild(card);
        mCards.push_back(card);
    }
    const auto chosen = std::ranges::find(mCards, mChoice.activityId, &ActivityNode::getActivityId);
    const int index = chosen == mCards.end() ? 0 : static_cast<int>(chosen - mCards.begin());
    selectCard(index);
    if (mCards.size() == 1) return;

    const float width = mCards[0]->getContentSize().width;
    const float spacing = std::min(width, (kCarouselWidth - width) / static_cast<float>(mCards.size() - 1));
    const std::vector<Node*> cards{mCards.begin(), mCards.end()};
    ActionCreator::runCommCardFlow(cards, spacing, width, [this](Node*, TouchEventType type, int touched) {
        if (type == TouchEventType::Began) SoundUtils::playSoundEffect(kClickSound);
        if (type == TouchEventType::Ended) selectCard(touched);
    });
    ActionCreator::startFlowAnimationOneByOne(0, index, cards, spacing, width);
}

void LayerActivity::updateCounts() {
    for (ActivityNode* card : mCards) {
        tagActivityState state;
        model().getActivityState(card->getActivityId(), state);
        card->updateState(state);
    }
}

void LayerActivity::selectCard(size_t index) {
    for (size_t i = 0; i < mCards.size(); ++i)
        mCards[i]->setSelected(i == index);
    mChoice.activityId = mCards[index]->getActivityId();
    mChoice.type = mCards[index]->getType();
    mChoice.restore();
}

// --- the difficulties

void LayerActivity::onActivityEnter(int activityId) {
    mDifficulty->setVisible(true);
    mDifficulty->need("Pnl_Content")->removeAllChildren();
    SoundUtils::playSoundEffect(kPopupSound);
    ActionCreator::runCommDlgAction(mDifficulty->need("Img_Bg_1"),
                                    [this, activityId] { showBarriers(activityId); });
}

void LayerActivity::showBarriers(int activityId) {
    std::vector<tagBarrierInfo*> barriers;
    model().getActivityBarrierByActivityId(activityId, barriers);
    if (barriers.size() > kDifficulties) barriers.resize(kDifficulties);
    setText(mDifficulty, "Lab_Number", barriers.empty() ? 0 : -barriers[0]->cost);

    Widget* content = mDifficulty->need("Pnl_Content");
    content->removeAllChildren();
    int index = 0;
    for (const tagBarrierInfo* barrier : barriers) {
        const int id = barrier->id;
        ActivityBarrierNode::Action sweep;
        if (mChoice.type != ACTIVITY_HEROES && model().isActivityBarrierPassed(activityId, id))
            sweep = [this, id] { onSweep(id); };
        auto* node =
            ActivityBarrierNode::create(*barrier, index + 1, ofToday([this, id] { onChallenge(id); }), sweep);
        node->setPositionX(node->getContentSize().width * static_cast<float>(index++));
        content->addChild(node);
    }
}

// --- fighting and sweeping

bool LayerActivity::preChallenge(int barrierId) {
    mChoice.barrierId = barrierId;
    mChoice.restore();
    const int refusal =
        ActivityController::getInstance()->handleActivityChallenge(mChoice.activityId, barrierId);
    if (refusal == ACTIVITY_NO_POWER)
        Screens::buyMore(COMMON_BUY_POWER);
    else if (refusal == ACTIVITY_NO_TIMES)
        checkBuyCondition();
    else if (refusal != 0)
        CustomTips::show("查询出错，请重新登录");
    return refusal == 0;
}

void LayerActivity::onChallenge(int barrierId) {
    mWantsSweep = false;
    if (!preChallenge(barrierId)) return;
    Screens::pushFormation(FORMATION_ACTIVITY);
}

void LayerActivity::onSweep(int barrierId) {
    mWantsSweep = true;
    if (preChallenge(barrierId))
        ActivityController::getInstance()->handleActivityBarrierSweep(mChoice.activityId, barrierId);
}

void LayerActivity::checkBuyCondition() {
    VipBuyPanels::Terms terms{.price = model().getBuyActivityCost(mChoice.activityId),
                              .left = model().getCurVipLeftTimes(mChoice.activityId),
                              .allowed = model().getCurMaxTimes()};
    terms.nextVip = model().getNextValidVip(terms.nextAllowed);
    mBuyPanels->offer(terms);
}

void LayerActivity::showSweepRewards(const ItemAmounts& items) {
    ItemCounts rewards;
    for (auto [id, count] : items)
        rewards.push_back({id, count});
    PopReward::showItems(rewards, [] { LevelUpController::getInstance()->checkLevelUp(nullptr); });
}
