/*
 * Decides on which event the skill goes off and keeps it from going off again too soon. A test
 * compares the event with triTyp and, for most kinds, the fired mark that onAttack sets. fireIf
 * then selects and strikes at once, while the tests that don't use it merely answer. onRoundEnd
 * takes the mark back for the kinds that may repeat.
 */
#include "battle/rules/skills/TriggerSkill.h"

#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "core/tables/DataManager.h"

TriggerSkill* TriggerSkill::create(int skillId) {
    auto* skill = new TriggerSkill;
    return engine::handOver(skill, skill->init(skillId));
}

bool TriggerSkill::init(int skillId) {
    if (!AbstractSkill::init(skillId)) return false;
    const RowData* row = DataManager::getInstance()->searchSkillById(skillId);
    mTriTyp = row->getIntData("triTyp");
    mTriAmn = row->getIntData("triAmn");
    mMoster = row->getIntData("moster");
    mSkin = row->getIntData("skin");
    // Whether it has fired stays: a transformation makes this very skill another one while it is being used.
    return true;
}

void TriggerSkill::onAttack() {
    AbstractSkill::onAttack();
    mTriggered = true;
    // A monster number below 1 means that the skill strikes without a transformation.
    if (mMoster < 1 || !mOwner) return;
    mOwner->onChange(mMoster);
    mResult.transformSkin = mSkin;
    clearDebuffs(mOwner);
}

bool TriggerSkill::fireIf(bool due) {
    if (!due || !onJudgeStart()) return false;
    // The targets must be chosen before onAttack, which resolves the hits on them.
    onTargetSelect();
    onAttack();
    return true;
}

bool TriggerSkill::triggerFightStart() {
    return fireIf(isArmed(TRIGGER_FIGHT_START));
}

bool TriggerSkill::triggerRound() {
    // Waits for exactly that round: with triAmn 3 it is due in round 3, not in round 4.
    return fireIf(isArmed(TRIGGER_ROUND) && FightModel::getInstance()->getRound() == mTriAmn);
}

bool TriggerSkill::triggerRoundStart() {
    return fireIf(isArmed(TRIGGER_ROUND_START));
}

bool TriggerSkill::triggerBeforeAttack(AbstractSkill* skill) {
    return fireIf(isArmed(TRIGGER_BEFORE_ATTACK) && skill->isNormalSkill());
}

bool TriggerSkill::triggerRoundBeforeEnemy() {
    return isArmed(TRIGGER_ROUND_BEFORE_ENEMY) && FightModel::getInstance()->getRound() == mTriAmn;
}

bool TriggerSkill::triggerTargetDead(AbstractSkill* skill) {
    // Leaves the fired mark out, so that it can answer several kills in one round.
    if (mTriTyp != TRIGGER_TARGET_DEAD) return false;
    if (!skill->isNormalSkill() && !skill->isTriggerSkill()) return false;
    const SkillResultParam& result = *skill->getSkillResultParam();
    if (result.targets.empty()) return false;
    FightModel* model = FightModel::getInstance();
    // getFighter rather than getAliveFighter, because a dead target is what is looked for. The
    // first target alone counts, and somebody on its side must still live.
    Fighter* target = model->getFighter(result.targetSide, result.targets.front());
    if (!target || target->isAlive()) return false;
    return !model->isAllFighterDead(result.targetSide) && onJudgeStart();
}

bool TriggerSkill::triggerHitCount() {
    if (!isArmed(TRIGGER_HIT_COUNT) || !mOwner) return false;
    // At least, not exactly: a count that jumps from 4 to 7 still meets a triAmn of 5.
    return FightModel::getInstance()->getHitCount(mOwner->getSide()) >= mTriAmn && onJudgeStart();
}

void TriggerSkill::onRoundEnd() {
    switch (mTriTyp) {
        case TRIGGER_ROUND_START:
        case TRIGGER_HIT_COUNT:
        case TRIGGER_BEFORE_ATTACK:
        case TRIGGER_ROUND_BEFORE_ENEMY:
            mTriggered = false;
            break;
        // Fight start and fixed round keep their mark, so they don't fire again.
        default:
            break;
    }
}
