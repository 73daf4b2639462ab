/*
 * Keeps a row of tabs, their pages and one chosen index in step. A finger goes through tap, which
 * asks the gate, and then select, which repaints with show and calls back; code that calls select
 * itself passes by the gate.
 */
#include "ui/kit/TabRow.h"

#include "Utils/SoundUtils.h"
#include "engine/ui/CheckBox.h"
#include "ui/controls/ButtonUtils.h"

using engine::CheckBox;
using engine::TouchEventType;
using engine::Widget;

void TabRow::bind(Widget* root, const std::vector<Tab>& tabs, std::function<void(int)> onChosen) {
    mOnChosen = std::move(onChosen);
    mSelected = -1;
    mTabs.clear();
    for (auto& [name, page] : tabs) {
        auto* tab = root->need<Widget>(name);
        bindTab(tab, static_cast<int>(mTabs.size()));
        mTabs.push_back({tab, page.empty() ? nullptr : root->need<Widget>(page)});
    }
    show();
}

void TabRow::bindTab(Widget* tab, int index) {
    // A check box turns its mark over after its touch listener has run, so it is heard after that.
    auto* box = dynamic_cast<CheckBox*>(tab);
    if (box) box->addEventListener([this, index](CheckBox*, bool) { tap(index); });
    tab->setTouchEnabled(true);
    tab->addTouchEventListener([this, index, box](Widget*, TouchEventType type) {
        if (type == TouchEventType::Began) SoundUtils::playSoundEffect(kClickSound);
        if (type == TouchEventType::Cancelled) show();
        if (type == TouchEventType::Ended && !box) tap(index);
    });
}

void TabRow::tap(int index) {
    // Repainting first undoes the mark or look the touch has left, so a refused tap, or one on the
    // chosen tab, changes nothing.
    show();
    if (index != mSelected && (!mGate || mGate(index))) select(index);
}

void TabRow::select(int index) {
    if (index == mSelected || index < 0 || index >= std::ssize(mTabs)) return;
    // Stored before the callback, which can then read the new index and select the same tab again
    // without looping.
    mSelected = index;
    show();
    if (mOnChosen) mOnChosen(index);
}

void TabRow::show() {
    // Pages are compared, not indices: if tabs 0 and 1 share a page, tab 1 must not hide what tab
    // 0 has shown.
    const Widget* chosenPage = mSelected < 0 ? nullptr : mTabs[mSelected].page.get();  // tabs may share one
    for (int i = 0; i < std::ssize(mTabs); ++i) {
        auto& [tab, page] = mTabs[i];
        if (auto* box = dynamic_cast<CheckBox*>(tab.get()))
            box->setSelected(i == mSelected);
        else
            tab->setHighlighted(i == mSelected);
        if (page) page->setVisible(page == chosenPage);
    }
}
