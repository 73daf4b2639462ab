#include "engine/draw/Font.h"

#include <SDL_ttf.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/draw/Pixels.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

constexpr int kMeasuringSize = 128;  // large enough for its whole pixels to measure any size

/// What the system may have when the game's own font is missing; the first ones know Chinese.
constexpr const char* kStandIns[] = {
    "fonts/FZZhengHeiS-B-GB.ttf",
    "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
    "/system/fonts/NotoSansCJK-Regular.ttc",
    "/system/fonts/DroidSansFallback.ttf",
    "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
    "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
};

/// A texture that fills up with glyphs, row by row. When there is no more room a new one begins: what was
/// drawn from the old one keeps it as long as it is needed.
class Sheet {
public:
    int number = 1;
    Own<Texture> texture;

    Rect add(const SDL_Surface* surface, SDL_Rect ink) {
        int width = ink.w + kGap, height = ink.h + kGap;
        if (width > kLargest || height > kLargest) return {};
        if (mX + width > mSize) {
            mX = 0;
            mY += mRowHeight;
            mRowHeight = 0;
        }
        while (!texture || mX + width > mSize || mY + height > mSize)
            begin();
        auto& pixels = static_cast<PixelTexture*>(texture.get())->change(mY, ink.h);
        for (int y = 0; y < ink.h; ++y) {
            auto* from =
                static_cast<const uint8_t*>(surface->pixels) + (ink.y + y) * surface->pitch + ink.x * 4;
            uint8_t* to = &pixels.bytes[(size_t(mY + y) * mSize + mX) * 2];
            for (int x = 0; x < ink.w; ++x)
                to[x * 2] = to[x * 2 + 1] = from[x * 4 + 3];
        }
        Rect place{float(mX), float(mY), float(ink.w), float(ink.h)};
        mX += width;
        mRowHeight = std::max(mRowHeight, height);
        return place;
    }

private:
    static constexpr int kGap = 1;
    static constexpr int kLargest = 2048;

    void begin() {
        if (texture) {
            ++number;
            mSize = std::min(mSize * 2, kLargest);
        }
        texture = handOver(
            new PixelTexture({mSize, mSize, std::vector<uint8_t>(size_t(mSize) * mSize * 2), 2}), true);
        mX = mY = mRowHeight = 0;
    }

    int mSize = 1024;
    int mX = 0, mY = 0, mRowHeight = 0;
};

Sheet& sheet() {
    static Sheet* sheet = new Sheet;
    return *sheet;
}

}  // namespace

struct Font::Face {
    /// A font in one size at a time, and with one rim.
    struct Pen {
        TTF_Font* font = nullptr;
        int pixels = 0, rim = 0;

        void take(int newPixels, int newRim) {
            if (pixels != newPixels) TTF_SetFontSize(font, pixels = newPixels);
            if (rim != newRim) TTF_SetFontOutline(font, rim = newRim);
        }
    };
    std::string file;
    TTF_Font* measures = nullptr;
    Pen letters, rims;

    ~Face() {
        for (TTF_Font* font : {measures, letters.font, rims.font})
            TTF_CloseFont(font);
    }

    TTF_Font* openFont(int hinting) const {
        auto* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
        TTF_Font* font = TTF_OpenFontRW(stream, 1, kMeasuringSize);
        if (font) TTF_SetFontHinting(font, hinting);
        return font;
    }

    static std::unique_ptr<Face> open(const std::string& path) {
        auto file = Files::read(path);
        if (!file || (!TTF_WasInit() && TTF_Init() != 0)) return nullptr;
        auto face = std::make_unique<Face>();
        face->file = std::move(*file);
        face->measures = face->openFont(TTF_HINTING_NONE);
        face->letters.font = face->openFont(TTF_HINTING_LIGHT);
        face->rims.font = face->openFont(TTF_HINTING_LIGHT);
        return face->measures && face->letters.font && face->rims.font ? std::move(face) : nullptr;
    }
};

Font& Font::get(const std::string& path) {
    // Paths that lead to the same stand-in share its font.
    static auto& fonts = *new std::unordered_map<std::string, std::shared_ptr<Font>>;
    auto& font = fonts[path];
    if (font) return *font;
    if (auto face = Face::open(path)) {
        font.reset(new Font(std::move(face)));
        return *font;
    }
    for (const char* other : kStandIns) {
        if (other == path || !Files::exists(other)) continue;
        logInfo("text", "no font %s: %s takes its place", path.c_str(), other);
        get(other);
        return *(fonts[path] = fonts[other]);
    }
    logError("text", "no font %s, and none to take its place: texts stay invisible", path.c_str());
    font.reset(new Font(nullptr));
    return *font;
}

Font::Font(std::unique_ptr<Face> face) : mFace(std::move(face)) {
    if (!mFace) return;
    mAscent = float(TTF_FontAscent(mFace->measures)) / kMeasuringSize;
    mLineHeight = float(TTF_FontHeight(mFace->measures)) / kMeasuringSize;
}

Font::~Font() = default;

bool Font::hasGlyph(char32_t character) const {
    return !mFace || TTF_GlyphIsProvided32(mFace->measures, character);
}

float Font::getAdvance(char32_t character) {
    auto [known, isNew] = mAdvances.try_emplace(character, character < 0x1100 ? 0.5f : 1.0f);
    if (isNew && mFace && character >= ' ' && !TTF_GlyphIsProvided32(mFace->measures, character))
        logError("text", "the font has no glyph U+%04X", static_cast<unsigned>(character));
    int advance;
    if (isNew && mFace &&
        TTF_GlyphMetrics32(mFace->measures, character, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
        known->second = float(advance) / kMeasuringSize;
    return known->second;
}

const GlyphPicture& Font::getPicture(char32_t character, int pixels, int rim) {
    // The letter tells where its rim goes; it also may begin a new sheet.
    const GlyphPicture letter = rim > 0 ? getPicture(character, pixels) : GlyphPicture();
    if (mPicturesSheet != sheet().number) mPictures.clear();
    mPicturesSheet = sheet().number;
    auto [known, isNew] = mPictures.try_emplace(uint64_t(rim) << 48 | uint64_t(pixels) << 32 | character);
    if (!isNew || !mFace) return known->second;
    auto& pen = rim > 0 ? mFace->rims : mFace->letters;
    pen.take(pixels, rim);

    int left = static_cast<int>(letter.left) - rim, top = static_cast<int>(letter.top) + rim;
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(pen.font, character, {255, 255, 255, 255});
    if (!surface ||
        (rim == 0 && TTF_GlyphMetrics32(pen.font, character, &left, nullptr, nullptr, &top, nullptr) != 0)) {
        SDL_FreeSurface(surface);
        return known->second;
    }
    // The surface is as high as a line; only the ink goes to the sheet.
    SDL_Rect ink{surface->w, surface->h, 0, 0};
    int right = 0, bottom = 0;
    for (int y = 0; y < surface->h; ++y) {
        auto* row = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
        for (int x = 0; x < surface->w; ++x) {
            if (row[x * 4 + 3] == 0) continue;
            ink.x = std::min(ink.x, x);
            ink.y = std::min(ink.y, y);
            right = std::max(right, x + 1);
            bottom = std::max(bottom, y + 1);
        }
    }
    if (right > 0) {
        ink.w = right - ink.x;
        ink.h = bottom - ink.y;
        known->second = {sheet().add(surface, ink), float(left), float(top)};
    }
    SDL_FreeSurface(surface);
    return known->second;
}

Texture* Font::getSheet() {
    return sheet().texture;
}

int Font::getSheetNumber() {
    return sheet().number;
}

}  // namespace engine
