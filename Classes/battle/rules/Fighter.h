/// One participant of a battle: a hero, a monster or an assist. Holds what it is, its HP, its skills and its
/// buffs; every rule reads its attributes with the buffs' share included.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/rules/AbstractBuff.h"
#include "battle/rules/FightTypes.h"
#include "engine/base/Ref.h"

class ActiveSkill;
class BuffSkill;
class NormalSkill;
class RushSkill;
class TriggerSkill;

/// A fighter's attributes before any buff.
struct FighterAttr {
    int tagTyp = -1;  ///< restraint class: 1 beats 3, 3 beats 2, 2 beats 1
    int atkTyp = -1;  ///< 1 hits the physical defence, any other value the magic one
    int jobTyp = 0;
    int sexTyp = 0;
    int atk = 0;
    int pdd = 0;
    int mdd = 0;
    float criPrb = 0;
    float criCoe = 0;
    float ctrPrb = 0;  ///< chance that a normal attack uses its control variant
    float miss = 0;
    float hit = 0;
    float criRes = 0;
    float damCoe = 0;
    float damRes = 0;
};

class Fighter : public engine::Ref {
public:
    static Fighter* create();

    int getHeroID() const { return mHeroID; }
    void setHeroID(int id) { mHeroID = id; }
    int getResID() const { return mResID; }
    void setResID(int id) { mResID = id; }
    const std::string& getName() const { return mName; }
    void setName(const char* name) { mName = name ? name : ""; }
    E_SIDE getSide() const { return mSide; }
    void setSide(E_SIDE side) { mSide = side; }
    int getPos() const { return mPos; }
    void setPos(int cell) { mPos = cell; }
    const FighterAttr& getAttr() const { return mAttr; }
    void setAttr(const FighterAttr& attr) { mAttr = attr; }

    // HP changes by `onHarm` alone.
    /// HP at the start of the battle.
    void initHp(int64_t maxHp, int64_t hp);
    int64_t getHp() const { return mHp; }
    int64_t getMaxHp() const { return mMaxHp; }
    int64_t getStartHp() const { return mStartHp; }
    float getPercentHP() const;
    bool isAlive() const { return mHp > 0; }
    /// Damage is negative, healing positive. A fighter that dies loses its buffs.
    void onHarm(int delta);
    /// Life steal after an attack that changed the target's HP by `value`. Gives what was healed.
    int onBlood(int value);

    /// What the last hit left on the fighter; gone at the end of the turn.
    RESULT_STATE getState() const { return mState; }
    void setState(RESULT_STATE state) { mState = state; }
    void clearState() { mState = RESULT_BUFF; }

    // The skills: null when the fighter has none of the kind. Setting an id that names no such skill changes
    // nothing.
    NormalSkill* getNormalSkill() const { return mNormalSkill; }
    ActiveSkill* getActiveSkill() const { return mActiveSkill; }
    RushSkill* getRushSkill() const { return mRushSkill; }
    BuffSkill* getBuffSkill() const { return mBuffSkill; }
    TriggerSkill* getTriggerSkill() const { return mTriggerSkill; }
    void setNormalSkill(int skillId);
    void setActiveSkill(int skillId);
    void setRushSkill(int skillId);
    void setBuffSkill(int skillId);
    void setTriggerSkill(int skillId);

    // The buffs, in the order in which they came.
    const std::vector<engine::Own<AbstractBuff>>& getVecBuff() const { return mBuffs; }
    BuffInfo addBuff(AbstractBuff* buff);
    BuffInfo removeBuff(AbstractBuff* buff);
    /// Counts a round down on every buff; what ran out goes into the record under the fighter's cell.
    void decreaseBuffRound(BuffUpdates& out);
    bool hasBuff(BUFF_TYPE type) const;
    bool isBanAll() const { return hasBuff(BUFF_BAN_ALL); }
    bool isBanActive() const { return hasBuff(BUFF_BAN_ACTIVE); }
    bool isBanNormal() const { return hasBuff(BUFF_BAN_NORMAL); }
    bool isBanRush() const { return hasBuff(BUFF_BAN_RUSH); }
    bool hasTyrants() const { return hasBuff(BUFF_TYRANT); }
    bool isBuffResist() const { return hasBuff(BUFF_RESIST); }
    bool isInvincible() const { return hasBuff(BUFF_INVINCIBLE); }
    bool isPhyResist() const { return hasBuff(BUFF_PHYSICAL_IMMUNITY); }
    bool isMagResist() const { return hasBuff(BUFF_MAGIC_IMMUNITY); }

    // The attributes with the buffs' share. Only the attack has a floor: 1.
    float getFinalAtk() const;
    float getFinalPDef() const;
    float getFinalMDef() const;
    float getFinalCrit() const;
    float getFinalDodge() const;
    float getFinalHitPrb() const;
    float getFinalCritRes() const;
    float getFinalCritCoe() const;
    float getFinalDamCoe() const;
    float getFinalDamRes() const;

    /// Becomes the monster, with full HP and its skills; name, figure, place and buffs stay. False when there
    /// is no such monster.
    bool onChange(int monsterId);

protected:
    Fighter();
    ~Fighter() override;

private:
    float withBuffs(float base, double (AbstractBuff::*addition)() const) const;

    int mHeroID = -1;
    int mResID = -1;
    std::string mName;
    int mPos = -1;
    int64_t mMaxHp = 0;
    int64_t mHp = 0;
    int64_t mStartHp = 0;
    FighterAttr mAttr;
    E_SIDE mSide = SIDE_MINE;
    RESULT_STATE mState = RESULT_BUFF;
    engine::Own<NormalSkill> mNormalSkill;
    engine::Own<ActiveSkill> mActiveSkill;
    engine::Own<RushSkill> mRushSkill;
    engine::Own<BuffSkill> mBuffSkill;
    engine::Own<TriggerSkill> mTriggerSkill;
    std::vector<engine::Own<AbstractBuff>> mBuffs;
};
