// Fingers and those who listen to them.
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

// Sends finger phases through the director's touch handling and checks, by one shared log string,
// which listeners hear of them and in what order. The tests lay out square nodes, hang logging
// listeners on them and compare the text that gathers. A listener joins a touch by returning true
// from onBegan, and the later phases go to those that joined. Several tests change a callback or
// the swallows flag on the listener that listen() hands back, to see what a handler may do while a
// touch is under way.
class TouchTest : public WidgetFixture {
protected:
    /// Logs as widgets do: "a+" began, "a." moved, "a-" ended, "ax" cancelled.
    TouchListener* listen(Node* node, const std::string& name, bool swallows) {
        auto* listener = TouchListener::create();
        listener->swallows = swallows;
        // The name is a reference to a string that is gone by the time a finger comes, so [=] has
        // to store a copy of the string itself in the callback.
        listener->onBegan = [=, this](const Touch& touch) {
            if (!node->containsPoint(touch.position)) return false;
            log += name + "+";
            return true;
        };
        listener->onMoved = [=, this](const Touch&) { log += name + "."; };
        listener->onEnded = [=, this](const Touch&) { log += name + "-"; };
        listener->onCancelled = [=, this](const Touch&) { log += name + "x"; };
        return node->addTouchListener(listener);
    }

    Node* add(int zOrder, Node* parent = nullptr, Vec2 place = {}) {
        auto* node = Node::create();
        node->setContentSize({100, 100});
        node->setPosition(place);
        (parent ? parent : scene)->addChild(node, zOrder);
        return node;
    }
};

TEST_F(TouchTest, TopmostFirstUntilSwallowed) {
    // From the front the order is top (5), child (1 on middle), middle itself, hind child (-1 on
    // middle). The child swallows, so the last two hear nothing. Hiding middle silences its
    // children as well.
    listen(add(5), "top", false);
    Node* middle = add(1);
    listen(middle, "behind", false);
    listen(add(-1, middle), "hind child", false);
    listen(add(1, middle), "child", true);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "top+child+top-child-");
    middle->setVisible(false);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "top+top-");
}

TEST_F(TouchTest, SwallowingIsReadAfterEveryCall) {
    // An overlay with a hole: the touch within it goes through, the next one beside it doesn't.
    Node* overlay = add(2);
    auto* listener = listen(overlay, "o", true);
    listener->onBegan = [this, listener](const Touch& touch) {
        log += "o+";
        // The flag is still true from the second tap when the third begins, so b is reached only
        // if it is read after onBegan has returned.
        listener->swallows = touch.position.x > 50;
        return true;
    };
    listen(add(1), "b", true);
    tap({20, 20});
    tap({80, 20});
    tap({20, 20});
    EXPECT_EQ(takeLog(), "o+b+o-b-o+o-o+b+o-b-");
}

TEST_F(TouchTest, SwallowingLaterCancelsThoseBelow) {
    auto* top = listen(add(2), "a", false);
    listen(add(1), "b", true);
    finger(Phase::Began, {50, 50});
    // Both have joined the touch by now. The next move reaches a first, and as a now swallows, b
    // gets a cancel in place of that move and no end later.
    top->swallows = true;
    finger(Phase::Moved, {51, 50});
    finger(Phase::Ended, {51, 50});
    EXPECT_EQ(takeLog(), "a+b+a.bxa-");
}

TEST_F(TouchTest, SeveralFingersGoTheirOwnWays) {
    listen(add(1), "a", true);
    listen(add(1, nullptr, {200, 0}), "b", true);
    finger(Phase::Began, {50, 50}, 1);
    finger(Phase::Began, {250, 50}, 2);
    finger(Phase::Moved, {260, 50}, 2);
    finger(Phase::Ended, {50, 50}, 1);
    // At 600 the finger is far outside b, but a touch stays with the listener that took it.
    finger(Phase::Moved, {600, 50}, 2);
    finger(Phase::Cancelled, {600, 50}, 2);
    EXPECT_EQ(takeLog(), "a+b+b.a-b.bx");
}

TEST_F(TouchTest, HandlersMayRemoveTheirNodeAndOthers) {
    Node* top = add(2);
    Node* below = add(1);
    listen(below, "below", false);
    auto* listener = listen(top, "top", false);
    listener->onBegan = [&](const Touch&) {
        // This replaces the function that is running, and the lines below still use its captures,
        // so the dispatcher has to keep that function alive until it returns.
        listener->onBegan = nullptr;
        below->removeFromParent();
        top->removeFromParent();
        log += "gone";
        return true;
    };
    tap({50, 50});
    EXPECT_EQ(takeLog(), "gone");
}

TEST_F(TouchTest, AListenerMayTakeItselfOffOrMakeRoomForAnother) {
    Node* node = add(2);
    listen(add(1), "below", false);
    auto* listener = listen(node, "a", false);
    listener->onBegan = [&](const Touch&) {
        // Although a returns true below, it is off the node by then and gets no end.
        node->removeTouchListener(listener);
        listen(node, "new", false);
        log += "a+";
        return true;
    };
    tap({50, 50});
    EXPECT_EQ(takeLog(), "a+below+below-") << "the new one begins with the next finger";
    tap({50, 50});
    EXPECT_EQ(takeLog(), "new+below+new-below-");
}

TEST_F(TouchTest, HiddenNodeSeesTheEndOfItsTouch) {
    Node* node = add(1);
    listen(node, "a", true);
    finger(Phase::Began, {50, 50});
    node->setVisible(false);
    finger(Phase::Began, {50, 50}, 1);
    finger(Phase::Ended, {50, 50}, 1);
    finger(Phase::Ended, {50, 50});
    EXPECT_EQ(takeLog(), "a+a-");
}

TEST_F(TouchTest, SceneThatIsBeingLeftTakesNoFurtherTap) {
    listen(add(1), "a", true)->onEnded = [this](const Touch&) { director.pushScene(Scene::create()); };
    listen(add(1, nullptr, {200, 0}), "b", true);
    finger(Phase::Began, {50, 50}, 1);
    finger(Phase::Began, {250, 50}, 2);
    // All in one frame.
    director.getTouches().add(Phase::Ended, 1, {50, 50});
    // The first end pushes a scene from its handler, so the end for b, waiting in the same frame,
    // arrives as a cancel. There is no "a-" because that handler took the place of the logging
    // one.
    director.getTouches().add(Phase::Ended, 2, {250, 50});
    finger(Phase::Began, {50, 50}, 1);
    EXPECT_EQ(takeLog(), "a+b+bx");
}

TEST_F(TouchTest, SceneThatWasPushedOverKeepsItsListeners) {
    listen(add(1), "a", true);
    finger(Phase::Began, {50, 50});
    director.pushScene(Scene::create());
    frame();
    // The touch that was down when the scene was covered gets neither an end nor a cancel.
    finger(Phase::Ended, {50, 50});
    tap({50, 50});
    EXPECT_EQ(takeLog(), "a+");
    director.popScene();
    frame();
    tap({50, 50});
    EXPECT_EQ(takeLog(), "a+a-");
}

TEST_F(TouchTest, NothingBelowAClosedNodeHearsOfFingers) {
    Node* popup = add(1);
    listen(popup, "popup", true);
    Node* box = add(0, popup);
    listen(add(0, box), "one", true);
    listen(add(0, box, {200, 0}), "two", true);
    finger(Phase::Began, {50, 50}, 1);
    finger(Phase::Began, {250, 50}, 2);
    // The listeners "one" and "two" sit two levels below popup, so closing it has to reach past
    // its direct children, even for fingers already down.
    popup->setChildrenTouchable(false);
    finger(Phase::Ended, {50, 50}, 1);
    finger(Phase::Ended, {250, 50}, 2);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "one+two+popup+popup-") << "it still hides what lies below it";
    popup->setChildrenTouchable(true);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "one+one-");
}

TEST_F(TouchTest, AWidgetThatLeftDuringItsTouchComesBackUnpressed) {
    auto* button = WidgetFixture::add<Widget>("b", {50, 50});
    Own<Widget> keep = button;
    finger(Phase::Began, {50, 50});
    EXPECT_TRUE(button->isHighlighted());
    button->removeFromParent();
    finger(Phase::Ended, {50, 50});
    scene->addChild(button);
    EXPECT_FALSE(button->isHighlighted());
    EXPECT_EQ(takeLog(), "b+");

    // One that only changes its parent, as a dragged card does, keeps the finger.
    button->addTouchEventListener([&](Widget* sender, TouchEventType type) {
        log += "+.-x"[static_cast<int>(type)];
        // The button is added again while it still has a parent, once on the begin and once on the
        // move, and the touch has to outlast both.
        if (type != TouchEventType::Ended) scene->addChild(sender, 5);
    });
    finger(Phase::Began, {50, 50});
    finger(Phase::Moved, {60, 50});
    finger(Phase::Ended, {60, 50});
    EXPECT_EQ(takeLog(), "+.-");
}

}  // namespace
