/// Shows a text with the markup of the config tables (RichMarkup.h), wrapped within the size it is given.
#pragma once

#include "engine/ui/RichText.h"

class SimpleRichText : public engine::RichText {
public:
    static SimpleRichText* create() { return engine::create<SimpleRichText>(); }

    /// An empty text changes nothing.
    void setString(const std::string& markup, int fontSize, engine::Rgb defaultColor);
    /// Gives an empty label of a layout a rich text of its size, in place of the one before. `offset` counts from
    /// the label's upper left corner.
    static void putOn(engine::Widget* label, engine::Vec2 offset, const std::string& markup, int fontSize,
                      engine::Rgb defaultColor);

protected:
    engine::Widget* createFresh() const override { return create(); }
};
