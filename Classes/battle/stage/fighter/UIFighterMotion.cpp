// The figure's jumps and dashes.
#include "Utils/SoundUtils.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/skills/RushSkill.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/ShadowAction.h"
#include "battle/stage/StreakAction.h"
#include "battle/stage/fighter/UIFighter.h"
#include "engine/scene/Actions.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr int kMotionTag = 1;
constexpr float kTakeOffPace = 10;

}  // namespace

Vec2 UIFighter::getOriginPosition() const {
    return getLayerFighter()->getPositionByIndex(mSide, mCell);
}

// The position is compared with a small tolerance. A dying figure counts as back, so that nobody
// waits for it.
bool UIFighter::isBack() const {
    return mDying || (!mMoving && (getPosition() - getOriginPosition()).length() < 0.01f);
}

void UIFighter::startEntrance() {
    startActionJump({.target = getOriginPosition(), .speed = 2200, .easesOut = true, .landing = 0.6f},
                    [this] { onMotionBackEnd(); });
}

void UIFighter::slide(Action* way) {
    // Must be read before stopMotion() clears it. A figure stopped in mid-motion would otherwise
    // keep its motion animation while it slides.
    const bool wasMoving = mMoving;
    stopMotion();
    if (wasMoving) playActionWait();
    setZOrder(LayerFighter::getZorderByIndex(mCell));
    runAction(way->setTag(kMotionTag));
}

void UIFighter::stopMotion() {
    // Makes the callbacks of the motion so far void: playInMotion() compares the number it kept
    // with this one.
    ++mMotion;
    mMoving = false;
    stopActionByTag(kMotionTag);
    mSkeleton->setTimeScale(1);
    mShadow->setVisible(true);
}

// Runs in three steps: the take-off animation, leap() for the way itself, and land(). A dying
// figure doesn't move, but "then" is still called so that the chain goes on.
void UIFighter::startActionJump(const Motion& motion, const Callback& then) {
    if (mDying) return then();
    stopMotion();
    // Set after stopMotion(), which clears it.
    mMoving = true;
    mSkeleton->setTimeScale(kTakeOffPace);
    playInMotion(motion.jumps ? "jump1" : "rush1", true, [this, motion, then] { leap(motion, then); });
}

void UIFighter::leap(const Motion& motion, const Callback& then) {
    const float distance = (motion.target - getPosition()).length();
    // The height is given for 1000 units and scales with the way: 600 units at height 150 peak at
    // 90.
    const float height = motion.jumps ? distance / 1000 * motion.height : 0;
    mShadow->setVisible(!motion.jumps);
    Action* way = jumpTo(distance / motion.speed, motion.target, height, 1);
    if (motion.easesOut) way = easeOut(way, 1.25f);
    if (motion.trail) way = withTrail(way, motion.jumps);
    runAction(sequence({way, call([this, motion, then] { land(motion, then); })})->setTag(kMotionTag));
}

void UIFighter::land(const Motion& motion, const Callback& then) {
    // The state is reset before "then" runs, because that callback may start the next motion and
    // set it again.
    auto arrive = [this, then] {
        mMoving = false;
        mSkeleton->setTimeScale(1);
        then();
    };
    mShadow->setVisible(true);
    // Zero means no landing animation; otherwise the value is the speed at which it plays.
    if (motion.landing == 0) return arrive();
    mSkeleton->setTimeScale(motion.landing);
    playInMotion(motion.jumps ? "jump2" : "rush2", false, arrive);
}

void UIFighter::playInMotion(const std::string& animation, bool queued, Callback then) {
    AnimationEntry& entry =
        queued ? mSkeleton->addAnimation(0, animation, false) : mSkeleton->setAnimation(0, animation, false);
    // An animation that is replaced also continues the motion, unless stopMotion() has ended that
    // motion in the meantime.
    entry.onComplete = entry.onReplaced = [this, motion = mMotion, then = std::move(then)] {
        if (motion == mMotion) then();
    };
}

Action* UIFighter::withTrail(Action* way, bool jumps) const {
    const auto seconds = static_cast<float>(way->getDuration());
    const Rgb color = getShadowColor();
    auto* afterimages =
        ShadowAction::create(seconds, {.fade = 0.4f,
                                       .mirror = mSide == SIDE_ENEMY,
                                       .anchor = jumps ? Vec2{0.33f, 0.14f} : Vec2{0.24f, 0.15f},
                                       .color = color,
                                       .image = jumps ? "Image/Fight/jump.png" : "Image/Fight/dash.png"});
    auto* streak = StreakAction::create(
        seconds + 0.3f,
        {.fade = 0.3f, .stroke = 200, .offset = {0, 100}, .color = color, .texture = "Image/Fight/aa3.png"});
    return together({way, afterimages, streak});
}

Rgb UIFighter::getShadowColor() const {
    const Fighter* fighter = getFighterData(false);
    const RushSkill* rush = fighter ? fighter->getRushSkill() : nullptr;
    constexpr Rgb kByState[] = {{126, 59, 113}, {68, 172, 85}, {217, 69, 43}, {32, 140, 160}};
    // Without a rush skill, type 0 is looked up. controlState() must yield 0 to 3, as there are
    // four colours.
    return kByState[controlState(rush ? rush->getPreTyp() : 0)];
}

void UIFighter::startMotionBack() {
    // Even without a way to go, the drawing order and the waiting animation have to be restored.
    if (getPosition() == getOriginPosition()) return onMotionBackEnd();
    startActionJump({.target = getOriginPosition(), .height = isRush() ? 300.0f : 150.0f, .trail = isRush()},
                    [this] { onMotionBackEnd(); });
}

void UIFighter::onMotionBackEnd() {
    SoundUtils::playSoundEffect("luodi");
    setZOrder(LayerFighter::getZorderByIndex(mCell));
    // Sets the exact spot, which the == in startMotionBack() relies on.
    setPosition(getOriginPosition());
    playActionWait();
}
