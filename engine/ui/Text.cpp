/*
 * Each setter that affects the layout stores its part of the style and calls write, which lays the
 * text out again and takes over the resulting size, so the size is right as soon as a setter
 * returns. Colour and outline are only read when drawing and need no new layout.
 */
#include "engine/ui/Text.h"

namespace engine {

Text* Text::create(const std::string& text, const std::string& font, float size) {
    Text* widget = create();
    // Set directly, so that the text is laid out once, by setString.
    widget->mStyle.font = font;
    widget->mStyle.size = size;
    widget->setString(text);
    return widget;
}

void Text::setString(const std::string& text) {
    mText = text;
    write();
}

void Text::setFontName(const std::string& font) {
    mStyle.font = font;
    write();
}

void Text::setFontSize(float size) {
    mStyle.size = size;
    write();
}

void Text::setAlign(Align align, AlignVertical vertical) {
    mStyle.align = align;
    mStyle.alignVertical = vertical;
    write();
}

void Text::setContentSize(Size box) {
    mStyle.box = box;
    write();
}

void Text::setMaxWidth(float width) {
    mStyle.maxWidth = width;
    write();
}

void Text::write() {
    mBlock.set(mText, mStyle);
    // Calls the base version by name: this class's own setContentSize would take the measured size
    // for a wished box and call write again without end.
    Node::setContentSize(mBlock.getSize());
}

void Text::draw(Renderer& renderer, const Transform& world, Tint tint) {
    // Rims and letters come from one sheet, so that all go out in one call.
    if (mOutline.width > 0)
        mBlock.draw(renderer, world, tint.times(mOutline.color, 255), isGrey(), mOutline.width);
    mBlock.draw(renderer, world, tint.times(mTextColor, 255), isGrey());
}

void Text::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& text = static_cast<const Text&>(other);
    mText = text.mText;
    mStyle = text.mStyle;
    mTextColor = text.mTextColor;
    mOutline = text.mOutline;
    write();
}

}  // namespace engine
