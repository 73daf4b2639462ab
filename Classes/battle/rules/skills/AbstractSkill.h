/// One thing that a fighter can do. The state machine asks the skill whether it may act, lets it choose its
/// targets and resolve the hits, and hands the result to the stage.
#pragma once

#include "battle/rules/FightTypes.h"
#include "battle/rules/skills/SkillResultParam.h"
#include "battle/rules/skills/tagSKILL_EFFECT.h"
#include "engine/base/Ref.h"

class Fighter;
class RowData;

class AbstractSkill : public engine::Ref {
public:
    using RESULT_STATE = ::RESULT_STATE;
    enum SKILL_TYPE : int {
        SKILL_NORMAL = 1,
        SKILL_ACTIVE = 2,
        SKILL_RUSH = 3,  ///< follows up on an enemy that is in a control state
        SKILL_BUFF = 4,
        SKILL_TRIGGER = 5,  ///< fires on events of the battle
        SKILL_STAR = 6,
    };

    /// Reads the skill's row of SKILL.d. False, and nothing changed, when there is none of the class's type.
    virtual bool init(int skillId);
    /// Whether the owner may use it now.
    virtual bool onJudgeStart();
    virtual void onTargetSelect();
    virtual void onAttack();
    virtual void onJudgeEnd() {}
    /// Called for each hit, before the target's HP change.
    virtual void onAttack(Fighter* /*attacker*/, Fighter* /*target*/, int /*value*/) {}
    virtual void onBeaten(Fighter* /*attacker*/, Fighter* /*target*/, int /*value*/) {}
    virtual void onHarmModification(Fighter* /*target*/, int& /*harm*/) {}
    /// Sets the number of hits and the control state, and scales the damage.
    virtual void onSkillEffect(Fighter* target, HarmParam& harm, float& damage);

    /// Makes the fighter the owner, who isn't kept.
    void setAttacker(Fighter* attacker);
    Fighter* getAttacker() const { return mOwner; }
    int getSkillID() const { return mSkillID; }
    int getSkillResId() const { return mResId; }
    SkillResultParam* getSkillResultParam() { return &mResult; }
    tagSKILL_EFFECT* getSkillEffectParam() { return &mEffect; }

    bool isNormalSkill() const { return mType == SKILL_NORMAL; }
    bool isActiveSkill() const { return mType == SKILL_ACTIVE; }
    bool isRushSkill() const { return mType == SKILL_RUSH; }
    bool isBuffSkill() const { return mType == SKILL_BUFF; }
    bool isTriggerSkill() const { return mType == SKILL_TRIGGER; }
    bool isStarSkill() const { return mType == SKILL_STAR; }

    /// Whether the first restraint class beats the second.
    static bool isRestriction(int tagTyp, int otherTagTyp);

protected:
    explicit AbstractSkill(SKILL_TYPE type) : mType(type) {}

    /// 1 the enemy's side, 2 the owner's; other values leave the side as it was.
    E_SIDE getTargetSide(int tarTyp) const;
    std::vector<int> onTargetSelect(E_SIDE side, int range) const;
    Fighter* getTarget(int cell) const;
    /// Empties the result of the last use and writes down who acts.
    void restartResult();
    /// Draws whether the buff lands, when there is such a buff, and puts it on the target.
    void doBuff(int buffId, SkillResultParam& result, Fighter* target, Fighter* caster);
    /// Takes the debuffs of a fighter away, if this is a skill that does.
    void clearDebuffs(Fighter* fighter);

    const SKILL_TYPE mType;
    int mSkillID = -1;
    int mResId = -1;
    int mTarTyp = -1;
    int mRngTyp = -1;
    int mDmgTyp = -1;  ///< 0 buff only, 1 damage, 2 heal
    int mCmb = -1;     ///< hits of one use, and the least damage
    float mDmgCoe = -1;
    int mBufID = -1;
    int mClearBuff = 0;
    int mDmg = 0;
    int mAttrType = -1;
    Fighter* mOwner = nullptr;
    SkillResultParam mResult;
    tagSKILL_EFFECT mEffect;

private:
    void damage(Fighter* target, HarmParam& harm);
    void heal(Fighter* target, HarmParam& harm);
    float baseDamage(Fighter* target) const;
    bool isImmune(const Fighter* target) const;
};
