/*
 * Shows what precedes the impact and then starts the impact effects. A standing effect does so at
 * each "cb_atk" event of its animation, a flying one when it arrives. Either way onEnd removes the
 * node and tells the attacker, which counts the pre-effects still on the stage.
 */
#include "battle/stage/UIPreSkillEffect.h"

#include "battle/SceneFight.h"
#include "battle/stage/FightSoundEffectPlayer.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/UIActSkillEffect.h"
#include "battle/stage/fighter/UIFighter.h"
#include "engine/scene/Actions.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

// The values of "preTyp".
constexpr int kFlies = 1;
constexpr int kStands = 3;

}  // namespace

UIPreSkillEffect* UIPreSkillEffect::create(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect,
                                           UIFighter* target, bool isFinal) {
    auto* pre = engine::create<UIPreSkillEffect>();
    pre->setAttack(attack, effect, target, isFinal);
    return pre;
}

void UIPreSkillEffect::onEnter() {
    // The skeleton serves as the mark of having started, so each branch needs it added first.
    if (!getChildren().empty()) return;  // the scene has come back
    SpineAnimation* skeleton = addSkeleton(mEffect.preResId);
    setEffectZorder(mEffect.preOrdTyp);
    const Vec2 place = getEffectPosition(mEffect.preOrdTyp);
    if (mEffect.preTyp == kStands) {
        setPosition(place);
        AnimationEntry& entry = skeleton->setAnimation(0, mEffect.preAni, false);
        entry.onEvent = [this](const SkeletonEvent& event) { onEvent(event.name); };
        entry.onComplete = [this] { onEnd(); };
    } else if (mEffect.preTyp == kFlies) {
        setPosition(mAttack.attacker->getPosition());
        skeleton->setAnimation(0, mEffect.preAni, true);
        // The flight takes half a second at any distance. The impact starts before onEnd, so that
        // a final effect can announce itself before the attacker hears that this one is over.
        runAction(sequence({moveTo(0.5f, place), call([this] {
                                startActEffect();
                                onEnd();
                            })}));
    } else {
        // Another preTyp shows no impact, but its end must still be reported, or the attacker
        // would go on waiting for it.
        runAction(call([this] { onEnd(); }));
    }
}

void UIPreSkillEffect::onEvent(const std::string& name) {
    if (name == "cb_shake")
        getStage()->getSceneFight()->onShakeScreen();
    else if (name == "cb_atk")
        startActEffect();
    else
        FightSoundEffectPlayer::playFightEffect(name);
}

void UIPreSkillEffect::startActEffect() {
    // Counted before the impact is made, because strikeAll compares this number with cmb. A hit
    // without an impact resource counts too.
    ++mAttack.hitsShown;
    if (mEffect.actResId == -1) return;
    if (mEffect.preTagTyp == OneForAll)
        UIActSkillEffect::strikeAll(mAttack, mEffect, mFinal);
    else
        getStage()->addChild(UIActSkillEffect::create(mAttack, mEffect, mTarget, mFinal));
}

void UIPreSkillEffect::onEnd() {
    removeEffect();
    mAttack.attacker->onSkillPreEffectEnd(mAttack.serial);
}
