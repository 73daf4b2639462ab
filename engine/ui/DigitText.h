/// A number drawn with the pictures of a strip: the digits from 0 to 9, or any other run of characters, side
/// by side and equally wide.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/Widget.h"

namespace engine {

class DigitText : public Widget {
public:
    static DigitText* create() { return engine::create<DigitText>(); }
    /// The strip's first picture stands for `first`, the next for the character after it, and so on.
    static DigitText* create(const std::string& text, const std::string& strip, Size cell, char first = '0');

    void setStrip(const std::string& path, Size cell, char first = '0');
    void setString(const std::string& text);
    const std::string& getString() const { return mText; }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "digits"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;

private:
    std::string mText;
    Own<Texture> mStrip;
    Size mCell;
    char mFirst = '0';
};

}  // namespace engine
