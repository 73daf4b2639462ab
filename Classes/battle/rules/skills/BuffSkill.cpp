/*
 * Turns a hit that others exchange into a buff, cast in the owner's name. Both entry points pass
 * their number to buff, which acts when it equals orgTyp.
 */
#include "battle/rules/skills/BuffSkill.h"

#include "battle/rules/Fighter.h"
#include "core/tables/DataManager.h"

BuffSkill* BuffSkill::create(int skillId) {
    auto* skill = new BuffSkill;
    return engine::handOver(skill, skill->init(skillId));
}

bool BuffSkill::init(int skillId) {
    if (!AbstractSkill::init(skillId)) return false;
    mOrgTyp = DataManager::getInstance()->searchSkillById(skillId)->getIntData("orgTyp");
    return true;
}

void BuffSkill::onAttack(SkillResultParam* result, Fighter* attacker, Fighter* target) {
    buff(1, result, attacker, target);
}

void BuffSkill::onBeaten(SkillResultParam* result, Fighter* attacker, Fighter* target) {
    buff(2, result, attacker, target);
}

void BuffSkill::buff(int orgTyp, SkillResultParam* result, Fighter* attacker, Fighter* target) {
    if (mOrgTyp != orgTyp || !result || !attacker || !target) return;
    // tarTyp means a party of the hit here, not a side: 1 the one who struck, 2 the one who was
    // struck.
    if (mTarTyp == 1) doBuff(mBufID, *result, attacker, mOwner);
    if (mTarTyp == 2) doBuff(mBufID, *result, target, mOwner);
}
