#include "ui/SimpleRichText.h"

#include "ui/RichMarkup.h"

void SimpleRichText::setString(const std::string& markup, int fontSize, engine::Rgb defaultColor) {
    if (markup.empty()) return;
    removeAllElements();
    bool first = true;
    for (auto& line : parseRichMarkup(markup, defaultColor)) {
        if (!first) pushNewLine();
        first = false;
        for (auto& segment : line)
            pushText(segment.text, segment.color, static_cast<float>(fontSize));
    }
}
