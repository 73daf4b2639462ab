/*
 * Implements the scene tree: ownership and order of children, transforms, drawing, timers, actions
 * and the passage on and off the stage. Parents own their children, while mParent is a plain back
 * pointer that addChild(), removeChild() and the destructor keep true. Setters of the place only
 * mark the local transform as old; it is worked out when next asked for, by visit() or by the
 * conversions between stage and node. Handlers may change the tree or the action list while it is
 * being walked, so the walks hold owners or copies and check again before each step.
 */
#include "engine/scene/Node.h"

#include "engine/base/Clock.h"
#include "engine/input/TouchListener.h"
#include "engine/scene/Action.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

const std::string kActions = "Node::stepActions";
const std::string kUpdate = "Node::update";

Scheduler& scheduler() {
    return Director::getInstance().getScheduler();
}

}  // namespace

Node::Node() = default;

Node::~Node() {
    // Callbacks of the timers hold a bare pointer to this node, so they must go before it does.
    // Children may have other owners and live on, hence the cleared parents.
    scheduler().unscheduleAll(this);
    for (auto& child : mChildren)
        child->mParent = nullptr;
}

// --- the tree

void Node::addChild(Node* child) {
    if (child) addChild(child, child->getZOrder(), child->getName());
}

void Node::addChild(Node* child, int zOrder, const std::string& name) {
    if (!child || child == this) return;
    // The old parent may hold the last reference, and removing the child there would destroy it
    // before it is added here.
    Own<Node> keep(child);
    if (child->mParent) child->mParent->removeChild(child, false);
    child->mParent = this;
    child->mZOrder = zOrder;
    if (!name.empty()) child->mName = name;
    // An unset flag means the list is in order. Adding z-order 3 behind 0 and 5 sets it; adding 5
    // or more doesn't.
    if (!mChildren.empty() && mChildren.back()->mZOrder > zOrder) mChildrenUnsorted = true;
    mChildren.push_back(child);
    if (mOnStage) child->enterStage();
    // A child added before the parent's transition is done gets this call later, from the parent's
    // own walk. The stage is checked again because the child's onEnter() may have taken it off.
    if (mTransitionDone && child->mOnStage) child->finishTransition();
}

void Node::removeChild(Node* child, bool cleanUp) {
    if (!child || child->mParent != this) return;
    Own<Node> keep(child);
    // mParent stays set until the handlers have run, so onExit() can still reach the parent.
    if (child->mOnStage) child->leaveStage();
    if (cleanUp) child->endTimersAndActions();
    if (child->mParent != this) return;  // its own handler moved it on
    child->mParent = nullptr;
    std::erase_if(mChildren, [child](auto& other) { return other.get() == child; });
}

void Node::removeAllChildren() {
    // Looking at the list afresh each time allows for handlers that add or remove siblings; a
    // child added meanwhile is removed as well.
    while (!mChildren.empty())
        removeChild(mChildren.back());
}

void Node::removeFromParent(bool cleanUp) {
    if (mParent) mParent->removeChild(this, cleanUp);
}

Node* Node::getChildByName(const std::string& name) const {
    for (auto& child : getChildren())
        if (child->mName == name) return child;
    return nullptr;
}

Node* Node::getChildByTag(int tag) const {
    for (auto& child : getChildren())
        if (child->mTag == tag) return child;
    return nullptr;
}

void Node::setZOrder(int zOrder) {
    if (zOrder == mZOrder) return;
    mZOrder = zOrder;
    if (!mParent) return;
    // A new z-order puts the node behind the others that have it already.
    auto& siblings = mParent->mChildren;
    auto self =
        std::find_if(siblings.begin(), siblings.end(), [this](auto& other) { return other.get() == this; });
    // Moves the node to the end of the list; the stable sort then leaves it behind its equals.
    // With A at 0 and B and C at 1, setting A to 1 gives B, C, A.
    std::rotate(self, self + 1, siblings.end());
    mParent->mChildrenUnsorted = true;
}

const std::vector<Own<Node>>& Node::sortedChildren() {
    if (mChildrenUnsorted) {
        std::stable_sort(mChildren.begin(), mChildren.end(),
                         [](auto& a, auto& b) { return a->mZOrder < b->mZOrder; });
        mChildrenUnsorted = false;
    }
    return mChildren;
}

// --- the place

void Node::setPosition(Vec2 position) {
    mPosition = position;
    mLocalIsOld = true;
}

void Node::setContentSize(Size size) {
    mContentSize = size;
    mLocalIsOld = true;
}

void Node::setAnchorPoint(Vec2 anchor) {
    mAnchor = anchor;
    mLocalIsOld = true;
}

void Node::setPlacedByCorner(bool byCorner) {
    mPlacedByCorner = byCorner;
    mLocalIsOld = true;
}

void Node::setScale(float x, float y) {
    mScale = {x, y};
    mLocalIsOld = true;
}

void Node::setRotationSkew(Vec2 degrees) {
    mRotationSkew = degrees;
    mLocalIsOld = true;
}

void Node::setSkew(Vec2 degrees) {
    mSkew = degrees;
    mLocalIsOld = true;
}

void Node::setTilt(Vec2 degrees) {
    mTilt = degrees;
    mLocalIsOld = true;
}

// Builds the transform from the right: a point is scaled first, then tilted, skewed and rotated,
// and at last moved to its place. Every setter that feeds it must set mLocalIsOld, or the stale
// result stays in use.
const Transform& Node::getLocalTransform() const {
    if (!mLocalIsOld) return mLocal;
    mLocalIsOld = false;
    Transform t;
    if (mRotationSkew != Vec2{}) {
        // Equal angles make a plain clockwise rotation: at 90 degrees the point (1, 0) goes to (0,
        // -1). Unequal ones turn the two axes separately.
        float x = radians(mRotationSkew.x), y = radians(mRotationSkew.y);
        t.xx = std::cos(y);
        t.yx = -std::sin(y);
        t.xy = std::sin(x);
        t.yy = std::cos(x);
    }
    if (mSkew != Vec2{}) {
        Transform skew;
        skew.xy = std::tan(radians(mSkew.x));
        skew.yx = std::tan(radians(mSkew.y));
        t = t * skew;
    }
    if (mTilt != Vec2{}) {
        Transform aboutX, aboutY;
        float x = radians(mTilt.x), y = radians(mTilt.y);
        aboutX.yy = aboutX.zz = std::cos(x);
        aboutX.yz = -std::sin(x);
        aboutX.zy = std::sin(x);
        aboutY.xx = aboutY.zz = std::cos(y);
        aboutY.xz = std::sin(y);
        aboutY.zx = -std::sin(y);
        t = t * aboutX * aboutY;
    }
    // Scaling the columns applies the scale before everything above. The z column is left out
    // because the node's own points all have z = 0.
    t.xx *= mScale.x;
    t.yx *= mScale.x;
    t.zx *= mScale.x;
    t.xy *= mScale.y;
    t.yy *= mScale.y;
    t.zy *= mScale.y;
    Vec2 anchor{mAnchor.x * mContentSize.width, mAnchor.y * mContentSize.height};
    Vec2 place = mPlacedByCorner ? mPosition + anchor : mPosition;
    // Chosen so that the anchor lands exactly on place, whatever the scale or rotation. A node of
    // 100 by 50 at (200, 100), with a central anchor and scale 2, gets tx = 200 - 2 * 50 = 100 and
    // ty = 100 - 2 * 25 = 50. Likewise tz keeps the anchor at height 0 when the node is tilted.
    t.tx = place.x - t.xx * anchor.x - t.xy * anchor.y;
    t.ty = place.y - t.yx * anchor.x - t.yy * anchor.y;
    t.tz = -t.zx * anchor.x - t.zy * anchor.y;
    return mLocal = t;
}

Transform Node::getWorldTransform() const {
    Transform t = getLocalTransform();
    for (Node* node = mParent; node; node = node->mParent)
        t = node->getLocalTransform() * t;
    return t;
}

Vec2 Node::convertToWorldSpace(Vec2 p) const {
    Transform t = getWorldTransform();
    // The second argument is the point's height above the stage, which project() needs for the
    // perspective.
    return Director::getInstance().project(t.apply(p), t.zx * p.x + t.zy * p.y + t.tz);
}

Vec2 Node::convertToNodeSpace(Vec2 stagePoint) const {
    // The finger's line of sight cuts the node's plane: two linear equations in the node's x and y.
    Transform t = getWorldTransform();
    Vec2 middle = Director::getInstance().getWinSize().middle();
    float eye = Director::getInstance().getEyeHeight();
    Vec2 ray = (stagePoint - middle) / eye;
    // Undoes project(): a point at height z that is seen at stagePoint lies at stagePoint - ray *
    // z. Here z is itself t.zx * x + t.zy * y + t.tz, so its x and y shares go into a to d and its
    // constant into e and f. For a flat node ray drops out, and this is the plain inverse of the
    // 2D transform.
    float a = t.xx + ray.x * t.zx, b = t.xy + ray.x * t.zy, e = stagePoint.x - ray.x * t.tz - t.tx;
    float c = t.yx + ray.y * t.zx, d = t.yy + ray.y * t.zy, f = stagePoint.y - ray.y * t.tz - t.ty;
    float determinant = a * d - b * c;
    if (determinant == 0) return {-1e9f, -1e9f};  // seen from its edge, or scaled to nothing: nowhere near
    return {(e * d - b * f) / determinant, (a * f - e * c) / determinant};
}

bool Node::containsPoint(Vec2 stagePoint) const {
    return Rect{0, 0, mContentSize.width, mContentSize.height}.contains(convertToNodeSpace(stagePoint));
}

Rect Node::getBoundingBox() const {
    const Transform& t = getLocalTransform();
    auto [w, h] = mContentSize;
    // All four corners are needed, since after a rotation or a negative scale any of them can be
    // the outermost. The box is in the parent's space and leaves out perspective.
    Vec2 corners[] = {t.apply({0, 0}), t.apply({w, 0}), t.apply({0, h}), t.apply({w, h})};
    auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {left, bottom, right - left, top - bottom};
}

// --- the look

bool Node::isInSight() const {
    const Node* node = this;
    while (node && node->isVisible())
        node = node->getParent();
    return !node;
}

void Node::setVisible(bool visible) {
    if (std::exchange(mVisible, visible) != visible) changeSight(visible);
}

// Notes when the node came and went, both for visibility and for the stage. Hidden at 10.00 and
// shown at 10.03, it keeps its old mCame; shown at 10.20, it gets a new one. Moving a node to
// another parent at once therefore doesn't restart its time in sight.
void Node::changeSight(bool isThere) {
    constexpr double kBlink = 0.05;  // what is hidden and shown again at once was there all the time
    const double now = Clock::seconds();
    if (!isThere)
        mGone = now;
    else if (mGone < 0 || now - mGone > kBlink)
        mCame = now;
}

double Node::getInSightSince() const {
    double since = mCame;
    // The chain is complete only once its last member has come: a node there since 5 under a
    // parent shown at 8 counts from 8.
    for (const Node* above = mParent; above; above = above->mParent)
        since = std::max(since, above->mCame);
    return since;
}

void Node::setOpacity(int opacity) {
    // Clamped before the cast, which would otherwise wrap 256 round to 0.
    mOpacity = static_cast<uint8_t>(std::clamp(opacity, 0, 255));
}

// Draws back to front: children with a negative z-order, the node itself, then the rest. An
// invisible node hides its whole subtree. The loops walk the live child list, so draw() must not
// add or remove children.
void Node::visit(Renderer& renderer, const Transform& parent, Tint tint) {
    if (!mVisible) return;
    Transform world = parent * getLocalTransform();
    Tint own = tint.times(mColor, mOpacity);
    // Without cascading, children get the tint that came from above, untouched by this node's
    // colour and opacity.
    Tint below = mCascades ? own : tint;
    auto& children = sortedChildren();
    size_t i = 0;
    for (; i < children.size() && children[i]->mZOrder < 0; ++i)
        children[i]->visit(renderer, world, below);
    draw(renderer, world, own);
    for (; i < children.size(); ++i)
        children[i]->visit(renderer, world, below);
}

// --- timers and actions

void Node::schedule(const std::string& key, Scheduler::Callback callback, Timing timing) {
    scheduler().schedule(this, key, std::move(callback), timing);
}

void Node::scheduleOnce(const std::string& key, Scheduler::Callback callback, float delay) {
    schedule(key, std::move(callback), {.times = 1, .delay = delay});
}

void Node::unschedule(const std::string& key) {
    scheduler().unschedule(this, key);
}

bool Node::isScheduled(const std::string& key) const {
    return scheduler().isScheduled(const_cast<Node*>(this), key);
}

void Node::scheduleUpdate() {
    schedule(kUpdate, [this](float seconds) { update(seconds); });
}

void Node::unscheduleUpdate() {
    unschedule(kUpdate);
}

void Node::pause() {
    scheduler().pauseTarget(this);
}

void Node::resume() {
    scheduler().resumeTarget(this);
}

Action* Node::runAction(Action* action) {
    if (!action) return nullptr;
    mActions.push_back(action);
    action->mBornInFrame = scheduler().getFrame();
    action->start(*this);
    // One timer steps all the actions of a node; it is made for the first and dropped by
    // stepActions() when none is left.
    if (!isScheduled(kActions))
        schedule(kActions, [this](float seconds) { stepActions(seconds); }, {.withActions = true});
    return action;
}

void Node::stepActions(float seconds) {
    // Actions may start and stop others, and end their node; the list keeps its places until the walk is
    // over.
    mStepping = true;
    // The count is taken beforehand, so actions started during the walk wait for the next frame.
    for (size_t i = 0, count = mActions.size(); i < count; ++i) {
        // An own reference, because the action may stop itself within step() and lose its place in
        // the list.
        Own<Action> action = mActions[i];
        if (!action) continue;
        // An action started earlier in this frame, by a touch for example, gets a step of 0: the
        // frame's seconds passed before it existed.
        bool bornNow = action->mBornInFrame == scheduler().getFrame();
        if (action->step(bornNow ? 0 : seconds)) stopAction(action);
    }
    mStepping = false;
    std::erase(mActions, nullptr);
    if (mActions.empty()) unschedule(kActions);
}

void Node::stopAction(Action* action) {
    auto found =
        std::find_if(mActions.begin(), mActions.end(), [action](auto& own) { return own.get() == action; });
    if (!action || found == mActions.end()) return;
    Own<Action> keep(action);
    keep->mStopped = true;
    // Leaves an empty place during a walk; erasing there would shift the later actions and make
    // stepActions() miss one. Outside a walk the gap is closed at once.
    found->reset();
    if (!mStepping) std::erase(mActions, nullptr);
}

void Node::stopActionByTag(int tag) {
    stopAction(getActionByTag(tag));
}

void Node::stopAllActions() {
    // Keeps the actions alive until the list is settled, so whatever their destruction sets off
    // finds no half-cleared list.
    auto ended = mActions;
    for (auto& action : mActions) {
        if (action) action->mStopped = true;
        action.reset();
    }
    if (!mStepping) mActions.clear();
}

Action* Node::getActionByTag(int tag) const {
    for (auto& action : mActions)
        if (action && action->getTag() == tag) return action;
    return nullptr;
}

int Node::getRunningActionCount() const {
    // Places emptied during a walk are still in the list and must not count.
    return static_cast<int>(
        std::count_if(mActions.begin(), mActions.end(), [](auto& a) { return a.get() != nullptr; }));
}

void Node::endTimersAndActions() {
    stopAllActions();
    scheduler().unscheduleAll(this);
    // A copy, so that children stay alive and the loop stays valid if ending their timers and
    // actions changes the list.
    auto children = mChildren;
    for (auto& child : children)
        child->endTimersAndActions();
}

// --- touch

TouchListener* Node::addTouchListener(TouchListener* listener) {
    if (listener) mTouchListeners.push_back(listener);
    return listener;
}

void Node::removeTouchListener(TouchListener* listener) {
    std::erase_if(mTouchListeners, [listener](auto& own) { return own.get() == listener; });
}

// --- the stage

void Node::enterStage() {
    if (mOnStage) return;
    Own<Node> keep(this);
    mOnStage = true;
    changeSight(true);
    stageChanged();
    onEnter();
    auto children = mChildren;
    for (auto& child : children)
        if (mOnStage && child->mParent == this) child->enterStage();
}

void Node::finishTransition() {
    if (!mOnStage || mTransitionDone) return;
    Own<Node> keep(this);
    // Set before the handler, so that addChild() passes the call on to children added in it.
    mTransitionDone = true;
    onEnterTransitionDidFinish();
    auto children = mChildren;
    for (auto& child : children)
        if (mOnStage && child->mParent == this) child->finishTransition();
}

void Node::leaveStage() {
    if (!mOnStage) return;
    Own<Node> keep(this);
    // Cleared before onExit(), so children added in that handler don't enter a stage that is being
    // left.
    mOnStage = mTransitionDone = false;
    changeSight(false);
    stageChanged();
    onExit();
    // Copied after onExit(), so children removed in that handler, which have already left, are not
    // visited again.
    auto children = mChildren;
    for (auto& child : children)
        child->leaveStage();
}

}  // namespace engine
