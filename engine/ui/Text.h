/// A text among widgets. It takes the size of what is written, at once; given a size of its own it wraps and
/// aligns within that.
#pragma once

#include "engine/draw/TextBlock.h"
#include "engine/ui/Widget.h"

namespace engine {

class Text : public Widget {
public:
    static Text* create() { return engine::create<Text>(); }
    static Text* create(const std::string& text, const std::string& font, float size);

    void setString(const std::string& text);
    const std::string& getString() const { return mText; }
    void setFontName(const std::string& font);
    void setFontSize(float size);
    float getFontSize() const { return mStyle.size; }
    const std::string& getFontName() const { return mStyle.font; }
    /// Colours the writing alone; `setColor` also reaches the children.
    void setTextColor(Rgb color) { mTextColor = color; }
    Rgb getTextColor() const { return mTextColor; }
    /// A rim around whatever is written, now or later; width 0: none. It doesn't count for the size.
    void setOutline(Rgb color, float width) { mOutline = {color, width}; }
    Rgb getOutlineColor() const { return mOutline.color; }
    float getOutlineWidth() const { return mOutline.width; }
    void setAlign(Align align, AlignVertical vertical = AlignVertical::Top);
    Align getAlign() const { return mStyle.align; }
    AlignVertical getAlignVertical() const { return mStyle.alignVertical; }
    /// The box to write in. Width 0: as wide as the text; height 0: as high as it needs.
    void setContentSize(Size box) override;
    /// A text without a box gets no wider than this; 0: as wide as it is. What is too long for its box or its
    /// width is written smaller, and if that isn't enough ends with "…".
    void setMaxWidth(float width);
    /// What the lines take, from the text's lower left.
    Rect getWritten() const { return mBlock.getWritten(); }
    bool isCut() const { return mBlock.isCut(); }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "text"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;

private:
    struct Outline {
        Rgb color;
        float width = 0;
    };
    void write();

    std::string mText;
    TextStyle mStyle;
    TextBlock mBlock;
    Rgb mTextColor;
    Outline mOutline;
};

}  // namespace engine
