/*
 * Draws a string by cutting one cell per byte out of a texture. setStrip and setString end in the
 * same size calculation, so the widget is as many cells wide as its text has bytes, and draw walks
 * the bytes with a moving target rectangle.
 */
#include "engine/ui/DigitText.h"

#include "engine/draw/Renderer.h"

namespace engine {

DigitText* DigitText::create(const std::string& text, const std::string& strip, Size cell, char first) {
    DigitText* digits = create();
    digits->setStrip(strip, cell, first);
    digits->setString(text);
    return digits;
}

void DigitText::setStrip(const std::string& path, Size cell, char first) {
    mStrip = path.empty() ? nullptr : TextureCache::load(path);
    mCell = cell;
    mFirst = first;
    // Sets the same text again, since the content size depends on the cell that has just changed.
    setString(mText);
}

void DigitText::setString(const std::string& text) {
    mText = text;
    Node::setContentSize({mCell.width * static_cast<float>(text.size()), mCell.height});
}

void DigitText::draw(Renderer& renderer, const Transform& world, Tint tint) {
    if (!mStrip || mCell.width <= 0 || mCell.height <= 0) return;
    int columns = std::max(1, static_cast<int>(mStrip->getSize().width / mCell.width));
    int rows = std::max(1, static_cast<int>(mStrip->getSize().height / mCell.height));
    Rect place{0, 0, mCell.width, mCell.height};
    for (char character : mText) {
        // With '0' first and four columns, '7' has index 7 and lies in column 3 of row 1. A
        // character outside the strip draws nothing but still takes up a cell.
        int index = static_cast<unsigned char>(character) - static_cast<unsigned char>(mFirst);
        if (index >= 0 && index < columns * rows) {
            Rect part{static_cast<float>(index % columns) * mCell.width,
                      static_cast<float>(index / columns) * mCell.height, mCell.width, mCell.height};
            renderer.drawPicture({.texture = mStrip, .blend = {}, .grey = isGrey()}, place, world, tint,
                                 part);
        }
        place.x += mCell.width;
    }
}

void DigitText::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& digits = static_cast<const DigitText&>(other);
    mStrip = digits.mStrip;
    mCell = digits.mCell;
    mFirst = digits.mFirst;
    setString(digits.mText);
}

}  // namespace engine
