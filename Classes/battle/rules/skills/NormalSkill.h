/// The normal attack. By chance it comes in its control variant, which opens the target to rush skills.
#pragma once

#include "battle/rules/skills/AbstractSkill.h"

class NormalSkill : public AbstractSkill {
public:
    static NormalSkill* create(int skillId);
    using AbstractSkill::onAttack;

    bool init(int skillId) override;
    bool onJudgeStart() override;
    void onTargetSelect() override;
    /// Life steal.
    void onAttack(Fighter* attacker, Fighter* target, int value) override;
    void onSkillEffect(Fighter* target, HarmParam& harm, float& damage) override;

    /// How the variant that leaves a control state is staged.
    const tagSKILL_EFFECT& getControlEffect() const { return mControlEffect; }

private:
    NormalSkill() : AbstractSkill(SKILL_NORMAL) {}

    int mStaTyp = -1;  ///< state that the control variant leaves
    float mCDmgCoe = -1;
    int mCCmb = -1;
    tagSKILL_EFFECT mNormalEffect;
    tagSKILL_EFFECT mControlEffect;
};
