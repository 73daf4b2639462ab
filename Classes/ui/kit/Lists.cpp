#include "ui/kit/Lists.h"

#include "ui/kit/Layouts.h"

using namespace engine;

Own<Widget> takePattern(Widget* root, const std::string& name) {
    Own<Widget> pattern = root->need(name);
    pattern->removeFromParent();
    return pattern;
}

namespace {

float getHiddenHeight(const ScrollView* list) {
    return list->getInnerContainerSize().height - list->getContentSize().height;
}

}  // namespace

int getScrolledAway(const ScrollView* list) {
    return static_cast<int>(std::lround(list->getInnerContainer()->getPositionY() + getHiddenHeight(list)));
}

void scrollAway(ScrollView* list, int points) {
    list->stopScrolling();
    list->jumpToPosition({0, std::min(static_cast<float>(points) - getHiddenHeight(list), 0.0f)});
}

void fillGrid(ScrollView* view, Grid grid, size_t count, const std::function<Node*(int)>& make) {
    std::vector<Own<Node>> things;
    for (size_t i = 0; i < count; ++i)
        if (Node* thing = make(static_cast<int>(i))) things.push_back(thing);
    view->removeAllChildren();

    const int made = static_cast<int>(things.size());
    const int columns = grid.columns > 0 ? grid.columns : std::max(1, made);
    const int rows = (made + columns - 1) / columns;
    view->setInnerContainerSize({grid.cell.width * columns, grid.cell.height * rows});
    const float top = view->getInnerContainerSize().height;
    for (int i = 0; i < made; ++i) {
        const int column = i % columns, row = i / columns;
        placeMiddle(things[i], {(column + 0.5f) * grid.cell.width, top - (row + 0.5f) * grid.cell.height});
        view->addChild(things[i]);
    }
}

void fillRows(ScrollView* view, Widget* pattern, size_t count, const std::function<void(Widget*, int)>& fill,
              float gap) {
    const Rect box = pattern->getBoundingBox();
    const Size size = view->getContentSize();
    const bool sideways = view->getDirection() == ScrollView::Direction::Horizontal;
    const Grid grid =
        sideways ? Grid{{box.width + gap, size.height}, 0} : Grid{{size.width, box.height + gap}};
    fillGrid(view, grid, count, [&](int index) {
        Widget* row = pattern->clone();
        row->setVisible(true);
        fill(row, index);
        return row;
    });
}
