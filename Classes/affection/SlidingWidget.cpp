/*
 * Moves a widget between mHome and a spot beyond one edge, worked out from its size and anchor at
 * each call; rest() and waitOutside() jump, enter() and leave() glide.
 */
#include "affection/SlidingWidget.h"

#include "engine/scene/Actions.h"

using namespace engine;

void SlidingWidget::enter(std::function<void()> done, float seconds) const {
    slide(mHome, seconds, std::move(done));
}

void SlidingWidget::leave(std::function<void()> done) const {
    slide(getOutside(), kExitSeconds, std::move(done));
}

void SlidingWidget::waitOutside() const {
    mWidget->stopAllActions();
    mWidget->setPosition(getOutside());
}

void SlidingWidget::rest() const {
    mWidget->stopAllActions();
    mWidget->setPosition(mHome);
    mWidget->setScale(1);
    mWidget->setOpacity(255);
}

// A 200 by 300 widget with its anchor in the middle goes to x = -100 on the left, so its right
// edge lies at 0. Below, y is -150 - 40 = -190, and its top edge lies at -40.
Vec2 SlidingWidget::getOutside() const {
    constexpr float kOverhang = 40;  // of plates and ribbons on its rim
    const Size size = mWidget->getContentSize();
    const Vec2 anchor = mWidget->getAnchorPoint();
    if (mSide == kBelow) return {mHome.x, -size.height * (1 - anchor.y) - kOverhang};
    if (mSide == kLeft) return {-size.width * (1 - anchor.x), mHome.y};
    return {mWidget->getParent()->getContentSize().width + size.width * anchor.x, mHome.y};
}

void SlidingWidget::slide(Vec2 place, float seconds, std::function<void()> done) const {
    mWidget->stopAllActions();
    Action* move = moveTo(seconds, place);
    mWidget->runAction(done ? sequence({move, call(std::move(done))}) : move);
}
