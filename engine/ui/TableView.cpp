/*
 * Shows a long list with few cells by moving them between those shown and those free. reloadData
 * empties the view and sets the inner size; when the container moves or changes size, onMoved has
 * showCells free the rows out of sight and ask the source for those missing. The source can take a
 * freed cell back with dequeueCell.
 */
#include "engine/ui/TableView.h"

namespace engine {

TableCell::TableCell() {
    setTouchEnabled(true);
}

void TableCell::onTouch(TouchEventType type) {
    if (type == TouchEventType::Ended && mTable && mTable->mDelegate)
        mTable->mDelegate->tableCellTouched(mTable, this);
}

TableView::~TableView() {
    // Cells may be held elsewhere and outlive the table; without this their onTouch would follow a
    // dead pointer.
    for (auto* cells : {&mShown, &mFree})
        for (auto& cell : *cells)
            cell->mTable = nullptr;
}

TableView* TableView::create(TableViewDataSource* source, Size size) {
    TableView* table = create();
    table->setDataSource(source);
    table->setContentSize(size);
    return table;
}

void TableView::reloadData() {
    while (!mShown.empty())
        free(mShown.size() - 1);
    // Count and cell size must be known before the inner size is set, since that can lead to
    // onMoved, which reads both.
    mCount = mSource ? std::max(0, mSource->numberOfCellsInTableView(this)) : 0;
    mCellSize = mSource ? mSource->cellSizeForTable(this) : Size{};
    setInnerContainerSize({getContentSize().width, mCellSize.height * static_cast<float>(mCount)});
}

void TableView::onMoved() {
    showCells();
    if (mDelegate && mCount > 0) mDelegate->scrollViewDidScroll(this);
}

void TableView::showCells() {
    // Placing cells or calling the source may lead back here; the flag turns such a nested call
    // away while the lists are being changed.
    if (mShowing || !mSource || mCellSize.height <= 0) return;
    mShowing = true;
    float inner = getInnerContainerSize().height;
    // With an inner height of 1000, a view of 300 and y = −580, 120 points are scrolled away. Rows
    // of 50 then give first = 2 and last = 8. Bounced beyond the top this is negative, hence the
    // limit of 0.
    float top = inner + getInnerContainer()->getPositionY() - getContentSize().height;  // scrolled away
    int first = std::max(0, static_cast<int>(std::floor(top / mCellSize.height)));
    int last = std::min(mCount - 1,
                        static_cast<int>(std::floor((top + getContentSize().height) / mCellSize.height)));
    // Backwards, because free erases from the list being walked.
    for (size_t i = mShown.size(); i-- > 0;)
        if (mShown[i]->mIndex < first || mShown[i]->mIndex > last) free(i);
    for (auto& cell : mShown)
        put(*cell);  // the inner container may have another height
    for (int index = first; index <= last; ++index)
        if (!cellAtIndex(index)) showCell(index);
    mShowing = false;
}

void TableView::showCell(int index) {
    Own<TableCell> cell = mSource->tableCellAtIndex(this, index);
    // A source that gives null leaves a gap, and is asked again at the next move.
    if (!cell) return;
    cell->mTable = this;
    cell->mIndex = index;
    cell->setContentSize(mCellSize);
    cell->setAnchorPoint({0, 0});
    put(*cell);
    mShown.push_back(cell);
    addChild(cell);
}

void TableView::put(TableCell& cell) {
    // Rows count from the top but y from the bottom: at an inner height of 1000 and rows of 50,
    // row 0 lies at 950.
    cell.setPosition(0,
                     getInnerContainerSize().height - mCellSize.height * static_cast<float>(cell.mIndex + 1));
}

void TableView::free(size_t place) {
    // Holds the cell while it is in neither list.
    Own<TableCell> cell = mShown[place];
    mShown.erase(mShown.begin() + static_cast<ptrdiff_t>(place));
    cell->mIndex = -1;
    removeChild(cell, false);
    mFree.push_back(cell);
}

TableCell* TableView::cellAtIndex(int index) const {
    for (auto& cell : mShown)
        if (cell->mIndex == index) return cell;
    return nullptr;
}

TableCell* TableView::dequeueCell() {
    if (mFree.empty()) return nullptr;
    Own<TableCell> cell = mFree.back();
    mFree.pop_back();
    // The later release gives back the count taken by retain, so the bare pointer outlives the
    // local hold and the caller has time to add the cell.
    releaseLater(cell);
    cell->retain();
    return cell;
}

}  // namespace engine
