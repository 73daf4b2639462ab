/*
 * Moves a container behind a clipping view, led by a finger, by its own speed or by code.
 * watchTouch() feeds drag(), letGo() decides what follows, and step() carries on whatever mMotion
 * says. On each axis the container stands between -hidden and 0, where hidden is how much larger
 * it is than the view: at y 0 its bottom shows, at -hidden.y its top. moveTo() raises the scroll
 * events, while place() just calls onMoved().
 */
#include "engine/ui/ScrollView.h"

namespace engine {
namespace {

const std::string kMotion = "ScrollView::motion";
constexpr float kTakeOver = 10;  // a finger that moved this far drags the view, not what is in it
constexpr float kBeyond = 0.5f;  // beyond an end the container follows the finger reluctantly
// At 3, about 5 percent of the speed is left after one second.
constexpr float kFriction = 3;   // share of the speed that a glide loses in a second, as an exponent
constexpr float kFrictionBeyond = 25;
constexpr float kSlow = 30;  // a glide slower than this has ended
constexpr float kFastest = 6000;
constexpr float kSpring = 14;  // how fast a bounce returns, as an exponent

}  // namespace

/// The inner container. It tells the view when a child leaves, also one that removes itself.
class ScrollView::Inner : public Panel {
public:
    void removeChild(Node* child, bool cleanUp) override {
        Own<ScrollView> view = mView;
        // Must be asked before the removal, after which the child no longer has this parent. The
        // Own above keeps the view alive until it has been told.
        bool isHere = child && child->getParent() == this;
        Panel::removeChild(child, cleanUp);
        if (isHere && view) view->onChildLeft();
    }

    // Not an owning pointer: the view owns the container, and the two would keep each other alive.
    ScrollView* mView = nullptr;
};

ScrollView::ScrollView() {
    setTouchEnabled(true);
    setClippingEnabled(true);
    auto* inner = engine::create<Inner>();
    inner->mView = this;
    mInner = inner;
    // The view's own addChild() would put the container into itself.
    Panel::addChild(mInner, 0);
}

ScrollView::~ScrollView() {
    // The container may still lose children while it goes, and must not call a view that is being
    // destroyed.
    static_cast<Inner*>(mInner.get())->mView = nullptr;
}

// --- sizes

void ScrollView::setContentSize(Size size) {
    Size old = getContentSize();
    Panel::setContentSize(size);
    // Keeps the same content at the upper edge. With a container 500 high at -200, a view that
    // grows from 300 to 400 moves it to -100, and the top still shows.
    mInner->setPositionY(mInner->getPositionY() + size.height - old.height);
    setInnerContainerSize(mInner->getContentSize());
}

void ScrollView::setInnerContainerSize(Size size) {
    Size view = getContentSize(), old = mInner->getContentSize();
    // Never smaller than the view, so what is hidden can't be negative; the clamp in nearest()
    // needs its limits in that order.
    size = {std::max(size.width, view.width), std::max(size.height, view.height)};
    mInner->setContentSize(size);
    place(nearest(mInner->getPosition() + Vec2{0, old.height - size.height}));
}

void ScrollView::place(Vec2 position) {
    mInner->setPosition(position);
    onMoved();
}

Vec2 ScrollView::getHidden() const {
    Size view = getContentSize(), inner = mInner->getContentSize();
    return {inner.width - view.width, inner.height - view.height};
}

Vec2 ScrollView::nearest(Vec2 position) const {
    Vec2 hidden = getHidden();
    return {std::clamp(position.x, -hidden.x, 0.0f), std::clamp(position.y, -hidden.y, 0.0f)};
}

bool ScrollView::isBeyond(Vec2 position) const {
    return (position - nearest(position)).length() > 0.5f;
}

Vec2 ScrollView::toPosition(Vec2 percent) const {
    Vec2 hidden = getHidden();
    // Percent count from the left and from the top. With 200 hidden, 25 percent down is y -150,
    // which getScrolledPercent() turns back into 25.
    return {-hidden.x * percent.x / 100, -hidden.y * (1 - percent.y / 100)};
}

Vec2 ScrollView::getScrolledPercent() const {
    Vec2 hidden = getHidden(), place = mInner->getPosition();
    return {hidden.x > 0 ? -place.x / hidden.x * 100 : 0, hidden.y > 0 ? (place.y / hidden.y + 1) * 100 : 0};
}

// --- the children are the container's

void ScrollView::addChild(Node* child, int zOrder, const std::string& name) {
    mInner->addChild(child, zOrder, name);
}

void ScrollView::removeChild(Node* child, bool cleanUp) {
    mInner->removeChild(child, cleanUp);
}

// --- told by code

void ScrollView::jumpToPercentVertical(float percent) {
    // Raises no scroll event and doesn't end a running motion; an animated one goes on from here
    // to its goal.
    place({mInner->getPositionX(), toPosition({0, percent}).y});
}

void ScrollView::jumpToPercentHorizontal(float percent) {
    place({toPosition({percent, 0}).x, mInner->getPositionY()});
}

void ScrollView::scrollToPercentVertical(float percent, float seconds, bool slowsDown) {
    glideTo({mInner->getPositionX(), toPosition({0, percent}).y}, seconds, slowsDown);
}

void ScrollView::scrollToPercentHorizontal(float percent, float seconds, bool slowsDown) {
    glideTo({toPosition({percent, 0}).x, mInner->getPositionY()}, seconds, slowsDown);
}

void ScrollView::glideTo(Vec2 position, float seconds, bool slowsDown) {
    mGoal = nearest(position);
    mElapsed = 0;
    mDuration = seconds;
    mSlowsDown = slowsDown;
    // A finger that was dragging loses the view, so its later moves don't disturb the glide.
    mHasFinger = false;
    start(Motion::Animated);
}

void ScrollView::stopScrolling() {
    start(Motion::None);
    mHasFinger = false;
}

// --- told by a finger

bool ScrollView::takesOver(Vec2 way) const {
    Vec2 hidden = getHidden();
    // With 12 across and 20 up, a horizontal view takes the drag, as 12 is more than 10 and more
    // than half of 20. With 12 and 30 it doesn't.
    float across = std::abs(way.x), up = std::abs(way.y);
    auto direction = mSettings.direction;
    bool canAcross = hidden.x > 0 && (direction == Direction::Horizontal || direction == Direction::Both);
    bool canUp = hidden.y > 0 && (direction == Direction::Vertical || direction == Direction::Both);
    // A way that goes clearly along the other axis is left to a view around this one.
    return (canAcross && across > kTakeOver && across > up / 2) ||
           (canUp && up > kTakeOver && up > across / 2);
}

bool ScrollView::watchTouch(TouchEventType type, const Touch& touch) {
    if (type == TouchEventType::Began) {
        if (!isTouchEnabled() || !isEnabled()) return false;
        mHasFinger = true;
        // Has to be noted before start() ends the motion.
        mCaught = isScrolling();
        // A touch holds what glides, but where code leads the view, only a drag leads it elsewhere.
        if (mCaught && mMotion != Motion::Animated) start(Motion::None);
        return false;
    }
    if (!mHasFinger) return false;
    if (type == TouchEventType::Moved) {
        if (mMotion != Motion::Drag) {
            // Measured from where the touch began, so the first step of a drag also makes up for
            // the way spent on the threshold.
            mLast = convertToNodeSpace(touch.start);
            if (!takesOver(convertToNodeSpace(touch.position) - mLast)) return false;
            mSpeed = mDragged = {};
            start(Motion::Drag);
        }
        Vec2 place = convertToNodeSpace(touch.position);
        Vec2 way = place - mLast;
        mLast = place;
        drag(way);
        return true;
    }
    mHasFinger = false;
    // A finger that never dragged doesn't interrupt a motion that code began.
    if (mMotion != Motion::Animated) letGo();
    return true;
}

void ScrollView::drag(Vec2 way) {
    auto direction = mSettings.direction;
    if (direction == Direction::Vertical) way.x = 0;
    if (direction == Direction::Horizontal) way.y = 0;
    Vec2 hidden = getHidden();
    if (hidden.x <= 0) way.x = 0;
    if (hidden.y <= 0) way.y = 0;
    if (way == Vec2{}) return;
    way = way * mSettings.dragFactor;
    // Summed before the slowing below, so the measured speed is the finger's even beyond an end.
    mDragged += way;

    Vec2 from = mInner->getPosition(), end = nearest(from);
    // Only the way further out is halved: 10 points outwards move the container 5, 10 points back
    // move it 10.
    if (from.x != end.x && (way.x > 0) == (from.x > end.x)) way.x *= kBeyond;
    if (from.y != end.y && (way.y > 0) == (from.y > end.y)) way.y *= kBeyond;
    Vec2 to = from + way;
    moveTo(mSettings.bounces ? to : nearest(to));
}

void ScrollView::letGo() {
    bool dragged = mMotion == Motion::Drag;
    // A finger that merely held a glide lets go at speed 0. The steps below still run, so a
    // container caught beyond an end bounces back.
    Vec2 speed = dragged ? mSpeed : Vec2{};
    if (speed.length() > kFastest) speed = speed * (kFastest / speed.length());
    // A subclass may choose the resting place itself, as PageView does with its pages.
    if (settle(speed)) return;
    if (isBeyond(mInner->getPosition())) {
        start(Motion::Bounce);
    } else if (speed.length() > kSlow) {
        mSpeed = speed;
        start(Motion::Glide);
    } else {
        start(Motion::None);
    }
}

void ScrollView::stageChanged() {
    Panel::stageChanged();
    // The finger's end won't be heard.
    if (isOnStage() || mMotion != Motion::Drag) return;
    stopScrolling();
    place(nearest(mInner->getPosition()));
}

// --- moving by itself

void ScrollView::start(Motion motion) {
    // Set before the bounce events, whose handlers may start a motion of their own.
    mMotion = motion;
    if (motion == Motion::None) return unschedule(kMotion);
    if (motion == Motion::Bounce) {
        Vec2 place = mInner->getPosition(), end = nearest(place);
        if (place.y < end.y) tell(ScrollEvent::BounceTop);
        if (place.y > end.y) tell(ScrollEvent::BounceBottom);
        if (place.x > end.x) tell(ScrollEvent::BounceLeft);
        if (place.x < end.x) tell(ScrollEvent::BounceRight);
    }
    // One scheduled call serves all motions; changing from one to another only changes mMotion.
    if (!isScheduled(kMotion))
        schedule(kMotion, [this](float seconds) { step(seconds); }, {.realTime = true});
}

void ScrollView::step(float seconds) {
    // The drag below divides by the seconds.
    if (seconds <= 0) return;
    switch (mMotion) {
        case Motion::None:
            // Gets here if a handler stopped the motion while start() was still telling of the
            // bounce, since start() then schedules the step again.
            return unschedule(kMotion);
        // From rest, 12 points in 0.02 seconds measure as 360 a second, 0.6 of the full 600. A
        // finger that pauses loses 0.6 of its speed with each step, so letting go later hardly
        // throws the view.
        case Motion::Drag:
            // Only measures: the finger moves the container.
            mSpeed = mSpeed * 0.4f + mDragged * (0.6f / seconds);
            mDragged = {};
            return;
        case Motion::Glide:
            return stepGlide(seconds);
        case Motion::Bounce:
            return stepBounce(seconds);
        case Motion::Animated:
            return stepAnimated(seconds);
    }
}

void ScrollView::stepGlide(float seconds) {
    Vec2 to = mInner->getPosition() + mSpeed * seconds;
    bool beyond = isBeyond(to);
    // An exponential loses the same share in one long step as in several short ones, so the frame
    // rate doesn't change the braking.
    mSpeed = mSpeed * std::exp(-seconds * (beyond ? kFrictionBeyond : kFriction));
    moveTo(mSettings.bounces ? to : nearest(to));
    if (mMotion != Motion::Glide) return;  // whoever heard of it had other plans
    if (beyond && !mSettings.bounces)
        start(Motion::None);
    else if (mSpeed.length() < kSlow)
        start(beyond ? Motion::Bounce : Motion::None);
}

void ScrollView::stepBounce(float seconds) {
    Vec2 from = mInner->getPosition(), end = nearest(from);
    // In a tenth of a second the distance shrinks to about a quarter: 40 points beyond the end
    // become about 10.
    Vec2 rest = (from - end) * std::exp(-seconds * kSpring);
    if (rest.length() < 0.5f) {
        // Ends the motion before moveTo() raises events, so that one started by a handler isn't
        // stopped again.
        start(Motion::None);
        rest = {};
    }
    moveTo(end + rest);
}

void ScrollView::stepAnimated(float seconds) {
    // Goes by shares of what is left, so that a jump meanwhile doesn't miss the goal.
    auto course = [this](float time) {
        float part = mDuration > 0 ? std::min(1.0f, time / mDuration) : 1;
        // Slowing down, half of the time already covers 0.875 of the way.
        return mSlowsDown ? 1 - (1 - part) * (1 - part) * (1 - part) : part;
    };
    float before = course(mElapsed);
    mElapsed += seconds;
    float after = course(mElapsed);
    Vec2 from = mInner->getPosition();
    if (after >= 1) {
        start(Motion::None);
        // moveTo() does nothing when the place stays the same, so the ends are told from here.
        if (from == mGoal) return tellEnds();
        moveTo(mGoal);
    } else {
        // Going from a share of 0.5 to 0.75 covers half of what is left. `before` can't be 1 here,
        // because `after` is below 1 and the course never falls.
        moveTo(from + (mGoal - from) * ((after - before) / (1 - before)));
    }
}

void ScrollView::moveTo(Vec2 position) {
    if (position == mInner->getPosition()) return;
    // Keeps the view for tellEnds(), should the handler of Scrolling release it.
    Own<ScrollView> keep(this);
    place(position);
    tell(ScrollEvent::Scrolling);
    tellEnds();
}

void ScrollView::tellEnds() {
    Own<ScrollView> keep(this);
    // Read after Scrolling was told, so the ends are judged by where a handler may have put the
    // container. If nothing is hidden on an axis, both of its ends count as reached.
    Vec2 place = mInner->getPosition(), hidden = getHidden();
    auto direction = mSettings.direction;
    bool across = direction == Direction::Horizontal || direction == Direction::Both;
    bool up = direction == Direction::Vertical || direction == Direction::Both;
    if (up && place.y <= -hidden.y) tell(ScrollEvent::ReachedTop);
    if (up && place.y >= 0) tell(ScrollEvent::ReachedBottom);
    if (across && place.x >= 0) tell(ScrollEvent::ReachedLeft);
    if (across && place.x <= -hidden.x) tell(ScrollEvent::ReachedRight);
}

void ScrollView::tell(ScrollEvent event) {
    Own<ScrollView> keep(this);
    // A copy, so that the handler can be replaced while it runs.
    auto handler = mHandler;
    if (handler) handler(this, event);
}

void ScrollView::copyFrom(const Widget& other) {
    Panel::copyFrom(other);
    auto& view = static_cast<const ScrollView&>(other);
    mSettings = view.mSettings;
    mHandler = view.mHandler;
    // Set directly on the container, as setInnerContainerSize() would shift and clamp its
    // position.
    mInner->setContentSize(view.mInner->getContentSize());
    mInner->setPosition(view.mInner->getPosition());
}

}  // namespace engine
