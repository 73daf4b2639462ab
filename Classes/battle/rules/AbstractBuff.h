/// A timed effect on one fighter: a ban, a changed attribute, damage or healing at every round's end, life
/// steal or a protection.
#pragma once

#include "battle/rules/FightTypes.h"
#include "engine/base/Ref.h"

class Fighter;

/// What a buff does. "Value" is a share of somebody's attribute, as the buff's table row says.
enum BUFF_TYPE : int {
    BUFF_BAN_ALL = 1,
    BUFF_BAN_ACTIVE = 2,
    BUFF_BAN_NORMAL = 3,
    BUFF_BAN_RUSH = 4,
    BUFF_ATTACK = 5,
    BUFF_PHYSICAL_DEFENCE = 6,
    BUFF_MAGIC_DEFENCE = 7,
    BUFF_CRITICAL = 8,
    BUFF_DODGE = 9,
    BUFF_LIFE_STEAL = 10,
    BUFF_POISON = 11,
    BUFF_HEAL = 12,  ///< at every round's end, but not while its holder bleeds
    BUFF_BLEED = 13,
    BUFF_DAMAGE_UP = 14,
    BUFF_DAMAGE_DOWN = 15,
    BUFF_TYRANT = 16,  ///< rush skills hardly hurt the holder
    BUFF_BOTH_DEFENCES = 17,
    BUFF_CRITICAL_RESISTANCE = 18,
    BUFF_HIT = 19,
    BUFF_CRITICAL_DAMAGE = 20,
    BUFF_RESIST = 21,      ///< takes the holder's debuffs away and lets no new one come
    BUFF_INVINCIBLE = 22,  ///< the same, and no hit hurts
    BUFF_PHYSICAL_IMMUNITY = 23,
    BUFF_MAGIC_IMMUNITY = 24,
};

class AbstractBuff : public engine::Ref {
public:
    /// Null when no row of BUFF_INFO.d has the id.
    static AbstractBuff* create(int buffId);
    virtual bool init(int buffId);

    int getBuffID() const { return mBuffID; }
    int getOnceEffectResId() const { return mOnceEffectResId; }
    int getConstancyEffectResId() const { return mConstancyEffectResId; }
    bool isCircleFlip() const { return mCircleFlip; }
    bool isOnceFlip() const { return mOnceFlip; }
    BUFF_TYPE getType() const { return mBufTyp; }
    /// Chance that the buff lands: 1 is always.
    float getProbability() const { return mBufPrb; }
    BuffInfo getInfo() const;
    /// The caster.
    void setAttacker(Fighter* attacker);

    bool isBanAll() const { return mBufTyp == BUFF_BAN_ALL; }
    bool isBanActive() const { return mBufTyp == BUFF_BAN_ACTIVE; }
    bool isBanNormal() const { return mBufTyp == BUFF_BAN_NORMAL; }
    bool isBanRush() const { return mBufTyp == BUFF_BAN_RUSH; }
    bool isTyrants() const { return mBufTyp == BUFF_TYRANT; }
    bool isBuffResist() const { return mBufTyp == BUFF_RESIST; }
    bool isInvincible() const { return mBufTyp == BUFF_INVINCIBLE; }
    bool isPhyResist() const { return mBufTyp == BUFF_PHYSICAL_IMMUNITY; }
    bool isMagResist() const { return mBufTyp == BUFF_MAGIC_IMMUNITY; }
    bool isDebuff() const { return mGainTpy == 2; }

    // What the buff adds to an attribute of its holder: 0 unless it is of that type.
    double atkAddition() const;
    double defAddition() const;
    double mdefAddition() const;
    double critAddition() const;
    double dodgeAddition() const;
    double damageUpAddition() const;
    double damageDownAddition() const;
    double critResAddition() const;
    double hitAddition() const;
    double critCoeAddition() const;

    /// What the holder heals after an attack that changed its target's HP by `value`.
    int doBlood(int value);
    int doBeaten(int value);
    /// Change of the holder's HP at the end of a round.
    int doRoundTick() const;
    /// True when the buff has run out.
    bool decreaseRound();

    /// Settles the buff on the fighter, which may push others out or refuse it.
    BuffUpdateParam addToTarget(Fighter* target);

protected:
    AbstractBuff() = default;

private:
    /// A base attribute by the code that the tables use for it.
    double getFighterAttr(Fighter* fighter, int code) const;
    double doAttrAddition(int code) const;
    double doAttrAddition() const { return doAttrAddition(mQuoValType); }
    double additionOf(BUFF_TYPE type) const { return mBufTyp == type ? doAttrAddition() : 0; }
    bool replaces(const AbstractBuff& old) const;

    engine::Weak<Fighter> mAttacker;
    Fighter* mHolder = nullptr;
    int mOnceEffectResId = -1;
    int mConstancyEffectResId = -1;
    bool mCircleFlip = false;
    bool mOnceFlip = false;
    int mBuffID = -1;
    int mMbufTyp = -1;  ///< who replaces whom: 1 by priority, 2 the same type, others stack
    BUFF_TYPE mBufTyp = BUFF_TYPE(-1);
    float mBufPrb = 0;
    int mRoundsLeft = -1;
    int mGainTpy = -1;
    float mLastValue = 0;
    int mQuoTarTyp = -1;   ///< whose attribute counts: 1 the caster's, 2 the holder's
    int mQuoValType = -1;  ///< which attribute
    float mFactorA = 0;
    float mFactorB = 0;
    int mPriority = -1;
};
