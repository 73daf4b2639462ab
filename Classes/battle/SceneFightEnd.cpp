// The battle after its last blow: the winners, the settlement, and the way back.
#include "battle/FightController.h"
#include "battle/SceneFight.h"
#include "battle/hud/LayerFightInfo.h"
#include "battle/hud/LayerManualSkill.h"
#include "battle/rules/FightModel.h"
#include "battle/settlement/LayerSettlement.h"
#include "battle/stage/LayerFighter.h"
#include "campaign/BarrierModel.h"
#include "campaign/ChapterModel.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/sdk/TalkingData.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "modes/plunder/RobModel.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"

using namespace engine;

namespace {

// One key for starting and stopping the check, so that it can end itself.
constexpr char kAwaitSettlement[] = "SceneFight::awaitSettlement";

std::string getFailureText() {
    const FightModel* model = FightModel::getInstance();
    const std::string amount = std::to_string(model->getWinCount());
    switch (model->getWinCond()) {
        case 1:
            return "未能击败全部敌人，请再接再厉";
        case 2:
            // The model's count is a number of deaths here and a number of rounds in the next
            // case: condition 3 with count 10 says that the win did not come within 10 rounds.
            return "死亡人数超过" + amount + "，请再接再厉";
        case 3:
            return "未能在" + amount + "回合内取胜，请再接再厉";
        default:
            return "通关条件未达成，请再接再厉";
    }
}

// Fills in the cost for the three kinds that have one here and leaves the others as they are.
void addCosts(tagSettlementInfo& info) {
    if (info.fightType == FIGHT_BARRIER) {
        const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(info.id);
        // A stage that the model doesn't know costs nothing.
        info.powerCost = barrier ? barrier->cost : 0;
    }
    if (info.fightType == FIGHT_ACTIVITY)
        info.powerCost = ActivityModel::getInstance()->getPowerCost(info.id);
    if (info.fightType == FIGHT_ROB) info.energyCost = RobModel::getRobCostEnergy();
}

}  // namespace

bool SceneFight::isScoredByDamage(FIGHT_TYPE type) {
    // Asked first, because the current activity mode says nothing about a battle of another kind.
    if (type != FIGHT_ACTIVITY) return false;
    const ACTIVITY_TYPE mode = ActivityModel::getInstance()->getCurActivityType();
    return mode == ACTIVITY_EXP || mode == ACTIVITY_COIN;
}

void SceneFight::onFightEnd(bool win, int stars) {
    // The blows of a skipped battle were not shown, so the fallen and the health bars are brought
    // to the final state in one go.
    if (mSkip) {
        Director::getInstance().getScheduler().setTimeScale(1);
        mLayerFighter->setDeadFighterUnvisible();
        mLayerFighter->updateAllFighterHpBar();
    }
    // Kept before the timers start: showWinners, doFightEnd and the settlement all read the
    // outcome from here.
    mWin = win;
    mStars = stars;
    // Two timers run side by side: the winners cheer after 1, and the way out begins after 2.
    scheduleOnce(
        "callBackWinAni", [this](float) { showWinners(); }, 1);
    scheduleOnce(
        "callBackFightEnd",
        [this](float) {
            // A defeat skips the tutorial's closing moment and goes straight on.
            if (!mWin) return doFightEnd();
            afterGuide([this] { doFightEnd(); });
            GuideManager::getInstance()->startFightEndGuide(kGuideInterface, mFightId);
        },
        2);
}

void SceneFight::showWinners() {
    mLayerFightInfo->setVisible(false);
    mLayerManualSkill->setVisible(false);
    mMask->setVisible(false);
    mLayerFighter->removeAllUIBuff();
    mLayerFighter->startWinAnimation(mWin ? SIDE_MINE : SIDE_ENEMY);
}

// Decides whether the outcome goes to the server. While a box stands on the scene it only
// schedules itself again, so it may run many times before it gets past the first check.
void SceneFight::doFightEnd() {
    // A player whose account was taken over must not go on, nor log in again by a request.
    if (CustomPop::standsOn(*this))
        return scheduleOnce("SceneFight::doFightEnd", [this](float) { doFightEnd(); });
    // The tutorial's last word may have been the next battle.
    if (FightController::getInstance()->isFightRequested()) return;
    // The tutorial's battle is not settled: it leads straight on to the city.
    if (mFightType == FIGHT_GUIDE) return jumpScene();
    // The maze screen lies beneath this one, so the scene is popped and the result passed on,
    // without a settlement from here.
    if (mFightType == FIGHT_MAZE) {
        Director::getInstance().popScene();
        return Screens::tellMazeOfFight(mWin);
    }
    // A lost stage is not sent. An empty reply takes the same path as a real one, and mWin makes
    // the panel show the defeat.
    if (mFightType == FIGHT_BARRIER && !mWin) return onSettlementConfirmed({});
    sendFightResult();
}

void SceneFight::sendFightResult() {
    // The scene passes itself as the one who waits; the reply comes back through
    // onSettlementConfirmed or onSettlementRefused.
    FightController::getInstance()->handleSettlement(mFightType, mFightId, mStars, this);
    // All controls are hidden by now: a player who gives up on the reply must be led out.
    schedule(kAwaitSettlement, [this](float) {
        if (CustomPop::standsOn(*this) || !FightController::exists() ||
            !FightController::getInstance()->isGivenUp())
            return;
        // Stopped before leaving, so the check doesn't fire again while the screens change.
        unschedule(kAwaitSettlement);
        jumpScene();
    });
}

void SceneFight::onSettlementRefused(const std::string& message) {
    // The box may outlast the scene, so it holds only a weak reference and does nothing if the
    // scene is gone.
    CustomPop::show(message, [scene = Weak(this)](CustomPop*, CustomRetType) {
        if (scene) scene->jumpScene();
    });
}

void SceneFight::onSettlementConfirmed(const tagSettlementInfo& settled) {
    // The reply is copied because the scene adds what it knows itself: kind, id, outcome and
    // stars.
    tagSettlementInfo info = settled;
    info.fightType = mFightType;
    info.id = mFightId;
    info.win = mWin;
    info.stars = mStars;
    if (isScoredByDamage(mFightType)) {
        info.win = true;
        // By completion, 49 gives one star, 50 and 98 give two, and 99 gives three. The stars from
        // the machine are replaced.
        info.stars = info.completion < 50 ? 1 : info.completion < 99 ? 2 : 3;
    }
    // Must follow the block above, since a battle scored by damage counts as won here even if mWin
    // is false.
    if (info.win) addCosts(info);
    if (!info.win && mFightType == FIGHT_TOWER) info.failureText = getFailureText();
    // However fast he fights, he reads what he has won.
    Director::getInstance().getScheduler().setTimeScale(1);
    // The order 9 lifts the panel above the battle's layers, which were added without one.
    addChild(LayerSettlement::create(info), 9);
    onResultTalkingData(false);
}

void SceneFight::jumpScene() {
    // Several ways lead here, such as the box of a refusal and the check for a lost reply. The
    // first one counts; a second would leave the next screen as well.
    if (std::exchange(mLeft, true)) return;
    switch (mFightType) {
        case FIGHT_BARRIER:
            ChapterModel::getInstance()->setJumpType(JUMP_FROM_BATTLE);
            return Screens::returnToCampaign(mFightId);
        case FIGHT_ACTIVITY:
            return Screens::returnToActivity();
        case FIGHT_PVP:
            return Screens::returnToPvp(mWin);
        case FIGHT_MAZE:
            return Screens::returnToMaze();
        case FIGHT_ROB:
        case FIGHT_LOVE:
            // These battles were laid over the screen that began them, so popping is enough to get
            // back.
            return Director::getInstance().popScene();
        case FIGHT_TOWER:
            return Screens::returnToTower();
        case FIGHT_TRAIL:
            return Screens::returnToTrail();
        // Takes the tutorial, the boss and any kind without a case of its own.
        default:
            return Screens::enterCityLoading();
    }
}

// --- analytics

std::string SceneFight::getMissionName() const {
    if (mFightType == FIGHT_BARRIER || mFightType == FIGHT_ACTIVITY || mFightType == FIGHT_TOWER)
        return std::to_string(mFightId);
    // An empty name means that the battle is not reported at all. Trail 3 becomes "试炼3层".
    return mFightType == FIGHT_TRAIL && mFightId >= 1 ? "试炼" + std::to_string(mFightId) + "层" : "";
}

void SceneFight::onBeginTalkingData() {
    if (const std::string mission = getMissionName(); !mission.empty()) TalkingData::onBegin(mission);
}

void SceneFight::onResultTalkingData(bool escaped) {
    const std::string mission = getMissionName();
    if (mission.empty()) return;
    // An escape is reported as a failure with its own reason, whatever mWin holds.
    if (escaped || !mWin)
        TalkingData::onFailed(mission, escaped ? "逃跑" : "战斗失败");
    else
        TalkingData::onCompleted(mission);
}
