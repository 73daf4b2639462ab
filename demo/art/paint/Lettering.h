/// Captions and colour glyphs to paint with.
#pragma once

#include <string>

#include "Picture.h"

namespace paint {

enum class Font {
    Script,  ///< regular writing, as on buttons and titles
    Brush,   ///< a brush in full swing; knows few simplified characters
    Plain,
};

/// The words in white, `size` pixels high, every stroke `bolder` pixels fatter on each side. The picture
/// reaches `bolder` pixels beyond the letters.
Picture letters(const std::string& words, Font font, float size, float bolder = 0);

/// A colour glyph, fitted into a square.
Picture glyph(const std::string& character, int size);

/// The words around a middle, with an edge of another colour and a soft shadow. Wider ones than `maxWidth` get
/// smaller.
struct Words {
    Font font = Font::Script;
    float size = 30;
    Color color = rgb(0xfff0cc);
    Color edge = rgb(0x5a1c08);
    float edgeWidth = 2;
    float maxWidth = 1e9f;
    bool upright = false;  ///< one character below the other
};
void write(Picture& on, const std::string& words, Vec2 middle, const Words& how);

}  // namespace paint
