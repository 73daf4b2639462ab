/*
 * Strikes for a sprite instead of a fighter: the damage comes from mSprite, and buffs are cast
 * without a caster. addSpriteAG fills the charge until isReady holds, and onAttack works through
 * the targets already in mResult, adds one harm for each living one and empties the charge.
 */
#include "battle/rules/skills/StarSkill.h"

#include <algorithm>

#include "battle/rules/FightMath.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/StarSprite.h"
#include "core/ClampToInt.h"

StarSkill* StarSkill::create(int skillId) {
    auto* skill = new StarSkill;
    return engine::handOver(skill, skill->init(skillId));
}

void StarSkill::setStarSprite(StarSprite* sprite) {
    mSprite = sprite;
    setAttacker(nullptr);
    mResult.attackerPos = -1;
    if (sprite) mResult.attackerSide = sprite->getSide();
}

void StarSkill::addSpriteAG() {
    // Six calls give 90, and the seventh is cut from 105 to 100.
    mAg = std::min(mAg + 15, kCharged);
}

void StarSkill::onAttack() {
    for (int cell : mResult.targets) {
        Fighter* target = getTarget(cell);
        if (!target || !mSprite) continue;
        doBuff(mBufID, mResult, target, nullptr);
        HarmParam harm{cell, mResult.targetSide, RESULT_HIT, 0, 0};
        if (mDmgTyp == 1) {
            damage(target, harm);
        } else if (mDmgTyp == 2) {
            float base = static_cast<float>(mSprite->getBasicDamage());
            harm.kind = RESULT_HEAL;
            harm.value = truncateToInt(base * mDmgCoe * rollSpread());
            harm.hits = 1;
            target->clearState();
            // onHarm takes a signed change: positive here for a heal, negative in damage.
            target->onHarm(harm.value);
        } else if (mDmgTyp == 0) {
            harm.kind = RESULT_BUFF;
            harm.hits = 1;
            target->clearState();
        }
        mResult.harms.push_back(harm);
    }
    mAg = 0;
}

void StarSkill::damage(Fighter* target, HarmParam& harm) {
    harm.hits = mCmb;
    // A dodge of 0.25 becomes 2500, and a draw below that misses.
    if (rollTenThousandths() < truncateToInt(target->getFinalDodge() * 10000.0f)) {
        harm.kind = RESULT_DODGE;
        target->clearState();
        return;
    }
    float base = static_cast<float>(mSprite->getBasicDamage());
    float damage = base * (mDmgCoe + mSprite->getAdditionalCoefficient()) * rollSpread();
    // 120.7 is stored as -120; a product of zero or less still costs 1.
    harm.value = damage > 0 ? -truncateToInt(damage) : -1;
    target->onHarm(harm.value);
}
