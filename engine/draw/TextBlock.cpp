#include "engine/draw/TextBlock.h"

#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

constexpr float kLargestPicture = 256;  // larger characters are stretched

/// Chinese characters, kana, hangul and full-width signs: a line may end before and after each of them.
bool isWide(char32_t c) {
    return c >= 0x2e80 || (c >= 0x1100 && c < 0x1200);
}

}  // namespace

struct TextBlock::Glyph {
    char32_t character;
    Vec2 pen;  // on the line, from the lower left of the block
    Rect place;
    Rect part;  // of the sheet; empty for a blank
};

TextBlock::TextBlock() = default;
TextBlock::~TextBlock() = default;

void TextBlock::set(const std::string& text, const TextStyle& style) {
    if (mFont && text == mText && style == mStyle) return;
    if (!mFont || style.font != mStyle.font) mFont = &Font::get(style.font);
    mText = text;
    mStyle = style;
    breakLines();
    mSheet = 0;
}

void TextBlock::breakLines() {
    // First all characters stand in one row; the lines are pieces of it.
    struct Line {
        size_t start, end;
        float from, to;
    };
    std::vector<Line> lines;
    mGlyphs.clear();
    bool wraps = mStyle.box.width > 0;
    float x = 0;
    size_t start = 0, mayEnd = 0;
    auto placeOf = [&](size_t i) { return i < mGlyphs.size() ? mGlyphs[i].pen.x : x; };
    auto endLine = [&](size_t end) {
        size_t seen = end;
        while (wraps && seen > start && mGlyphs[seen - 1].character == ' ')
            --seen;
        lines.push_back({start, end, placeOf(start), placeOf(seen)});
        start = mayEnd = end;
    };
    for (char32_t c : charactersOf(mText)) {
        size_t here = mGlyphs.size();
        if (c == '\n') endLine(here);
        if (c == '\t') c = ' ';
        if (c < ' ') continue;
        float advance = mFont->getAdvance(c) * mStyle.size;
        if (wraps && here > start && c != ' ') {
            char32_t before = mGlyphs.back().character;
            if (before == ' ' || isWide(before) || isWide(c)) mayEnd = here;
            bool full = x + advance - placeOf(start) > mStyle.box.width + 0.01f;
            if (full) endLine(mayEnd > start ? mayEnd : here);
        }
        mGlyphs.push_back({c, {x, 0}, {}, {}});
        x += advance;
    }
    endLine(mGlyphs.size());

    float lineHeight = mFont->getLineHeight() * mStyle.size;
    float height = lineHeight * lines.size();
    mSize = {0, mStyle.box.height > 0 ? mStyle.box.height : height};
    for (auto& line : lines)
        mSize.width = std::max(mSize.width, line.to - line.from);
    if (wraps) mSize.width = mStyle.box.width;

    // How much of the free room lies before the text.
    auto part = [](auto align) { return static_cast<float>(align) / 2; };
    float top = mSize.height - (mSize.height - height) * part(mStyle.alignVertical);
    for (auto& line : lines) {
        float left = (mSize.width - (line.to - line.from)) * part(mStyle.align) - line.from;
        for (size_t i = line.start; i < line.end; ++i)
            mGlyphs[i].pen = {mGlyphs[i].pen.x + left, top - mFont->getAscent() * mStyle.size};
        top -= lineHeight;
    }
    std::erase_if(mGlyphs, [](auto& glyph) { return glyph.character == ' '; });
}

void TextBlock::fetchPictures(float pixelsPerPoint) {
    mPixelsPerPoint = pixelsPerPoint;
    float wanted = std::max(1.0f, mStyle.size * pixelsPerPoint);
    auto pixels = static_cast<int>(std::lround(std::min(wanted, kLargestPicture)));
    float stretch = std::max(1.0f, wanted / kLargestPicture);
    // A full sheet makes way for a new one: then those fetched before are fetched again.
    for (int i = 0; i < 2 && mSheet != Font::getSheetNumber(); ++i) {
        mSheet = Font::getSheetNumber();
        for (auto& glyph : mGlyphs) {
            auto& picture = mFont->getPicture(glyph.character, pixels);
            glyph.part = picture.part;
            float left = std::round(glyph.pen.x * pixelsPerPoint) + picture.left * stretch;
            float top = std::round(glyph.pen.y * pixelsPerPoint) + picture.top * stretch;
            float width = picture.part.width * stretch, height = picture.part.height * stretch;
            glyph.place = {left / pixelsPerPoint, (top - height) / pixelsPerPoint, width / pixelsPerPoint,
                           height / pixelsPerPoint};
        }
    }
}

void TextBlock::draw(Renderer& renderer, const Transform& world, Tint tint, bool grey, Vec2 shift) {
    if (mGlyphs.empty()) return;
    float pixelsPerPoint = renderer.getPixelsPerPoint();
    if (mSheet != Font::getSheetNumber() || mPixelsPerPoint != pixelsPerPoint) {
        mSheet = 0;
        fetchPictures(pixelsPerPoint);
    }
    Transform place = world;
    if (world.isFlat() && world.xx == 1 && world.yy == 1 && world.xy == 0 && world.yx == 0) {
        Vec2 corner = renderer.toWholePixel({world.tx, world.ty});
        place.tx = corner.x;
        place.ty = corner.y;
    }
    Paint paint{Font::getSheet(), {}, grey};
    if (!paint.texture) return;
    for (auto& glyph : mGlyphs) {
        if (glyph.part.width <= 0) continue;
        const Rect& at = glyph.place;
        renderer.drawPicture(paint, {at.x + shift.x, at.y + shift.y, at.width, at.height}, place, tint,
                             glyph.part);
    }
}

}  // namespace engine
