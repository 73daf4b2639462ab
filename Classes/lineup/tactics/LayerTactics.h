/// The tactics screen: three rows and seven tactics to choose from, and beside them the view of the chosen one.
#pragma once

#include <array>
#include <optional>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "lineup/tactics/RefinePanel.h"
#include "lineup/tactics/RowUpgradePanel.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class LayerTactics : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerTactics* create(bool popOnClose) { return engine::create<LayerTactics>(popOnClose); }
    bool init(bool popOnClose);

    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mTabs.getSelected()}; }
    void goTo(const std::vector<int>& place) override { mTabs.select(place[0]); }

private:
    /// A tactics in the list.
    struct tactics_List {
        engine::Widget* panel = nullptr;
        bool actived = false;     ///< as it is shown
        bool activating = false;  ///< it keeps its old look until the effect is over
    };

    using Layer::init;
    void initMainTacticsUI();
    void switchRowAndRefineView(int tab);

    void updateHeader();
    void updateTacticsDataList();
    void showItem(int index);
    void updateNewActivedTactics();

    engine::Widget* mRoot = nullptr;
    std::array<tactics_List, kTacticsCount> mItems;
    TabRow mTabs;  // the rows, then the tactics
    std::optional<RowUpgradePanel> mRowView;
    std::optional<RefinePanel> mRefineView;
};
