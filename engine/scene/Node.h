/// A thing on the stage: its place, its children, its timers and actions. Everything that can be seen is one.
///
/// The position is that of the anchor; y points up. Plain nodes and layers stand on their lower left corner,
/// pictures and widgets on their middle. Children are drawn by z-order, ties in the order of adding, negative
/// ones behind the node's own picture.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/scene/Scheduler.h"

namespace engine {

class Action;
class Renderer;
class TouchListener;

class Node : public Ref {
public:
    Node();
    static Node* create() { return engine::create<Node>(); }
    virtual bool init() { return true; }

    // The tree. A removed child's timers and actions end, and those of all below it, unless it is only moved
    // (`cleanUp` false): then they wait until it is added again.
    virtual void addChild(Node* child, int zOrder, const std::string& name = "");
    void addChild(Node* child);  ///< with the z-order that the child has
    virtual void removeChild(Node* child, bool cleanUp = true);
    virtual void removeAllChildren();
    void removeFromParent(bool cleanUp = true);
    Node* getParent() const { return mParent; }
    virtual const std::vector<Own<Node>>& getChildren() const { return mChildren; }
    Node* getChildByName(const std::string& name) const;  ///< among the direct children; null when none
    Node* getChildByTag(int tag) const;
    void setName(const std::string& name) { mName = name; }
    const std::string& getName() const { return mName; }
    void setTag(int tag) { mTag = tag; }
    int getTag() const { return mTag; }
    void setZOrder(int zOrder);
    int getZOrder() const { return mZOrder; }

    // The place.
    void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition({x, y}); }
    void setPositionX(float x) { setPosition({x, mPosition.y}); }
    void setPositionY(float y) { setPosition({mPosition.x, y}); }
    Vec2 getPosition() const { return mPosition; }
    float getPositionX() const { return mPosition.x; }
    float getPositionY() const { return mPosition.y; }
    virtual void setContentSize(Size size);
    Size getContentSize() const { return mContentSize; }
    void setAnchorPoint(Vec2 anchor);  ///< (0, 0) lower left, (1, 1) upper right
    Vec2 getAnchorPoint() const { return mAnchor; }
    /// Layers are placed by their lower left corner, but scale and turn about their anchor.
    void setPlacedByCorner(bool byCorner);
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    void setScaleX(float scale) { setScale(scale, mScale.y); }
    void setScaleY(float scale) { setScale(mScale.x, scale); }
    float getScale() const { return mScale.x; }
    float getScaleX() const { return mScale.x; }
    float getScaleY() const { return mScale.y; }
    void setRotation(float degrees) { setRotationSkew({degrees, degrees}); }
    float getRotation() const { return mRotationSkew.x; }
    /// Turns the two axes apart: 180 about x stands a picture on its head, about y exchanges left and right.
    void setRotationSkew(Vec2 degrees);
    Vec2 getRotationSkew() const { return mRotationSkew; }
    void setSkew(Vec2 degrees);
    Vec2 getSkew() const { return mSkew; }
    /// Tilts the picture about its x axis and turns it about its y axis, seen in perspective.
    void setTilt(Vec2 degrees);
    Vec2 getTilt() const { return mTilt; }

    // The look. Opacity and colour reach the children unless switched off.
    virtual void setVisible(bool visible);
    bool isVisible() const { return mVisible; }
    bool isInSight() const;                ///< visible, as all above it are
    double getInSightSince() const;        ///< on `Clock::seconds`, of what is on stage and in sight
    virtual void setOpacity(int opacity);  ///< 0 to 255; other values are brought into this range
    int getOpacity() const { return mOpacity; }
    virtual void setColor(Rgb color) { mColor = color; }
    Rgb getColor() const { return mColor; }
    void setCascades(bool cascades) { mCascades = cascades; }
    /// Shows the node's own picture in shades of grey, as disabled things are.
    virtual void setGrey(bool grey) { mGrey = grey; }
    bool isGrey() const { return mGrey; }

    // Timers; see Scheduler.h. They stand still while the node is off stage.
    void schedule(const std::string& key, Scheduler::Callback callback, Timing timing = {});
    void scheduleOnce(const std::string& key, Scheduler::Callback callback, float delay = 0);
    void unschedule(const std::string& key);
    bool isScheduled(const std::string& key) const;
    void scheduleUpdate();  ///< calls `update` every frame
    void unscheduleUpdate();
    virtual void update(float) {}
    void pause();  ///< the timers and actions of this node alone
    void resume();

    // Actions; see Actions.h. One that is started off stage waits.
    Action* runAction(Action* action);
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    void stopAllActions();
    Action* getActionByTag(int tag) const;
    int getRunningActionCount() const;

    // Touch; see TouchListener.h. Listeners stay with the node when it leaves the stage and comes back.
    TouchListener* addTouchListener(TouchListener* listener);
    void removeTouchListener(TouchListener* listener);
    /// Off, nothing below the node hears of fingers any more, not even the end of those that it has: for what
    /// is closing. The node's own listeners go on.
    void setChildrenTouchable(bool touchable) { mChildrenTouchable = touchable; }
    const std::vector<Own<TouchListener>>& getTouchListeners() const { return mTouchListeners; }

    // Places of the stage, as a finger sees them, and places within the node.
    Vec2 convertToNodeSpace(Vec2 stagePoint) const;
    Vec2 convertToWorldSpace(Vec2 nodePoint) const;
    bool containsPoint(Vec2 stagePoint) const;  ///< lies within the content size
    Rect getBoundingBox() const;                ///< in the parent's space
    const Transform& getLocalTransform() const;
    Transform getWorldTransform() const;

    // Entering and leaving the stage: parents first, then children. No need to call the base.
    bool isOnStage() const override { return mOnStage; }
    virtual void onEnter() {}
    virtual void onEnterTransitionDidFinish() {}
    virtual void onExit() {}

    /// Draws the node and all below it. Most nodes override `draw` alone.
    virtual void visit(Renderer& renderer, const Transform& parent, Tint tint);
    virtual void draw(Renderer&, const Transform& /*world*/, Tint) {}

protected:
    ~Node() override;

    /// The engine's own nodes hear of the stage here, so that `onEnter` and `onExit` are free for the game's.
    virtual void stageChanged() {}
    const std::vector<Own<Node>>& sortedChildren();

private:
    friend class ClippingNode;
    friend class Director;
    friend class TouchDispatcher;

    void changeSight(bool isThere);
    void enterStage();
    void finishTransition();
    void leaveStage();
    void endTimersAndActions();
    void stepActions(float seconds);

    Node* mParent = nullptr;
    std::vector<Own<Node>> mChildren;
    std::vector<Own<Action>> mActions;
    std::vector<Own<TouchListener>> mTouchListeners;
    std::string mName;
    int mTag = -1;
    int mZOrder = 0;
    double mCame = -1, mGone = -1;  // into sight and out of it, on `Clock::seconds`

    Vec2 mPosition, mAnchor, mScale{1, 1}, mRotationSkew, mSkew, mTilt;
    Size mContentSize;
    mutable Transform mLocal;

    Rgb mColor;
    uint8_t mOpacity = 255;
    bool mVisible = true;
    bool mCascades = true;
    bool mChildrenTouchable = true;
    bool mGrey = false;
    bool mPlacedByCorner = false;
    bool mOnStage = false;
    bool mTransitionDone = false;
    bool mChildrenUnsorted = false;
    bool mStepping = false;
    mutable bool mLocalIsOld = true;
};

}  // namespace engine
