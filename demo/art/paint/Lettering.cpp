/*
 * Turns text into pictures with SDL_ttf and paints captions from them. A caption is measured,
 * shrunk if it is too wide, and stamped as shadow, edge and body, while an upright one is split
 * into characters that are each written in turn. Letters are rendered in white at three times
 * their size and scaled down, so that stamping can give them their colour. Opened fonts are kept
 * and shared, outline setting included, so the mutex must be held from fetching a font until its
 * last rendering.
 */
#include "Lettering.h"

#include <SDL_ttf.h>

#include <cstring>
#include <map>
#include <mutex>

namespace paint {
namespace {

std::mutex gFontsInUse;  // the library's fonts belong to one thread at a time

constexpr int FINER = 3;  // letters are drawn larger and scaled down

// Opens each font once per file and size and keeps it. The caller must hold gFontsInUse, which
// also guards the map. Returns null if the library did not start or the font did not open; a
// failed font is tried again at the next call.
TTF_Font* fontOf(const char* file, int size) {
    static std::map<std::pair<std::string, int>, TTF_Font*> fonts;
    static const int started = TTF_Init();
    if (started != 0) return nullptr;
    TTF_Font*& font = fonts[{file, size}];
    if (!font) font = TTF_OpenFont(file, size);
    if (!font) SDL_Log("Can't read the font %s: %s", file, TTF_GetError());
    return font;
}

const char* fileOf(Font font) {
    return font == Font::Script ? SCRIPT_FONT : font == Font::Brush ? BRUSH_FONT : PLAIN_FONT;
}

// Takes over the surface and frees it. A null one, as SDL_ttf returns on failure, becomes a
// picture of one pixel, so callers need no check.
Picture fromSurface(SDL_Surface* drawn) {
    if (!drawn) return {1, 1};
    SDL_Surface* surface = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(drawn);
    if (!surface) return {1, 1};
    Picture picture(surface->w, surface->h);
    for (int y = 0; y < surface->h; ++y) {
        // Rows are found by pitch, since a surface may pad them beyond four bytes a pixel.
        const auto* row =
            static_cast<const uint8_t*>(surface->pixels) + static_cast<ptrdiff_t>(y) * surface->pitch;
        for (int x = 0; x < surface->w; ++x, row += 4) {
            // Colours are stored multiplied by their alpha, all from 0 to 1: white with alpha 128
            // becomes about 0.5 in all four parts.
            float a = static_cast<float>(row[3]) / 255, by = a / 255;
            picture.set(x, y,
                        {static_cast<float>(row[0]) * by, static_cast<float>(row[1]) * by,
                         static_cast<float>(row[2]) * by, a});
        }
    }
    SDL_FreeSurface(surface);
    return picture;
}

Picture render(TTF_Font* face, const std::string& words) {
    return fromSurface(TTF_RenderUTF8_Blended(face, words.c_str(), {255, 255, 255, 255}));
}

/// The script sets these in the middle of their squares. They belong to its lower left, so many heights away.
constexpr struct {
    const char* mark;
    float left, down;
} MOVED[] = {{"，", 0.26f, 0.27f},
             {"。", 0.3f, 0.29f},
             {"、", 0.3f, 0.29f},
             {"：", 0.26f, 0.08f},
             {"；", 0.26f, 0.08f}};

/// Words with the places of the marks that stand apart from them.
struct Line {
    std::string words;
    std::vector<std::pair<std::string, Vec2>> marks{};

    // Takes each such mark out of the text and notes where it belongs. A full-width space is left
    // in its place, which keeps the later words where they were and also ends the search. At a
    // height of 90, "，" moves 23.4 to the left and 24.3 down. Other fonts keep their marks.
    Line(TTF_Font* face, const std::string& text, Font font, float height) : words(text) {
        for (auto [mark, left, down] : MOVED)
            for (size_t at; font == Font::Script && (at = words.find(mark)) != std::string::npos;) {
                int before = 0;
                TTF_SizeUTF8(face, words.substr(0, at).c_str(), &before, nullptr);
                marks.push_back({mark, {static_cast<float>(before) - left * height, down * height}});
                words.replace(at, std::strlen(mark), "　");
            }
    }

    // Uses the font's present outline, so the same line can be drawn plain and then fat.
    Picture draw(TTF_Font* face) const {
        Picture line = render(face, words);
        for (auto& [mark, place] : marks)
            line.draw(render(face, mark), place);
        return line;
    }
};

std::vector<std::string> characters(const std::string& words) {
    std::vector<std::string> result;
    for (char c : words) {
        // Bytes of the form 10xxxxxx continue a UTF-8 character, all others begin one: the three
        // bytes of "帅" make one entry. Continuing bytes before any beginning are dropped.
        if ((c & 0xC0) != 0x80) result.emplace_back();
        if (!result.empty()) result.back() += c;
    }
    return result;
}

}  // namespace

Picture letters(const std::string& words, Font font, float size, float bolder) {
    if (words.empty()) return {1, 1};
    // Counted in enlarged pixels: 0.6 becomes 2, and less than a sixth of a pixel becomes 0, which
    // skips the second drawing.
    int fatter = static_cast<int>(std::lround(bolder * FINER));
    Picture drawn(1, 1), edge(1, 1);
    {
        std::lock_guard lock(gFontsInUse);
        TTF_Font* face = fontOf(fileOf(font), static_cast<int>(size * FINER));
        if (!face) return {1, 1};
        // The font is shared, so the outline is cleared before the line is measured.
        TTF_SetFontOutline(face, 0);
        const Line line(face, words, font, size * FINER);
        drawn = line.draw(face);
        if (fatter > 0) {
            TTF_SetFontOutline(face, fatter);
            edge = line.draw(face);
            TTF_SetFontOutline(face, 0);
        }
    }
    if (fatter > 0) {
        auto reach = static_cast<float>(fatter);
        // The fat picture begins this much further out, so the plain letters are shifted to lie in
        // its middle.
        edge.draw(drawn, {reach, reach});
        drawn = std::move(edge);
    }
    return drawn.scaled(drawn.width() / FINER, drawn.height() / FINER);
}

Picture glyph(const std::string& character, int size) {
    Picture drawn(1, 1);
    {
        std::lock_guard lock(gFontsInUse);
        if (TTF_Font* face = fontOf(GLYPH_FONT, 109))  // the only size that it has
            drawn = render(face, character);
    }
    // Fits the longer side: 128 by 100 in a square of 64 becomes 64 by 50, then centred.
    float scale = static_cast<float>(size) / static_cast<float>(std::max(drawn.width(), drawn.height()));
    Picture fitted = drawn.scaled(static_cast<int>(static_cast<float>(drawn.width()) * scale),
                                  static_cast<int>(static_cast<float>(drawn.height()) * scale));
    Picture square(size, size);
    square.draw(fitted, square.middle() - fitted.middle());
    return square;
}

void write(Picture& on, const std::string& words, Vec2 middle, const Words& how) {
    if (how.upright) {
        auto all = characters(words);
        Words one = how;
        one.upright = false;
        // In a column maxWidth limits the height. Four characters in 108 get at most size 25 and
        // stand 27 apart, the first 40.5 above the middle.
        one.size = std::min(how.size, how.maxWidth / static_cast<float>(all.size()) / 1.08f);
        float y = middle.y - one.size * 1.08f * static_cast<float>(all.size() - 1) / 2;
        for (const auto& character : all) {
            write(on, character, {middle.x, y}, one);
            y += one.size * 1.08f;
        }
        return;
    }
    float size = how.size;
    float bold = how.font == Font::Script ? size * 0.02f : 0;  // the script is thin by nature
    Picture body = letters(words, how.font, size, bold);
    if (static_cast<float>(body.width()) > how.maxWidth) {
        size *= how.maxWidth / static_cast<float>(body.width());
        body = letters(words, how.font, size, bold);
    }
    if (how.edgeWidth > 0) {
        Picture edge = letters(words, how.font, size, bold + how.edgeWidth);
        // Room for the blur to fade out before the picture ends.
        int margin = static_cast<int>(how.edgeWidth * 2) + 4;
        Picture shadow(edge.width() + 2 * margin, edge.height() + 2 * margin);
        shadow.draw(edge, {static_cast<float>(margin), static_cast<float>(margin)});
        on.stamp(shadow.blurred(how.edgeWidth), middle - shadow.middle() + Vec2{0, how.edgeWidth},
                 how.edge.faded(0.6f));
        on.stamp(edge, middle - edge.middle(), how.edge);
    }
    on.stamp(body, middle - body.middle(), how.color);
}

}  // namespace paint
