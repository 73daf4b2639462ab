/// A scroll view for long lists: only the rows that can be seen exist, and those that leave the view come
/// back with other content. Filled from the top; all cells are equally large.
#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

class TableView;

/// One row. What a row shows is put into it once, and filled anew for every index.
class TableCell : public Panel {
public:
    TableCell();
    static TableCell* create() { return engine::create<TableCell>(); }
    int getIndex() const { return mIndex; }

protected:
    Widget* createFresh() const override { return create(); }
    void onTouch(TouchEventType type) override;

private:
    friend class TableView;
    TableView* mTable = nullptr;
    int mIndex = -1;
};

/// Whoever has the data. It must outlive the table, as the layer does that holds it.
class TableViewDataSource {
public:
    virtual int numberOfCellsInTableView(TableView* table) = 0;
    virtual Size cellSizeForTable(TableView* table) = 0;
    /// Takes a free cell (`dequeueCell`) or makes a new one, and fills it for the index.
    virtual TableCell* tableCellAtIndex(TableView* table, int index) = 0;

protected:
    ~TableViewDataSource() = default;
};

class TableViewDelegate {
public:
    virtual void tableCellTouched(TableView* table, TableCell* cell) = 0;
    virtual void scrollViewDidScroll(TableView* /*table*/) {}

protected:
    ~TableViewDelegate() = default;
};

class TableView : public ScrollView {
public:
    static TableView* create() { return engine::create<TableView>(); }
    static TableView* create(TableViewDataSource* source, Size size);

    void setDataSource(TableViewDataSource* source) { mSource = source; }
    void setDelegate(TableViewDelegate* delegate) { mDelegate = delegate; }

    void reloadData();  ///< asks for everything anew, and stays where it is as far as it can
    TableCell* cellAtIndex(int index) const;  ///< null when it can't be seen
    TableCell* dequeueCell();                 ///< null when none is free

    const char* getKind() const override { return "table"; }

protected:
    ~TableView() override;
    Widget* createFresh() const override { return create(); }
    void onMoved() override;

private:
    friend class TableCell;
    void showCells();
    void showCell(int index);
    void put(TableCell& cell);
    void free(size_t place);

    TableViewDataSource* mSource = nullptr;
    TableViewDelegate* mDelegate = nullptr;
    std::vector<Own<TableCell>> mShown;
    std::vector<Own<TableCell>> mFree;
    Size mCellSize;
    int mCount = 0;
    bool mShowing = false;
};

}  // namespace engine
