#include "events/carnival/NewAreaActivityLayer.h"

#include "Utils/StringFormat.h"
#include "events/EventWidgets.h"
#include "events/carnival/NewAreaActivityController.h"
#include "events/carnival/NewAreaActivityModel.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/CommonBuyModel.h"
#include "ui/popups/PopReward.h"

using namespace engine;
using Model = NewAreaActivityModel;
using Task = NewAreaActivityData;

namespace {

constexpr int kTabs = 4;
constexpr int kRewardPlaces = 3;

Model* model() {
    return Model::getInstance();
}

std::string dayButton(int day) {
    return format("Btn_Day%d", day);
}

std::string tabButton(int tab) {
    return format("Btn_Label%d", tab);
}

}  // namespace

bool NewAreaActivityLayer::init() {
    mRoot = loadLayout(this, "Image/UINewActivity/UINewActivity.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_CARNIVAL,
                             [this] { scheduleOnce("back", [](float) { Screens::enterCity(); }); });
    mRow = takePattern(mRoot, "Pnl_Reward");
    mList = mRoot->need<ScrollView>("ScrollView_Act");
    CustomScrollBar::addTo(mList);
    bindButton(mRoot->need("Btn_Buy"), [this] { buyPack(); });
    setDeliberate({mRoot->need("Btn_Buy")});

    std::vector<TabRow::Tab> days, tabs;
    for (int day = 1; day <= Model::kDays; ++day)
        days.push_back({dayButton(day)});
    mDays.bind(mRoot, days, [this](int) { getTab() == 1 ? redraw() : mTabs.select(0); });
    mDays.setGate([](int index) {
        const bool hasCome = index < model()->getCurDay();
        if (!hasCome) CustomTips::show("活动未开启");
        return hasCome;
    });
    for (int tab = 1; tab <= kTabs; ++tab)
        tabs.push_back({tabButton(tab), tab == Task::kPackTab ? "Img_FlashSale" : "Pnl_Tasks"});
    mTabs.bind(mRoot, tabs, [this](int) { redraw(); });
    mTabs.setGate([this](int) { return getDay() != 0; });

    model()->addObserver(this);
    return true;
}

void NewAreaActivityLayer::onEnter() {
    askServer(this, [] { NewAreaActivityController::getInstance()->sendGetMainInfoMsg(); });
}

void NewAreaActivityLayer::onExit() {
    if (LocalTimer::exists()) LocalTimer::getInstance()->removeLocalTimerListener(this);
}

void NewAreaActivityLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case Model::kMainInfo:
            updateCurDayState();
            return openUITimer();
        case Model::kReward:
            showGetReward();
            return redraw();
        case Model::kPush:
            return redraw();
    }
}

void NewAreaActivityLayer::goTo(const std::vector<int>& place) {
    mDays.select(place[0]);
    mTabs.select(place[1]);
}

void NewAreaActivityLayer::updateCurDayState() {
    const int today = model()->getCurDay();
    if (getDay() == 0 && (today < 1 || today > Model::kDays)) return CustomPop::show("不在活动时间内");
    setText(mRoot, "Lab_Time", formatTime(model()->getCountdown()));
    for (int day = 1; day <= Model::kDays; ++day)
        setShown(mRoot->need(dayButton(day)), "IMG_LOCK", day > today);
    // Whoever comes back from another screen finds his day and tab.
    if (getDay() == 0)
        mDays.select(today - 1);
    else
        redraw();
}

void NewAreaActivityLayer::openUITimer() {
    // Under another screen its end would throw that one out.
    if (!isOnStage() || !model()->getActStates()) return;
    endTime = model()->getCloseDate();
    LocalTimer::getInstance()->addLocalTimerListener(this);
}

void NewAreaActivityLayer::timeTick(int seconds) {
    model()->countDown(seconds);
    // The count and the date may be a second apart, and no tick comes after the date.
    if (model()->getCountdown() >= 1 && LocalTimer::getInstance()->getCurServerTime() < endTime)
        return setText(mRoot, "Lab_Time", formatTime(model()->getCountdown()));
    model()->setActStates(false);
    Screens::enterCity();
}

std::string NewAreaActivityLayer::formatTime(int seconds) {
    return format("%d天%d小时%d分%d秒", seconds / 86400, seconds % 86400 / 3600, seconds % 3600 / 60,
                  seconds % 60);
}

void NewAreaActivityLayer::redraw() {
    if (getDay() == 0) return;
    showRedFlag();
    updateBtnLabel();
    if (getTab() == Task::kPackTab)
        updateBuyView();
    else
        updateScrollView();
}

void NewAreaActivityLayer::showRedFlag() {
    for (int day = 1; day <= Model::kDays; ++day)
        setShown(mRoot->need(dayButton(day)), "Img_GetFlagByDay", model()->isHaveCanGetReward(day));
}

void NewAreaActivityLayer::updateBtnLabel() {
    for (int tab = 1; tab <= kTabs; ++tab) {
        Widget* button = mRoot->need(tabButton(tab));
        auto* caption = button->need<Text>("Lab_name");
        if (const Task* first = model()->getFirstTask(getDay(), tab)) caption->setString(first->labName);
        const bool chosen = tab == getTab();
        caption->setFontSize(chosen ? 33 : 30);
        caption->setOutline(chosen ? Rgb{255, 180, 0} : Rgb{148, 111, 23}, 1);
        setShown(button, "Img_RedDot", model()->isHaveCanGetReward(getDay(), tab));
    }
}

void NewAreaActivityLayer::updateScrollView() {
    const std::vector<Task> tasks = model()->getTasks(getDay(), getTab());
    fillRows(
        mList, mRow, tasks.size(), [&](Widget* row, int index) { fillRow(row, tasks[index]); }, 10);
    mList->stopScrolling();
    mList->jumpToTop();
}

void NewAreaActivityLayer::fillRow(Widget* row, const Task& task) {
    const bool claimable = model()->isClaimable(task), done = !claimable && task.isGet;
    const bool leadsOn = !claimable && !done && task.skip != -1;

    setText(row, "Lab_Task", task.actInfo);
    auto* progress = row->need<Text>("Lab_TaskTips");
    showEventProgress(progress, task.progress, task.target);
    if (task.refTyp == Task::kLargeNumber)
        progress->setString(StringFormat::formatNumber(task.progress, false) + "/" +
                            StringFormat::formatNumber(task.target, false));
    progress->setVisible(!done && task.refTyp != Task::kUncounted);
    putItemsInPlaces(row, "pnl_prop", kRewardPlaces, task.items);

    auto claim = [this, id = task.id, items = task.items] {
        if (!checkDayHasCome()) return;
        mClaimed = items;
        model()->clearCurBuyBox();  // of a purchase that was never answered
        NewAreaActivityController::getInstance()->sendGetRewardMsg(id);
    };
    auto go = [this, skip = task.skip] {
        if (checkDayHasCome()) goToOtherScene(skip);
    };
    bindButtons(row, {{"Btn_Get", claim}, {"Btn_Go", go}});
    setUsable(row->need("Btn_Get"), claimable);
    setShown(row, "Btn_Get", !done && !leadsOn);
    setShown(row, "Btn_Go", leadsOn);
    setShown(row, "Img_GetFlag", done);
}

void NewAreaActivityLayer::updateBuyView() {
    const Task* pack = model()->getFirstTask(getDay(), Task::kPackTab);
    setShown(mRoot, "Pnl_Pack", pack != nullptr);
    if (!pack) return;
    putItemIcon(mRoot->need("Pnl_Item"), {pack->param, pack->target});
    setText(mRoot, "Lab_ItemName", getItemName(pack->param));
    setText(mRoot, "Lab_CostPrice", pack->costPrice);
    setText(mRoot, "Lab_CurrentPrice", pack->curPrice);
    setText(mRoot, "Lab_Limit1", pack->limit);
    setText(mRoot, "Lab_Limit2", pack->remain);
    setShown(mRoot, "Btn_Buy", !pack->isGet);
    setShown(mRoot, "Img_bought", pack->isGet);
}

bool NewAreaActivityLayer::checkDayHasCome() const {
    const bool hasCome = getDay() <= model()->getCurDay();
    if (!hasCome) CustomTips::show("活动时间未到");
    return hasCome;
}

void NewAreaActivityLayer::buyPack() {
    const Task* pack = model()->getFirstTask(getDay(), Task::kPackTab);
    if (!pack || !checkDayHasCome()) return;
    if (!checkGold(pack->curPrice)) return;
    mClaimed.clear();
    model()->setCurBuyBox({true, getDay(), pack->curPrice});
    NewAreaActivityController::getInstance()->sendGetRewardMsg(pack->id);
}

void NewAreaActivityLayer::showGetReward() {
    if (!mClaimed.empty())
        PopReward::showItems(std::exchange(mClaimed, {}));
    else if (getTab() == Task::kPackTab)
        CustomTips::show("购买成功");
}

void NewAreaActivityLayer::goToOtherScene(int skip) {
    struct Jump {
        int skip;
        void (*open)();
        std::optional<FUNCTION_TYPE> gate = {};
    };
    static constexpr Jump kJumps[] = {
        {1, Screens::enterCampaign},
        {2, Screens::enterAllHero},
        {3, Screens::enterPvp, FUNCTION_ARENA},
        {4, Screens::enterLove, FUNCTION_AFFECTION},
        {5, Screens::enterTower, FUNCTION_TRIAL},
        {6, Screens::enterRob, FUNCTION_PLUNDER},
        {7, Screens::enterFriends},
        {8, Screens::enterMaze, FUNCTION_MAZE},
        {9, Screens::enterTakeCard, FUNCTION_CARD_DRAW},
        {10, Screens::pushTactics, FUNCTION_TACTICS},
        {11, Screens::enterStarSign, FUNCTION_STAR_SIGN},
        {12, [] { Screens::buyMore(COMMON_BUY_COIN); }},
        {13, Screens::enterBoss, FUNCTION_WORLD_BOSS},
        {14, Screens::enterStarCamp, FUNCTION_STAR_CAMP},
        {15, [] { Screens::pushVip(VipPanel::Recharge); }},
        {16, Screens::enterArtifact, FUNCTION_ARTIFACT},
    };
    for (const Jump& jump : kJumps)
        if (jump.skip == skip &&
            (!jump.gate || GuideManager::getInstance()->isFunctionOpen(*jump.gate, true)))
            jump.open();
}
