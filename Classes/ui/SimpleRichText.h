/// Shows a text with the markup of the config tables (RichMarkup.h), wrapped within the size it is given.
#pragma once

#include "engine/ui/RichText.h"

class SimpleRichText : public engine::RichText {
public:
    static SimpleRichText* create() { return engine::create<SimpleRichText>(); }

    /// An empty text changes nothing.
    void setString(const std::string& markup, int fontSize, engine::Rgb defaultColor);

protected:
    engine::Widget* createFresh() const override { return create(); }
};
