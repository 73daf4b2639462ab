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
    Align align = Align::Left;
    AlignVertical alignVertical = AlignVertical::Top;
    bool operator==(const TextStyle&) const = default;
};

class TextBlock {
public:
    TextBlock();
    ~TextBlock();

    /// UTF-8; a text cut inside a character loses that character. Nothing is done when nothing changed.
    void set(const std::string& text, const TextStyle& style);
    /// The box, or what the text takes when there is none. Right at once, without a drawing context.
    Size getSize() const { return mSize; }
    /// Draws with the lower left corner at the transform's origin, or `shift` away from it.
    void draw(Renderer& renderer, const Transform& world, Tint tint, bool grey = false, Vec2 shift = {});

private:
    struct Glyph;
    void breakLines();
    void fetchPictures(float pixelsPerPoint);

    std::string mText;
    TextStyle mStyle;
    Font* mFont = nullptr;
    std::vector<Glyph> mGlyphs;
    Size mSize;
    // What the glyphs' pictures were fetched for.
    float mPixelsPerPoint = 0;
    int mSheet = 0;
};

}  // namespace engine
