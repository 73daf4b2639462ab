/*
 * Turns fingers into presses, clicks and drags, and also places, finds and copies widgets. A touch
 * comes in at touchBegan(), runs through touchMoved() and finishes in touchOver(); at each step
 * the widget and those around it watch it before the handler hears of it. A container may claim
 * the finger during a move, and takeOver() then cancels the widget that had it. mTouched marks a
 * press in progress and mTookOver one that was claimed from another widget, which raises no events
 * of its own.
 */
#include "engine/ui/Widget.h"

#include <set>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace engine {

Widget::Widget() {
    setAnchorPoint({0.5f, 0.5f});
}

// --- touch

void Widget::setGuard(std::function<bool()> isMeant) {
    // Creating the listener also turns touch on; a listener that exists keeps its setting, even if
    // it is off.
    if (!mListener) setTouchEnabled(true);
    mListener->isMeant = std::move(isMeant);
}

void Widget::setRepeating(bool repeating) {
    // Turning it off without a listener does nothing, so copying an untouchable widget creates
    // none.
    if (!mListener && repeating) setTouchEnabled(true);
    if (mListener) mListener->isRepeating = repeating;
}

// The listener is made when touch is first enabled and takes over the swallow setting made before.
// Later calls only flip its flag.
void Widget::setTouchEnabled(bool enabled) {
    if (!mListener) {
        if (!enabled) return;
        mListener = TouchListener::create();
        mListener->swallows = mSwallows;
        mListener->onBegan = [this](const Touch& touch) { return touchBegan(touch); };
        mListener->onMoved = [this](const Touch& touch) { touchMoved(touch); };
        mListener->onEnded = [this](const Touch& touch) { touchOver(touch, true); };
        mListener->onCancelled = [this](const Touch& touch) { touchOver(touch, false); };
        addTouchListener(mListener);
    }
    mListener->enabled = enabled;
}

void Widget::setSwallowTouches(bool swallows) {
    mSwallows = swallows;
    if (mListener) mListener->swallows = swallows;
}

Widget* Widget::getParentWidget() const {
    // Plain nodes in between are skipped, so the next widget up need not be the direct parent.
    for (Node* node = getParent(); node; node = node->getParent())
        if (auto* widget = dynamic_cast<Widget*>(node)) return widget;
    return nullptr;
}

bool Widget::areEnabled() const {
    for (const Widget* widget = this; widget; widget = widget->getParentWidget())
        if (!widget->mEnabled) return false;
    return true;
}

bool Widget::isHit(Vec2 stagePoint) const {
    if (!containsPoint(stagePoint)) return false;
    for (Widget* around = getParentWidget(); around; around = around->getParentWidget())
        if (around->clipsChildren() && !around->containsPoint(stagePoint)) return false;
    return true;
}

bool Widget::touchBegan(const Touch& touch) {
    if (!areEnabled() || !isHit(touch.position)) return false;
    mTouch = touch;
    mTouched = mInside = true;
    mTookOver = false;
    // Each widget is held while it watches, since what it does may remove it from its parent. The
    // walk starts at the touched widget itself.
    for (Own<Widget> widget = this; widget; widget = widget->getParentWidget())
        widget->watchTouch(TouchEventType::Began, touch);
    setHighlighted(true);
    tell(TouchEventType::Began);
    return true;
}

void Widget::touchMoved(const Touch& touch) {
    if (!mTouched) return;
    mTouch = touch;
    Own<Widget> taker = this;
    // Asks upwards until a widget claims the finger and has a listener to receive it. watchTouch()
    // comes first in the test, so a widget without a listener still sees the move; those above the
    // taker don't see this one.
    while (taker && !(taker->watchTouch(TouchEventType::Moved, touch) && taker->mListener))
        taker = taker->getParentWidget();
    if (taker && taker != this) return taker->takeOver(touch, *this);
    // After a takeover the drag reaches the widget through watchTouch() alone.
    if (mTookOver) return;
    bool inside = isHit(touch.position);
    if (inside != mInside) setHighlighted(inside);
    mInside = inside;
    tell(TouchEventType::Moved);
}

void Widget::takeOver(const Touch& touch, Widget& from) {
    // The finger is passed on for good: the widget that it came down on may leave the stage during the drag.
    Director::getInstance().getTouches().passOn(this, mListener);
    mTouch = touch;
    mTouched = mTookOver = true;
    // The widgets from the old one up to the taker, which is left out, are told that their part is
    // over; the taker goes on following the drag.
    for (Own<Widget> widget = &from; widget && widget != this; widget = widget->getParentWidget())
        widget->watchTouch(TouchEventType::Cancelled, touch);
    from.mTouched = false;
    from.setHighlighted(false);
    // If the old one had itself claimed the finger, say an inner list from its button, it raised
    // no events for it and so needs no Cancelled.
    if (!from.mTookOver) from.tell(TouchEventType::Cancelled);
}

void Widget::touchOver(const Touch& touch, bool released) {
    if (!mTouched) return;
    mTouch = touch;
    mTouched = false;
    // What has gone from under a resting finger isn't meant any more.
    const bool meant = released && isInSight() && isHit(touch.position);
    const auto type = meant ? TouchEventType::Ended : TouchEventType::Cancelled;
    // The watchers hear the end even after a takeover, but the return below keeps a drag from
    // counting as a click.
    for (Own<Widget> widget = this; widget; widget = widget->getParentWidget())
        widget->watchTouch(type, touch);
    if (mTookOver) return;
    setHighlighted(false);
    tell(type);
}

void Widget::stageChanged() {
    // The finger that pressed it may have gone while the widget was away.
    if (!isOnStage() || !mTouched || Director::getInstance().getTouches().isDown()) return;
    // Only the pressed look is undone here; the handler gets no Cancelled.
    mTouched = false;
    setHighlighted(false);
}

void Widget::tell(TouchEventType type) {
    auto handler = mHandler;  // it may be replaced while it runs
    if (handler) handler(this, type);
    onTouch(type);
}

// --- the look

void Widget::setBright(bool bright) {
    if (bright == mBright) return;
    mBright = bright;
    changePressState();
}

void Widget::setHighlighted(bool highlighted) {
    if (highlighted == mHighlighted) return;
    mHighlighted = highlighted;
    changePressState();
}

// Disabled wins over pressed. A highlight set meanwhile is remembered and shows once the widget is
// bright again.
void Widget::changePressState() {
    if (!mBright)
        onPressStateChangedToDisabled();
    else if (mHighlighted)
        onPressStateChangedToPressed();
    else
        onPressStateChangedToNormal();
}

// --- the place

void Widget::setContentSize(Size size) {
    mHasOwnSize = true;
    Size before = getContentSize();
    Node::setContentSize(size);
    for (auto& child : getChildren()) {
        auto* widget = dynamic_cast<Widget*>(child.get());
        if (!widget || widget->mPin == Vec2{}) continue;
        // A parent that grows from 400 to 500 in width moves a child with pin 0.5 by 50. The home
        // moves along, or the next margin would be counted from the old place.
        Vec2 shift{(size.width - before.width) * widget->mPin.x,
                   (size.height - before.height) * widget->mPin.y};
        widget->mHome += shift;
        widget->setPosition(widget->getPosition() + shift);
    }
}

void Widget::setNaturalSize(Size size) {
    // Goes straight to Node, so the size still counts as natural and pinned children stay where
    // they are.
    if (!mHasOwnSize) Node::setContentSize(size);
}

void Widget::setMargin(Margin margin) {
    // The home is taken only when there was no margin before. From x = 100, a left margin of 10
    // gives 110, and a later one of 5 gives 105, not 115. A position set under a margin is
    // therefore lost at the next call.
    if (mMargin == Margin{}) mHome = getPosition();
    mMargin = margin;
    setPosition(mHome + Vec2{margin.left - margin.right, margin.bottom - margin.top});
}

// --- those below

namespace {

using IsKind = bool (*)(Widget*);

Widget* findAmongChildren(const Node& node, std::string_view name, IsKind isKind) {
    for (auto& child : node.getChildren()) {
        auto* widget = child->getName() == name ? dynamic_cast<Widget*>(child.get()) : nullptr;
        if (widget && isKind(widget)) return widget;
    }
    return nullptr;
}

Widget* findAtAnyDepth(const Node& node, std::string_view name, IsKind isKind) {
    // Direct children come first, then each child's whole subtree in turn, so a deep match under
    // the first child beats a shallower one under the second.
    if (Widget* found = findAmongChildren(node, name, isKind)) return found;
    for (auto& child : node.getChildren())
        if (Widget* found = findAtAnyDepth(*child, name, isKind)) return found;
    return nullptr;
}

Widget* findAlongPath(const Node& node, std::string_view path, IsKind isKind) {
    // The stand-in for a missing one has the whole path for its name.
    if (Widget* found = findAmongChildren(node, path, isKind)) return found;
    const size_t slash = path.find('/');
    if (slash == path.npos) return nullptr;
    // Goes down into the first child of that name only; its later namesakes aren't tried. The
    // nodes on the way may be of any type, but the last must be a widget of the right kind.
    for (auto& child : node.getChildren())
        if (child->getName() == path.substr(0, slash))
            return findAlongPath(*child, path.substr(slash + 1), isKind);
    return nullptr;
}

}  // namespace

Widget* Widget::findKind(const std::string& name, IsKind isKind) const {
    const bool isPath = name.find('/') != name.npos;
    return isPath ? findAlongPath(*this, name, isKind) : findAtAnyDepth(*this, name, isKind);
}

Widget* Widget::find(const std::string& name) const {
    return findKind(name, [](Widget*) { return true; });
}

Widget* Widget::findChild(const std::string& name) const {
    return dynamic_cast<Widget*>(getChildByName(name));
}

void Widget::replaceMissing(Widget* empty, const std::string& name) {
    // Shared by all widgets, so each mix of owner, name and kind is logged once in a run.
    static std::set<std::string> told;
    Widget* other = find(name);
    if (told.insert(getName() + "/" + name + "/" + empty->getKind()).second)
        logError("layout", "%s has no %s %s%s%s", getName().c_str(), empty->getKind(), name.c_str(),
                 other ? ": it is a " : "", other ? other->getKind() : "");
    empty->setVisible(false);
    // Added under the name that was asked for, so the next search finds this one.
    addChild(empty, 0, name);
}

Widget* Widget::clone() const {
    // createFresh() is virtual, so the copy has the same kind as the original. Children that are
    // plain nodes are left out.
    Widget* copy = createFresh();
    copy->copyFrom(*this);
    for (auto& child : getChildren())
        if (auto* widget = dynamic_cast<Widget*>(child.get()))
            copy->addChild(widget->clone(), widget->getZOrder(), widget->getName());
    return copy;
}

void Widget::copyFrom(const Widget& other) {
    setName(other.getName());
    setTag(other.getTag());
    setZOrder(other.getZOrder());
    mHasOwnSize = other.mHasOwnSize;
    // The widget's own setContentSize() would mark the size as set by hand, so Node's is used.
    Node::setContentSize(other.getContentSize());
    setAnchorPoint(other.getAnchorPoint());
    setPosition(other.getPosition());
    // The copied position already includes the margin; setMargin() would push it a second time.
    mMargin = other.mMargin;
    mHome = other.mHome;
    mPin = other.mPin;
    setScale(other.getScaleX(), other.getScaleY());
    setRotationSkew(other.getRotationSkew());
    setSkew(other.getSkew());
    setTilt(other.getTilt());
    setVisible(other.isVisible());
    setOpacity(other.getOpacity());
    setColor(other.getColor());
    setGrey(other.isGrey());
    setSwallowTouches(other.mSwallows);
    setRepeating(other.isRepeating());
    // Must follow setRepeating(), which turns touch on when it has to create the listener.
    setTouchEnabled(other.isTouchEnabled());
    mHandler = other.mHandler;
    mEnabled = other.mEnabled;
    mBright = other.mBright;
    // A highlight set by code is copied, but not one that comes from a finger, which isn't on the
    // copy. The states are written directly, so no press-state hook runs here.
    mHighlighted = other.mHighlighted && !other.mTouched;
}

}  // namespace engine
