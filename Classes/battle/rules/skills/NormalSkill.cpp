/*
 * Draws for each target whether the attack comes in its normal or its control variant. init loads
 * the numbers and the staging of both, onTargetSelect goes back to the normal staging, and
 * onSkillEffect makes the draw and copies the chosen set into the result and mEffect.
 */
#include "battle/rules/skills/NormalSkill.h"

#include "battle/rules/FightMath.h"
#include "battle/rules/Fighter.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"

namespace {

/// The control variant's columns stand in the skill's table, or else in the row of its effect.
const RowData* rowWith(const char* column, const RowData* skill) {
    DataManager* data = DataManager::getInstance();
    if (data->getTable("SKILL.d")->getFieldIndex(column) >= 0) return skill;
    const RowData* effect = data->searchSkillEffectById(skill->getIntData("actionId"));
    return effect ? effect : skill;
}

}  // namespace

NormalSkill* NormalSkill::create(int skillId) {
    auto* skill = new NormalSkill;
    return engine::handOver(skill, skill->init(skillId));
}

bool NormalSkill::init(int skillId) {
    if (!AbstractSkill::init(skillId)) return false;
    const RowData* row = DataManager::getInstance()->searchSkillById(skillId);
    mStaTyp = rowWith("staTyp", row)->getIntData("staTyp");
    mCDmgCoe = rowWith("cDmgCoe", row)->getFloatData("cDmgCoe");
    mCCmb = truncateToInt(rowWith("cCmb", row)->getFloatData("cCmb"));
    mNormalEffect = mEffect;
    // Both start from what the base class has read, so the control variant keeps the normal
    // staging when effId is below 1 or its row is missing.
    mControlEffect = mEffect;
    int effectId = rowWith("effId", row)->getIntData("effId");
    if (effectId >= 1) mControlEffect.read(effectId);
    return true;
}

bool NormalSkill::onJudgeStart() {
    return AbstractSkill::onJudgeStart() && !(mOwner && mOwner->isBanNormal());
}

void NormalSkill::onTargetSelect() {
    // An attack that is dodged is staged as the normal one, whatever the last one was.
    mEffect = mNormalEffect;
    AbstractSkill::onTargetSelect();
}

void NormalSkill::onAttack(Fighter* attacker, Fighter*, int value) {
    int heal = attacker->onBlood(value);
    // A position of -1 marks that nothing was stolen.
    mResult.selfHeal = {heal > 0 ? attacker->getPos() : -1, attacker->getSide(), RESULT_BLOOD,
                        heal > 0 ? heal : 0, 0};
}

void NormalSkill::onSkillEffect(Fighter* target, HarmParam& harm, float& damage) {
    // One draw decides hits, coefficient, staging and state together, so they can't be mixed. A
    // damage of 200 with a coefficient of 1.5 goes on as 300.
    bool control = rollFight() <= mOwner->getAttr().ctrPrb;
    harm.hits = control ? mCCmb : mCmb;
    mResult.cmb = harm.hits;
    damage *= control ? mCDmgCoe : mDmgCoe;
    mEffect = control ? mControlEffect : mNormalEffect;
    target->setState(control ? RESULT_STATE(mStaTyp) : RESULT_BUFF);
}
