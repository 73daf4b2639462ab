/*
 * Lays the coloured segments of a markup side by side, one label for each. setString() replaces
 * the labels, and setStroke() outlines those present at that moment, so it has to be called again
 * after a new text.
 */
#include "ui/text/SuperRichText.h"

#include "Utils/DisplayConstants.h"
#include "Utils/DisplayUtils.h"
#include "ui/text/RichMarkup.h"

void SuperRichText::setString(const std::string& markup, int fontSize, engine::Rgb defaultColor) {
    if (markup.empty()) return;
    for (auto& label : mLabels)
        label->removeFromParent();
    mLabels.clear();
    float x = 0;
    for (auto& line : parseRichMarkup(markup, defaultColor))
        for (auto& segment : line) {
            auto* label = engine::Text::create(segment.text, kCommonFont, static_cast<float>(fontSize));
            label->setTextColor(segment.color);
            label->setAnchorPoint({0, 0.5f});
            // Uses the panel's height as it is now, so the size must be set beforehand. Segments
            // 40 and 25 wide start at 0 and 40, and a third at 65.
            label->setPosition(x, getContentSize().height / 2);
            x += label->getContentSize().width;
            addChild(label);
            mLabels.push_back(label);
        }
}

void SuperRichText::setStroke(engine::Rgb color, int width) {
    for (auto& label : mLabels)
        setTextAddStroke(label, color, static_cast<float>(width));
}
