// Fingers and those who listen to them.
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

// Every test reads one string, log, into which all listeners write in the order they are called.
// An expected value such as "a+b+a-b-" therefore checks who heard the finger and also who heard it
// first.
class TouchTest : public WidgetFixture {
protected:
    /// Logs as widgets do: "a+" began, "a." moved, "a-" ended, "ax" cancelled.
    TouchListener* listen(Node* node, const std::string& name, bool swallows) {
        auto* listener = TouchListener::create();
        listener->swallows = swallows;
        // Captures by copy, so the name outlives the temporary string that a test passes in. A
        // test may replace this callback later, and "+" is then logged only if the new one does
        // it.
        listener->onBegan = [=, this](const Touch& touch) {
            // A refused touch leaves no mark, and as the listener didn't accept it, no move or end
            // follows either.
            if (!node->containsPoint(touch.position)) return false;
            log += name + "+";
            return true;
        };
        listener->onMoved = [=, this](const Touch&) { log += name + "."; };
        listener->onEnded = [=, this](const Touch&) { log += name + "-"; };
        listener->onCancelled = [=, this](const Touch&) { log += name + "x"; };
        // Handed back so that a test can change swallows or swap a callback while a finger is
        // down.
        return node->addTouchListener(listener);
    }

    // Without a parent the node goes straight into the scene. Its box starts at place: one put at
    // {200, 0} is hit at {250, 50}, while one left at the origin is hit at {50, 50}.
    Node* add(int zOrder, Node* parent = nullptr, Vec2 place = {}) {
        auto* node = Node::create();
        node->setContentSize({100, 100});
        node->setPosition(place);
        (parent ? parent : scene)->addChild(node, zOrder);
        return node;
    }
};

// Touches go in the reverse of the drawing order: "top" (5), then what lies in middle (1). There
// the child with z-order 1 is drawn over its parent and the one with -1 under it, so "child" comes
// before "behind" and "hind child". As it swallows, those two hear nothing.
TEST_F(TouchTest, TopmostFirstUntilSwallowed) {
    listen(add(5), "top", false);
    Node* middle = add(1);
    listen(middle, "behind", false);
    listen(add(-1, middle), "hind child", false);
    listen(add(1, middle), "child", true);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "top+child+top-child-");
    // Hiding middle takes its whole subtree out, the swallowing child included, and leaves "top"
    // alone.
    middle->setVisible(false);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "top+top-");
}

TEST_F(TouchTest, SwallowingIsReadAfterEveryCall) {
    // An overlay with a hole: the touch within it goes through, the next one beside it doesn't.
    Node* overlay = add(2);
    auto* listener = listen(overlay, "o", true);
    // Replaces the callback that listen() set, so the position isn't checked against the node
    // here. The move and end callbacks stay as they were.
    listener->onBegan = [this, listener](const Touch& touch) {
        log += "o+";
        // Set during the call and valid for this same touch: x = 20 gives false and "b" hears it
        // too, x = 80 gives true and it stops here. The third tap, at 20 again, shows that the
        // flag doesn't stick.
        listener->swallows = touch.position.x > 50;
        return true;
    };
    listen(add(1), "b", true);
    tap({20, 20});
    tap({80, 20});
    tap({20, 20});
    EXPECT_EQ(takeLog(), "o+b+o-b-o+o-o+b+o-b-");
}

// Both accept the finger at first. Once the upper one swallows, the next move is its alone: "a."
// is followed by "bx", and the end goes to "a" only. So a listener below must be ready for a
// cancel at any move.
TEST_F(TouchTest, SwallowingLaterCancelsThoseBelow) {
    auto* top = listen(add(2), "a", false);
    listen(add(1), "b", true);
    finger(Phase::Began, {50, 50});
    top->swallows = true;
    finger(Phase::Moved, {51, 50});
    finger(Phase::Ended, {51, 50});
    EXPECT_EQ(takeLog(), "a+b+a.bxa-");
}

TEST_F(TouchTest, OneFingerCountsAtATime) {
    listen(add(1), "a", true);
    listen(add(1, nullptr, {200, 0}), "b", true);
    constexpr Vec2 a{50, 50}, b{250, 50};
    // One event for the director. With endsFrame false no frame runs after it, so it is handled
    // together with the next.
    struct Deed {
        Phase phase;
        Vec2 place;
        int64_t finger;
        bool endsFrame = true;
    };
    // A finger that lands while another is down is ignored until it leaves, even if the first goes
    // before it. One that lands in the frame in which the first ends is ignored as well, whether
    // it has the same number or another. The number 7000000000 doesn't fit into 32 bits, so it
    // would show if it were cut. If the same number begins twice, the second counts as a new
    // touch, and "a" hears neither an end nor a cancel.
    const struct {
        const char* what;
        std::vector<Deed> deeds;
        const char* heard;
    } cases[] = {
        {"the second goes first",
         {{Phase::Began, a, 1}, {Phase::Began, b, 2}, {Phase::Ended, b, 2}, {Phase::Ended, a, 1}},
         "a+a-"},
        {"the second stays, moves and goes",
         {{Phase::Began, a, 1},
          {Phase::Began, b, 2},
          {Phase::Ended, a, 1},
          {Phase::Moved, a, 2},
          {Phase::Ended, b, 2}},
         "a+a-"},
        {"both on one",
         {{Phase::Began, a, 1},
          {Phase::Began, a, 2},
          {Phase::Moved, a, 2},
          {Phase::Cancelled, a, 2},
          {Phase::Ended, a, 1}},
         "a+a-"},
        {"two taps in one frame",
         {{Phase::Began, a, 1, false},
          {Phase::Ended, a, 1, false},
          {Phase::Began, b, 1, false},
          {Phase::Ended, b, 1}},
         "a+a-"},
        {"the second comes as the first goes",
         {{Phase::Began, a, 1}, {Phase::Ended, a, 1, false}, {Phase::Began, b, 2}, {Phase::Ended, b, 2}},
         "a+a-"},
        {"one after the other",
         {{Phase::Began, a, 1},
          {Phase::Ended, a, 1},
          {Phase::Began, b, 7000000000},
          {Phase::Ended, b, 7000000000}},
         "a+a-b+b-"},
        {"one whose end was lost",
         {{Phase::Began, a, 1}, {Phase::Began, b, 1}, {Phase::Ended, b, 1}},
         "a+b+b-"},
    };
    for (auto& c : cases) {
        // Puts a second between the cases, so that no tap is close in time to one of the case
        // before.
        frame(1);
        for (auto& deed : c.deeds) {
            director.getTouches().add(deed.phase, deed.finger, deed.place);
            if (deed.endsFrame) frame();
        }
        // The last deed of each case ends its frame, so no event is left over for the next case.
        EXPECT_EQ(takeLog(), c.heard) << c.what;
    }
}

// Within a quick series the first and third tap count and the second and fourth don't. A pause of
// 0.3 still makes a double click and 0.55 no longer does. The place matters too: near is a few
// points off and belongs to the same click, there is 400 away and doesn't.
TEST_F(TouchTest, ADoubleClickIsOneTapAndEveryOtherTapCounts) {
    constexpr Vec2 here{100, 100}, near{110, 95}, there{500, 100};
    Widget *one = nullptr, *other = nullptr;
    const struct {
        const char* what;
        int sooner;  // taps after which the other comes
        // Each pair holds the pause before the tap and its place.
        std::vector<std::pair<double, Vec2>> taps;
        const char* heard;
        bool isRepeating = false;
    } cases[] = {
        {"the second is no other tap", 1, {{0, here}, {0.3, near}}, "1"},
        {"the third counts", 1, {{0, here}, {0.3, here}, {0.1, here}, {0.1, here}}, "12"},
        {"a calm hand", 1, {{0, here}, {0.55, here}, {0.55, here}}, "122"},
        {"elsewhere it's another tap", 1, {{0, here}, {0.3, there}}, "12"},
        {"not on what has only just come", 1, {{0, here}, {0.2, there}, {0.1, there}}, "12"},
        {"nor for a calm hand", 1, {{0, here}, {0.6, here}, {0.2, here}}, "12"},
        {"also on what stays", 5, {{0, here}, {0.05, here}, {0.05, here}, {0.05, here}, {0.6, here}}, "111"},
        {"but not on what is made for repeating", 5, {{0, here}, {0.05, here}, {0.05, here}}, "111", true},
        {"which has to have had the first",
         1,
         {{0, here}, {0.3, here}, {0.05, here}, {0.05, here}},
         "122",
         true},
    };
    for (auto& c : cases) {
        int taps = 0;
        // Exactly one of the two is visible at a time.
        const auto show = [&](bool first) { one->setVisible(first), other->setVisible(!first); };
        // The add() of TouchTest hides the template of the same name in the base class, so the
        // call has to name WidgetFixture.
        one = WidgetFixture::add<Widget>("1", here);
        other = WidgetFixture::add<Widget>("2", {300, 100});
        // Wide enough to be hit at here and at there, so after the switch a tap at either place
        // falls on it.
        other->setContentSize({600, 100});
        for (Widget* widget : {one, other}) {
            widget->setRepeating(c.isRepeating);
            // Takes the place of the listener that logs "1+1-", which is why the expected logs
            // hold bare names. It refers to locals of this pass, so both widgets have to leave the
            // scene before the pass ends.
            widget->addTouchEventListener([&](Widget* sender, TouchEventType type) {
                if (type != TouchEventType::Ended) return;
                log += sender->getName();
                // Switches inside the handler, so the very next tap meets the other widget. With
                // sooner at 5 and only three taps counted, the switch never comes and "1" stays.
                if (++taps == c.sooner) show(false);
            });
        }
        show(true);
        // A widget that has only just appeared may refuse a tap, so the first one comes a second
        // after show().
        frame(1);
        for (auto [pause, place] : c.taps) {
            frame(pause);
            hastyTap(place);
        }
        EXPECT_EQ(takeLog(), c.heard) << c.what;
        one->removeFromParent();
        other->removeFromParent();
    }
}

// The first two taps come too soon after the window appeared: it accepts the finger but gets a
// cancel instead of an end. "page" isn't in the log at all, so an early tap doesn't fall through
// to what lies below.
TEST_F(TouchTest, AWindowTakesNoTapBeforeItWasSeenAndItsSheetHidesWhatLiesBelow) {
    listen(add(1), "page", true);
    frame(1);
    Node* window = add(2);
    listen(window, "window", true);
    for (double pause : {0.0, 0.1, 0.3}) {
        frame(pause);
        hastyTap({50, 50});
    }
    EXPECT_EQ(takeLog(), "window+windowxwindow+windowxwindow+window-");
    // Redrawn, it is no new one.
    frame(1);
    // No frame runs between hiding and showing, so the window doesn't count as newly come and
    // takes the tap at once.
    window->setVisible(false);
    window->setVisible(true);
    hastyTap({50, 50});
    EXPECT_EQ(takeLog(), "window+window-");
}

TEST_F(TouchTest, WhatIsGuardedDecidesWhenTheFingerIsLifted) {
    auto* button = WidgetFixture::add<Widget>("b", {50, 50});
    bool isMeant = false;
    // Asked when the finger is lifted and not when it lands: the log has "b+" in either case, then
    // "bx" if the guard says no and "b-" if it says yes.
    button->setGuard([&] { return isMeant; });
    tap({50, 50});
    EXPECT_FALSE(director.getTouches().getTap().isTaken);
    // A tap that was refused makes no double click with the next.
    isMeant = true;
    // Follows the refused tap at the same place without a pause. It would be the second half of a
    // double click if the refused one had counted.
    hastyTap({50, 50});
    EXPECT_TRUE(director.getTouches().getTap().isTaken);
    EXPECT_FALSE(director.getTouches().getTap().isSecond);
    EXPECT_EQ(takeLog(), "b+bxb+b-");
    // Nor does a finger get round it that slips on a large button.
    isMeant = false;
    drag({20, 50}, {60, 0}, 1);
    EXPECT_EQ(takeLog(), "b+b.bx");
}

TEST_F(TouchTest, HandlersMayRemoveTheirNodeAndOthers) {
    Node* top = add(2);
    Node* below = add(1);
    listen(below, "below", false);
    auto* listener = listen(top, "top", false);
    // The touch has already found both listeners when this runs. Still, neither hears of an end,
    // and "below" doesn't even hear the beginning.
    listener->onBegan = [&](const Touch&) {
        // Destroys the function that is just running, and the lines after it still read its
        // captures. That works only as long as the caller holds the function until it returns.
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
    // The listener returns true although it has just been taken off, so there is no "a-". The new
    // one sits on the topmost node but has no part in the finger that is down.
    listener->onBegan = [&](const Touch&) {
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

// Visibility is checked when a finger lands. Who has accepted it hears the end even when hidden,
// while the next tap finds nobody.
TEST_F(TouchTest, HiddenNodeSeesTheEndOfItsTouch) {
    Node* node = add(1);
    listen(node, "a", true);
    finger(Phase::Began, {50, 50});
    node->setVisible(false);
    finger(Phase::Ended, {50, 50});
    tap({50, 50});
    EXPECT_EQ(takeLog(), "a+a-");
}

TEST_F(TouchTest, SceneThatIsBeingLeftTakesNoFurtherTap) {
    auto* listener = listen(add(1), "a", true);
    // Starts a change of scene that takes a second. The callback logs nothing, so the log goes
    // from "a+" straight to "ax".
    listener->onMoved = [this](const Touch&) { director.replaceScene(Scene::create(), {.seconds = 1}); };
    finger(Phase::Began, {50, 50});
    // Both in one frame.
    director.getTouches().add(Phase::Moved, 0, {60, 50});
    // Comes in the same frame as the move that started the change. The touch has been cancelled by
    // then, so there is no "a-".
    finger(Phase::Ended, {60, 50});
    tap({50, 50});
    EXPECT_EQ(takeLog(), "a+ax") << "it is still fading";
}

// The finger that was down when the other scene came gets neither end nor cancel, and the covered
// scene hears no tap. After popScene() the same listener works again without being added anew.
TEST_F(TouchTest, SceneThatWasPushedOverKeepsItsListeners) {
    listen(add(1), "a", true);
    finger(Phase::Began, {50, 50});
    director.pushScene(Scene::create());
    frame();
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
    finger(Phase::Began, {50, 50});
    // Reaches through box down to the grandchild, and at once: "one" gets no end for the finger it
    // has. The popup's own listener isn't affected and takes the next tap.
    popup->setChildrenTouchable(false);
    finger(Phase::Ended, {50, 50});
    tap({50, 50});
    EXPECT_EQ(takeLog(), "one+popup+popup-") << "it still hides what lies below it";
    popup->setChildrenTouchable(true);
    tap({50, 50});
    EXPECT_EQ(takeLog(), "one+one-");
}

TEST_F(TouchTest, AWidgetThatWasHiddenUnderTheFingerIsNotClicked) {
    Node* panel = add(1);
    auto* button = WidgetFixture::add<Widget>("b", {50, 50}, panel);
    finger(Phase::Began, {50, 50});
    // Hides the parent and not the button itself. A bare listener would hear the end here, but a
    // widget turns it into a cancel so that nothing is clicked by a button nobody sees.
    panel->setVisible(false);
    finger(Phase::Ended, {50, 50});
    EXPECT_FALSE(button->isHighlighted());
    EXPECT_EQ(takeLog(), "b+bx");
}

TEST_F(TouchTest, AWidgetThatLeftDuringItsTouchComesBackUnpressed) {
    auto* button = WidgetFixture::add<Widget>("b", {50, 50});
    // Keeps the button alive while it has no parent.
    Own<Widget> keep = button;
    finger(Phase::Began, {50, 50});
    EXPECT_TRUE(button->isHighlighted());
    // Ends the press without a word: the log keeps only "b+", so a listener can't count on a
    // cancel when its widget leaves the stage.
    button->removeFromParent();
    finger(Phase::Ended, {50, 50});
    scene->addChild(button);
    EXPECT_FALSE(button->isHighlighted());
    EXPECT_EQ(takeLog(), "b+");

    // One that only changes its parent, as a dragged card does, keeps the finger.
    button->addTouchEventListener([&](Widget* sender, TouchEventType type) {
        // The type is the index, so this relies on the enumerators being in the order began,
        // moved, ended, cancelled.
        log += "+.-x"[static_cast<int>(type)];
        // The button already has a parent here, and addChild() moves it. An "x" in the log would
        // mean that the move had cost it the finger.
        if (type != TouchEventType::Ended) scene->addChild(sender, 5);
    });
    finger(Phase::Began, {50, 50});
    finger(Phase::Moved, {60, 50});
    finger(Phase::Ended, {60, 50});
    EXPECT_EQ(takeLog(), "+.-");
}

}  // namespace
