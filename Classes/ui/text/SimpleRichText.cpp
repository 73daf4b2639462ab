/*
 * Turns parsed markup into rich text elements, each segment with its own colour. putOn() builds a
 * new text for a label, fills it through setString() and leaves it there under a fixed name, by
 * which the next call finds and replaces it.
 */
#include "ui/text/SimpleRichText.h"

#include "ui/text/RichMarkup.h"

void SimpleRichText::setString(const std::string& markup, int fontSize, engine::Rgb defaultColor) {
    if (markup.empty()) return;
    removeAllElements();
    bool first = true;
    for (auto& line : parseRichMarkup(markup, defaultColor)) {
        // The break goes before each line but the first, so none trails the last.
        if (!first) pushNewLine();
        first = false;
        for (auto& segment : line)
            pushText(segment.text, segment.color, static_cast<float>(fontSize));
    }
}

void SimpleRichText::putOn(engine::Widget* label, engine::Vec2 offset, const std::string& markup,
                           int fontSize, engine::Rgb defaultColor) {
    constexpr char kName[] = "SkillName";
    label->removeChild(label->getChildByName(kName));
    auto* text = create();
    text->setAnchorPoint({0, 1});
    // An empty markup still takes the old text away here, because the new one simply stays without
    // elements.
    text->setContentSize(label->getContentSize());
    text->setPosition(offset.x, label->getContentSize().height + offset.y);
    text->setString(markup, fontSize, defaultColor);
    label->addChild(text, 0, kName);
}
