/// A skill that answers a hit, given or taken, with a buff.
#pragma once

#include "battle/rules/skills/AbstractSkill.h"

class BuffSkill : public AbstractSkill {
public:
    static BuffSkill* create(int skillId);
    using AbstractSkill::onAttack;
    using AbstractSkill::onBeaten;

    bool init(int skillId) override;
    void onAttack(SkillResultParam* result, Fighter* attacker, Fighter* target);
    void onBeaten(SkillResultParam* result, Fighter* attacker, Fighter* target);

private:
    BuffSkill() : AbstractSkill(SKILL_BUFF) {}
    void buff(int orgTyp, SkillResultParam* result, Fighter* attacker, Fighter* target);

    int mOrgTyp = -1;  ///< 1 answers a hit given, 2 one taken
};
