/// A list or grid of any length that costs what can be seen of it: things that leave the view are filled anew.
#pragma once

#include "engine/ui/TableView.h"
#include "ui/kit/Lists.h"

class LazyList : public engine::TableView, private engine::TableViewDataSource {
public:
    /// Sets everything that differs between two entries: the thing has shown another one before.
    using Fill = std::function<void(engine::Widget* thing, int index)>;

    /// Fills `frame`, a plain panel of the layout, with a list that is empty so far. Its things are clones of
    /// `pattern`; with a null pattern they are empty panels of the cell's size, to `putInto`.
    static LazyList* createIn(engine::Widget* frame, Grid grid, engine::Widget* pattern, Fill fill);

    /// Fills what can be seen anew, and stays scrolled as far as it can. Call it whenever the data changed.
    void setCount(size_t count);
    /// Null when the entry is out of view.
    engine::Widget* getThing(int index) const;

private:
    int numberOfCellsInTableView(TableView*) override { return (mCount + mGrid.columns - 1) / mGrid.columns; }
    engine::Size cellSizeForTable(TableView*) override { return {getContentSize().width, mGrid.cell.height}; }
    engine::TableCell* tableCellAtIndex(TableView*, int row) override;
    engine::TableCell* makeRow() const;

    Grid mGrid;
    engine::Own<engine::Widget> mPattern;
    Fill mFill;
    int mCount = 0;
};
