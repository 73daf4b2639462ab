/// The attack of a side's star sprite, which charges with the normal attacks of its side.
#pragma once

#include "battle/rules/skills/AbstractSkill.h"

class StarSprite;

class StarSkill : public AbstractSkill {
public:
    static StarSkill* create(int skillId);
    using AbstractSkill::onAttack;

    void onAttack() override;

    /// The sprite keeps the skill, not the other way round.
    void setStarSprite(StarSprite* sprite);
    void addSpriteAG();
    bool isReady() const { return mAg >= kCharged; }

private:
    StarSkill() : AbstractSkill(SKILL_STAR) {}
    void damage(Fighter* target, HarmParam& harm);

    static constexpr int kCharged = 100;

    int mAg = 0;
    StarSprite* mSprite = nullptr;
};
