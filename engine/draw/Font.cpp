/*
 * Measures characters and draws them into a texture that all fonts share. Font::get keeps one font
 * for each path; getPicture renders a character with SDL_ttf, cuts out its ink and adds it to the
 * Sheet, while a rim is made from the letter that is already there. When the sheet begins anew its
 * number changes, and each font forgets its places at its next getPicture. Nothing here takes a
 * lock, so calls from several threads must not overlap.
 */
#include "engine/draw/Font.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>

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

/// The opacity of a picture's pixels, row by row.
struct Ink {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels{};

    /// The same with every pixel spread over a disc: much faster than to have the font library trace the
    /// outline. Thin strokes, which are pale, get a rim as strong as the others'.
    Ink spread(int radius) const {
        // The picture grows by the radius on every side, so the shifted copies, whose corners run
        // from 0 to 2 * radius, stay inside it.
        Ink wide{width + 2 * radius, height + 2 * radius};
        wide.pixels.resize(size_t(wide.width) * wide.height);
        for (int dy = -radius; dy <= radius; ++dy)
            for (int dx = -radius; dx <= radius; ++dx) {
                // How far the disc's edge lies beyond this offset, which smooths the edge. With
                // radius 2, the offset (1, 1) gets the full 400, (2, 0) gets 0.5 and so 200, and
                // (2, 2) gets nothing.
                const float inside = float(radius) + 0.5f - std::hypot(float(dx), float(dy));
                const int strength = static_cast<int>(std::clamp(inside, 0.0f, 1.0f) * 400);
                if (strength > 0) wide.lay(*this, radius + dx, radius + dy, strength);
            }
        return wide;
    }

private:
    // Keeps the stronger of old and new, so overlapping copies don't add up. Strength is in
    // 256ths: at 400 an opacity of 100 becomes 156, and from 164 on it is cut off at 255.
    void lay(const Ink& other, int left, int top, int strength) {
        for (int y = 0; y < other.height; ++y) {
            const uint8_t* from = &other.pixels[size_t(y) * other.width];
            uint8_t* to = &pixels[size_t(y + top) * width + left];
            for (int x = 0; x < other.width; ++x)
                to[x] = std::max(to[x], static_cast<uint8_t>(std::min(255, from[x] * strength >> 8)));
        }
    }
};

/// A texture that fills up with glyphs, row by row. When there is no more space a new one begins: what was
/// drawn from the old one keeps it as long as it is needed.
class Sheet {
public:
    int number = 1;
    Own<Texture> texture;

    Rect add(const Ink& ink) {
        int width = ink.width + kGap, height = ink.height + kGap;
        // Would not fit even on an empty sheet of the largest size, and the loop below would never
        // end. The empty place makes it a blank.
        if (width > kLargest || height > kLargest) return {};
        if (mX + width > mSize) {
            mX = 0;
            mY += mRowHeight;
            mRowHeight = 0;
        }
        // A glyph 1500 pixels wide that comes first of all goes round twice: the sheet of 1024 is
        // too narrow, the next one has 2048.
        while (!texture || mX + width > mSize || mY + height > mSize)
            begin();
        auto& pixels = static_cast<PixelTexture*>(texture.get())->change(mY, ink.height);
        for (int y = 0; y < ink.height; ++y) {
            const uint8_t* from = &ink.pixels[size_t(y) * ink.width];
            // A pixel has two bytes, and both take the opacity: white that is already multiplied
            // by it.
            uint8_t* to = &pixels.bytes[(size_t(mY + y) * mSize + mX) * 2];
            for (int x = 0; x < ink.width; ++x)
                to[x * 2] = to[x * 2 + 1] = from[x];
        }
        Rect place{float(mX), float(mY), float(ink.width), float(ink.height)};
        mX += width;
        mRowHeight = std::max(mRowHeight, height);
        return place;
    }

    // Gets a glyph's opacity back from the sheet. The part must lie on the current texture, not on
    // an earlier one.
    Ink copy(Rect part) const {
        Ink ink{static_cast<int>(part.width), static_cast<int>(part.height)};
        ink.pixels.reserve(size_t(ink.width) * ink.height);
        for (int y = 0; y < ink.height; ++y)
            for (int x = 0; x < ink.width; ++x)
                ink.pixels.push_back(static_cast<uint8_t>(
                    texture->getAlphaAt(static_cast<int>(part.x) + x, static_cast<int>(part.y) + y)));
        return ink;
    }

private:
    static constexpr int kGap = 1;
    static constexpr int kLargest = 2048;

    // The first texture keeps number 1; each later one raises the number, which is how fonts
    // notice that their places are void. Nothing is carried over from the old one.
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

// Never destroyed, so it is still there for static objects that go at the end of the program.
Sheet& sheet() {
    static Sheet* sheet = new Sheet;
    return *sheet;
}

/// A font of many megabytes isn't read whole: of the mapped file only the parts with the glyphs in use are loaded.
class MappedFile {
public:
    explicit MappedFile(const std::string& path) {
        const int file = ::open(Files::fullPath(path).c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0) return;
        // An empty file can't be mapped. A mapping that succeeds outlives the descriptor, which is
        // closed either way.
        if (struct stat status; ::fstat(file, &status) == 0 && status.st_size > 0) {
            void* bytes = ::mmap(nullptr, status.st_size, PROT_READ, MAP_PRIVATE, file, 0);
            if (bytes != MAP_FAILED) mBytes = {static_cast<const char*>(bytes), size_t(status.st_size)};
        }
        ::close(file);
    }
    ~MappedFile() {
        if (!mBytes.empty()) ::munmap(const_cast<char*>(mBytes.data()), mBytes.size());
    }
    // A copy would unmap the same bytes a second time.
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    /// Empty when there is none.
    std::string_view get() const { return mBytes; }

private:
    std::string_view mBytes;
};

}  // namespace

// One font file opened twice: measures stays at kMeasuringSize without hinting, so that widths
// don't depend on the screen, while pictures changes its size as needed. Both go on reading from
// the mapped file, so the destructor closes them before the mapping goes.
struct Font::Face {
    MappedFile file;
    TTF_Font* measures = nullptr;
    TTF_Font* pictures = nullptr;
    // The size that pictures is set to; 0 until the first picture is made.
    int pixels = 0;

    explicit Face(const std::string& path) : file(path) {}
    ~Face() {
        TTF_CloseFont(measures);
        TTF_CloseFont(pictures);
    }

    static std::unique_ptr<Face> open(const std::string& path) {
        auto face = std::make_unique<Face>(path);
        const std::string_view bytes = face->file.get();
        if (bytes.empty() || (!TTF_WasInit() && TTF_Init() != 0)) return nullptr;
        auto open = [bytes] {
            SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
            // The 1 hands the stream over to SDL_ttf, which closes it.
            return TTF_OpenFontRW(stream, 1, kMeasuringSize);
        };
        face->measures = open();
        face->pictures = open();
        if (!face->measures || !face->pictures) return nullptr;
        TTF_SetFontHinting(face->measures, TTF_HINTING_NONE);
        TTF_SetFontHinting(face->pictures, TTF_HINTING_LIGHT);
        return face;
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
    // A font without a face is kept as well, so the path is neither tried nor logged again.
    font.reset(new Font(nullptr));
    return *font;
}

Font::Font(std::unique_ptr<Face> face) : mFace(std::move(face)) {
    if (!mFace) return;
    // Brought to a size of 1: an ascent of 112 pixels at size 128 becomes 0.875. Without a face
    // the defaults from the header stay.
    mAscent = float(TTF_FontAscent(mFace->measures)) / kMeasuringSize;
    mLineHeight = float(TTF_FontHeight(mFace->measures)) / kMeasuringSize;
}

Font::~Font() = default;

bool Font::hasGlyph(char32_t character) const {
    return !mFace || TTF_GlyphIsProvided32(mFace->measures, character);
}

float Font::getAdvance(char32_t character) {
    // A first guess, half the size below 0x1100 and the full size from there on, which stays if
    // the font can't tell. As the entry is made only once, a missing glyph is logged only once.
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
    // Comes before the check of the sheet's number, because making the letter may begin a new
    // sheet. It is a copy, as the clear below would destroy the entry behind a reference.
    const GlyphPicture letter = rim > 0 ? getPicture(character, pixels) : GlyphPicture();
    if (mPicturesSheet != sheet().number) mPictures.clear();
    mPicturesSheet = sheet().number;
    // Rim, size and character share one key: a rim of 2 at 32 pixels around U+0041 gives
    // 0x0002002000000041. The size has to stay below 65536 or it would run into the rim.
    auto [known, isNew] = mPictures.try_emplace(uint64_t(rim) << 48 | uint64_t(pixels) << 32 | character);
    // Without a face, or when rendering fails below, the entry stays an empty picture and is not
    // tried again while the sheet lasts.
    if (!isNew || !mFace) return known->second;
    if (rim > 0) {
        // The letter is read back before add can begin a new sheet. The rim reaches beyond the
        // letter on each side, so its corner moves left and up by its width.
        if (letter.part.width > 0)
            known->second = {sheet().add(sheet().copy(letter.part).spread(rim)), letter.left - float(rim),
                             letter.top + float(rim)};
        return known->second;
    }
    // Only on a change, since SDL_ttf throws away its cached glyphs with each new size.
    if (mFace->pixels != pixels) TTF_SetFontSize(mFace->pictures, mFace->pixels = pixels);

    int left, top;
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(mFace->pictures, character, {255, 255, 255, 255});
    if (!surface ||
        TTF_GlyphMetrics32(mFace->pictures, character, &left, nullptr, nullptr, &top, nullptr) != 0) {
        SDL_FreeSurface(surface);
        return known->second;
    }
    // The surface is as high as a line; only the ink goes to the sheet.
    SDL_Point ink{surface->w, surface->h};
    int right = 0, bottom = 0;
    for (int y = 0; y < surface->h; ++y) {
        auto* row = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
        for (int x = 0; x < surface->w; ++x) {
            // The fourth byte is the opacity in SDL's ARGB pixels on a little-endian machine.
            if (row[x * 4 + 3] == 0) continue;
            ink.x = std::min(ink.x, x);
            ink.y = std::min(ink.y, y);
            right = std::max(right, x + 1);
            bottom = std::max(bottom, y + 1);
        }
    }
    if (right > 0) {
        Ink drawn{right - ink.x, bottom - ink.y};
        drawn.pixels.reserve(size_t(drawn.width) * drawn.height);
        for (int y = ink.y; y < bottom; ++y) {
            auto* row = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
            for (int x = ink.x; x < right; ++x)
                drawn.pixels.push_back(row[x * 4 + 3]);
        }
        known->second = {sheet().add(drawn), float(left), float(top)};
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
