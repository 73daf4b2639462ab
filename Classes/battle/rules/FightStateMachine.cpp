/*
 * Drives a battle as a loop over states: each handler sets the next state, then does its step, and
 * the loop runs on until the state is WAIT. The stage gets its calls through mFightUI and can stop
 * the machine at any step with wait() or timerWait(). A round refills rage, lets assists join and
 * both AIs launch, then takes turns through judging, targeting and attack until no living fighter
 * has one left. After that buffs and cooldowns advance, and the fight ends or the next round
 * begins.
 */
#include "battle/rules/FightStateMachine.h"

#include <algorithm>

#include "battle/rules/AILogic.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/IFightUI.h"
#include "battle/rules/skills/ActiveSkill.h"
#include "battle/rules/skills/NormalSkill.h"
#include "battle/rules/skills/TriggerSkill.h"
#include "engine/scene/Director.h"

namespace {

// If both sides still stand after this round, the fight is lost; see onRoundEnd().
constexpr int kLastRound = 20;
constexpr int kRagePerRound = 20;

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
}

FightModel& model() {
    return *FightModel::getInstance();
}

}  // namespace

FightStateMachine::FightStateMachine()
    : mEnemyAI(AILogic::create(SIDE_ENEMY)), mMyAI(AILogic::create(SIDE_MINE)) {
    // An AILogic runs from its creation, so the player's must be paused here or it would launch
    // skills without auto mode.
    mMyAI->pause();
}

FightStateMachine::~FightStateMachine() {
    // The scheduled callbacks capture `this` and must not outlive it.
    scheduler().unscheduleAll(this);
}

FightStateMachine* FightStateMachine::create() {
    return engine::handOver(new FightStateMachine, true);
}

void FightStateMachine::setAutoFight(bool on) {
    if (on) {
        mMyAI->start();
    } else {
        mMyAI->pause();
    }
}

void FightStateMachine::setCurrentSkill(AbstractSkill* skill) {
    mCurrentSkill = skill;
}

void FightStateMachine::start() {
    mPreviousState = mState;
    mState = FIGHT_START;
    scheduler().schedule(this, "FightStateMachine::execute", [this](float seconds) { execute(seconds); });
}

void FightStateMachine::wait() {
    // A second wait() would otherwise store WAIT as the previous state, and resume() could not get
    // out of it.
    if (mState == WAIT) return;
    mPreviousState = mState;
    mState = WAIT;
}

void FightStateMachine::resume() {
    // Ignored unless the machine is waiting, so one resume() ends any number of wait() calls.
    if (mState == WAIT) mState = mPreviousState;
}

void FightStateMachine::timerWait(float seconds) {
    wait();
    scheduler().scheduleOnce(
        this, "FightStateMachine::timerResume", [this](float elapsed) { timerResume(elapsed); }, seconds);
}

void FightStateMachine::fightProcess() {
    // Each step sets the next one first, so that the stage can make the machine wait before it.
    while (mFightUI) {
        switch (mState) {
            case FIGHT_START:
                onFightStart();
                break;
            case ROUND_BEFORE:
                onRoundBefore();
                break;
            case ROUND_START:
                onRoundStart();
                break;
            case TURN_START:
                onTurnStart();
                break;
            case JUDGE_START:
                onJudgeStart();
                break;
            case TARGET_SELECT:
                onTargetSelect();
                break;
            case ATTACK:
                onAttack();
                break;
            case JUDGE_END:
                onJudgeEnd();
                break;
            case TURN_END:
                onTurnEnd();
                break;
            case ROUND_BEFORE_ENEMY:
                onTurnChange();
                break;
            case ROUND_END:
                onRoundEnd();
                break;
            case FIGHT_END:
                onFightEnd();
                break;
            default:
                // WAIT has no case and ends the loop here. Since the handler had already set its
                // next state, wait() kept that one, and resume() goes on with it rather than
                // repeating the step.
                return;
        }
    }
}

void FightStateMachine::onFightStart() {
    mState = ROUND_BEFORE;
    launchFightStartAttack();
}

void FightStateMachine::onRoundBefore() {
    mState = ROUND_START;
    mSideChangeShown = false;
    ++mRound;
    model().setRound(mRound);
    mCurrentSide = SIDE_MINE;
    for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY}) {
        // Rage is set, not added to: 20 in round 1, 60 in round 3, 100 from round 5 on. What was
        // left over from the last round is lost.
        model().setSp(side, std::min(kRagePerRound * mRound, model().getTotalMaxSp()));
        mTurnDone[side] = {};
        mRushDone[side] = {};
    }
    std::vector<AssistFighterInfo> joined;
    // Assists must join, and rage must be refilled, before the AIs run, so that the newcomers'
    // skills can be launched in this round too. The enemies' AI goes first.
    model().addAssistFighter(mRound, joined);
    mEnemyAI->execute();
    mMyAI->execute();
    mFightUI->onRoundStart(joined);
}

// The state stays ROUND_START as long as one of the two reports a launch; a pass without any moves
// on.
void FightStateMachine::onRoundStart() {
    // One trigger a pass: the next pass looks for further ones.
    if (!launchRoundAttack() && !launchRoundStartAttack()) mState = TURN_START;
}

void FightStateMachine::onTurnStart() {
    mState = JUDGE_START;
    model().clearAllFighterState();
    mCurrentPos = -1;
    setCurrentSkill(nullptr);
    // A launched skill comes first and costs its owner no turn.
    for (int cell = 0; cell < kFightCells; ++cell) {
        Fighter* fighter = model().getAliveFighter(mCurrentSide, cell);
        ActiveSkill* skill = fighter ? fighter->getActiveSkill() : nullptr;
        // onJudgeStart() is asked here to pass over a skill that can't act, and the chosen one is
        // asked again in state JUDGE_START.
        if (!skill || !skill->isActived() || !skill->onJudgeStart()) continue;
        setCurrentSkill(skill);
        mCurrentPos = cell;
        return;
    }
    for (int cell = 0; cell < kFightCells; ++cell) {
        if (mTurnDone[mCurrentSide][cell]) continue;
        // Marked before the fighter is looked up, so empty cells and dead fighters are used up on
        // the way. If no cell is left, the current skill stays null and the states run through to
        // TURN_END without an attack.
        mTurnDone[mCurrentSide][cell] = true;
        Fighter* fighter = model().getAliveFighter(mCurrentSide, cell);
        if (!fighter) continue;
        mCurrentPos = cell;
        setCurrentSkill(fighter->getNormalSkill());
        return;
    }
}

void FightStateMachine::onJudgeStart() {
    AbstractSkill* skill = getCurrentSkill();
    // A refused normal skill has already spent its cell's turn, so TURN_START goes on to the next
    // cell of the same side. Without a skill the machine must go on to TURN_END, where the end of
    // the round is noticed.
    mState = skill && !skill->onJudgeStart() ? TURN_START : TARGET_SELECT;
}

void FightStateMachine::onTargetSelect() {
    mState = ATTACK;
    if (AbstractSkill* skill = getCurrentSkill()) skill->onTargetSelect();
}

void FightStateMachine::onAttack() {
    mState = JUDGE_END;
    AbstractSkill* skill = getCurrentSkill();
    // When launchBeforeAttack() reports a launch, the current skill doesn't attack in this pass.
    if (!skill || launchBeforeAttack()) return;
    skill->onAttack();
    notifyAttack(skill);
}

void FightStateMachine::onJudgeEnd() {
    if (AbstractSkill* skill = getCurrentSkill()) skill->onJudgeEnd();
    // The order is a ranking: the first that launches keeps the others from being tried in this
    // pass, and the turn doesn't end yet.
    if (launchDeadAttack() || launchRushAttack() || launchHitCountAttack() || launchStarSpriteAttack())
        return;
    mState = TURN_END;
}

void FightStateMachine::onTurnEnd() {
    model().clearAllFighterState();
    if (isFightOver()) {
        mState = FIGHT_END;
    } else if (isAllMyTurnsDone() && isAllEnemyTurnsDone()) {
        mState = ROUND_END;
    } else {
        // Set before changeSide(), which may replace it with ROUND_BEFORE_ENEMY.
        mState = TURN_START;
        changeSide();
    }
}

void FightStateMachine::changeSide() {
    if (mPvp) {
        E_SIDE other = oppositeSide(mCurrentSide);
        // Sides alternate while both have turns. With three living fighters against one the order
        // is mine, enemy, mine, mine.
        if (isTurnsDone(other)) return;
        mCurrentSide = other;
        mFightUI->onChangeSide(other, true);
        return;
    }
    if (!isAllMyTurnsDone()) return;
    mCurrentSide = SIDE_ENEMY;
    // Holds while no living enemy has used its turn, so the step before the enemies act is not
    // taken between their normal turns.
    if (!isAllEnemyTurnsUnDone()) return;
    mState = ROUND_BEFORE_ENEMY;
    // A launched enemy skill costs no turn, so the check above can pass several times in a round.
    // This flag, reset in onRoundBefore(), shows the change to the stage once.
    if (mSideChangeShown) return;
    mSideChangeShown = true;
    mFightUI->onChangeSide(SIDE_ENEMY, false);
}

void FightStateMachine::onTurnChange() {
    mState = TURN_START;
    launchRoundBeforeEnemyAttack();
}

void FightStateMachine::onRoundEnd() {
    mState = ROUND_BEFORE;
    for (int cell = 0; cell < kFightCells; ++cell) {
        for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY}) {
            Fighter* fighter = model().getAliveFighter(side, cell);
            if (!fighter) continue;
            if (ActiveSkill* skill = fighter->getActiveSkill()) skill->decreaseCD();
            if (TriggerSkill* skill = fighter->getTriggerSkill()) skill->onRoundEnd();
        }
    }
    clearHitCount();
    RoundParam round;
    // Ticks come before the countdown, so a buff in its last round still takes effect.
    model().onBuffRoundTick(round);
    model().decreaseAllBuffRound(round);
    mFightUI->onRoundEnd(round);

    if (isFightOver()) {
        mState = FIGHT_END;
    } else if (mRound >= kLastRound) {
        mResult = 1;
        mState = FIGHT_END;
    }
}

bool FightStateMachine::isFightOver() {
    bool lost = model().isAllFighterDead(SIDE_MINE);
    bool won = model().isAllFighterDead(SIDE_ENEMY);
    if (won) mResult = 0;
    // Comes second on purpose of order: if both sides are dead, the loss overwrites the win.
    if (lost) mResult = 1;
    return lost || won;
}

bool FightStateMachine::isWon() const {
    if (mResult != 0) return false;
    int count = model().getWinCount();
    // Without a count the stage sets no further term, and defeating the enemies is enough.
    if (count < 1) return true;
    // With a count of 8, a victory in round 8 is a win and one in round 9 is not, though the
    // enemies are dead.
    if (model().getWinCond() == 3) return mRound <= count;
    if (model().getWinCond() == 2) return model().getMyAliveFighterCount() >= count;
    return true;
}

void FightStateMachine::onFightEnd() {
    // Timers of the stage may still resume the machine: it has nowhere to go.
    mState = WAIT;
    mPreviousState = WAIT;
    bool won = isWon();
    // A win gives 3 with no dead hero, 2 with one and 1 with two or more; a loss gives 0.
    mFightUI->onFightEnd(won, won ? std::max(3 - model().getMyDeadFighterCount(), 1) : 0);
}

bool FightStateMachine::isTurnsDone(E_SIDE side) const {
    for (int cell = 0; cell < kFightCells; ++cell)
        if (!mTurnDone[side][cell] && model().getAliveFighter(side, cell)) return false;
    return true;
}

// Not the opposite of isTurnsDone(): a side where some have acted is neither, and a side without
// living fighters is both.
bool FightStateMachine::isTurnsUnDone(E_SIDE side) const {
    for (int cell = 0; cell < kFightCells; ++cell)
        if (mTurnDone[side][cell] && model().getAliveFighter(side, cell)) return false;
    return true;
}

void FightStateMachine::setRushTurn(E_SIDE side, int cell) {
    // The marks last until onRoundBefore() clears them. A cell outside the field is ignored here
    // and reads as not launched below.
    if (cell >= 0 && cell < kFightCells) mRushDone[side][cell] = true;
}

bool FightStateMachine::launchedRushTurn(E_SIDE side, int cell) const {
    return cell >= 0 && cell < kFightCells && mRushDone[side][cell];
}
