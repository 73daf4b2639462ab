/// Runs one battle: who acts, with which skill, what follows on it, when a round ends and who wins. It draws
/// nothing: it tells the stage each step, and stands still while the stage lets it wait.
#pragma once

#include <array>

#include "battle/rules/FightTypes.h"
#include "engine/base/Ref.h"

class AILogic;
class AbstractSkill;
class Fighter;
class FightModel;
class IFightUI;
class SkillResultParam;
class TriggerSkill;

class FightStateMachine : public engine::Ref {
public:
    using E_SIDE = ::E_SIDE;
    enum STATE : int {
        FIGHT_START,
        ROUND_BEFORE,
        ROUND_START,
        TURN_START,
        JUDGE_START,
        TARGET_SELECT,
        ATTACK,
        JUDGE_END,
        TURN_END,
        ROUND_BEFORE_ENEMY,
        ROUND_END,
        FIGHT_END,
        WAIT,
    };

    static FightStateMachine* create();

    void setFightUI(IFightUI* ui) { mFightUI = ui; }
    /// The sides change after every turn.
    void setPVP(bool pvp) { mPvp = pvp; }
    /// The player's active skills launch by themselves.
    void setAutoFight(bool on);

    /// From the next frame on the battle runs by itself.
    void start();
    void wait();
    void resume();
    /// Waits that many seconds.
    void timerWait(float seconds);
    /// Runs until the next wait.
    void fightProcess();

    STATE getCurrentState() const { return mState; }
    void setCurrentState(STATE state) { mState = state; }
    AbstractSkill* getCurrentSkill() const { return mCurrentSkill.get(); }
    void setCurrentSkill(AbstractSkill* skill);

    // Steps that a caller may also take by hand.
    void onFightStart();
    void onTurnChange();
    void notifyAttack(AbstractSkill* skill);
    void addHitCount(SkillResultParam* result);
    void clearHitCount();

    // Whose turn is over in this round, and who has rushed.
    bool isTurnsDone(E_SIDE side) const;
    bool isAllMyTurnsDone() const { return isTurnsDone(SIDE_MINE); }
    bool isAllEnemyTurnsDone() const { return isTurnsDone(SIDE_ENEMY); }
    bool isAllMyTurnsUnDone() const { return isTurnsUnDone(SIDE_MINE); }
    bool isAllEnemyTurnsUnDone() const { return isTurnsUnDone(SIDE_ENEMY); }
    void setRushTurn(E_SIDE side, int cell);
    bool launchedRushTurn(E_SIDE side, int cell) const;

protected:
    FightStateMachine();
    ~FightStateMachine() override;

private:
    using Flags = std::array<bool, kFightCells>;

    void execute(float) { fightProcess(); }
    void timerResume(float) { resume(); }

    void onRoundBefore();
    void onRoundStart();
    void onTurnStart();
    void onJudgeStart();
    void onTargetSelect();
    void onAttack();
    void onJudgeEnd();
    void onTurnEnd();
    void onRoundEnd();
    void onFightEnd();

    void changeSide();
    bool isFightOver();
    bool isWon() const;
    bool isTurnsUnDone(E_SIDE side) const;

    // Skills that fire by themselves; each is true when one did.
    bool launchFightStartAttack();
    bool launchRoundAttack();
    bool launchRoundStartAttack();
    bool launchRoundBeforeEnemyAttack();
    bool launchBeforeAttack();
    bool launchDeadAttack();
    bool launchRushAttack();
    bool launchHitCountAttack();
    bool launchStarSpriteAttack();
    TriggerSkill* findTrigger(bool (TriggerSkill::*test)()) const;
    bool notifyTrigger(TriggerSkill* skill, STATE next);
    TriggerSkill* attackersTrigger() const;
    RESULT_STATE findControlState() const;
    bool canRush(int cell, RESULT_STATE state) const;
    void runNext(AbstractSkill* skill);

    STATE mState = WAIT;
    STATE mPreviousState = WAIT;
    int mResult = 0;  ///< 0 won, 1 lost
    E_SIDE mCurrentSide = SIDE_MINE;
    int mCurrentPos = -1;
    int mRound = 0;
    Flags mTurnDone[2] = {};
    Flags mRushDone[2] = {};
    IFightUI* mFightUI = nullptr;
    engine::Weak<AbstractSkill> mCurrentSkill;
    engine::Own<AILogic> mEnemyAI;
    engine::Own<AILogic> mMyAI;
    bool mPvp = false;
    bool mSideChangeShown = false;
};
