// The skills that fire by themselves, on events and after other skills.
#include "battle/rules/FightModel.h"
#include "battle/rules/FightStateMachine.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/IFightUI.h"
#include "battle/rules/StarSprite.h"
#include "battle/rules/skills/RushSkill.h"
#include "battle/rules/skills/StarSkill.h"
#include "battle/rules/skills/TriggerSkill.h"

namespace {

FightModel& model() {
    return *FightModel::getInstance();
}

}  // namespace

// Counting comes before showing, so a stage that reads the hit counts during onAttack finds this
// skill's hits already in them.
void FightStateMachine::notifyAttack(AbstractSkill* skill) {
    addHitCount(skill->getSkillResultParam());
    mFightUI->onAttack(skill->getSkillResultParam(), skill->getSkillEffectParam());
}

void FightStateMachine::addHitCount(SkillResultParam* result) {
    // The hits of a star skill stay out of both sides' counts.
    if (result->sklTyp != AbstractSkill::SKILL_STAR) {
        int hits = 0;
        for (auto& harm : result->harms) {
            // The kind has to be tested because a dodged or immune target carries a number of hits
            // too. With a combo of 2 on three targets, one of which dodges, 2 + 2 = 4 hits are
            // added.
            bool counts =
                harm.kind == RESULT_HIT || harm.kind == RESULT_CRITICAL || harm.kind == RESULT_RESTRAINT;
            if (counts) hits += harm.hits;
        }
        if (result->attackerSide == SIDE_MINE) {
            model().addMyHitCount(hits);
        } else {
            model().addEnemyHitCount(hits);
        }
    }
    StarSprite* sprite = model().getStarSprite(result->attackerSide);
    // A normal attack charges the sprite of the attacker's side once, however many targets it had
    // and even if all of them dodged.
    if (result->sklTyp == AbstractSkill::SKILL_NORMAL && sprite && sprite->getStarSkill())
        sprite->getStarSkill()->addSpriteAG();
}

void FightStateMachine::clearHitCount() {
    model().clearMyHitCount();
    model().clearEnemyHitCount();
}

/// The first fighter's trigger that fires, the player's side first.
TriggerSkill* FightStateMachine::findTrigger(bool (TriggerSkill::*test)()) const {
    // The test may do the trigger's work as well as answer, so the search stops at the first yes:
    // the fighters behind it are not asked in this call.
    for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY}) {
        for (int cell = 0; cell < kFightCells; ++cell) {
            Fighter* fighter = model().getAliveFighter(side, cell);
            TriggerSkill* skill = fighter ? fighter->getTriggerSkill() : nullptr;
            if (skill && (skill->*test)()) return skill;
        }
    }
    return nullptr;
}

/// Shows a trigger that has done its work already; then the machine goes on with the given step.
bool FightStateMachine::notifyTrigger(TriggerSkill* skill, STATE next) {
    if (!skill) return false;
    // The state is set before the stage is told. The stage may make the machine wait from inside
    // onAttack, and an assignment after that would overwrite the waiting state.
    mState = next;
    notifyAttack(skill);
    return true;
}

bool FightStateMachine::launchFightStartAttack() {
    return notifyTrigger(findTrigger(&TriggerSkill::triggerFightStart), FIGHT_START);
}

// Goes on with ROUND_START, as launchRoundStartAttack does; the two differ in the question they
// put to the triggers.
bool FightStateMachine::launchRoundAttack() {
    return notifyTrigger(findTrigger(&TriggerSkill::triggerRound), ROUND_START);
}

bool FightStateMachine::launchRoundStartAttack() {
    return notifyTrigger(findTrigger(&TriggerSkill::triggerRoundStart), ROUND_START);
}

// Unlike notifyTrigger, this shows nothing yet: the skill becomes the current one and takes the
// usual steps from JUDGE_START on, with its own choice of targets.
void FightStateMachine::runNext(AbstractSkill* skill) {
    setCurrentSkill(skill);
    mState = JUDGE_START;
}

bool FightStateMachine::launchRoundBeforeEnemyAttack() {
    TriggerSkill* skill = findTrigger(&TriggerSkill::triggerRoundBeforeEnemy);
    if (skill) runNext(skill);
    return skill;
}

/// The trigger skill of whoever used the current skill.
TriggerSkill* FightStateMachine::attackersTrigger() const {
    // The attacker is looked up by side and cell among the living, so one that has died since
    // gives no trigger.
    AbstractSkill* skill = getCurrentSkill();
    if (!skill) return nullptr;
    const SkillResultParam& result = *skill->getSkillResultParam();
    Fighter* attacker = model().getAliveFighter(result.attackerSide, result.attackerPos);
    return attacker ? attacker->getTriggerSkill() : nullptr;
}

bool FightStateMachine::launchBeforeAttack() {
    TriggerSkill* skill = attackersTrigger();
    // The attack itself starts over: its targets may have changed.
    return skill && skill->triggerBeforeAttack(getCurrentSkill()) && notifyTrigger(skill, JUDGE_START);
}

bool FightStateMachine::launchDeadAttack() {
    TriggerSkill* skill = attackersTrigger();
    // The trigger is asked before runNext, because runNext replaces the very skill that the
    // question is about.
    if (!skill || !skill->triggerTargetDead(getCurrentSkill())) return false;
    runNext(skill);
    return true;
}

/// The control state of the first opponent that is in one; 0 when none is.
RESULT_STATE FightStateMachine::findControlState() const {
    // The lowest cell with a control state decides alone. With state 2 in cell 1 and state 1 in
    // cell 4, the answer is 2, and rush skills that ask for 1 get no chance.
    E_SIDE side = oppositeSide(mCurrentSide);
    for (int cell = 0; cell < kFightCells; ++cell) {
        Fighter* fighter = model().getAliveFighter(side, cell);
        RESULT_STATE state = fighter ? controlState(fighter->getState()) : RESULT_BUFF;
        if (state) return state;
    }
    return RESULT_BUFF;
}

bool FightStateMachine::canRush(int cell, RESULT_STATE state) const {
    if (launchedRushTurn(mCurrentSide, cell)) return false;
    Fighter* fighter = model().getAliveFighter(mCurrentSide, cell);
    return fighter && fighter->getRushSkill() && fighter->getRushSkill()->getPreTyp() == state;
}

bool FightStateMachine::launchRushAttack() {
    RESULT_STATE state = findControlState();
    // Without this exit, state 0 would match a rush skill whose getPreTyp is 0.
    if (!state) return false;
    // Whoever acts now goes first.
    int rusher = canRush(mCurrentPos, state) ? mCurrentPos : -1;
    // Runs only when the current fighter cannot rush, and ends at the lowest cell that can.
    for (int cell = 0; rusher < 0 && cell < kFightCells; ++cell)
        if (canRush(cell, state)) rusher = cell;
    if (rusher < 0) return false;
    // The rusher becomes the acting fighter. Its flag is set before the skill runs, so canRush
    // refuses it when rushes follow one another.
    mCurrentPos = rusher;
    setRushTurn(mCurrentSide, rusher);
    runNext(model().getAliveFighter(mCurrentSide, rusher)->getRushSkill());
    return true;
}

bool FightStateMachine::launchHitCountAttack() {
    // Asks the acting side alone, from cell 0 up; the first trigger that agrees becomes the
    // current skill and the others are not asked.
    for (int cell = 0; cell < kFightCells; ++cell) {
        Fighter* fighter = model().getAliveFighter(mCurrentSide, cell);
        TriggerSkill* skill = fighter ? fighter->getTriggerSkill() : nullptr;
        if (!skill || !skill->triggerHitCount()) continue;
        runNext(skill);
        return true;
    }
    return false;
}

bool FightStateMachine::launchStarSpriteAttack() {
    StarSprite* sprite = model().getStarSprite(mCurrentSide);
    // A side may have no sprite, and a sprite may have no skill for its level, so both are tested
    // before the skill is asked.
    if (!sprite || !sprite->getStarSkill() || !sprite->getStarSkill()->isReady()) return false;
    runNext(sprite->getStarSkill());
    return true;
}
