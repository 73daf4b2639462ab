// Lists, pages, tables of reused rows, and words that flow.
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/RichText.h"
#include "engine/ui/TableView.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

class ListTest : public WidgetFixture {
protected:
    // Sizes the view before it joins the scene and before it has any content, because the tests
    // work out places from that size.
    template <class T>
    T* addView(Size size) {
        T* view = T::create();
        view->setContentSize(size);
        scene->addChild(view);
        return view;
    }

    // Makes an item 100 wide that has no parent yet, for a list or a text to take in.
    static Widget* item(float height, const std::string& name = "") {
        Widget* item = Widget::create();
        item->setContentSize({100, height});
        item->setName(name);
        return item;
    }
};

TEST_F(ListTest, ItemsHangFromTheTop) {
    auto* list = addView<ListView>({200, 300});
    list->setItemsMargin(10);
    list->pushBackItem(item(100, "a"));
    // The inner area does not get smaller than the view. The item is centred at (200 - 100) / 2 =
    // 50 and hangs from the top, so its lower edge is at 300 - 100 = 200.
    EXPECT_EQ(list->getInnerContainerSize(), (Size{200, 300}));
    EXPECT_EQ(list->find("a")->getBoundingBox(), (Rect{50, 200, 100, 100}));
    list->pushBackItem(item(100, "c"));
    list->insertItem(item(200, "b"), 1);
    // Heights 100, 200 and 100 with two margins of 10 make 420. From the top, a starts at 420, b
    // at 420 - 110 = 310 and c at 310 - 210 = 100, which puts its lower edge at 0.
    EXPECT_EQ(list->getInnerContainerSize(), (Size{200, 420}));
    EXPECT_EQ(list->find("a")->getBoundingBox().top(), 420);
    EXPECT_EQ(list->find("b")->getBoundingBox().top(), 310);
    EXPECT_EQ(list->find("c")->getBoundingBox().y, 0);
    EXPECT_EQ(list->getScrolledPercent().y, 0);

    // A larger inner area set by hand moves the items up with its top edge.
    list->setInnerContainerSize({200, 450});
    EXPECT_EQ(list->find("a")->getBoundingBox().top(), 450);

    list->removeItem(0);
    EXPECT_EQ(list->getItem(0)->getName(), "b");
    // The item is already in the list, so this moves it behind c and does not add a second entry.
    list->insertItem(list->getItem(0), 1);
    EXPECT_EQ(list->getItemCount(), 2) << "an item may change its place";
    EXPECT_EQ(list->getItem(1)->getName(), "b");
    list->getItem(1)->removeFromParent();
    EXPECT_EQ(list->getItemCount(), 1) << "and leave by itself";
    // With one item of 100 left, the inner area is back at the height of the view, so c hangs from
    // 300.
    EXPECT_EQ(list->find("c")->getBoundingBox().top(), 300);
    // An index past the end gives null here, and removing at one does nothing.
    EXPECT_EQ(list->getItem(5), nullptr);
    list->removeItem(5);

    auto* copy = dynamic_cast<ListView*>(list->clone());
    EXPECT_EQ(copy->getItemCount(), 1);
    list->removeAllItems();
    EXPECT_EQ(list->getItemCount(), 0);
    EXPECT_EQ(list->getInnerContainerSize(), (Size{200, 300}));
}

TEST_F(ListTest, AFingerTurnsOnePage) {
    auto* view = addView<PageView>({400, 300});
    for (int i = 0; i < 4; ++i)
        view->addPage(add<Widget>("p", {0, 0}));
    view->addPageEventListener([this](PageView*, int page) { log += std::to_string(page); });
    // Pages lie side by side, 400 apart, so page 2 is in view at -800.
    auto x = [&] { return view->getInnerContainer()->getPositionX(); };
    EXPECT_EQ(view->getInnerContainerSize(), (Size{1600, 300}));

    // 250 of 400 is more than half a page, so the drag alone is enough.
    drag({300, 200}, {-250, 0});
    EXPECT_EQ(view->getCurrentPage(), 1);
    frames(1);
    EXPECT_EQ(x(), -400);
    drag({300, 200}, {-60, 0}, 2);
    frames(1);
    EXPECT_EQ(x(), -800) << "a flick is enough";
    finger(Phase::Began, {300, 200});
    finger(Phase::Moved, {200, 200});
    // Holding still takes the speed out of the move. What remains is 100 of 400, so the page
    // slides back and no event is sent.
    frames(0.5);
    finger(Phase::Ended, {200, 200});
    frames(1);
    EXPECT_EQ(x(), -800) << "not far enough";
    EXPECT_EQ(takeLog(), "12");

    // Past the end means the last page. The event comes at once, while the movement takes the
    // frames that follow.
    view->scrollToPage(9);
    EXPECT_EQ(takeLog(), "3");
    frames(1);
    EXPECT_EQ(x(), -1200);
    // A jump arrives at once and sends no event, unlike a scroll.
    view->jumpToPage(0);
    EXPECT_EQ(takeLog(), "");
    EXPECT_EQ(x(), 0);
    // There is no page before the first, so the drag springs back, again without an event.
    drag({100, 200}, {200, 0});
    frames(1);
    EXPECT_EQ(x(), 0);
    EXPECT_EQ(takeLog(), "");
}

/// Rows of 200 × 50 that are named after what they show.
struct Rows : TableViewDataSource, TableViewDelegate {
    int numberOfCellsInTableView(TableView*) override { return count; }
    Size cellSizeForTable(TableView*) override { return {200, 50}; }
    TableCell* tableCellAtIndex(TableView* table, int index) override {
        // A used cell comes first, and a new one is made only when none is free. A used cell still
        // has the name of its old row, so the name is set either way.
        TableCell* cell = table->dequeueCell();
        if (!cell) {
            cell = TableCell::create();
            ++made;
        }
        cell->setName("row " + std::to_string(index));
        return cell;
    }
    void tableCellTouched(TableView*, TableCell* cell) override { touched += cell->getName() + ";"; }
    void scrollViewDidScroll(TableView*) override { ++scrolled; }

    int count = 100, made = 0, scrolled = 0;
    std::string touched;
};

TEST_F(ListTest, TableReusesItsRows) {
    Rows rows;
    auto* table = TableView::create(&rows, {200, 300});
    table->setDelegate(&rows);
    scene->addChild(table);
    table->reloadData();
    EXPECT_EQ(table->getInnerContainerSize().height, 5000);
    EXPECT_EQ(table->cellAtIndex(0)->getBoundingBox().top(), 5000);
    EXPECT_EQ(table->cellAtIndex(50), nullptr);
    // Rows are 50 high and start at 300, the top of the view, so y 275 is in row 0 and y 225 in
    // row 1.
    tap({100, 275});
    tap({100, 225});
    EXPECT_EQ(rows.touched, "row 0;row 1;");

    rows.touched.clear();
    finger(Phase::Began, {100, 20});
    for (float y = 40; y < 700; y += 20)  // far beyond the row that it began on
        finger(Phase::Moved, {100, y});
    float before = table->getInnerContainer()->getPositionY();
    // At the top the inner area lies at 300 - 5000 = -4700. The finger went from 20 to 680, and
    // the content follows it by 660.
    EXPECT_NEAR(before, -4700 + 660, 1);
    finger(Phase::Ended, {100, 680});
    frames(5);
    // The speed at release carries the table on. The row under the finger is not reported as
    // touched, because the finger scrolled.
    EXPECT_GT(table->getInnerContainer()->getPositionY(), before + 100);
    EXPECT_EQ(rows.touched, "");
    EXPECT_GT(rows.scrolled, 30);

    table->jumpToBottom();
    frame();
    EXPECT_EQ(table->cellAtIndex(99)->getBoundingBox().y, 0);
    EXPECT_EQ(table->find("row 0"), nullptr);
    // Six rows of 50 fill the view, and one more shows while two are cut at the edges. So 100 rows
    // need no more than 8 cells, however far the table moves.
    EXPECT_LE(rows.made, 8);
    EXPECT_LE(table->getChildren().size(), 8u);

    table->jumpToPercentVertical(50);
    rows.count = 99;
    table->reloadData();
    // Halfway is 4700 / 2, so 2350 of content lie hidden above the view. With 99 rows the area is
    // 4950 high, and keeping those 2350 above gives 300 - 4950 + 2350 = -2300.
    EXPECT_EQ(table->getInnerContainer()->getPositionY(), -2300) << "the same rows as before";

    rows.count = 2;
    table->reloadData();
    // Cells that show no row any more are no longer children of the table.
    EXPECT_EQ(table->getChildren().size(), 2u);
    EXPECT_EQ(table->cellAtIndex(0)->getBoundingBox().top(), 300) << "a short table is filled from the top";
    rows.count = 0;
    table->reloadData();
    EXPECT_TRUE(table->getChildren().empty());
}

TEST_F(ListTest, WordsFlowIntoLines) {
    Own<RichText> text = RichText::create();
    text->pushText("one two ", {255, 0, 0}, 20);
    // The height of one line is measured, as it depends on the font; the checks below count in
    // lines.
    float line = text->getContentSize().height;
    text->pushText("three", {0, 255, 0}, 20);
    float wide = text->getContentSize().width;
    EXPECT_EQ(text->getContentSize().height, line);
    text->pushNewLine();
    text->pushText("x", {}, 20);
    EXPECT_FLOAT_EQ(text->getContentSize().height, 2 * line);
    // The width is that of the longest line, so the short second one does not change it.
    EXPECT_FLOAT_EQ(text->getContentSize().width, wide);

    // A height of 0 lets the text choose its own. The lines are now "one two", "three" and "x".
    text->setContentSize({wide * 0.7f, 0});
    EXPECT_FLOAT_EQ(text->getContentSize().height, 3 * line) << "\"three\" goes to the next line as a whole";
    text->setVerticalSpace(5);
    // Three lines have two gaps of 5 between them.
    EXPECT_FLOAT_EQ(text->getTextHeight(), 3 * line + 10);
    text->setContentSize({wide * 0.7f, 200});
    // A height that is given is kept, whatever height the text itself needs.
    EXPECT_EQ(text->getContentSize().height, 200);

    auto* node = item(60);
    text->pushNode(node);
    // The text hangs from the top of the 200, so the last line, and the node in it, ends at 200
    // less the height of the text.
    EXPECT_FLOAT_EQ(node->getBoundingBox().y, 200 - text->getTextHeight());

    text->removeAllElements();
    EXPECT_EQ(text->getTextHeight(), 0);
    EXPECT_TRUE(text->getChildren().empty());
    text->setContentSize({50, 0});
    text->setVerticalSpace(0);
    text->pushText("你好你好你好你好", {}, 20);
    // At size 20 two signs fit into a width of 50, so eight signs take four lines without a space
    // to break at.
    EXPECT_FLOAT_EQ(text->getContentSize().height, 4 * line) << "Chinese breaks anywhere";

    text->removeAllElements();
    text->setContentSize({60, 0});
    text->pushText("你好你", {}, 20);
    text->pushText("。好好", {255, 0, 0}, 20);
    // Three signs fit into 60, so six would fill two lines. But a full stop may not begin a line,
    // so the sign before it moves down too, although it was pushed as part of another text: two
    // signs, then three, then one.
    EXPECT_FLOAT_EQ(text->getContentSize().height, 3 * line) << "the sign takes its word along";
}

}  // namespace
