/// The popup in which the player ticks up to four units to feed a war horse or a war book with.
#pragma once

#include <functional>

#include "item/smithy/SmithyRecords.h"
#include "ui/kit/PopupLayer.h"

class LayerAddMaterial : public PopupLayer {
public:
    using Units = std::vector<tagSelectedMaterialParam>;
    /// Gets what is ticked, whichever button closes the popup.
    using Callback = std::function<void(Units)>;

    static LayerAddMaterial* create(int itemId, Callback onDone, const Units& chosen) {
        return engine::create<LayerAddMaterial>(itemId, std::move(onDone), chosen);
    }
    bool init(int itemId, Callback onDone, const Units& chosen);

private:
    using PopupLayer::init;

    void showUnit(engine::Widget* entry, const tagSelectedMaterialParam& unit);
    /// Ticks or unticks it, and tells whether it is ticked then.
    bool onMaterialSelected(const tagSelectedMaterialParam& unit);
    void updateGetExp();

    Units mCandidates;
    Units mChosen;
};
