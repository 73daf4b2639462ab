/// What the effects of a skill have in common: their copy of the attack, their target, and the places and
/// layers that the table's numbers stand for.
#pragma once

#include "battle/rules/skills/tagSKILL_EFFECT.h"
#include "battle/stage/tagSKILL_PARAM.h"
#include "engine/scene/Node.h"

class LayerFighter;
class SpineAnimation;

class UIAbstractSkillEffect : public engine::Node {
protected:
    /// The attacker waits for the impact of a final effect.
    void setAttack(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect, UIFighter* target,
                   bool isFinal);
    SpineAnimation* addSkeleton(int resId);
    LayerFighter* getStage() const;

    engine::Vec2 getEffectPosition(int place) const;
    void setEffectZorder(int place);
    /// On the next frame.
    void removeEffect();

    tagSKILL_PARAM mAttack;
    tagSKILL_EFFECT mEffect;
    UIFighter* mTarget = nullptr;
    bool mFinal = false;
};
