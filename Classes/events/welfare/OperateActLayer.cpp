/*
 * Runs the welfare hall: a list of activities on one side and the chosen one's panel on the other.
 * Entering asks for the activities, their arrival asks for the progress, and only then is the list
 * first built and slid in. `reSetOperate` rebuilds the list, `choose` opens a panel, and
 * `showChange` brings a claim or purchase onto the screen. `showList` holds the activities,
 * `mListedIds` those in the list by position, and `mShown` the open panel or null.
 */
#include "events/welfare/OperateActLayer.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "engine/scene/Director.h"
#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActModel.h"
#include "events/welfare/OperateActRules.h"
#include "events/welfare/panels/CardsPanel.h"
#include "events/welfare/panels/FightRankPanel.h"
#include "events/welfare/panels/FinancialPanel.h"
#include "events/welfare/panels/TaskListPanel.h"
#include "events/welfare/panels/VipGiftPanel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/popups/LayerGetCard.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr int kSuperFriendsVipPage = 11;
constexpr float kSlideSeconds = 0.15f;

OperateActModel* model() {
    return OperateActModel::getInstance();
}

/// The new heroes, one after the other.
void showGetCard() {
    // A reference to the model's own list, so heroes taken off here are gone for the next call
    // too.
    std::vector<int>& heroes = model()->petIdList;
    while (!heroes.empty()) {
        const int templateId = heroes.front();
        // Removed before the popup opens, as its callback runs this function again: {12, 15} shows
        // 12, leaves {15}, then shows 15. If a card can't be created, the loop goes on to the next
        // hero.
        heroes.erase(heroes.begin());
        if (auto* card = LayerGetCard::create(templateId, false, 1, showGetCard)) return showPopup(card);
    }
}

void showPopReward() {
    // A hero who comes alone needs no empty popup before him.
    if (model()->changePrizeList.empty()) return showGetCard();
    PopReward::showItems(model()->changePrizeList, showGetCard);
}

}  // namespace

bool OperateActLayer::init() {
    auto* root = loadLayout(this, "Image/UIProActivity/UIProActivity.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_WELFARE, Screens::enterCity);
    mListFrame = root->need("Img_di");
    // Stays hidden until the first progress has come and `setAllPnlIn` slides it in.
    mListFrame->setVisible(false);
    mListView = mListFrame->need<ScrollView>("Op_ListView");
    mEntries.init(mListView, LayoutReader::need("Image/UIProActivity/UIProActivity_Item.ExportJson"),
                  {.box = "proItme",
                   .caption = "name",
                   .dot = "dian",
                   .plain = {{234, 193, 113}, {119, 0, 0}},
                   .chosen = {{240, 245, 100}, {154, 9, 9}}});
    initPanels(root);
    closeAllPanel();
    model()->addObserver(this);
    return true;
}

void OperateActLayer::initPanels(Widget* root) {
    using std::make_unique;
    mPanels[OPERATE_ACT_SEVEN] = make_unique<TaskListPanel>(root->need("Pnl_Seven"), "SV_Seven");
    mPanels[OPERATE_ACT_CARDS] = make_unique<CardsPanel>(root->need("Pnl_Card"));
    mPanels[OPERATE_ACT_FIGHT_RANK] = make_unique<FightRankPanel>(root->need("Pnl_PowerRank"));
    // The super friend's offer needs nothing beyond the base panel.
    mPanels[OPERATE_ACT_SUPER_FRIEND] = make_unique<WelfarePanel>(root->need("Pnl_Show"));
    mPanels[OPERATE_ACT_FINANCIAL] = make_unique<FinancialPanel>(root->need("Pnl_Grown"));
    mPanels[OPERATE_ACT_NATION_WELFARE] = make_unique<TaskListPanel>(root->need("Pnl_Benefit"), "SV_Benefit");
    mPanels[OPERATE_ACT_COMMON_A] = make_unique<TaskListPanel>(root->need("Pnl_Generic"), "Pnl_tbView");
    mPanels[OPERATE_ACT_VIP_GIFT] = make_unique<VipGiftPanel>(root->need("Pnl_VipGift"));
    bindButton(root->need("Btn_Vip10"), [] { Screens::pushVip(VipPanel::Privileges, kSuperFriendsVipPage); });
}

WelfarePanel* OperateActLayer::getPanel(int type) const {
    // All common types share the one panel stored under `OPERATE_ACT_COMMON_A`; a type without a
    // panel gives null.
    auto found = mPanels.find(isCommonActivity(type) ? OPERATE_ACT_COMMON_A : type);
    return found == mPanels.end() ? nullptr : found->second.get();
}

// The pointer leads into `showList`, so don't keep it past `takeActivities`, which replaces the
// list.
OperateActLayer::Activity* OperateActLayer::getAllOperatActivtyItemById(int id) {
    auto found = std::ranges::find(showList, id, &Activity::id);
    return found == showList.end() ? nullptr : &*found;
}

OperateActLayer::Activity* OperateActLayer::getAllOperatActivtyItemByTaskId(int taskId) {
    for (Activity& activity : showList)
        if (std::ranges::count(activity.tasks, taskId, &OPERATE_ACT_INFO_ITEM::id)) return &activity;
    return nullptr;
}

OperateActLayer::Activity* OperateActLayer::searchActivyByType(int type) {
    auto found = std::ranges::find(showList, type, &Activity::actTyp);
    return found == showList.end() ? nullptr : &*found;
}

// These purchase events are handled by type, not by id. The open activity is taken if its type
// fits, otherwise the first of that type.
OperateActLayer::Activity* OperateActLayer::getBoughtIn(int type) {
    const bool isShown = mShown && mShown->getActivity().actTyp == type;
    return isShown ? getAllOperatActivtyItemById(mShown->getActivity().id) : searchActivyByType(type);
}

void OperateActLayer::onEnter() {
    // He may come back from paying for a card, or with the super friend won.
    if (mShown && mShown == getPanel(OPERATE_ACT_CARDS) &&
        (model()->monthCardBought || model()->extremeCardBought))
        mShown->redraw();
    // An offer that is still listed but no longer to be shown makes the whole list be built again.
    const Activity* offer = searchActivyByType(OPERATE_ACT_SUPER_FRIEND);
    if (offer && std::ranges::count(mListedIds, offer->id) && !OperateActRules::isExhibition(*offer, false))
        reSetOperate(false);
    askServer(this, [] { OperateActController::getInstance()->getOprateSuppleMentTable(); });
}

// The type is saved beside the id so that `goTo` can find the panel before any activity is loaded.
std::vector<int> OperateActLayer::getPlace() const {
    if (!mShown) return {0, 0, 0};
    return {mShown->getActivity().id, mShown->getActivity().actTyp, mShown->getChosen()};
}

// Only notes the wish: the next `reSetOperate` opens the activity with this id. Three numbers are
// expected, as `getPlace` returns them.
void OperateActLayer::goTo(const std::vector<int>& place) {
    mFirstId = place[0];
    if (WelfarePanel* panel = getPanel(place[1])) panel->setChosen(place[2]);
}

void OperateActLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case OPRATEACT_EVENT_SUPPLEMENT:
            return takeActivities();
        case OPRATEACT_EVENT_INFO:
            return takeProgress();
        case OPRATEACT_EVENT_PRIZE:
            return takeClaim();
        case OPRATEACT_EVENT_FINANCIAL:
            CustomTips::show("购买成功");
            return showChange(getBoughtIn(OPERATE_ACT_FINANCIAL));
        case OPRATEACT_EVENT_VIP_GIFT:
            showPopReward();
            return showChange(getBoughtIn(OPERATE_ACT_VIP_GIFT));
    }
}

void OperateActLayer::takeActivities() {
    showList = OperateActModel::operatSort();
    showList.insert(showList.end(), model()->suppleList.begin(), model()->suppleList.end());
    // Sorted after both sources are joined; being stable, it keeps the client's own activities
    // ahead of the server's where tags are equal.
    std::ranges::stable_sort(showList, {}, &Activity::tag);
    // What is shown already counts on, also if the progress never comes.
    if (mShown) setOperatListEndTime();
    OperateActController::getInstance()->getOprateActInfo();
}

void OperateActLayer::takeProgress() {
    setOperatListEndTime();
    // With nothing open yet, the list is built first and slid in afterwards, so that the panel it
    // opens can slide along.
    if (!mShown) {
        reSetOperate(false);
        return setAllPnlIn();
    }
    // Back from another screen: everything keeps its place, and shows what happened there.
    const Activity* shown = getAllOperatActivtyItemById(mShown->getActivity().id);
    if (!shown || !OperateActRules::isExhibition(*shown, false)) return reSetOperate(false);
    mShown->redraw();
    setOperateTishi();
}

void OperateActLayer::takeClaim() {
    showPopReward();
    Activity* activity = getAllOperatActivtyItemByTaskId(model()->taskId);
    // The claimed task is noted as done before `showChange`, so that what is drawn there already
    // counts it. Without a list of done ids there is nothing to note.
    if (std::vector<int>* doneIds = activity ? model()->getDoneIds(*activity) : nullptr)
        doneIds->push_back(model()->taskId);
    showChange(activity);
}

// A null activity only renews the dots.
void OperateActLayer::showChange(Activity* activity) {
    if (activity) {
        if (!OperateActRules::isExhibition(*activity, false)) return reSetOperate(false);
        // Makes `choose` fill the panel anew instead of just redrawing it; if the activity isn't
        // open, that happens the next time it is chosen.
        activity->panelBuilt = false;
        if (mShown && mShown->getActivity().id == activity->id) choose(activity->id);
    }
    setOperateTishi();
}

void OperateActLayer::setOperatListEndTime() {
    int longest = 0;
    for (Activity& activity : showList) {
        activity.remainTime = OperateActRules::getRemainTime(activity);
        longest = std::max(longest, activity.remainTime);
    }
    LocalTimer* clock = LocalTimer::getInstance();
    // The longest activity sets the end: with 60 and 300 seconds left, it is 300 from now. It is 0
    // when nothing counts down.
    endTime = longest > 0 ? clampToInt(int64_t{clock->getCurServerTime()} + longest) : 0;
    if (longest > 0) clock->addLocalTimerListener(this);
}

void OperateActLayer::timeTick(int seconds) {
    if (seconds < 1) return;
    bool anyEnded = false;
    for (Activity& activity : showList) {
        // Those already at 0 are passed over, so each end is noticed once and doesn't rebuild the
        // list at every tick.
        if (activity.remainTime < 1) continue;
        // A tick may cover several seconds: 2 left and a tick of 5 gives 0, not -3.
        activity.remainTime = std::max(activity.remainTime - seconds, 0);
        anyEnded = anyEnded || activity.remainTime == 0;
        if (mShown && mShown->getActivity().id == activity.id) mShown->showTime(activity.remainTime);
    }
    // Waits until the loop is done, because the rebuild closes the panel that the loop still
    // updates.
    if (anyEnded) reSetOperate(true);
}

void OperateActLayer::reSetOperate(bool requireRemain) {
    closeAllPanel();
    mListedIds.clear();
    std::vector<ChoiceList::Entry> entries;
    // Stays -1 if no listed activity has a panel.
    int first = -1;
    for (const Activity& activity : showList) {
        // A type that this client doesn't know is listed by its name alone.
        const bool hasPanel = getPanel(activity.actTyp) != nullptr;
        if (hasPanel && !OperateActRules::isExhibition(activity, requireRemain)) continue;
        // The first entry with a panel is the default, and the wished one overrides it: for ids 5,
        // 8, 9 and a wish for 8, `first` goes from 0 to 1 and stays there.
        if (hasPanel && (first < 0 || activity.id == mFirstId)) first = static_cast<int>(entries.size());
        entries.push_back({format("%d|%d", activity.actTyp, activity.id), activity.tips});
        // Grows in step with `entries`, so an entry's index finds its activity's id.
        mListedIds.push_back(activity.id);
    }
    mEntries.fill(entries, [this](int index) { choose(mListedIds[index]); });
    mListView->jumpToTop();
    // The wish counts for one build only; later ones open the first entry again.
    mFirstId = 0;
    mEntries.select(first);
    setOperateTishi();
}

void OperateActLayer::setAllPnlIn() {
    const float width = Director::getInstance().getVisibleSize().width;
    mListFrame->setVisible(true);
    slideIn(mListFrame, {-width / 3, 0}, kSlideSeconds);
    if (mShown) slideIn(mShown->getRoot(), {width, 0}, kSlideSeconds);
}

void OperateActLayer::choose(int activityId) {
    Activity* activity = getAllOperatActivtyItemById(activityId);
    WelfarePanel* panel = activity ? getPanel(activity->actTyp) : nullptr;
    // Returns before anything is closed, so tapping an entry without a panel leaves the open one
    // as it is.
    if (!panel) return;
    closeAllPanel();
    // Must follow `closeAllPanel`, which sets `mShown` to null.
    mShown = panel;
    panel->getRoot()->setVisible(true);
    // A panel that is opened again keeps its place; the common one serves many, and always begins anew.
    if (!activity->panelBuilt || isCommonActivity(activity->actTyp) || panel->getActivity().id != activityId)
        panel->fill(*activity);
    else
        panel->redraw();
    activity->panelBuilt = true;
    // Shows the time at once instead of waiting for the next tick.
    panel->showTime(activity->remainTime);
    if (activity->actTyp == OPERATE_ACT_SUPER_FRIEND) {
        // The offer's dot goes out once it has been opened, and the dots are redrawn to show that.
        friendDotAllowed = false;
        setOperateTishi();
    }
}

void OperateActLayer::closeAllPanel() {
    // Cleared together with the hiding, so `mShown` never points to a panel that was just hidden
    // here.
    mShown = nullptr;
    for (auto& [type, panel] : mPanels)
        panel->getRoot()->setVisible(false);
}

void OperateActLayer::setOperateTishi() {
    for (int i = 0; i < std::ssize(mListedIds); ++i) {
        const Activity* activity = getAllOperatActivtyItemById(mListedIds[i]);
        const bool isOffer = activity && activity->actTyp == OPERATE_ACT_SUPER_FRIEND;
        // The offer's dot depends only on whether it may still show one, the others' on `isHave`.
        // An id no longer in `showList` gets no dot.
        mEntries.setDot(i, isOffer ? friendDotAllowed : activity && OperateActRules::isHave(*activity));
    }
}
