/// The popup in which the player ticks up to four pieces of material for a row: each piece that he has is a slot.
#pragma once

#include <functional>
#include <set>

#include "lineup/tactics/TacticsRules.h"
#include "ui/kit/PopupLayer.h"

class LayerAddMat : public PopupLayer {
public:
    /// Gets what is ticked, by whichever button the popup is closed.
    using OnClosed = std::function<void(RowMaterials)>;

    static LayerAddMat* create(const RowMaterials& selection, const curRowData& row, OnClosed onClosed) {
        return engine::create<LayerAddMat>(selection, row, std::move(onClosed));
    }
    bool init(const RowMaterials& selection, const curRowData& row, OnClosed onClosed);
    void onEnter() override;

private:
    using PopupLayer::init;
    void initSeledProp(const RowMaterials& selection);
    int getMaterialAt(int slot) const;
    RowMaterials getSelection() const;
    void setCellContent(engine::Widget* button, int slot);
    void onBtnSelExpProp(engine::Widget* button, int slot);
    void showExp();

    std::vector<rowUpMaterial> mOwned;
    std::set<int> mTicked;
    int mRowExp = 0;
};
