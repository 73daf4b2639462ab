/// Tabs of which one is chosen: a check box shows its mark then, any other widget its pressed look. A member of
/// the layer that holds the widgets.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Widget.h"

class TabRow {
public:
    struct Tab {
        std::string name;
        std::string page = {};  ///< a widget that is visible only while this tab is chosen, or ""
    };

    TabRow() = default;
    TabRow(const TabRow&) = delete;
    TabRow& operator=(const TabRow&) = delete;

    /// None is chosen yet. `onChosen` hears of each change, by a finger or by `select`.
    void bind(engine::Widget* root, const std::vector<Tab>& tabs, std::function<void(int index)> onChosen);
    /// Asked before a finger changes the tab; false leaves everything as it is.
    void setGate(std::function<bool(int index)> gate) { mGate = std::move(gate); }

    void select(int index);
    int getSelected() const { return mSelected; }  ///< -1 before the first

private:
    struct Widgets {
        engine::Own<engine::Widget> tab, page;
    };
    void bindTab(engine::Widget* tab, int index);
    void tap(int index);
    void show();

    std::vector<Widgets> mTabs;
    std::function<void(int)> mOnChosen;
    std::function<bool(int)> mGate;
    int mSelected = -1;
};
