// The figure's attack: what announces it, the way to the target, the blows, and the end.
#include "Utils/ResourceUtils.h"
#include "Utils/SchedulerController.h"
#include "Utils/SoundUtils.h"
#include "battle/SceneFight.h"
#include "battle/hud/LayerFightInfo.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/skills/TriggerSkill.h"
#include "battle/stage/BattleArmature.h"
#include "battle/stage/FightSoundEffectPlayer.h"
#include "battle/stage/LayerFightBack.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/UIActSkillEffect.h"
#include "battle/stage/UIPreSkillEffect.h"
#include "battle/stage/fighter/UIFighter.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Sprite.h"
#include "engine/system/Files.h"
#include "ui/icons/CardAnchor.h"
#include "ui/kit/StackingOrder.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

/// The values of "disTyp": where the attacker goes.
enum Approach { Stays = 1, BeforeSide = 2, BeforeTarget = 3, AmongSide = 4 };

constexpr float kRushSpeed = 12000;
constexpr float kOffScreen = 900;
constexpr int kSecondForm = 2;

}  // namespace

// mAttack must already hold the new attack: onAttackStart() fills it before it calls a method that
// asks this.
bool UIFighter::isRush() const {
    return mAttack.sklTyp == AbstractSkill::SKILL_RUSH;
}

// Takes its own copy of the result and the effect, then picks the way in. A star skill strikes at
// once; the others go through startSkillFlash(), startMotionFront() and startActionSkill(). The
// raised serial makes late callbacks of the previous attack fail their isCurrent() check.
void UIFighter::onAttackStart(SkillResultParam* result, tagSKILL_EFFECT* effect) {
    LayerFighter* stage = getLayerFighter();
    mEffect = *effect;
    mAttack = {.serial = mAttack.serial + 1,
               .skillID = result->skillID,
               .sklTyp = result->sklTyp,
               .cmb = std::max(result->cmb, 1),
               .attacker = this,
               .transformSkin = result->transformSkin,
               .targetSide = result->targetSide,
               .targets = {},
               .harms = {},
               .selfHeal = result->selfHeal};
    // A harm whose fighter isn't found is dropped from both lists, so targets[i] and harms[i]
    // still belong together.
    for (const HarmParam& harm : result->harms) {
        UIFighter* target = stage->getFighterByIndex(E_SIDE(harm.side), harm.pos);
        if (!target) continue;
        mAttack.targets.push_back(target);
        mAttack.harms.push_back(harm);
    }
    mAttacking = true;
    // What still has to end before onAttackFinish() lets the attack go. The animation counts as
    // open from the start, although the figure may first have to walk.
    mOpen = {.animation = true, .lastHits = mAttack.targets};

    // No walk and no animation. The effects must start first: they raise mOpen.preEffects, without
    // which onAttackFinish() would close the attack before they had played.
    if (mAttack.sklTyp == AbstractSkill::SKILL_STAR) {
        startSkillEffect();
        mOpen.animation = false;
        return onAttackFinish();
    }
    if (stage->isStartRushAttack()) {
        stage->getSceneFight()->setLayerMaskVisible(true);
        startRushAniAndPause();
    }
    if (stage->isEndRushAttack()) stage->getSceneFight()->setLayerMaskVisible(false);
    // The figure may still be on its way home from its last attack. isBack() also holds for a
    // dying figure, so the wait can't hang on one.
    if (stage->isConsequentAttack() || mMoving)
        waitUntil(
            "waitMoveBack", [this] { return isBack(); }, [this] { startSkillFlash(); });
    else
        startSkillFlash();
}

// --- what announces it

void UIFighter::startRushAniAndPause() {
    LayerFighter* stage = getLayerFighter();
    UIFighter* opener = stage->getLastAttacker();
    if (!opener) return;
    SchedulerController::getInstance()->pauseAllTargets(0.15f);
    Armature* flash = loadBattleArmature("AniComboCF");
    flash->setScaleX(getDirection());
    // Victim and state are read now and kept in the callback, since the stage may have moved on to
    // another state when "next" arrives.
    flash->onFrameEvent = [victim = stage->getLastStateFighter(),
                           state = stage->getLastState()](auto& event) {
        if (event == "next") victim->showTargetRushFlag(state);
    };
    removeAtEnd(flash);
    flash->play(0);
    opener->addChild(flash, 999);
}

// A normal skill goes straight to the walk. Others wait until the stage reports this side back in
// place, and are then announced according to their type.
void UIFighter::startSkillFlash() {
    if (getLayerFighter()->isLastCurSkillNormal()) return startMotionFront();
    auto announce = [this] {
        switch (mAttack.sklTyp) {
            case AbstractSkill::SKILL_ACTIVE:
                return startActiveSkillFlash();
            case AbstractSkill::SKILL_RUSH:
                return startRushSkillFlash();
            case AbstractSkill::SKILL_TRIGGER:
                // A transformation takes the place of the banner: with transformSkin 1 or 2 the
                // figure changes, with -1 or 0 the banner is shown.
                return mAttack.transformSkin >= 1 ? startTransformation() : startP3SkillFlash();
            default:
                return startMotionFront();
        }
    };
    waitUntil(
        "startSkillFlash", [this] { return getLayerFighter()->isSideBack(mSide); }, announce);
}

void UIFighter::startActiveSkillFlash() {
    SceneFight* scene = getLayerFighter()->getSceneFight();
    // The walk starts only from the callback of start3dEffect(). onAttackFinish() undoes both
    // steps for the same skill type, so the two places must change together.
    auto closeUp = [this, scene] {
        scene->getLayerFightBack()->start3dEffect([this] { startMotionFront(); });
        getLayerFighter()->startMoveOutAnimation(mAttack);
    };
    const std::string path = ResourceUtils::getHeroCompleteCardPath(mResId);
    // Without a card picture there is no cut-in; the close-up follows after 0.8 seconds instead,
    // so the attack still goes on.
    if (!Files::exists(path))
        return scheduleOnce(
            "startActiveSkillFlash", [closeUp](float) { closeUp(); }, 0.8f);

    SoundUtils::playSoundEffect("cutin");
    auto* card = Sprite::create(path);
    const Vec2 anchor = getCardAnchor(mResId);
    // The enemy's picture is flipped, so its anchor is mirrored too: x = 0.3 becomes 0.7 and the
    // same spot of the picture stays on the bone.
    card->setAnchorPoint({mSide == SIDE_MINE ? anchor.x : 1 - anchor.x, anchor.y});
    card->setFlippedX(mSide == SIDE_ENEMY);
    Armature* cutIn = loadBattleArmature("AniBeforeManuskl2");
    cutIn->getBone("Card")->setDisplay(card);
    cutIn->setPosition(scene->getContentSize().middle());
    cutIn->setScaleX(getDirection());
    removeAtEnd(cutIn, closeUp);
    cutIn->play(0, Armature::Loop::Once);
    scene->addChild(cutIn, stacking::kMessage);
}

void UIFighter::startRushSkillFlash() {
    Armature* flash = loadBattleArmature("AniComBoBuff");
    flash->setScaleX(getDirection());
    removeAtEnd(flash, [this] { startMotionFront(); });
    flash->play("Ani_ComboBuff", Armature::Loop::Once);
    addChild(flash, 99);
}

void UIFighter::startP3SkillFlash() {
    const Fighter* fighter = getFighterData(false);
    const TriggerSkill* skill = fighter ? fighter->getTriggerSkill() : nullptr;
    // Without fighter data or a trigger skill this is false, and the second picture is shown.
    const bool first = skill && skill->strikesFirst();
    Armature* banner = loadBattleArmature("AniP3Flag");
    banner->getBone("text")->setPicture(first ? "Image/Fight/xiangong.png" : "Image/Fight/lianzhan.png");
    removeAtEnd(banner, [this] { startMotionFront(); });
    banner->play(0);
    addChild(banner, 9999);
}

void UIFighter::startTransformation() {
    // Both the frame event and the end of the storm call this, each through its own copy. The
    // shared flag lets just the first call through: exchange() returns false once and true from
    // then on. Without it startMotionFront() would run twice.
    auto change = [this, changed = std::make_shared<bool>(false)] {
        if (std::exchange(*changed, true)) return;
        // Other values keep the skin, but the health bar is still updated and the attack goes on.
        if (mAttack.transformSkin == kSecondForm) mSkeleton->setSkin("skin2");
        updateHP(false);
        startMotionFront();
    };
    Armature* storm = loadBattleArmature("Anibianshen");
    storm->setPosition(getPosition());
    storm->onFrameEvent = [this, change](const std::string& event) {
        if (event == "cb_bianshen") change();
        // The aura is looked up by its name, so a figure that already has one gets no second.
        if (event != "cb_next_ani" || mDying || getChildByName("AniBOSStexiao")) return;
        Armature* aura = loadBattleArmature("AniBOSStexiao");
        aura->play(0);
        addChild(aura, 4, "AniBOSStexiao");
    };
    removeAtEnd(storm, change);  // also where the event is missing
    storm->play(0, Armature::Loop::Once);
    // The storm hangs on the parent because its position was taken from the figure's own, which is
    // in the parent's space.
    getParent()->addChild(storm, 9999);
}

// --- the way to the target

void UIFighter::startMotionFront() {
    // Ends a motion that is still running, so that its callback can't interfere with the new one.
    stopMotion();
    getLayerFighter()->getSceneFight()->getLayerFightInfo()->showSkillTips(mAttack.skillID, mAttack.sklTyp);
    if (mEffect.disTyp == Stays) return onMotionFrontEnd({0, 0});

    const Vec2 destination = getDistancePosition();
    // A target higher up lies further back, so the figure is drawn behind its row on the way. Cell
    // 7 gives 7 % 3 = 1: the order of cell 1, less one.
    if (destination.y > getPositionY()) setZOrder(LayerFighter::getZorderByIndex(mCell % 3) - 1);
    // Reads the position when it runs, which for a rush is after the run-up, so the slope is that
    // of the real approach.
    auto approach = [this, destination] {
        // A rush goes on in the line in which it came.
        const Vec2 way = destination - getPosition();
        // A vertical way has no slope to compute; 0 avoids the division by zero.
        const float slope = way.x != 0 ? way.y / way.x : 0;
        // The point 900 units further along the same line: with slope 0.2 and direction 1 it lies
        // 900 to the right of the destination and 180 above it.
        const Vec2 beyond = destination + Vec2{1, slope} * (kOffScreen * getDirection());
        Motion motion{.target = destination, .jumps = mEffect.moveTyp == tagSKILL_EFFECT::MOVE_JUMP};
        // Height 0 keeps the path flat even where the effect asks for a jump, and landing 0 makes
        // land() skip the landing animation, so the dash isn't held up.
        if (isRush()) {
            motion.speed = kRushSpeed;
            motion.height = motion.landing = 0;
            motion.trail = true;
        }
        startActionJump(motion, [this, beyond] { onMotionFrontEnd(beyond); });
    };
    if (!isRush()) return approach();
    // A rush first backs away 900 units, which takes 900 / 12000 = 0.075 seconds, and comes in
    // from there.
    const Vec2 runUp = getPosition() - Vec2{kOffScreen * getDirection(), 0};
    startActionJump({.target = runUp, .speed = kRushSpeed, .landing = 0}, approach);
}

// BeforeTarget goes to the last target, so it needs at least one in the list.
int UIFighter::getDistanceCell() const {
    switch (mEffect.disTyp) {
        case BeforeSide:
            return LayerFighter::kFrontCell;
        case BeforeTarget:
            return mAttack.targets.back()->getIndex();
        case AmongSide:
            return LayerFighter::kMiddleCell;
        default:
            return 0;
    }
}

Vec2 UIFighter::getDistancePosition() const {
    const bool closeUp = mAttack.sklTyp == AbstractSkill::SKILL_ACTIVE;
    Vec2 place = getLayerFighter()->getPlace(mAttack.targetSide, getDistanceCell(), closeUp);
    // The offset points away from the side under attack: a distance of 150 gives x - 150 before
    // the enemy and x + 150 before the player's side. AmongSide gets none.
    if (mEffect.disTyp == BeforeSide || mEffect.disTyp == BeforeTarget)
        place.x += static_cast<float>(mAttack.targetSide == SIDE_MINE ? mEffect.distance : -mEffect.distance);
    return place;
}

// Draws the figure one step in front of the row it has reached, then strikes. A rush doesn't stop
// there: it dashes on to the point beyond and starts its way back from that dash's callback.
void UIFighter::onMotionFrontEnd(Vec2 beyond) {
    if (mEffect.disTyp >= BeforeSide && mEffect.disTyp <= AmongSide)
        setZOrder(LayerFighter::getZorderByIndex(getDistanceCell()) + 1);
    startActionSkill();
    if (!isRush()) return;
    // It strikes in passing.
    mMoving = true;
    scheduleOnce("onMotionFrontEnd", [this, beyond](float) {
        startActionJump({.target = beyond, .speed = kRushSpeed, .height = 0, .trail = true, .landing = 0},
                        [this] { startMotionBack(); });
    });
}

// --- the blows

void UIFighter::startActionSkill() {
    // Bound to the serial, so an animation that outlives its attack can't close the next one.
    auto ended = [this, serial = mAttack.serial] {
        if (!isCurrent(serial)) return;
        mOpen.animation = false;
        onAttackFinish();
    };
    // A dying figure plays no blow, but the attack must still be closed or the battle would wait
    // for it.
    if (mDying) return ended();
    AnimationEntry& entry = mSkeleton->setAnimation(0, mEffect.aniId, false);
    entry.onEvent = [this](const SkeletonEvent& event) { onActionSkillEvent(event.name); };
    // A blow that another animation cuts short also counts as ended; otherwise mOpen.animation
    // would stay true and the attack would never finish.
    entry.onComplete = entry.onReplaced = ended;
}

// The animation's events set the time of the blow, so the strike comes with "cb_atk" and not at
// the start. Names other than the two known ones are passed on as sounds.
void UIFighter::onActionSkillEvent(const std::string& name) {
    if (name == "cb_shake")
        getLayerFighter()->getSceneFight()->onShakeScreen();
    else if (name == "cb_atk")
        startSkillEffect();
    else
        FightSoundEffectPlayer::playFightEffect(name);
}

// Without a pre-effect the blow lands now and hitsShown counts it. Otherwise effects are sent out
// first, and each must report back through onSkillPreEffectEnd().
void UIFighter::startSkillEffect() {
    if (mEffect.preResId == -1) {
        ++mAttack.hitsShown;
        if (mEffect.actResId != -1) UIActSkillEffect::strikeAll(mAttack, mEffect, true);
        return;
    }
    for (UIFighter* target : mAttack.targets) {
        const bool isLast = target == mAttack.targets.back();
        // With three targets, OneForEach opens three effects and OneForAll one, on the last
        // target. A different preTagTyp opens none.
        const bool aimed = mEffect.preTagTyp == UIPreSkillEffect::OneForEach ||
                           (mEffect.preTagTyp == UIPreSkillEffect::OneForAll && isLast);
        if (!aimed) continue;
        ++mOpen.preEffects;
        getParent()->addChild(UIPreSkillEffect::create(mAttack, mEffect, target, isLast));
    }
}

// erase() returns how many entries it removed, so a second call for the same target does nothing.
// A fighter listed twice loses both entries and gets one final hit.
void UIFighter::giveLastHit(int serial, UIFighter* target) {
    if (isCurrent(serial) && std::erase(mOpen.lastHits, target))
        target->startActionHitFinal(this, mAttack.sklTyp);
}

// --- the end

void UIFighter::onSkillPreEffectEnd(int serial) {
    if (!isCurrent(serial)) return;
    --mOpen.preEffects;
    onAttackFinish();
}

// Pairs with onSkillActEffectEnd(): each start needs its end, or the count stays above zero and
// holds the attack open.
void UIFighter::onFinalActEffectStart(int serial) {
    if (isCurrent(serial)) ++mOpen.finalActEffects;
}

void UIFighter::onSkillActEffectEnd(int serial) {
    if (!isCurrent(serial)) return;
    --mOpen.finalActEffects;
    onAttackFinish();
}

// Called whenever one part of the attack ends; just the call that finds no part open gets past the
// first line.
void UIFighter::onAttackFinish() {
    if (mOpen.animation || mOpen.preEffects > 0 || mOpen.finalActEffects > 0) return;
    // Targets that no effect has given their final hit get it here. Each turn takes the front
    // target out of the list, which ends the loop.
    while (!mOpen.lastHits.empty())
        giveLastHit(mAttack.serial, mOpen.lastHits.front());
    mAttacking = false;

    LayerFighter* stage = getLayerFighter();
    if (mAttack.sklTyp == AbstractSkill::SKILL_ACTIVE) {
        stage->getSceneFight()->getLayerFightBack()->return3dEffect(nullptr);
        stage->startMoveInAnimation(mAttack);
    }
    // The battle goes on while the attacker walks home.
    if (!mDying && !isRush()) startMotionBack();
    // Comes last, when the walk home has already set mMoving: if the stage starts this figure's
    // next attack at once, onAttackStart() sees that it must wait.
    stage->onAttackFinish();
}
