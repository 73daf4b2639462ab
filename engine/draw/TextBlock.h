/// A text laid out once and drawn from cached glyphs: what labels, text boxes and rich texts are made of.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Font;
class Renderer;

enum class Align { Left, Middle, Right };  // also top to bottom
enum class AlignVertical { Top, Middle, Bottom };

struct TextStyle {
    std::string font = "fonts/FZZhengHeiS-B-GB.ttf";
    float size = 20;
    /// The box that the text is laid out in. Width 0: one line for every line of the text; else it wraps,
    /// between any two Chinese characters. Height 0: as high as it needs.
    Size box{};
    /// How wide a text without a box may get; 0: as wide as it is.
    float maxWidth = 0;
    Align align = Align::Left;
    AlignVertical alignVertical = AlignVertical::Top;
    bool operator==(const TextStyle&) const = default;
};

class TextBlock {
public:
    TextBlock();
    ~TextBlock();

    /// UTF-8; a text cut inside a character loses that character. Nothing is done when nothing changed. What is
    /// too long for the box's height or the greatest width is written smaller, and if that isn't enough ends with "…".
    void set(const std::string& text, const TextStyle& style);
    /// The box, or what the text takes when there is none. Right at once, without a drawing context.
    Size getSize() const { return mSize; }
    /// What the lines take, within the box or beyond it.
    Rect getWritten() const { return mWritten; }
    bool isCut() const { return mCut; }
    /// Draws with the lower left corner at the transform's origin: the letters, or the rim around them.
    void draw(Renderer& renderer, const Transform& world, Tint tint, bool grey = false, float rim = 0);

private:
    struct Glyph;
    struct Pictures;
    void layOut(const std::u32string& characters, float size);
    bool fits() const;
    void cut(const std::u32string& characters);
    void fetch(Pictures& pictures, float pixelsPerPoint, float rim);

    std::string mText;
    TextStyle mStyle;
    Font* mFont = nullptr;
    float mFontSize = 0;  // as written: at most the style's
    std::vector<Glyph> mGlyphs;
    Size mSize;
    Rect mWritten;
    bool mCut = false;

    /// The glyphs' places and their parts of the sheet, and what they were fetched for.
    struct Pictures {
        struct Picture {
            Rect place, part;
        };
        std::vector<Picture> all;
        float pixelsPerPoint = 0, rim = 0;
        int sheet = 0;
    };
    Pictures mLetters, mRims;
};

}  // namespace engine
