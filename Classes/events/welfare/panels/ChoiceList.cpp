/*
 * Fills a scroll view with one row per entry and leaves the single choice among their check boxes
 * to mTabs. init must come before fill, which rebuilds rows and tabs together, so that one index
 * means the same entry in mRows, in the tabs and for onChosen. An index given to setDot must
 * belong to the latest fill.
 */
#include "events/welfare/panels/ChoiceList.h"

#include "ui/Kit.h"

using namespace engine;

void ChoiceList::init(ScrollView* view, Widget* pattern, Style style) {
    mView = view;
    mPattern = pattern;
    mStyle = std::move(style);
}

void ChoiceList::fill(const std::vector<Entry>& entries, const std::function<void(int)>& onChosen) {
    mRows.clear();
    std::vector<TabRow::Tab> tabs;
    fillRows(mView, mPattern, entries.size(), [&](Widget* row, int index) {
        row->setName(entries[index].name);
        setText(row, mStyle.caption, entries[index].caption);
        mRows.push_back(row);
        tabs.push_back({entries[index].name + "/" + mStyle.box});
    });
    mTabs.bind(mView, tabs, [this, onChosen](int index) {
        // Captions are recoloured first, so onChosen already finds the list showing the new
        // choice.
        showCaptions();
        onChosen(index);
    });
    showCaptions();
}

void ChoiceList::setDot(int index, bool shown) {
    setShown(mRows[index], mStyle.dot, shown);
}

void ChoiceList::showCaptions() {
    for (int i = 0; i < std::ssize(mRows); ++i) {
        const Look& look = i == mTabs.getSelected() ? mStyle.chosen : mStyle.plain;
        auto* caption = mRows[i]->need<Text>(mStyle.caption);
        caption->setTextColor(look.color);
        caption->setOutline(look.outline, 2);
    }
}
