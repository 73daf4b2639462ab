/*
 * Puts a result back to its declared defaults, so that one object can serve use after use without
 * keeping old entries.
 */
#include "battle/rules/skills/SkillResultParam.h"

SkillResultParam* SkillResultParam::create() {
    return engine::handOver(new SkillResultParam, true);
}

void SkillResultParam::clear() {
    skillID = -1;
    sklTyp = -1;
    cmb = 0;
    attackerSide = SIDE_MINE;
    targetSide = SIDE_MINE;
    attackerPos = -1;
    targets.clear();
    harms.clear();
    selfHeal = {};
    transformSkin = -1;
    for (auto& updates : buffUpdates)
        updates.clear();
}
