/*
 * Copies name, size, place, limits and text style from a layout's text field into a new box, then
 * disables and hides the field without removing it. The hint is carried over by replace alone; a
 * caller of create sets it itself.
 */
#include "ui/controls/EditBoxEx.h"

EditBoxEx* EditBoxEx::create(engine::TextBox* field) {
    if (!field) return nullptr;
    auto* box = engine::create<EditBoxEx>();
    box->initWithTextField(*field);
    return box;
}

engine::TextBox* EditBoxEx::replace(engine::Widget* root, const std::string& name) {
    auto* field = root->need<engine::TextBox>(name);
    EditBoxEx* box = create(field);
    box->setPlaceHolder(field->getPlaceHolder());
    (field->getParent() ? field->getParent() : root)->addChild(box);
    return box;
}

void EditBoxEx::initWithTextField(engine::TextBox& field) {
    // The field keeps its own name, so the suffix keeps lookups of the two apart.
    setName(field.getName() + "_Edit");
    setPasswordEnabled(field.isPasswordEnabled());
    setContentSize(field.getContentSize());
    setAnchorPoint(field.getAnchorPoint());
    setPosition(field.getPosition());
    setMaxLength(field.getMaxLength());
    setReturnKey(engine::ReturnKey::Done);
    setTextColor(field.getTextColor());
    setFontSize(field.getFontSize());
    field.setEnabled(false);
    field.setVisible(false);
}
