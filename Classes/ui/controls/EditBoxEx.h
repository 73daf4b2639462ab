/// A text box that takes the place of a text field from a layout, with its look and its limits.
#pragma once

#include "engine/ui/TextBox.h"

class EditBoxEx : public engine::TextBox {
public:
    /// The field is hidden; the caller adds the box beside it. Its name is the field's followed by "_Edit".
    static EditBoxEx* create(engine::TextBox* field);
    /// Puts such a box, with the same hint, beside the field of that name. Never null.
    static engine::TextBox* replace(engine::Widget* root, const std::string& name);

private:
    void initWithTextField(engine::TextBox& field);
};
