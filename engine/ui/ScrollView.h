/// A window onto a larger inner container that the player drags about.
///
/// The container's y runs from "view height − inner height" at the top to 0 at the bottom, its x from 0 at
/// the left to "view width − inner width" at the right. Drags and animated scrolls raise "scrolling". Jumps
/// raise nothing, go beyond the ends when told to, and never stop a drag, a glide or a bounce.
#pragma once

#include "engine/ui/Panel.h"

namespace engine {

enum class ScrollEvent {
    ReachedTop,  ///< follows each "scrolling" at or beyond an end, and an animated scroll that ends there
    ReachedBottom,
    ReachedLeft,
    ReachedRight,
    Scrolling,
    BounceTop,  ///< let go of beyond an end, it springs back
    BounceBottom,
    BounceLeft,
    BounceRight,
};

class ScrollView : public Panel {
public:
    enum class Direction { None, Vertical, Horizontal, Both };
    using Handler = std::function<void(ScrollView* sender, ScrollEvent event)>;

    ScrollView();
    static ScrollView* create() { return engine::create<ScrollView>(); }

    // Children go into the inner container. It is never smaller than the view; given another size, it keeps
    // what is seen at the top left where it is.
    Panel* getInnerContainer() const { return mInner; }
    virtual void setInnerContainerSize(Size size);
    Size getInnerContainerSize() const { return mInner->getContentSize(); }
    void setContentSize(Size size) override;

    virtual void setDirection(Direction direction) { mSettings.direction = direction; }
    Direction getDirection() const { return mSettings.direction; }
    void setBounceEnabled(bool bounces) { mSettings.bounces = bounces; }
    /// How far the container moves for one point of the finger's way.
    void setDragFactor(float factor) { mSettings.dragFactor = factor; }
    void addEventListener(Handler handler) { mHandler = std::move(handler); }

    void jumpToPosition(Vec2 innerPosition) { place(innerPosition); }
    // Percents run from 0 at the top or left to 100 at the bottom or right.
    void jumpToPercentVertical(float percent);
    void jumpToPercentHorizontal(float percent);
    void jumpToTop() { jumpToPercentVertical(0); }
    void jumpToBottom() { jumpToPercentVertical(100); }
    void jumpToLeft() { jumpToPercentHorizontal(0); }
    void scrollToPercentVertical(float percent, float seconds, bool slowsDown = true);
    void scrollToPercentHorizontal(float percent, float seconds, bool slowsDown = true);
    void scrollToBottom(float seconds) { scrollToPercentVertical(100, seconds); }
    /// Where it stands now; 0 along an axis where everything can be seen.
    Vec2 getScrolledPercent() const;
    /// Ends a glide, a bounce or an animated scroll where it is.
    void stopScrolling();
    bool isScrolling() const { return mMotion != Motion::None; }
    /// Whether the last finger came down while it moved, and so meant nothing that lies in it.
    bool wasCaught() const { return mCaught; }

    using Node::addChild;
    void addChild(Node* child, int zOrder, const std::string& name = "") override;
    void removeChild(Node* child, bool cleanUp = true) override;
    void removeAllChildren() override { mInner->removeAllChildren(); }
    const std::vector<Own<Node>>& getChildren() const override { return mInner->getChildren(); }

    const char* getKind() const override { return "scroll"; }

protected:
    ~ScrollView() override;
    void stageChanged() override;
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    bool watchTouch(TouchEventType type, const Touch& touch) override;

    /// The way between the container's lower left corner at the top left and at the bottom right.
    Vec2 getHidden() const;
    Vec2 toPosition(Vec2 percent) const;
    void glideTo(Vec2 position, float seconds, bool slowsDown);
    /// The inner container was moved or got another size, by whomever.
    virtual void onMoved() {}
    /// Something has left the inner container.
    virtual void onChildLeft() {}
    /// Called when the finger lets go of the view; gives false for the usual glide or bounce.
    virtual bool settle(Vec2 /*speed*/) { return false; }

private:
    class Inner;
    enum class Motion { None, Drag, Glide, Bounce, Animated };
    struct Settings {
        Direction direction = Direction::Vertical;
        float dragFactor = 1;
        bool bounces = true;
    };

    void place(Vec2 position);
    void moveTo(Vec2 position);  // raises "scrolling"
    void tell(ScrollEvent event);
    void tellEnds();
    Vec2 nearest(Vec2 position) const;
    bool isBeyond(Vec2 position) const;
    bool takesOver(Vec2 way) const;
    void drag(Vec2 way);
    void letGo();
    void start(Motion motion);
    void step(float seconds);
    void stepGlide(float seconds);
    void stepBounce(float seconds);
    void stepAnimated(float seconds);

    Own<Panel> mInner;
    Settings mSettings;
    Handler mHandler;

    Motion mMotion = Motion::None;
    bool mHasFinger = false;  // it follows it, or will
    bool mCaught = false;
    Vec2 mLast;     // the finger's last place, in the view
    Vec2 mDragged;  // since the last frame
    Vec2 mSpeed;    // points a second
    Vec2 mGoal;
    float mElapsed = 0, mDuration = 0;
    bool mSlowsDown = false;
};

}  // namespace engine
