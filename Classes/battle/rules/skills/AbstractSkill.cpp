/*
 * Works out what a skill does to its targets and records it for the stage. init loads the table
 * row and setAttacker ties the skill to its fighter; then onJudgeStart asks whether it may act,
 * onTargetSelect starts a new result and picks the cells, and onAttack goes through them. mResult
 * is shared by these steps, so targets must be selected before each attack, or the harms of the
 * last use would still be in it. HP and buffs change during onAttack itself, not when the stage
 * shows them.
 */
#include "battle/rules/skills/AbstractSkill.h"

#include <algorithm>

#include "battle/rules/AbstractBuff.h"
#include "battle/rules/FightMath.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/skills/TargetRange.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"

namespace {

void addBuffUpdateInfo(SkillResultParam& result, const Fighter* fighter, const BuffUpdateParam& update) {
    // Leaving early keeps empty records out of the result, since the lookup below would create
    // one. Otherwise entries are appended, so cleared debuffs and a new buff on one fighter share
    // a record.
    if (update.added.empty() && update.removed.empty()) return;
    BuffUpdateParam& record = result.buffUpdates[fighter->getSide()][fighter->getPos()];
    record.added.insert(record.added.end(), update.added.begin(), update.added.end());
    record.removed.insert(record.removed.end(), update.removed.begin(), update.removed.end());
}

/// A chance in ten-thousandths, rounded; a negative one is none.
int toTenThousandths(float chance) {
    return std::max(truncateToInt(chance * 10000.0f + 0.5f), 0);
}

}  // namespace

bool AbstractSkill::init(int skillId) {
    const RowData* row = DataManager::getInstance()->searchSkillById(skillId);
    // A wrong type is refused before any field is written, so a skill that is being changed to a
    // bad id stays whole.
    if (!row || row->getIntData("sklTyp") != mType) return false;
    mSkillID = skillId;
    mResId = row->getIntData("resId");
    mTarTyp = row->getIntData("mTarTyp");
    mRngTyp = row->getIntData("mRngTyp");
    mDmgTyp = row->getIntData("dmgTyp");
    mCmb = row->getIntData("cmb");
    mDmgCoe = row->getFloatData("dmgCoe");
    mBufID = row->getIntData("mBufID");
    mClearBuff = row->getIntData("clearBuff");
    mDmg = row->getIntData("dmg");
    mAttrType = row->getIntData("attrType");
    mEffect = {};
    mEffect.read(row->getIntData("actionId"));
    return true;
}

void AbstractSkill::setAttacker(Fighter* attacker) {
    mOwner = attacker;
    // Without a fighter, the side and cell already in the result are left alone.
    if (attacker) {
        mResult.attackerPos = attacker->getPos();
        mResult.attackerSide = attacker->getSide();
    }
    mResult.skillID = mSkillID;
    mResult.sklTyp = mType;
    mResult.cmb = mCmb;
    mResult.transformSkin = -1;
}

void AbstractSkill::restartResult() {
    // The side is carried over the clearing because a skill without an owner has no fighter to
    // take it from again.
    E_SIDE side = mResult.attackerSide;
    mResult.clear();
    mResult.attackerSide = side;
    setAttacker(mOwner);
}

bool AbstractSkill::onJudgeStart() {
    return !mOwner || !mOwner->isBanAll();
}

E_SIDE AbstractSkill::getTargetSide(int tarTyp) const {
    if (tarTyp == 1) return oppositeSide(mResult.attackerSide);
    if (tarTyp == 2) return mResult.attackerSide;
    return mResult.targetSide;
}

std::vector<int> AbstractSkill::onTargetSelect(E_SIDE side, int range) const {
    return selectTargets(range, side, mOwner);
}

void AbstractSkill::onTargetSelect() {
    // This comes first, since restarting later would wipe the target side and the cells chosen
    // below.
    restartResult();
    mResult.targetSide = getTargetSide(mTarTyp);
    mResult.targets = onTargetSelect(mResult.targetSide, mRngTyp);
}

Fighter* AbstractSkill::getTarget(int cell) const {
    return FightModel::getInstance()->getAliveFighter(mResult.targetSide, cell);
}

void AbstractSkill::onAttack() {
    if (!mOwner) return;
    for (int cell : mResult.targets) {
        Fighter* target = getTarget(cell);
        // A target may have died since it was selected; it gets no harm record.
        if (!target) continue;
        HarmParam harm{cell, mResult.targetSide, RESULT_HIT, 0, 0};
        // Debuffs go before the damage is worked out, so the target already defends without them.
        clearDebuffs(target);
        if (mDmgTyp == 1) {
            damage(target, harm);
        } else if (mDmgTyp == 2) {
            heal(target, harm);
        } else if (mDmgTyp == 0) {
            harm.kind = RESULT_BUFF;
            harm.hits = 1;
            target->clearState();
            doBuff(mBufID, mResult, target, mOwner);
        }
        mResult.harms.push_back(harm);
    }
}

void AbstractSkill::damage(Fighter* target, HarmParam& harm) {
    float evasion = (target->getFinalDodge() + 1.0f) - mOwner->getFinalHitPrb();
    // The chance to miss is capped at 38%. A dodge of 0.1 against a hit value of 0.95 leaves 0.15,
    // or 1500.
    int missChance = evasion >= 0.38f ? 3800 : toTenThousandths(evasion);
    int critChance = toTenThousandths(std::max(mOwner->getFinalCrit() - target->getFinalCritRes(), 0.0f));
    // Keeps the two chances within 10000 together; missing takes precedence over critical hits.
    critChance = std::min(critChance, 10000 - missChance);

    // One roll decides on both.
    int roll = rollTenThousandths();
    // With a miss chance of 1500 and a critical chance of 2000, rolls below 1500 miss, 1500 to
    // 3499 are critical and the rest hit. A miss returns before doBuff, so it brings no buff.
    if (roll < missChance) {
        harm.kind = RESULT_DODGE;
        harm.hits = mCmb;
        target->clearState();
        return;
    }

    float damage = baseDamage(target);
    onSkillEffect(target, harm, damage);
    if (isRestriction(mOwner->getAttr().tagTyp, target->getAttr().tagTyp)) {
        harm.kind = RESULT_RESTRAINT;
        damage *= 1.15f;
    }
    damage *= rollSpread();
    // The flat damage joins after coefficient, restraint and spread, so only a critical hit scales
    // it. A base of 100 with coefficient 1.5, restraint and a spread of 1 gives 172.5; a flat 20
    // makes 192.5, and a critical factor of 2 makes 385.
    damage += static_cast<float>(mDmg);
    if (roll < critChance + missChance) {
        // Critical replaces restraint as the kind shown, but the factor 1.15 stays in the damage.
        harm.kind = RESULT_CRITICAL;
        damage *= mOwner->getFinalCritCoe();
    }
    int loss = truncateToInt(damage);
    onHarmModification(target, loss);
    // Costs at least 1 HP for each hit shown: a loss of 2 in 5 hits becomes -5.
    harm.value = -std::max(loss, harm.hits);
    // Tested after the minimum above, which would otherwise turn the 0 back into damage.
    if (isImmune(target)) {
        harm.value = 0;
        harm.kind = RESULT_IMMUNE;
    }
    // Both calls get the final value while the target still has its old HP.
    onAttack(mOwner, target, harm.value);
    onBeaten(mOwner, target, harm.value);
    target->onHarm(harm.value);
    doBuff(mBufID, mResult, target, mOwner);
}

float AbstractSkill::baseDamage(Fighter* target) const {
    bool physical = mOwner->getAttr().atkTyp == 1;
    int attack = truncateToInt(mOwner->getFinalAtk());
    int defence = truncateToInt(physical ? target->getFinalPDef() : target->getFinalMDef());
    float a = static_cast<float>(attack);
    float d = static_cast<float>(defence);
    // Attack 200 against defence 100 gives 150; 100 against 200 gives 25. Both formulas give half
    // the attack when the two are equal, so there is no jump. The division needs a defence at
    // least as high as the attack, which is never below 1.
    float base = attack > defence ? a + d * -0.5f : a * (a / d) * 0.5f;
    float multiplier = (mOwner->getFinalDamCoe() + 1.0f) - target->getFinalDamRes();
    // The floor of 0 keeps a high damage reduction from turning damage into healing.
    return base * std::max(multiplier, 0.0f);
}

bool AbstractSkill::isImmune(const Fighter* target) const {
    if (target->isInvincible()) return true;
    return mOwner->getAttr().atkTyp == 1 ? target->isPhyResist() : target->isMagResist();
}

void AbstractSkill::heal(Fighter* target, HarmParam& harm) {
    float base = mAttrType == 1 ? mOwner->getFinalAtk() : static_cast<float>(target->getMaxHp());
    // The spread leaves the flat part alone: 1000 max HP with coefficient 0.2, a flat 50 and a
    // spread of 1 heals 250. The record keeps this amount even where onHarm caps the HP.
    harm.value = truncateToInt(static_cast<float>(mDmg) + (base * mDmgCoe) * rollSpread());
    harm.kind = RESULT_HEAL;
    harm.hits = mCmb;
    target->clearState();
    target->onHarm(harm.value);
    doBuff(mBufID, mResult, target, mOwner);
}

void AbstractSkill::onSkillEffect(Fighter*, HarmParam& harm, float& damage) {
    harm.hits = mCmb;
    mResult.cmb = mCmb;
    damage *= mDmgCoe;
}

void AbstractSkill::doBuff(int buffId, SkillResultParam& result, Fighter* target, Fighter* caster) {
    if (buffId < 0 || !target) return;
    AbstractBuff* buff = AbstractBuff::create(buffId);
    // The chance belongs to the buff, so the buff is created before the roll that may discard it.
    if (!buff || rollFight() > buff->getProbability()) return;
    addBuffUpdateInfo(result, target, buff->addToTarget(target));
    buff->setAttacker(caster);
}

void AbstractSkill::clearDebuffs(Fighter* fighter) {
    if (mClearBuff != 1) return;
    BuffUpdateParam update;
    // A copy, because removeBuff erases from the fighter's own list during the loop.
    auto held = fighter->getVecBuff();
    for (auto& buff : held)
        if (buff->isDebuff()) update.removed.push_back(fighter->removeBuff(buff));
    addBuffUpdateInfo(mResult, fighter, update);
}

// Equal classes, or the default -1, give no restraint either way.
bool AbstractSkill::isRestriction(int tagTyp, int otherTagTyp) {
    return (tagTyp == 1 && otherTagTyp == 3) || (tagTyp == 2 && otherTagTyp == 1) ||
           (tagTyp == 3 && otherTagTyp == 2);
}
