// What the screens share: finding widgets, buttons, tabs, lists, bars and countdowns.
#include "ui/Kit.h"

#include "core/LocalTimer.h"
#include "engine/ui/CheckBox.h"
#include "support/WidgetFixture.h"
#include "ui/text/LongText.h"

using namespace engine;

namespace {

// Checks the shared widget helpers by building small trees under one root panel, driving them with
// simulated fingers and frames, and comparing what the nodes show afterwards. Callbacks append to
// the fixture's log, so one string tells how often and in what order they ran. The expected
// positions follow from the sizes set here, such as a list of 200 by 300 and rows of 100 by 50.
class KitTest : public WidgetFixture {
protected:
    KitTest() { scene->addChild(root); }

    ScrollView* addList() {
        auto* list = ScrollView::create();
        list->setContentSize({200, 300});
        root->addChild(list);
        return list;
    }
    static Own<Panel> makePattern() {
        auto* row = Panel::create();
        row->setContentSize({100, 50});
        // The pattern itself is hidden, so rows made from it have to be shown again; the list
        // tests check that with isVisible().
        row->setVisible(false);
        row->addChild(Text::create(), 0, "name");
        return row;
    }
    static void number(Widget* row, int index) { setText(row, "name", index); }
    static std::string nameOf(Widget* row) { return row->need<Text>("name")->getString(); }

    Panel* root = Panel::create();
};

TEST_F(KitTest, DirectChildrenAndPathsWinOverDeepNamesakes) {
    auto* first = add<Panel>("first", {}, root);
    auto* deep = add<Button>("ok", {}, add<Panel>("second", {}, first));
    auto* along = add<Button>("ok", {}, add<Panel>("second", {}, root));
    // Both buttons are nested, and the one in the first branch wins although it lies a level
    // deeper: the search finishes a branch before it turns to the next.
    EXPECT_EQ(root->need("ok"), deep);
    auto* direct = add<Button>("ok", {}, root);
    EXPECT_EQ(root->need("ok"), direct);
    EXPECT_EQ(root->need<Button>("second/ok"), along);
    EXPECT_EQ(root->need<Button>("first/second/ok"), deep);
    // A path may not skip a level: there is an ok below first, but not directly in it.
    EXPECT_EQ(root->find("first/ok"), nullptr);
    EXPECT_EQ(root->need("first/ok"), root->need("first/ok"))
        << "one stand-in, however often it is asked for";
}

TEST_F(KitTest, AButtonOfTheNextFrameActsOnceAndOnlyIfItIsStillThere) {
    auto* picture = add<Picture>("picture", {100, 100}, root);
    // Starts untouchable, so the tap can act only if binding turns touch on.
    picture->setTouchEnabled(false);
    bindButtonNextFrame(picture, [this] { log += "acted"; });
    tap({100, 100});
    frames(0.1);
    EXPECT_EQ(takeLog(), "acted");

    bindButtonNextFrame(picture, [this] { log += "acted"; });
    finger(Phase::Began, {100, 100});
    // Paused before the lift and removed right after it, the picture is gone before its action has
    // run, and the action must go with it.
    picture->pause();
    finger(Phase::Ended, {100, 100});
    picture->removeFromParent();
    frames(0.1);
    EXPECT_EQ(takeLog(), "");
}

TEST_F(KitTest, AHeldButtonRepeatsUntilTheFingerLeavesOrNothingIsLeft) {
    int left = 0;
    auto step = [&] {
        if (left == 0) return false;
        --left;
        log += "s";
        return true;
    };
    bindRepeatButton(add<Button>("give", {100, 100}, root), step, [this] { log += "!"; });
    struct Case {
        int stock;
        double held;
        Vec2 lifted;
        const char* expected;
    };
    // A short press makes its one step on the lift, so lifting elsewhere cancels it and the
    // closing "!" too. Held for 0.74 seconds, the button has made three steps by itself; the lift
    // adds none, and "!" follows wherever the finger is. With 2 in stock the third step returns
    // false, which ends the run with a single "!". With nothing in stock no step succeeds, so
    // there is no "!" either.
    for (auto& c : {Case{9, 0.1, {100, 100}, "s!"},
                    {9, 0.1, {500, 100}, ""},
                    {9, 0.74, {100, 100}, "sss!"},
                    {9, 0.74, {500, 100}, "sss!"},
                    {2, 2, {100, 100}, "ss!"},
                    {0, 0.1, {100, 100}, ""}}) {
        left = c.stock;
        finger(Phase::Began, {100, 100});
        frames(c.held);
        finger(Phase::Ended, c.lifted);
        frames(1);
        EXPECT_EQ(takeLog(), c.expected) << c.stock << " in stock, held for " << c.held;
    }
}

TEST_F(KitTest, ExactlyOneTabIsChosenWhateverIsTapped) {
    auto* box = add<CheckBox>("box", {100, 100}, root);
    auto* button = add<Button>("button", {300, 100}, root);
    auto* locked = add<CheckBox>("locked", {500, 100}, root);
    auto* page = add<Panel>("page", {0, 500}, root);
    TabRow tabs;
    tabs.bind(root, {{"box"}, {"button", "page"}, {"locked"}},
              [this](int index) { log += std::to_string(index); });
    tabs.setGate([](int index) { return index != 2; });
    tabs.select(0);
    // Tapping the chosen tab again and tapping the locked one change nothing and log nothing. The
    // log therefore grows only by 0 at the start, 1 at the first tap on x 300 and 0 at the last
    // tap. A check box would switch itself off on a second tap, so the row has to hold it on.
    for (auto [x, chosen] : {std::pair{100.f, 0}, {500, 0}, {300, 1}, {300, 1}, {500, 1}, {100, 0}}) {
        tap({x, 100});
        EXPECT_EQ(box->isSelected(), chosen == 0);
        EXPECT_EQ(button->isHighlighted(), chosen == 1);
        EXPECT_EQ(page->isVisible(), chosen == 1);
        EXPECT_FALSE(locked->isSelected());
    }
    EXPECT_EQ(log, "010");
}

TEST_F(KitTest, AGridClosesItsHolesAndRowsKeepTheirScrolledPlace) {
    ScrollView* list = addList();
    // Index 1 gives no node, so index 2 moves up into the second cell of the top row: x is 100 +
    // 50, y is 300 - 50. Index 3 then begins the next row at {50, 150}.
    fillGrid(list, {{100, 100}, 2}, 4, [](int index) { return index == 1 ? nullptr : Picture::create(); });
    ASSERT_EQ(list->getChildren().size(), 3u);
    EXPECT_EQ(list->getChildren()[1]->getPosition(), (Vec2{150, 250}));
    EXPECT_EQ(list->getChildren()[2]->getPosition(), (Vec2{50, 150}));

    fillRows(list, makePattern(), 10, number, 10);
    list->jumpToPercentVertical(50);
    fillRows(list, makePattern(), 10, number, 10);
    ASSERT_EQ(list->getChildren().size(), 10u);
    auto* last = static_cast<Widget*>(list->getChildren().back().get());
    EXPECT_EQ(nameOf(last), "9");
    EXPECT_TRUE(last->isVisible());
    // A row of 100 centred in a list of 200 leaves 50 at the left, and 5 is half of the 10 passed
    // as the last argument.
    EXPECT_EQ(last->getPosition(), (Vec2{50, 5}));
    EXPECT_NEAR(list->getScrolledPercent().y, 50, 0.01);
    // With no rows left, a scrolled position would point at nothing, so the inner container
    // returns to its origin.
    fillRows(list, makePattern(), 0, number);
    EXPECT_EQ(list->getInnerContainer()->getPosition(), Vec2{});
}

TEST_F(KitTest, ALazyListFillsOnlyWhatIsSeenAndNothingBeyondItsEnd) {
    auto* frame = add<Panel>("frame", {}, root);
    int count = 501, fills = 0;
    auto* list = LazyList::createIn(frame, {{50, 50}, 2}, makePattern(), [&](Widget* thing, int index) {
        EXPECT_LT(index, count);
        ++fills;
        number(thing, index);
    });
    list->setCount(count);
    list->jumpToBottom();
    // Counts the fills at the top and at the bottom together, far fewer than the 501 things in the
    // list.
    EXPECT_LE(fills, 12);
    EXPECT_EQ(list->getThing(0), nullptr);
    ASSERT_NE(list->getThing(500), nullptr);
    EXPECT_EQ(nameOf(list->getThing(500)), "500");
    // With two to a row, index 500 stands alone in the last one, so the cell beside it must be
    // hidden.
    EXPECT_FALSE(list->getThing(500)->getParent()->getChildren()[1]->isVisible());

    // The new count is assigned before setCount() runs, so the check inside the fill callback
    // already holds indexes against 2.
    list->setCount(count = 2);
    ASSERT_NE(list->getThing(1), nullptr);
    EXPECT_EQ(nameOf(list->getThing(1)), "1");
    EXPECT_TRUE(list->getThing(1)->isVisible());
}

TEST_F(KitTest, AScrollBarFollowsJumpsAndNewContentAndOutlivesItsList) {
    ScrollView* list = addList();
    Node* thumb = CustomScrollBar::addTo(list)->getChildren()[4];
    EXPECT_NEAR(thumb->getPositionY(), 150, 0.01);
    EXPECT_FALSE(thumb->isVisible()) << "all can be seen";
    fillRows(list, makePattern(), 12, number);
    frame();
    EXPECT_TRUE(thumb->isVisible());
    // Twelve rows of 50 make 600, twice the list's 300, so the thumb takes half the track, 150.
    // Its middle is then at 300 - 75 at the top and at 75 at the bottom.
    EXPECT_NEAR(thumb->getPositionY(), 225, 0.01);
    list->jumpToBottom();
    frame();
    EXPECT_NEAR(thumb->getPositionY(), 75, 0.01);
    list->removeFromParent();
    // Lets the bar go through more frames after its list has left the scene.
    frames(0.1);
}

TEST_F(KitTest, ALongTextScrollsInItsLabelsPlace) {
    auto* label = add<Text>("label", {300, 300}, root);
    label->setAlign(Align::Middle, AlignVertical::Middle);
    label->setContentSize({200, 100});
    auto* other = add<Text>("label", {}, add<Panel>("row", {}, root));
    // Measured in world space, so the result holds whichever parent the label has at that moment.
    auto middleOf = [](Node* node) { return node->convertToWorldSpace(node->getContentSize().middle()); };
    auto read = [&](const std::string& text) {
        setLongText(root, "label", text);
        frame();
        return middleOf(label);
    };
    EXPECT_EQ(read("短"), (Vec2{300, 300}));
    std::string letter;
    for (int line = 0; line < 20; ++line)
        letter += "长长的一行\n";
    const Vec2 atTop = read(letter);
    // The label's place reaches from 250 to 350. A text that starts at its top and has its middle
    // below 250 is more than 200 high and hangs out at the bottom.
    EXPECT_LT(atTop.y, 250) << "it begins at the top of its place";
    drag({300, 300}, {0, 60});
    EXPECT_GT(middleOf(label).y, atTop.y + 30);
    EXPECT_EQ(label->getString(), letter);
    // A short text must undo both the scrolling and the growth, and come back to the very same
    // middle.
    EXPECT_EQ(read("短"), (Vec2{300, 300}));
    EXPECT_EQ(other->getString(), "");
}

TEST_F(KitTest, ACountdownEndsOnce) {
    LocalTimer::getInstance()->startTimer(5000);
    auto* label = add<Text>("label", {}, root);
    startCountdown(label, 5003, [this] { log += "end"; });
    EXPECT_EQ(label->getString(), "00:00:03");
    frames(1.5);
    // With 1.5 seconds left the label still shows 2.
    EXPECT_EQ(label->getString(), "00:00:02");
    EXPECT_EQ(log, "");
    frames(4);
    EXPECT_EQ(label->getString(), "00:00:00");
    EXPECT_EQ(log, "end");
    LocalTimer::destroyInstance();
}

TEST(FormatTest, PatternsFromTablesAreSafeWhateverTheyHold) {
    EXPECT_EQ(format("%s-%03d", std::string(600, 'a').c_str(), 7), std::string(600, 'a') + "-007");
    // Values are put in as plain text and not read as patterns again: the "%s" given as second
    // value stays as it is, and the %d after it finds no value left and stays too. In "%%d%d" the
    // first two signs become one %, so the d after them is a letter and only the last %d takes the
    // 5.
    for (auto [pattern, expected] : {std::pair{"攻击+%d%%，%s", "攻击+5%，%s"},
                                     {"%.1f %s %d", "5 %s %d"},
                                     {"%n 100% %", "%n 100% %"},
                                     {"%%d%d", "%d5"}})
        EXPECT_EQ(fillIn(pattern, {"5", "%s"}), expected);
    EXPECT_EQ(share(1, 4), 0.25f);
    EXPECT_EQ(share(1, 0), 0);
    // Two negatives would divide to 0.5, but a whole that is not positive gives a share of 0.
    EXPECT_EQ(share(-1, -2), 0);
}

}  // namespace
