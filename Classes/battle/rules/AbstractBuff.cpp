/*
 * Turns one table row into an effect that a fighter holds. addToTarget() settles it, pushing out
 * debuffs or the buff it replaces, and reports both changes for the stage. From then on the
 * attribute getters, doBlood() and doRoundTick() work out their value afresh through
 * doAttrAddition(), from the caster's or the holder's attributes, so it follows these as they
 * change. decreaseRound() counts the buff down to its end.
 */
#include "battle/rules/AbstractBuff.h"

#include <cmath>

#include "battle/rules/Fighter.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"

AbstractBuff* AbstractBuff::create(int buffId) {
    auto* buff = new AbstractBuff;
    return engine::handOver(buff, buff->init(buffId));
}

bool AbstractBuff::init(int buffId) {
    const RowData* row = DataManager::getInstance()->searchBuffById(buffId);
    if (!row) return false;
    mBuffID = buffId;
    mOnceEffectResId = row->getIntData("onceBuff");
    mConstancyEffectResId = row->getIntData("serialBuff");
    mCircleFlip = row->getIntData("rotate") == 1;
    mOnceFlip = row->getIntData("onceRotate") == 1;
    mMbufTyp = row->getIntData("mbufTyp");
    mBufTyp = BUFF_TYPE(row->getIntData("bufTyp"));
    mBufPrb = row->getFloatData("bufPrb");
    mRoundsLeft = row->getIntData("rnd");
    mGainTpy = row->getIntData("gainTpy");
    mQuoTarTyp = row->getIntData("quoTarTyp");
    mQuoValType = row->getIntData("quoValType");
    mFactorA = row->getFloatData("factorA");
    mFactorB = row->getFloatData("factorB");
    mPriority = row->getIntData("priority");
    return true;
}

void AbstractBuff::setAttacker(Fighter* attacker) {
    mAttacker = attacker;
}

BuffInfo AbstractBuff::getInfo() const {
    return {mBuffID, mBufTyp, mOnceEffectResId, mConstancyEffectResId, mCircleFlip, mOnceFlip};
}

double AbstractBuff::getFighterAttr(Fighter* fighter, int code) const {
    if (!fighter) return 0;
    const FighterAttr& attr = fighter->getAttr();
    switch (code) {
        case 1:
            return attr.atk;
        case 2:
            return static_cast<double>(fighter->getHp());
        case 3:
            return static_cast<double>(fighter->getMaxHp());
        case 4:
            return attr.pdd;
        case 5:
            return attr.criPrb;
        case 6:
            // The size of the last HP change given to doBlood() or doBeaten(), whichever came
            // later; 0 before the first.
            return std::fabs(mLastValue);
        case 7:
            return attr.damCoe;
        case 8:
            return attr.damRes;
        case 9:
            return attr.mdd;
        case 10:
            return attr.criRes;
        case 11:
            return attr.hit;
        case 12:
            return attr.criCoe;
        default:
            return 0;
    }
}

double AbstractBuff::doAttrAddition(int code) const {
    // Any other owner code gives 0, without even the fixed part mFactorB.
    if (mQuoTarTyp != 1 && mQuoTarTyp != 2) return 0;
    Fighter* fighter = mQuoTarTyp == 1 ? mAttacker.get() : mHolder;
    // With an attribute of 500, mFactorA 0.5 and mFactorB 30 this is 280. If there is no fighter
    // the attribute counts as 0 and mFactorB alone remains.
    return getFighterAttr(fighter, code) * mFactorA + mFactorB;
}

double AbstractBuff::atkAddition() const {
    return additionOf(BUFF_ATTACK);
}

double AbstractBuff::defAddition() const {
    // A buff on both defences passes over its own mQuoValType: code 4 is the base here and code 9
    // in mdefAddition(), so each defence grows from its own kind.
    return mBufTyp == BUFF_BOTH_DEFENCES ? doAttrAddition(4) : additionOf(BUFF_PHYSICAL_DEFENCE);
}

double AbstractBuff::mdefAddition() const {
    return mBufTyp == BUFF_BOTH_DEFENCES ? doAttrAddition(9) : additionOf(BUFF_MAGIC_DEFENCE);
}

double AbstractBuff::critAddition() const {
    return additionOf(BUFF_CRITICAL);
}

double AbstractBuff::dodgeAddition() const {
    return additionOf(BUFF_DODGE);
}

double AbstractBuff::damageUpAddition() const {
    return additionOf(BUFF_DAMAGE_UP);
}

double AbstractBuff::damageDownAddition() const {
    return additionOf(BUFF_DAMAGE_DOWN);
}

double AbstractBuff::critResAddition() const {
    return additionOf(BUFF_CRITICAL_RESISTANCE);
}

double AbstractBuff::hitAddition() const {
    return additionOf(BUFF_HIT);
}

double AbstractBuff::critCoeAddition() const {
    return additionOf(BUFF_CRITICAL_DAMAGE);
}

int AbstractBuff::doBlood(int value) {
    // Must be stored before doAttrAddition(), which may read it as code 6. A change of -250 with
    // mFactorA 0.5 and mFactorB 0 then heals 125.
    mLastValue = static_cast<float>(value);
    return mBufTyp == BUFF_LIFE_STEAL ? truncateToInt(std::fabs(doAttrAddition())) : 0;
}

int AbstractBuff::doBeaten(int value) {
    mLastValue = static_cast<float>(value);
    return 0;
}

int AbstractBuff::doRoundTick() const {
    bool ticks = mBufTyp == BUFF_POISON || mBufTyp == BUFF_HEAL || mBufTyp == BUFF_BLEED;
    return ticks ? truncateToInt(doAttrAddition()) : 0;
}

bool AbstractBuff::decreaseRound() {
    // A buff of 3 rounds survives two calls and runs out on the third. A count of 1, 0 or less
    // runs out on the first.
    if (mRoundsLeft <= 1) return true;
    --mRoundsLeft;
    return false;
}

bool AbstractBuff::replaces(const AbstractBuff& old) const {
    // Ticking buffs push nothing out, whatever their group says, so several poisons add up.
    if (mBufTyp == BUFF_POISON || mBufTyp == BUFF_HEAL || mBufTyp == BUFF_BLEED) return false;
    if (mMbufTyp != old.mMbufTyp) return false;
    // On equal priority the newcomer wins; an old buff of higher priority stays, and the new one
    // is added beside it.
    if (mMbufTyp == 1) return old.mPriority <= mPriority;
    return mMbufTyp == 2 && mBufTyp == old.mBufTyp && mGainTpy == old.mGainTpy;
}

BuffUpdateParam AbstractBuff::addToTarget(Fighter* target) {
    BuffUpdateParam update;
    mHolder = target;
    if (!target || !target->isAlive()) return update;

    if (isBuffResist() || isInvincible()) {
        // A copy, because removeBuff() changes the fighter's own list during the loop.
        auto held = target->getVecBuff();
        for (auto& buff : held)
            if (buff->isDebuff()) update.removed.push_back(target->removeBuff(buff));
    }
    // A refused debuff returns before the search below, so it can't push out an older buff either.
    if (isDebuff() && (target->isBuffResist() || target->isInvincible())) return update;

    engine::Own<AbstractBuff> old;
    // The search comes before addBuff(), since a buff with group 1 or 2 would otherwise match
    // itself. It stops at the first match: one newcomer replaces one buff at most.
    for (auto& buff : target->getVecBuff()) {
        if (!replaces(*buff)) continue;
        old = buff;
        break;
    }
    update.added.push_back(target->addBuff(this));
    if (old) update.removed.push_back(target->removeBuff(old));
    return update;
}
