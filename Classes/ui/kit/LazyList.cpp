#include "ui/kit/LazyList.h"

#include "ui/kit/Layouts.h"

using namespace engine;

LazyList* LazyList::createIn(Widget* frame, Grid grid, Widget* pattern, Fill fill) {
    auto* list = engine::create<LazyList>();
    list->mGrid = {grid.cell, std::max(1, grid.columns)};
    list->mPattern = pattern ? pattern : Panel::create();
    if (!pattern) list->mPattern->setContentSize(grid.cell);
    list->mFill = std::move(fill);
    list->setDataSource(list);
    list->setContentSize(frame->getContentSize());
    frame->addChild(list);
    return list;
}

void LazyList::setCount(size_t count) {
    mCount = static_cast<int>(count);
    reloadData();
}

Widget* LazyList::getThing(int index) const {
    TableCell* row = index >= 0 && index < mCount ? cellAtIndex(index / mGrid.columns) : nullptr;
    return row ? static_cast<Widget*>(row->getChildren()[index % mGrid.columns].get()) : nullptr;
}

TableCell* LazyList::makeRow() const {
    auto* row = TableCell::create();
    for (int column = 0; column < mGrid.columns; ++column) {
        Widget* thing = mPattern->clone();
        placeMiddle(thing, {(column + 0.5f) * mGrid.cell.width, mGrid.cell.height / 2});
        row->addChild(thing);
    }
    return row;
}

TableCell* LazyList::tableCellAtIndex(TableView*, int row) {
    TableCell* cell = dequeueCell();
    if (!cell) cell = makeRow();
    for (int column = 0; column < mGrid.columns; ++column) {
        auto* thing = static_cast<Widget*>(cell->getChildren()[column].get());
        const int index = row * mGrid.columns + column;
        thing->setVisible(index < mCount);
        if (index < mCount) mFill(thing, index);
    }
    return cell;
}
