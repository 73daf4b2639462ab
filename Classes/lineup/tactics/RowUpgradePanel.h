/// The tactics screen's view of one row: its level and values, four slots of material, and what they would bring.
#pragma once

#include <optional>

#include "engine/ui/Widget.h"
#include "lineup/tactics/TacticsRules.h"

class RowUpgradePanel {
public:
    /// `panel` is the screen's upper panel; popups go onto `screen`.
    RowUpgradePanel(engine::Node* screen, engine::Widget* panel);
    RowUpgradePanel(const RowUpgradePanel&) = delete;

    /// With empty slots.
    void show(eRowType row);
    /// After any change; the slots keep what the player still has.
    void refresh();
    void onUpgraded();

private:
    const curRowData* getRow() const;
    RowMaterials getSelectedMaterials() const;

    void updateRowView();
    void updateSelExpPropView(const RowMaterials& materials);
    void fillSlot(int slot, int itemId);
    void showRowNextLevelAttributes();

    void addMaterials();
    void fillAutomatically();
    void strengthen();

    engine::Node* mScreen;
    engine::Widget* mPanel;
    eRowType mRow = ROW_FRONT;
    std::array<int, kMaterialSlots> mSlots{};  // item ids; 0 in an empty one
    std::optional<curRowData> mSent;           // the row as it was when it was fed
    bool mRowUpReady = true;                   // not while the effect of the last upgrade plays
};
