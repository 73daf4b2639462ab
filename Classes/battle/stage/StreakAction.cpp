/*
 * Hangs a motion streak beside the node, in its parent, and leads the streak's head after the node
 * on each update.
 */
#include "battle/stage/StreakAction.h"

#include "engine/scene/Actions.h"

using namespace engine;

StreakAction* StreakAction::create(float duration, Look look) {
    return handOver(new StreakAction(duration, std::move(look)), true);
}

void StreakAction::begin() {
    if (!mNode->getParent()) return;
    auto* streak = MotionStreak::create(mLook.fade, 3, mLook.stroke, mLook.color, mLook.texture);
    streak->setBlend(Blend::add());
    streak->moveHead(mNode->getPosition() + mLook.offset);
    // By its own clock, so that it also goes when this action is stopped half-way.
    streak->runAction(sequence({delay(static_cast<float>(getDuration()) + mLook.fade), removeSelf()}));
    // One layer below the node. As its child the streak would be carried along instead of staying
    // where it was drawn.
    mNode->getParent()->addChild(streak, mNode->getZOrder() - 1);
    mStreak = streak;
}

void StreakAction::at(double, bool) {
    if (mStreak) mStreak->moveHead(mNode->getPosition() + mLook.offset);
}
