/// A slot for one unit of material: empty with a plus, or its icon with a button that takes it out.
#pragma once

#include <functional>

#include "engine/ui/Widget.h"
#include "item/smithy/SmithyRecords.h"

enum MaterialClickEvent {
    MATERIAL_WANTED = 0,  ///< the empty slot was tapped
    MATERIAL_REMOVED = 1,
};

class MaterialHeader : public engine::Widget {
public:
    using Callback = std::function<void(MaterialClickEvent)>;

    static MaterialHeader* create(Callback callback) {
        return engine::create<MaterialHeader>(std::move(callback));
    }
    bool init(Callback callback);

    const tagSelectedMaterialParam& getMaterial() const { return mMaterial; }
    /// An empty one empties the slot; the callback hears nothing of it.
    void updateMaterial(const tagSelectedMaterialParam& material);
    void lock(bool locked) { setChildrenTouchable(!locked); }

private:
    using Widget::init;

    void removeMaterial();

    Callback mCallback;
    tagSelectedMaterialParam mMaterial;
};
