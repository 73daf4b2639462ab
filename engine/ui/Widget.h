/// The base of everything that screens are built of: it can be touched, found by name and cloned.
///
/// Four states stand apart: touch-enabled (a finger can hit it), enabled (it takes part in touch at all, with
/// all below it), bright (its normal look, not its disabled one) and highlighted (its pressed look).
#pragma once

#include <functional>
#include <string>

#include "engine/input/TouchListener.h"
#include "engine/scene/Node.h"

namespace engine {

enum class TouchEventType {
    Began,
    Moved,
    Ended,      ///< released inside: a click
    Cancelled,  ///< released outside or when it had been hidden, or a list took over the drag
};

/// How far a widget is pushed away from the place that its layout gave it.
struct Margin {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Margin&) const = default;
};

class Widget : public Node {
public:
    using TouchHandler = std::function<void(Widget* sender, TouchEventType type)>;

    Widget();
    static Widget* create() { return engine::create<Widget>(); }

    // Touch. A touched widget hides the finger from everything below, unless told to let it through.
    void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return mListener && mListener->enabled; }
    void setSwallowTouches(bool swallows);
    void addTouchEventListener(TouchHandler handler) { mHandler = std::move(handler); }  ///< one at a time
    /// Asked when a finger is lifted on it: if it gives false, that was no click. A clone has none.
    void setGuard(std::function<bool()> isMeant);
    bool isGuarded() const { return mListener && mListener->isMeant; }
    /// Each tap counts, however fast: for "+", for strengthening, for turning pages.
    void setRepeating(bool repeating);
    bool isRepeating() const { return mListener && mListener->isRepeating; }
    const Touch& getTouch() const { return mTouch; }  ///< the last finger on it

    // The other states.
    void setEnabled(bool enabled) { mEnabled = enabled; }
    bool isEnabled() const { return mEnabled; }
    void setBright(bool bright);
    bool isBright() const { return mBright; }
    void setHighlighted(bool highlighted);
    bool isHighlighted() const { return mHighlighted; }

    // Those below, by name: a direct child before a deeper namesake. "Panel_grow/Button_ok" is a path of direct
    // children.
    Widget* find(const std::string& name) const;       ///< at any depth; null when missing
    Widget* findChild(const std::string& name) const;  ///< among the direct children; null when missing
    /// At any depth, for screens: when there is no such widget of this kind, that is logged once, and a
    /// hidden empty one takes its place.
    template <class T = Widget>
    T* need(const std::string& name);

    /// A copy with its look, names, listener and the widgets below it, not yet added anywhere.
    Widget* clone() const;

    void setContentSize(Size size) override;
    /// Moves the widget away from its place; the margin that it had before brings it back there.
    void setMargin(Margin margin);
    /// How much of its parent's growth takes the widget along: (0, 0) keeps it at the lower left, (0.5, 0.5)
    /// in the middle, (1, 1) at the upper right. For panels that are fitted to the screen.
    void setPin(Vec2 pin) { mPin = pin; }

    /// What the kind is called in layout files and in the log.
    virtual const char* getKind() const { return "widget"; }

protected:
    void stageChanged() override;

    // For kinds of widgets.
    virtual Widget* createFresh() const { return create(); }
    virtual void copyFrom(const Widget& other);
    /// Hears of the widget's own touches after its listener.
    virtual void onTouch(TouchEventType) {}
    /// Sees the fingers on this widget and on all in it. A container that answers "moved" with true takes the
    /// finger over: the widget in it is cancelled.
    virtual bool watchTouch(TouchEventType, const Touch&) { return false; }
    virtual bool clipsChildren() const { return false; }
    virtual void onPressStateChangedToNormal() {}
    virtual void onPressStateChangedToPressed() {}
    virtual void onPressStateChangedToDisabled() {}
    /// The size of the picture or text, which counts until someone sets another.
    void setNaturalSize(Size size);

private:
    bool areEnabled() const;
    Widget* getParentWidget() const;
    /// Whether a finger there is on it, and on no part that a list or panel cuts off.
    bool isHit(Vec2 stagePoint) const;
    bool touchBegan(const Touch& touch);
    void touchMoved(const Touch& touch);
    void touchOver(const Touch& touch, bool released);
    void takeOver(const Touch& touch, Widget& from);
    void tell(TouchEventType type);
    void changePressState();
    Widget* findKind(const std::string& name, bool (*isKind)(Widget*)) const;
    void replaceMissing(Widget* empty, const std::string& name);

    TouchHandler mHandler;
    Own<TouchListener> mListener;
    Touch mTouch;
    Margin mMargin;
    Vec2 mHome;  // the place without a margin
    Vec2 mPin;
    bool mTouched = false;
    bool mTookOver = false;  // from a widget in it: no click of its own
    bool mInside = false;
    bool mSwallows = true;
    bool mEnabled = true;
    bool mBright = true;
    bool mHighlighted = false;
    bool mHasOwnSize = false;
};

template <class T>
T* Widget::need(const std::string& name) {
    Widget* found = findKind(name, [](Widget* widget) { return dynamic_cast<T*>(widget) != nullptr; });
    if (found) return static_cast<T*>(found);
    T* empty = T::create();
    replaceMissing(empty, name);
    return empty;
}

}  // namespace engine
