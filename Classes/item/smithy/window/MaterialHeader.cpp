/*
 * Fills a material slot's layout and keeps its icon and two buttons in step with the one record it
 * holds: the plus shows exactly while that record is empty.
 */
#include "item/smithy/window/MaterialHeader.h"

#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

bool MaterialHeader::init(Callback callback) {
    mCallback = std::move(callback);
    engine::Panel* root = engine::LayoutReader::need("Image/UIEquip/UIMaterialSlot.ExportJson");
    addChild(root);
    setContentSize(root->getContentSize());
    setAnchorPoint({0.5f, 0.5f});
    bindButtons(this, {{"Btn_Add", [this] { mCallback(MATERIAL_WANTED); }},
                       {"Btn_Remove", [this] { removeMaterial(); }}});
    updateMaterial({});
    return true;
}

void MaterialHeader::updateMaterial(const tagSelectedMaterialParam& material) {
    mMaterial = material;
    putIcon(need("Pnl_Icon"), material.isEmpty() ? nullptr : UIToolHeader::create(material.templateId));
    setShown(this, "Btn_Add", material.isEmpty());
    setShown(this, "Btn_Remove", !material.isEmpty());
}

// Empties the slot before the callback runs, so an owner that adds up its slots from inside the
// callback no longer counts this one.
void MaterialHeader::removeMaterial() {
    updateMaterial({});
    mCallback(MATERIAL_REMOVED);
}
