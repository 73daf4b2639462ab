/*
 * Resets the record of a skill's outcome, and fills the description of a skill's effect from its
 * table row.
 */
#include "battle/SkillResultParam.h"

#include "battle/tagSKILL_EFFECT.h"
#include "core/DataManager.h"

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
    // Ids and positions go back to -1, counts to 0 and both sides to SIDE_MINE.
    targets.clear();
    harms.clear();
    selfHeal = {};
    transformSkin = -1;
    // Only the inner lists are emptied; buffUpdates itself keeps its entries.
    for (auto& updates : buffUpdates)
        updates.clear();
}

void tagSKILL_EFFECT::read(int effectId) {
    const RowData* row = DataManager::getInstance()->searchSkillEffectById(effectId);
    // An unknown id changes nothing, so an object that was read before keeps its earlier effect.
    if (!row) return;
    preResId = row->getIntData("preResId");
    actResId = row->getIntData("actResId");
    disTyp = row->getIntData("disTyp");
    distance = row->getIntData("distance");
    preTyp = row->getIntData("preTyp");
    preOrdTyp = row->getIntData("preOrdTyp");
    actTyp = row->getIntData("actTyp");
    preTagTyp = row->getIntData("preTagTyp");
    aniId = row->getStringData("aniId");
    preAni = row->getStringData("preAni");
    actAni = row->getStringData("actAni");
    moveTyp = row->getIntData("moveTyp");
}
