/*
 * Plays the impact on one target and passes the result on to the target and the attacker. Entering
 * the stage starts the animation, its "cb_atk" event strikes the target, and its completion
 * removes the node. A final effect reports its start to the attacker and later its end, by
 * whichever comes first: the hit, the dodge or the completion.
 */
#include "battle/stage/UIActSkillEffect.h"

#include "Utils/SoundUtils.h"
#include "battle/SceneFight.h"
#include "battle/rules/skills/AbstractSkill.h"
#include "battle/stage/BlinkEffect.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/fighter/UIFighter.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

UIActSkillEffect* UIActSkillEffect::create(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect,
                                           UIFighter* target, bool isFinal) {
    auto* act = engine::create<UIActSkillEffect>();
    act->setAttack(attack, effect, target, isFinal);
    // Harms are matched to the target by cell. With no match mHarm keeps its default values.
    auto harm = std::find_if(attack.harms.begin(), attack.harms.end(),
                             [target](const HarmParam& each) { return each.pos == target->getIndex(); });
    if (harm != attack.harms.end()) act->mHarm = *harm;
    return act;
}

void UIActSkillEffect::strikeAll(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect,
                                 bool mayBeFinal) {
    for (UIFighter* target : attack.targets) {
        // With cmb 3 and two targets, hits 1 and 2 make nothing final, and hit 3 only the effect
        // on the second target.
        const bool isFinal = mayBeFinal && attack.hitsShown >= attack.cmb && target == attack.targets.back();
        target->getLayerFighter()->addChild(create(attack, effect, target, isFinal));
    }
}

void UIActSkillEffect::onEnter() {
    if (std::exchange(mStarted, true)) return;  // the scene has come back
    if (mFinal) mAttack.attacker->onFinalActEffectStart(mAttack.serial);
    // A dodge has no animation to wait for, so the result, the reports and the removal follow at
    // once.
    if (mHarm.kind == RESULT_DODGE) {
        mTarget->startMotionDodge();
        mTarget->startActionHit(mHarm, -1);
        doFinal();
        return onEnd();
    }
    setEffectZorder(mEffect.actTyp);
    setPosition(getEffectPosition(mEffect.actTyp));
    AnimationEntry& entry = addSkeleton(mEffect.actResId)->setAnimation(0, mEffect.actAni, false);
    entry.onEvent = [this](const SkeletonEvent& event) { onEvent(event.name); };
    entry.onComplete = [this] { onEnd(); };
}

void UIActSkillEffect::onEvent(const std::string& name) {
    SceneFight* scene = getStage()->getSceneFight();
    if (name == "cb_shake") scene->onShakeScreen();
    if (name != "cb_atk") return;
    mTarget->startActionHit(mHarm, mAttack.sklTyp);
    doFinal();
    if (mAttack.sklTyp != AbstractSkill::SKILL_RUSH) return;
    scene->addChild(BlinkEffect::create());
    SoundUtils::playSoundEffect("kan");
}

void UIActSkillEffect::doFinal() {
    // Not tied to mFinal, so that each target's effect can report its own last hit. The exchange
    // below clears mFinal, which keeps a second "cb_atk" or onEnd from reporting the end again.
    if (mAttack.hitsShown >= mAttack.cmb) mAttack.attacker->giveLastHit(mAttack.serial, mTarget);
    if (std::exchange(mFinal, false)) mAttack.attacker->onSkillActEffectEnd(mAttack.serial);
}

void UIActSkillEffect::onEnd() {
    removeEffect();
    // An animation without a hit, or a missing one, must not hold the battle up.
    if (mFinal) doFinal();
}
