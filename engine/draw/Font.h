/// The characters of a font: their measures, which are the same on every screen, and their pictures in the
/// size that the screen shows. The pictures of all fonts and sizes share one sheet, so that texts are drawn
/// together.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/Geometry.h"

namespace engine {

class Texture;

struct GlyphPicture {
    Rect part;       ///< in the sheet; empty for a blank
    float left = 0;  ///< from the pen to the picture's left side, in pixels
    float top = 0;   ///< from the line up to its upper side, in pixels
    bool operator==(const GlyphPicture&) const = default;
};

class Font {
public:
    /// Never fails: in place of a missing font comes another one, and one line in the log.
    static Font& get(const std::string& path);

    bool hasGlyph(char32_t character) const;

    // For a size of 1.
    float getAdvance(char32_t character);
    float getAscent() const { return mAscent; }
    float getLineHeight() const { return mLineHeight; }

    /// Where the character's picture is, made if need be. That may begin a new sheet, on which nothing is
    /// yet. With a rim: the rim so many pixels wide that goes around the character.
    const GlyphPicture& getPicture(char32_t character, int pixels, int rim = 0);
    static Texture* getSheet();
    /// Changes when a new sheet begins: places on the old one are worthless then.
    static int getSheetNumber();

    ~Font();

private:
    struct Face;
    Font(std::unique_ptr<Face> face);

    std::unique_ptr<Face> mFace;
    float mAscent = 0.9f, mLineHeight = 1.2f;
    std::unordered_map<char32_t, float> mAdvances;
    std::unordered_map<uint64_t, GlyphPicture> mPictures;
    int mPicturesSheet = 0;
};

}  // namespace engine
