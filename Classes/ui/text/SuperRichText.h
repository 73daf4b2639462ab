/// Shows a text with the markup of the config tables (RichMarkup.h) in one row, whatever its lines; it can be
/// outlined.
#pragma once

#include <vector>

#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

class SuperRichText : public engine::Panel {
public:
    static SuperRichText* create() { return engine::create<SuperRichText>(); }

    /// An empty text changes nothing.
    void setString(const std::string& markup, int fontSize, engine::Rgb defaultColor);
    void setStroke(engine::Rgb color, int width);

private:
    std::vector<engine::Own<engine::Text>> mLabels;
};
