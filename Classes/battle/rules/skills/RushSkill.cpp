/*
 * Picks a single enemy by the state it is in, instead of by a range, and replaces that state with
 * pstTyp. When this equals the preTyp of another rush, that one can pick the same target next.
 */
#include "battle/rules/skills/RushSkill.h"

#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "core/tables/DataManager.h"

RushSkill* RushSkill::create(int skillId) {
    auto* skill = new RushSkill;
    return engine::handOver(skill, skill->init(skillId));
}

bool RushSkill::init(int skillId) {
    if (!AbstractSkill::init(skillId)) return false;
    const RowData* row = DataManager::getInstance()->searchSkillById(skillId);
    mPreTyp = row->getIntData("preTyp");
    mPstTyp = row->getIntData("pstTyp");
    return true;
}

bool RushSkill::onJudgeStart() {
    return AbstractSkill::onJudgeStart() && !(mOwner && mOwner->isBanRush());
}

void RushSkill::onTargetSelect() {
    // Must come first, or the target of the last use would still be in the list.
    restartResult();
    mResult.targetSide = getTargetSide(1);
    for (int cell = 0; cell < kFightCells; ++cell) {
        Fighter* target = getTarget(cell);
        if (!target || target->getState() != mPreTyp) continue;
        mResult.targets.push_back(cell);
        // The lowest matching cell wins; without a match the list stays empty.
        return;
    }
}

void RushSkill::onHarmModification(Fighter* target, int& harm) {
    if (target->hasTyrants()) harm = 1;
}

void RushSkill::onSkillEffect(Fighter* target, HarmParam& harm, float&) {
    harm.hits = mCmb;
    target->setState(RESULT_STATE(mPstTyp));
}
