/*
 * Gives an effect node its data, its figure, its place and its layer. setAttack has to come first,
 * since the other steps, except the removal, read the attack or the target. The stage is reached
 * through the target, which must therefore be on it already.
 */
#include "battle/stage/UIAbstractSkillEffect.h"

#include "battle/rules/skills/AbstractSkill.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/fighter/UIFighter.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

enum Place { BehindTarget = 1, BeforeTarget = 2, OverSide = 3, BehindSide = 4, AtAttacker = 5 };

}  // namespace

// Both structures are copied, so an effect that counts hits changes only its own attack.
void UIAbstractSkillEffect::setAttack(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect,
                                      UIFighter* target, bool isFinal) {
    mAttack = attack;
    mEffect = effect;
    mTarget = target;
    mFinal = isFinal;
}

SpineAnimation* UIAbstractSkillEffect::addSkeleton(int resId) {
    auto* skeleton = SpineAnimation::createSkillWithResId(resId);
    if (mAttack.attacker->getSide() == SIDE_ENEMY) skeleton->setScaleX(-1);
    addChild(skeleton);
    return skeleton;
}

LayerFighter* UIAbstractSkillEffect::getStage() const {
    return mTarget->getLayerFighter();
}

Vec2 UIAbstractSkillEffect::getEffectPosition(int place) const {
    const bool closeUp = mAttack.sklTyp == AbstractSkill::SKILL_ACTIVE;
    switch (place) {
        case BehindTarget:
        case BeforeTarget:
            return getStage()->getPlace(mTarget->getSide(), mTarget->getIndex(), closeUp);
        case OverSide:
        case BehindSide:
            return getStage()->getEffectActPosition(mAttack.targetSide, closeUp);
        case AtAttacker:
            return mAttack.attacker->getPosition();
        // An unknown number gives the origin here, and in setEffectZorder it leaves the layer as
        // it was.
        default:
            return {};
    }
}

void UIAbstractSkillEffect::setEffectZorder(int place) {
    const int target = LayerFighter::getZorderByIndex(mTarget->getIndex());
    switch (place) {
        // With the target on layer 20, behind is 19 and before is 30.
        case BehindTarget:
            return setZOrder(target - 1);
        case BeforeTarget:
            return setZOrder(target + 10);
        case OverSide:
            return setZOrder(50);
        case BehindSide:
            return setZOrder(1);
        case AtAttacker:
            return setZOrder(mAttack.attacker->getZOrder() + 10);
    }
}

// The wait lets a caller go on using this node after the call, as the onEnd methods do.
void UIAbstractSkillEffect::removeEffect() {
    scheduleOnce("UIAbstractSkillEffect::removeEffect", [this](float) { removeFromParent(); });
}
