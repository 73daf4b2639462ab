/*
 * Draws the world boss event from BossModel's state and passes the player's actions to
 * BossController. Entering asks for the main state; the answer comes back through the model to
 * updateSelf, and updateMainView picks the closed or the open view and restarts both countdowns.
 * While the event is open the question is repeated every 5 seconds. When the time runs out, an
 * open page keeps its last standings and sets mEnded, which bars fights until the next main state
 * arrives, while a closed page asks for the new state.
 */
#include "campaign/boss/BossLayer.h"

#include <algorithm>
#include <utility>

#include "Utils/ResourceUtils.h"
#include "Utils/TimeUtils.h"
#include "battle/FightController.h"
#include "battle/rules/FightTypes.h"
#include "campaign/boss/BossController.h"
#include "campaign/boss/BossModel.h"
#include "campaign/boss/BossRankPanel.h"
#include "campaign/boss/BossRewardPanel.h"
#include "core/MainModel.h"
#include "core/net/SocketCommunicator.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "hero/HeroModel.h"
#include "shop/DailyPrice.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/boxes/LayerWaiting.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/popups/LayerGameRules.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

// Rows of SYSTEM.d.
constexpr int kClearPriceRow = 10096;
constexpr int kInspirePricesRow = 10097;

constexpr char kPollTimer[] = "BossLayer::updateActiveState";
constexpr char kEnded[] = "活动已结束";
/// The event is over, or opens, when this one begins.
constexpr int kLastSecond = 1;
constexpr int kPanelZ = 10;
// The panel's node name, by which getPlace finds out whether it is open.
constexpr char kRewards[] = "BossRewardPanel";
/// By a boss's "prop", from 1 on.
constexpr const char* kAttributeIcons[] = {"img_shuxing11_li.png", "img_shuxing33_zhi.png",
                                           "img_shuxing22_min.png"};

BossModel& model() {
    return *BossModel::getInstance();
}

}  // namespace

// A day or more gives a text instead of a time, and a negative number counts as 0. The short style
// drops the hours: 3725 seconds become 02:05. The leading :: is needed because this method hides
// the global function of the same name.
std::string BossLayer::formatTime(int seconds, eTimeFormat style) {
    if (seconds >= 86400) return "时间未到";
    seconds = std::max(seconds, 0);
    return style == kHoursMinutesSeconds ? ::formatTime(seconds, ':')
                                         : format("%02d:%02d", seconds / 60 % 60, seconds % 60);
}

// --- building

bool BossLayer::init() {
    // Both prices must be read before initUI, which already writes them on the buttons.
    mClearPrice = DataManager::getInstance()->getSystemNumber(kClearPriceRow);
    mInspirePrices = DailyPrice::list(kInspirePricesRow);
    initUI();
    model().addObserver(this);
    return true;
}

void BossLayer::initUI() {
    Widget* root = loadLayout(this, "Image/UI_BOSS/UI_BOSS.ExportJson", "Image/Bg/img_BossBg.jpg");
    LayerCommHeadInfo::addTo(this, HEAD_INFO_WORLD_BOSS, Screens::enterCity);
    mClosed = root->need("Layer_NotOpen");
    mOpen = root->need("Layer_Activity");

    auto showRules = [] { showPopup(LayerGameRules::create(RULES_WORLD_BOSS)); };
    bindButtons(root, {{"Btn_Reward1", [this] { showRewards(); }},
                       {"Btn_Reward2", [this] { showRewards(); }},
                       {"Btn_Rule1", showRules},
                       {"Btn_Rule2", showRules},
                       {"Btn_LastRank", [this] { showRanking(); }},
                       {"Btn_Refresh", [this] { clearCoolTime(); }},
                       {"Btn_Inspire", [this] { inspire(); }}});
    // The widgets are numbered from 1, the bosses from 0. The whole panel is the button, and it
    // stays hidden until updateBossPanel finds a boss for it.
    for (int index = 0; index < std::ssize(mBosses); ++index) {
        mBosses[index].panel = mOpen->need(format("Pnl_BOSS%d", index + 1));
        mBosses[index].panel->setVisible(false);
        bindButton(mBosses[index].panel, [this, index] { fight(index); });
    }
    setText(mOpen, "Pnl_Reflush/Btn_Refresh/Lab_Price", mClearPrice);
    setDeliberate({mOpen->need("Btn_Refresh")});
    // The price is given as a function because it changes with the number of inspirations bought
    // while the page stands.
    setDeliberate({mOpen->need("Btn_Inspire")}, [this] { return getInspirePrice(); });
    updateInspireView();
}

void BossLayer::onEnter() {
    askServer(this, [this] {
        if (!model().takeEndFlag()) return BossController::getInstance()->sendGetBossMainMsg();
        updateActivityView();
        showEnded();
    });
    // Unlike its repetitions, the first question leaves nothing to see.
    scheduleOnce("BossLayer::showWaiting", [](float) {
        // Put off because sendGetBossMainMsg hides the indicator right after sending; if the
        // answer is already there, nothing is shown.
        if (isRequestPending(BOSS_MAIN_INFO)) LayerWaiting::showWaiting();
    });
}

// --- what is shown

std::vector<int> BossLayer::getPlace() const {
    // One entry, 1 while the reward panel is open and 0 otherwise; goTo reads it back in the same
    // place.
    return {getChildByName(kRewards) != nullptr};
}

void BossLayer::goTo(const std::vector<int>& place) {
    if (place[0]) showRewards();
}

void BossLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case BOSS_MAIN_INFO:
            return updateMainView();
        case BOSS_FIGHT_RESULT:
            return showBossKilledView();
        case BOSS_INSPIRE:
            updateInspireView();
            if (getInspirePrice() != -1) CustomTips::show("鼓舞成功");
            return;
        case BOSS_CLEAR_COOL_TIME:
            mCoolDown.stop();
            setShown(mOpen, "Pnl_Reflush", false);
            return CustomTips::show("挑战冷却清除成功");
        case BOSS_GET_REWARD:
            return updateRedDots();
        case BOSS_DAMAGE_RANK:
            // From now on showRanking opens its panel without asking the server again.
            mHasRanking = true;
            return;
    }
}

// Each poll's answer comes through here again, so the timer is scheduled only if it is not running
// yet. A closed event is not polled; its countdown asks for the next state when it runs out.
void BossLayer::updateMainView() {
    const BossState& state = model().getState();
    mEnded = false;  // the next event may have opened before his eyes
    if (state.openFlag != 0) {
        updateActivityView();
        if (!isScheduled(kPollTimer))
            schedule(kPollTimer,
                     [](float) {
                         // Each request begins the player's patience with the others anew.
                         if (!SocketCommunicator::getInstance()->isWaiting())
                             BossController::getInstance()->sendGetBossMainMsg();
                     },
                     {.interval = 5});
    } else {
        updateUnactivatedView();
        unschedule(kPollTimer);
    }
    // A server that names no time is asked once a second.
    const int remaining = std::max(state.remainSeconds, kLastSecond + 1);
    showRemaining(remaining);
    showCoolDown(state.cdSeconds);
    mRemaining.start(remaining);
    // Restarted with every answer, so the server's figures correct whatever the local countdowns
    // have drifted by.
    mCoolDown.start(state.cdSeconds);
}

void BossLayer::updateUnactivatedView() {
    mClosed->setVisible(true);
    mOpen->setVisible(false);
    updateRedDots();
    const auto& top3 = model().getState().top3;
    setText(mClosed, "Lab_1ST", top3[0].name);
    setText(mClosed, "Lab_2ND", top3[1].name);
    setText(mClosed, "Lab_3RD", top3[2].name);
}

void BossLayer::updateActivityView() {
    mClosed->setVisible(false);
    mOpen->setVisible(true);
    updateRedDots();
    const BossState& state = model().getState();
    auto showRow = [this](int row, const std::string& name, const std::string& damage) {
        setText(mOpen, format("Lab_Top%d", row), name);
        setText(mOpen, format("Lab_Damage%d", row), damage);
    };
    for (int row = 1; row <= 3; ++row)
        showRow(row, state.top3[row - 1].name, state.top3[row - 1].totalDam);
    // The fourth row is the player's own, whatever his rank; a myOrderNum of 0 means that he has
    // none.
    showRow(4, MainModel::getInstance()->getMainParam().name, state.myTotalDam);
    setText(mOpen, "Lab_MyRank", state.myOrderNum != 0 ? std::to_string(state.myOrderNum) : "未上榜");
    for (int index = 0; index < std::ssize(mBosses); ++index)
        updateBossPanel(index);
    updateInspireView();
}

void BossLayer::updateBossPanel(int index) {
    bossInfo& place = mBosses[index];
    Widget* panel = place.panel;
    const bossInfoFromSvr* boss = model().findBoss(index);
    panel->setVisible(boss != nullptr);
    if (!boss) return;
    // The figure is rebuilt only when another boss takes the place; otherwise each poll would
    // start its animation afresh.
    if (boss->id != place.bossId) initBossSpine(place, boss->id, index + 1 == std::ssize(mBosses) ? 1.2f : 1);

    setText(panel, "Lab_bossLevel", boss->needLvl);
    setText(panel, "Lab_BossName", boss->name);
    setText(panel, "Lab_Player", boss->killer);
    // Guards the table, which is counted from 0 while prop starts at 1: prop 2 takes
    // img_shuxing33_zhi.png. For a value outside 1 to 3 the picture stays as it was.
    if (boss->prop >= 1 && boss->prop <= std::ssize(kAttributeIcons))
        setPicture(panel, "Img_Attribute", ResourceUtils::getIconGlobalPath(kAttributeIcons[boss->prop - 1]));
    // The server sends only the health that is left; the full bar comes from the monster table, or
    // is 0 when the boss has no row there.
    const RowData* monster = DataManager::getInstance()->searchMonsterById(boss->id);
    setBar(panel, "Bar_hp", boss->hp, monster ? monster->getIntData("hp") : 0);

    // A waiting boss shows nothing but its darkened figure. The loop makes all children of the
    // other bosses visible, the marks of a kill included, so those marks must be set after it.
    const bool killed = boss->stat == BOSS_KILLED, waiting = boss->stat == BOSS_WAITING;
    for (auto& child : panel->getChildren())
        child->setVisible(!waiting || child == place.figure);
    for (const char* name : {"Img_DieFlag", "Lab_Player", "Img_Killer"})
        setShown(panel, name, killed);
    if (!place.figure) return;
    place.figure->setColor(killed ? Rgb{68, 68, 68} : waiting ? Rgb{92, 83, 89} : Rgb{255, 255, 255});
    if (killed)
        place.figure->stopAnimation();
    else
        place.figure->resumeAnimation();
}

void BossLayer::initBossSpine(bossInfo& place, int bossId, float scale) {
    // The pointer is cleared together with the removal, because without a monster row no new
    // figure follows and updateBossPanel tests for null.
    if (place.figure) std::exchange(place.figure, nullptr)->removeFromParent();
    place.bossId = bossId;
    const RowData* monster = DataManager::getInstance()->searchMonsterById(bossId);
    if (!monster) return;
    place.figure = SpineAnimation::createFighterWithResId(monster->getIntData("resID"));
    place.figure->setPosition(place.panel->getContentSize().width / 2, 40);
    // The negative horizontal scale mirrors the figure.
    place.figure->setScale(-scale, scale);
    place.figure->setSkin("skin1");
    place.figure->setAnimation(0, "wait", true);
    place.panel->addChild(place.figure, 1);
}

void BossLayer::updateInspireView() {
    setText(mOpen, "Lab_AddDamage", format("伤害加成%d%%", model().getBonusPercent()));
    const int price = getInspirePrice();
    setText(mOpen->need("Btn_Inspire"), "Lab_Price", price != -1 ? std::to_string(price) : "已满");
}

// Both views get the dot, so it is right whichever of them is showing.
void BossLayer::updateRedDots() {
    setShown(mClosed, "Btn_Reward1/Img_dot", model().canGetAnyReward());
    setShown(mOpen, "Btn_Reward2/Img_dot", model().canGetAnyReward());
}

// Speaks up only if the boss last chosen for a fight is now marked as killed; after any other
// result nothing appears.
void BossLayer::showBossKilledView() {
    const bossInfoFromSvr* boss = model().findBoss(model().getFightBossIndex());
    if (!boss || boss->stat != BOSS_KILLED) return;
    const RowData* monster = DataManager::getInstance()->searchMonsterById(model().getFightBossId());
    Widget* tips = mOpen->need("Pnl_BossDieTips");
    setText(tips, "Lab_Kill", (monster ? monster->getStringData("name") : boss->name) + "被击杀");
    setText(tips, "Lab_Killer", boss->killer);
    tips->setVisible(true);
    tips->setOpacity(0);
    // The tip rises by 200 while it is visible and is moved back once hidden, so that the next one
    // starts from the same place.
    tips->runAction(
        sequence({fadeIn(0.5f), moveBy(2, {0, 200}), fadeOut(0.5f), hide(), moveBy(0, {0, -200})}));
}

// --- time

void BossLayer::showRemaining(int seconds) {
    setText(mClosed, "Lab_CoolDown", formatTime(seconds, kHoursMinutesSeconds));
    setText(mOpen, "Lab_CntDown", formatTime(seconds, kHoursMinutesSeconds));
}

// The panel's visibility is also the lock on fighting: fight refuses for as long as it is shown.
void BossLayer::showCoolDown(int seconds) {
    setShown(mOpen, "Pnl_Reflush", seconds > 0);
    setText(mOpen, "Pnl_Reflush/Lab_CoolDown", formatTime(seconds, kMinutesSeconds));
}

// At 2 seconds the polling stops. At 1 an open page is marked as ended, while a closed one asks
// whether the event has begun. Since updateMainView starts the countdown at 2 or more, a remaining
// time of 0 from the server still leaves a second before the next question.
void BossLayer::updateBySec(int remaining) {
    // A reply in the last seconds would put the closed event in the place of the ended one.
    if (remaining <= kLastSecond + 1) unschedule(kPollTimer);
    showRemaining(remaining);
    if (remaining > kLastSecond) return;
    if (mOpen->isVisible()) return showEnded();
    // Stopped so that the question is asked once; the answer starts the countdown again in
    // updateMainView.
    mRemaining.stop();
    if (isOnStage()) BossController::getInstance()->sendGetBossMainMsg();  // else it is asked on the way back
}

// Leaves the open view with its last standings in place and stops everything that could change it
// by time. updateMainView clears mEnded again.
void BossLayer::showEnded() {
    mEnded = true;
    setText(mOpen, "Lab_CntDown", kEnded);
    setShown(mOpen, "Pnl_Reflush", false);
    mRemaining.stop();
    mCoolDown.stop();
    unschedule(kPollTimer);
}

// --- what the player does

void BossLayer::fight(int index) {
    const bossInfoFromSvr* boss = model().findBoss(index);
    if (!boss) return;
    model().setFightBoss(index);
    // The bosses fall in order: this one can be fought only after its predecessor is killed. A
    // null predecessor sets no such condition.
    const bossInfoFromSvr* before = model().findBoss(index - 1);
    if (mEnded) return CustomTips::show(kEnded);
    if (HeroModel::getInstance()->getMainHeroLevel() < boss->needLvl)
        return CustomTips::show(format("%d级才能挑战", boss->needLvl));
    if (before && before->stat != BOSS_KILLED) return CustomTips::show("请先击杀上一个BOSS");
    if (boss->stat == BOSS_KILLED) return CustomTips::show("该BOSS已被击杀");
    if (mOpen->need("Pnl_Reflush")->isVisible()) return CustomTips::show("挑战冷却中");
    Screens::enterFight(FIGHT_BOSS, boss->id);
    FightController::getInstance()->sendBossFightMsg(boss->id);
}

// The number of inspirations already bought is the index of the next price: with prices 10, 20 and
// 50, one purchase makes the next cost 20. Past the end of the list or at kMostInspirations the
// result is -1, which callers must rule out before they use it as a price.
int BossLayer::getInspirePrice() const {
    const int times = model().getState().guwuTimes;
    const bool forSale =
        times >= 0 && times < BossModel::kMostInspirations && times < std::ssize(mInspirePrices);
    return forSale ? mInspirePrices[times] : -1;
}

void BossLayer::inspire() {
    const int price = getInspirePrice();
    if (price == -1) return CustomTips::show("鼓舞次数已达上限");
    // The explanation appears at most once per page, and only before the first inspiration. The
    // count is tested first, so mFirstInspire is used up only when the box really opens, and
    // declining it uses it up as well.
    if (model().getState().guwuTimes == 0 && std::exchange(mFirstInspire, false)) {
        auto onOk = [price] { BossController::getInstance()->sendInspireMsg(price); };
        CustomPop::confirm(this, "花费金币提升对所有boss造成的伤害(仅本次提示)", onOk,
                           CUSTOM_POP_OK_CANCEL_CLOSE);
    } else if (checkGold(price)) {
        BossController::getInstance()->sendInspireMsg(price);
    }
}

void BossLayer::clearCoolTime() {
    if (checkGold(mClearPrice)) BossController::getInstance()->sendClearCoolTimeMsg(mClearPrice);
}

void BossLayer::showRewards() {
    // create may return null, and then no panel opens. The name given here is the one that
    // getPlace looks for.
    if (auto* panel = BossRewardPanel::create()) addChild(panel, kPanelZ, kRewards);
}

void BossLayer::showRanking() {
    if (auto* panel = BossRankPanel::create()) panel->show(this, kPanelZ);
    // Asked for after the panel is opened, and on each opening until a ranking has arrived.
    if (!mHasRanking) BossController::getInstance()->sendGetDamageRankMsg();
}
