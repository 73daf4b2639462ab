#include "engine/draw/TextBlock.h"

#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/draw/LineBreak.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

constexpr float kLargestPicture = 256;  // larger characters are stretched
/// How small a text may get to keep to its width, each a part of the style's size.
constexpr float kSmallerSizes[] = {0.9f, 0.8f, 0.7f};
/// A number gets smaller still: a part of it would be another number.
constexpr float kSmallestNumber = 0.4f;

bool isNumber(const std::u32string& characters) {
    return characters.find_first_not_of(U"0123456789+-.,:/%~ ") == characters.npos;
}

}  // namespace

struct TextBlock::Glyph {
    char32_t character;
    Vec2 pen;  // on the line, from the lower left of the block
};

TextBlock::TextBlock() = default;
TextBlock::~TextBlock() = default;

void TextBlock::set(const std::string& text, const TextStyle& style) {
    if (mFont && text == mText && style == mStyle) return;
    if (!mFont || style.font != mStyle.font) mFont = &Font::get(style.font);
    mText = text;
    mStyle = style;
    mCut = false;
    mLetters.sheet = mRims.sheet = 0;

    const std::u32string characters = charactersOf(text);
    layOut(characters, style.size);
    for (float part : kSmallerSizes) {
        if (fits()) return;
        layOut(characters, std::round(style.size * part));
    }
    if (fits()) return;
    if (!isNumber(characters)) return cut(characters);
    for (float size = mFontSize - 1; !fits() && size > style.size * kSmallestNumber; --size)
        layOut(characters, size);
}

bool TextBlock::fits() const {
    const float lineHeight = mFont->getLineHeight() * mFontSize;
    // One line is always written, and the last one may lean out by the gap between two.
    const float height = std::max(mStyle.box.height, lineHeight) + 0.3f * lineHeight;
    return (mStyle.box.height <= 0 || mWritten.height <= height) &&
           (mStyle.maxWidth <= 0 || mWritten.width <= mStyle.maxWidth + 0.01f);
}

void TextBlock::cut(const std::u32string& characters) {
    mCut = true;
    size_t fitting = 0, tooMany = characters.size();
    const auto write = [&](size_t count) { layOut(characters.substr(0, count) + U'…', mFontSize); };
    while (tooMany - fitting > 1) {
        const size_t middle = (fitting + tooMany) / 2;
        write(middle);
        (fits() ? fitting : tooMany) = middle;
    }
    write(fitting);
}

void TextBlock::layOut(const std::u32string& characters, float size) {
    // First all characters stand in one row; the lines are pieces of it.
    struct Line {
        size_t start, end;
        float from, to;
    };
    std::vector<Line> lines;
    mGlyphs.clear();
    mFontSize = size;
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
    for (char32_t c : characters) {
        size_t here = mGlyphs.size();
        if (c == '\n') endLine(here);
        if (c == '\t') c = ' ';
        if (c < ' ') continue;
        float advance = mFont->getAdvance(c) * size;
        if (wraps && here > start && c != ' ') {
            if (mayBreakBetween(mGlyphs.back().character, c)) mayEnd = here;
            bool full = x + advance - placeOf(start) > mStyle.box.width + 0.01f;
            if (full) endLine(mayEnd > start ? mayEnd : here);
        }
        mGlyphs.push_back({c, {x, 0}});
        x += advance;
    }
    endLine(mGlyphs.size());

    float lineHeight = mFont->getLineHeight() * size;
    mWritten = {0, 0, 0, lineHeight * lines.size()};
    for (auto& line : lines)
        mWritten.width = std::max(mWritten.width, line.to - line.from);
    mSize = {wraps ? mStyle.box.width : mWritten.width,
             mStyle.box.height > 0 ? mStyle.box.height : mWritten.height};

    // How much of the free space lies before the text.
    auto part = [](auto align) { return static_cast<float>(align) / 2; };
    float top = mSize.height - (mSize.height - mWritten.height) * part(mStyle.alignVertical);
    mWritten.x = (mSize.width - mWritten.width) * part(mStyle.align);
    mWritten.y = top - mWritten.height;
    for (auto& line : lines) {
        float left = (mSize.width - (line.to - line.from)) * part(mStyle.align) - line.from;
        for (size_t i = line.start; i < line.end; ++i)
            mGlyphs[i].pen = {mGlyphs[i].pen.x + left, top - mFont->getAscent() * size};
        top -= lineHeight;
    }
    std::erase_if(mGlyphs, [](auto& glyph) { return glyph.character == ' '; });
}

void TextBlock::fetch(Pictures& pictures, float pixelsPerPoint, float rim) {
    pictures.pixelsPerPoint = pixelsPerPoint;
    pictures.rim = rim;
    float wanted = std::max(1.0f, mFontSize * pixelsPerPoint);
    auto pixels = static_cast<int>(std::lround(std::min(wanted, kLargestPicture)));
    float stretch = std::max(1.0f, wanted / kLargestPicture);
    int rimPixels = rim > 0 ? std::max(1, static_cast<int>(std::lround(rim * pixelsPerPoint / stretch))) : 0;
    // A full sheet makes way for a new one: then those fetched before are fetched again.
    for (int i = 0; i < 2 && pictures.sheet != Font::getSheetNumber(); ++i) {
        pictures.sheet = Font::getSheetNumber();
        pictures.all.clear();
        for (auto& glyph : mGlyphs) {
            auto& picture = mFont->getPicture(glyph.character, pixels, rimPixels);
            if (picture.part.width <= 0) continue;
            float left = std::round(glyph.pen.x * pixelsPerPoint) + picture.left * stretch;
            float top = std::round(glyph.pen.y * pixelsPerPoint) + picture.top * stretch;
            float width = picture.part.width * stretch, height = picture.part.height * stretch;
            pictures.all.push_back({{left / pixelsPerPoint, (top - height) / pixelsPerPoint,
                                     width / pixelsPerPoint, height / pixelsPerPoint},
                                    picture.part});
        }
    }
}

void TextBlock::draw(Renderer& renderer, const Transform& world, Tint tint, bool grey, float rim) {
    if (mGlyphs.empty()) return;
    Pictures& pictures = rim > 0 ? mRims : mLetters;
    float pixelsPerPoint = renderer.getPixelsPerPoint();
    if (pictures.sheet != Font::getSheetNumber() || pictures.pixelsPerPoint != pixelsPerPoint ||
        pictures.rim != rim) {
        pictures.sheet = 0;
        fetch(pictures, pixelsPerPoint, rim);
    }
    Transform place = world;
    if (world.isFlat() && world.xx == 1 && world.yy == 1 && world.xy == 0 && world.yx == 0) {
        Vec2 corner = renderer.toWholePixel({world.tx, world.ty});
        place.tx = corner.x;
        place.ty = corner.y;
    }
    Paint paint{Font::getSheet(), {}, grey};
    if (!paint.texture) return;
    for (auto& picture : pictures.all)
        renderer.drawPicture(paint, picture.place, place, tint, picture.part);
}

}  // namespace engine
