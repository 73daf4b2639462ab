/*
 * Copies one row of the effect table into the struct. Since a missing row returns before the first
 * assignment, a caller can fill in defaults beforehand, as NormalSkill does for its control
 * variant.
 */
#include "battle/rules/skills/tagSKILL_EFFECT.h"

#include "core/tables/DataManager.h"

void tagSKILL_EFFECT::read(int effectId) {
    const RowData* row = DataManager::getInstance()->searchSkillEffectById(effectId);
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
