/// The follow-up: strikes an enemy that a hit has just put into the state the skill asks for, and may leave
/// the next state behind, so that rushes chain.
#pragma once

#include "battle/rules/skills/AbstractSkill.h"

class RushSkill : public AbstractSkill {
public:
    static RushSkill* create(int skillId);

    bool init(int skillId) override;
    bool onJudgeStart() override;
    void onTargetSelect() override;
    void onHarmModification(Fighter* target, int& harm) override;
    void onSkillEffect(Fighter* target, HarmParam& harm, float& damage) override;

    int getPreTyp() const { return mPreTyp; }

private:
    RushSkill() : AbstractSkill(SKILL_RUSH) {}

    int mPreTyp = -1;  ///< state the target must be in
    int mPstTyp = -1;  ///< state left on it
};
