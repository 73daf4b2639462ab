// Scroll views under real fingers.
#include "engine/ui/ScrollView.h"

#include "engine/ui/Button.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

/// A view of 200 × 300 at (100, 100) onto 200 × 900.
class ScrollViewTest : public WidgetFixture {
protected:
    // The view shows 300 of 900, so its inner container stands at y = 300 − 900 = −600 when the
    // top is in sight and at 0 when the bottom is. The listener counts Scrolling events and logs
    // the later enumerators by number as "bounce"; the ones before Scrolling are dropped.
    ScrollViewTest() {
        view = ScrollView::create();
        view->setPosition(100, 100);
        view->setContentSize({200, 300});
        view->setInnerContainerSize({200, 900});
        view->addEventListener([this](ScrollView*, ScrollEvent event) {
            if (event == ScrollEvent::Scrolling)
                ++scrolls;
            else if (event > ScrollEvent::Scrolling)
                log += "bounce" + std::to_string(static_cast<int>(event));
        });
        scene->addChild(view);
    }

    float y() const { return view->getInnerContainer()->getPositionY(); }

    ScrollView* view;
    // Counts Scrolling events only, so it tells whether a move was announced, not whether there
    // was one.
    int scrolls = 0;
};

TEST_F(ScrollViewTest, InnerContainerHangsFromTheTopAndCoversTheView) {
    EXPECT_EQ(y(), -600);
    // Too narrow a container is widened to the view's 200, and the top stays where it was: 300 −
    // 1000 = −700.
    view->setInnerContainerSize({100, 1000});
    EXPECT_EQ(y(), -700);
    EXPECT_EQ(view->getInnerContainerSize(), (Size{200, 1000}));
    view->jumpToBottom();
    EXPECT_EQ(y(), 0);
    view->setInnerContainerSize({200, 10});
    EXPECT_EQ(view->getInnerContainerSize(), (Size{200, 300}));
    EXPECT_EQ(y(), 0);
    view->setContentSize({200, 500});
    EXPECT_EQ(view->getInnerContainerSize(), (Size{200, 500}));
    // Neither resizing nor jumping counts as scrolling.
    EXPECT_EQ(scrolls, 0);
}

TEST_F(ScrollViewTest, TellsWhenItHasReachedAnEnd) {
    view->setDirection(ScrollView::Direction::Horizontal);
    view->setInnerContainerSize({900, 300});
    // Starts with an event that no row expects, so a scroll that says nothing fails at the first
    // row.
    ScrollEvent last = ScrollEvent::BounceTop;
    view->addEventListener([&](ScrollView*, ScrollEvent event) { last = event; });
    for (auto [percent, event] : {std::pair{0.0f, ScrollEvent::ReachedLeft},  // where it stands already
                                  {100, ScrollEvent::ReachedRight},
                                  {50, ScrollEvent::Scrolling},
                                  {0, ScrollEvent::ReachedLeft}}) {
        view->scrollToPercentHorizontal(percent, 0.01f, false);
        frames(3);
        EXPECT_EQ(last, event) << percent;
    }
}

TEST_F(ScrollViewTest, ChildrenLiveInTheInnerContainer) {
    auto* child = add<Button>("a", {100, 850}, view);
    EXPECT_EQ(child->getParent(), view->getInnerContainer());
    // Only the button is counted: the inner container is the view's own and doesn't show among its
    // children.
    EXPECT_EQ(view->getChildren().size(), 1u);
    EXPECT_EQ(view->find("a"), child);
    EXPECT_EQ(dynamic_cast<ScrollView*>(view->clone())->getInnerContainerSize(), (Size{200, 900}));
    EXPECT_NE(view->clone()->find("a"), nullptr);
    child->removeFromParent();
    EXPECT_TRUE(view->getChildren().empty());
}

TEST_F(ScrollViewTest, DragTakesTheFingerFromTheButton) {
    auto* button = add<Button>("a", {100, 850}, view);
    // The button's middle on the stage: 100 + 100 across, and 100 − 600 + 850 = 350 up.
    Vec2 place{200, 350};
    drag(place, {0, 5});
    EXPECT_EQ(takeLog(), "a+a.a.a.a.a.a-") << "a trembling finger still presses";
    EXPECT_EQ(scrolls, 0);

    finger(Phase::Began, place);
    // Forty points are enough to make it a drag. The button gets its "x" and loses the highlight,
    // and the container moves the full way from −600 to −560.
    finger(Phase::Moved, place + Vec2{0, 40});
    EXPECT_EQ(takeLog(), "a+ax");
    EXPECT_FALSE(button->isHighlighted());
    EXPECT_EQ(y(), -560);
    // The 70 sideways don't count in a vertical view; the 60 upwards give −540.
    finger(Phase::Moved, place + Vec2{70, 60});
    EXPECT_EQ(y(), -540);
    EXPECT_EQ(scrolls, 2);
    // A second without movement before the finger lifts, so that no speed is left for a glide.
    frames(1);
    finger(Phase::Ended, place + Vec2{70, 60});
    frames(1);
    EXPECT_EQ(y(), -540) << "let go at rest, it stays";
    EXPECT_EQ(takeLog(), "");

    view->setDragFactor(0.4f);
    finger(Phase::Began, place);
    finger(Phase::Moved, place + Vec2{0, 100});
    // 100 points at a factor of 0.4 make 40, from −540 to −500.
    EXPECT_FLOAT_EQ(y(), -500);
}

TEST_F(ScrollViewTest, DragOutlivesTheWidgetThatItBeganOn) {
    auto* button = add<Button>("a", {100, 850}, view);
    finger(Phase::Began, {200, 350});
    finger(Phase::Moved, {200, 330});
    // The finger went down on this button. The view must go on following it though the widget has
    // left the tree, so the next move still pulls the container past its end at −600.
    button->removeFromParent();
    finger(Phase::Moved, {200, 310});
    EXPECT_LT(y(), -615);
    finger(Phase::Ended, {200, 310});
    frames(1);
    EXPECT_EQ(y(), -600) << "and springs back";

    drag({200, 150}, {0, -30});
    finger(Phase::Began, {200, 350});
    finger(Phase::Moved, {200, 300});
    // Keeps the view alive after its removal, since y() reads it once more.
    Own<ScrollView> keep = view;
    view->removeFromParent(false);
    EXPECT_EQ(y(), -600) << "off stage it doesn't wait for the finger";
}

TEST_F(ScrollViewTest, GlidesOnAndSpringsBack) {
    drag({200, 200}, {0, 60});
    float let = y();
    frames(0.2);
    EXPECT_GT(y(), let + 20);
    frames(3);
    // The glide runs out before it gets to the bottom at 0.
    EXPECT_LT(y(), 0);
    EXPECT_FALSE(view->isScrolling());

    view->jumpToTop();
    scrolls = 0;
    // Already at the top, this pulls past the end. Within two seconds the view is back at exactly
    // −600 and has told of one bounce.
    drag({200, 200}, {0, -60});
    EXPECT_LT(y(), -600);
    frames(2);
    EXPECT_EQ(y(), -600);
    EXPECT_EQ(takeLog(), "bounce" + std::to_string(static_cast<int>(ScrollEvent::BounceTop)));
    EXPECT_GT(scrolls, 5);

    view->setBounceEnabled(false);
    drag({200, 200}, {0, -60});
    // Read without letting a frame pass: with bouncing off, the end holds during the drag itself.
    EXPECT_EQ(y(), -600);
}

TEST_F(ScrollViewTest, JumpsGoAnywhereSilentlyAndStopNothing) {
    view->jumpToPercentVertical(150);
    frames(0.5);
    // −600 + 1.5 × 600 = 300, which is past the bottom. A view at rest isn't pulled back from
    // there; compare the jump to 101 below, made during a glide, which ends at 0.
    EXPECT_EQ(y(), 300);
    EXPECT_EQ(scrolls, 0);
    view->jumpToPercentVertical(50);

    // Each "scrolling" jumps to where it is, as layers that move together do.
    view->addEventListener([this](ScrollView*, ScrollEvent) {
        ++scrolls;
        // Works only because a jump is silent. If it raised an event, this listener would call
        // itself without end.
        view->jumpToPercentVertical(view->getScrolledPercent().y);
    });
    drag({200, 200}, {0, 60});
    EXPECT_NEAR(y(), -240, 20);
    int before = scrolls;
    frames(0.1);
    EXPECT_GE(scrolls, before + 4) << "the glide goes on";
    view->jumpToPercentVertical(101);
    frames(3);
    EXPECT_NEAR(y(), 0, 0.01);
}

TEST_F(ScrollViewTest, AnimatedScrollEndsExactly) {
    view->scrollToPercentVertical(50, 0.5f);
    frames(0.3);
    EXPECT_GT(y(), -600);
    view->jumpToTop();
    frames(0.3);
    // 0.6 seconds have passed, more than the 0.5 asked for. The jump to the top in between neither
    // stopped the scroll nor shifted its goal: −600 + 0.5 × 600 = −300.
    EXPECT_EQ(y(), -300);
    EXPECT_GT(scrolls, 20);
    EXPECT_FALSE(view->isScrolling());
    view->scrollToBottom(10);
    frames(0.1);
    tap({200, 200});
    float tapped = y();
    frames(0.1);
    EXPECT_GT(y(), tapped) << "a tap doesn't stop it";
    drag({200, 200}, {0, -20});
    frames(1);
    EXPECT_FALSE(view->isScrolling()) << "a drag does";
}

// The inner view lies at 300 to 400 on the stage, so both drags start on its button. The first
// goes mostly sideways and moves only the inner view; the second goes mostly upwards and is left
// to the outer one.
TEST_F(ScrollViewTest, NestedViewsShareTheFingerByItsWay) {
    auto* across = ScrollView::create();
    across->setDirection(ScrollView::Direction::Horizontal);
    across->setContentSize({200, 100});
    across->setInnerContainerSize({600, 100});
    across->setPosition(0, 800);
    view->addChild(across);
    add<Button>("a", {100, 50}, across);

    drag({200, 350}, {-60, 3});
    EXPECT_LT(across->getInnerContainer()->getPositionX(), -55);
    EXPECT_EQ(y(), -600);
    EXPECT_EQ(takeLog(), "a+ax");
    frames(2);
    drag({200, 350}, {3, 60});
    EXPECT_GT(y(), -550);
}

TEST_F(ScrollViewTest, NothingMovesWhereAllCanBeSeen) {
    view->setInnerContainerSize({200, 300});
    add<Button>("a", {100, 150}, view);
    drag({200, 250}, {0, 20}, 1);
    EXPECT_EQ(takeLog(), "a+a.a-");
    // The room to scroll is 300 − 300 = 0, and the percentage has to come out as 0, not as 0
    // divided by 0.
    EXPECT_EQ(view->getScrolledPercent(), (Vec2{0, 0}));
    EXPECT_EQ(scrolls, 0);
}

TEST_F(ScrollViewTest, ListenerMayRemoveTheView) {
    // The view goes away while the drag that moves it is still being handed out; the rest of the
    // drag must find nothing to hold on to.
    view->addEventListener([this](ScrollView*, ScrollEvent) { view->removeFromParent(); });
    drag({200, 200}, {0, 60});
    EXPECT_TRUE(scene->getChildren().empty());
}

}  // namespace
