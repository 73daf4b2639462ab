/*
 * Computes smooth noise and curves, and handles whole pictures: layering, resizing, blurring and
 * writing to disk. Pixels stay multiplied by their opacity throughout, which lets scaled and
 * blurred average them without colour leaking in from transparent places; save divides the opacity
 * out again for PNG. draw changes its own picture, while scaled and blurred return a new one.
 */
#include "Picture.h"

#include <SDL_image.h>

#include <filesystem>

#include "Shapes.h"

namespace paint {
namespace {

// Scrambles a grid point into a fixed number from 0 to 1. The arithmetic is unsigned, so negative
// places and overflow wrap in a defined way. (0, 0) gives exactly 0.
float hashed(int x, int y) {
    auto h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return static_cast<float>((h ^ (h >> 16)) & 0xffff) / 65535.0f;
}

}  // namespace

// Blends the hashed values of the four surrounding grid points. smooth levels the blend off at the
// grid lines, so cells join without a crease. At whole coordinates u and v are 0, and the result
// is that point's own value.
float noise(Vec2 at) {
    float fx = std::floor(at.x), fy = std::floor(at.y);
    int x = static_cast<int>(fx), y = static_cast<int>(fy);
    float u = smooth(0, 1, at.x - fx), v = smooth(0, 1, at.y - fy);
    float top = hashed(x, y) + (hashed(x + 1, y) - hashed(x, y)) * u;
    float bottom = hashed(x, y + 1) + (hashed(x + 1, y + 1) - hashed(x, y + 1)) * u;
    return top + (bottom - top) * v;
}

// Adds ever finer, weaker layers. Dividing by the summed weights keeps the result between 0 and 1:
// four octaves weigh 0.5 + 0.25 + 0.125 + 0.0625 = 0.9375. octaves must be at least 1.
float clouds(Vec2 at, int octaves) {
    float sum = 0, weight = 0.5f, all = 0;
    for (int i = 0; i < octaves; ++i) {
        sum += noise(at) * weight;
        all += weight;
        at = at * 2.03f + Vec2{17.3f, 9.1f};
        weight /= 2;
    }
    return sum / all;
}

// A Catmull-Rom curve: t = 0 gives b and t = 1 would give c, so it passes through the given
// points. A stretch leaves out its end, which the next one begins with; an open curve therefore
// adds its last point by hand. Three points at 8 steps give 17 points open and 24 closed. An open
// curve needs at least one point.
std::vector<Vec2> curve(const std::vector<Vec2>& through, bool closed, int steps) {
    auto count = static_cast<int>(through.size());
    auto point = [&](int i) {
        return through[static_cast<size_t>(closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    std::vector<Vec2> points;
    for (int i = 0; i < (closed ? count : count - 1); ++i) {
        Vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        for (int s = 0; s < steps; ++s) {
            float t = static_cast<float>(s) / static_cast<float>(steps);
            points.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * t * t +
                              (b * 3 - a - c * 3 + d) * t * t * t) /
                             2);
        }
    }
    if (!closed) points.push_back(through.back());
    return points;
}

// mPixels is sized from the clamped members, which works because they are declared before it.
Picture::Picture(int width, int height)
    : mWidth(std::max(1, width)),
      mHeight(std::max(1, height)),
      mPixels(static_cast<size_t>(mWidth) * mHeight, Color{0, 0, 0, 0}) {}

void Picture::draw(const Picture& other, Vec2 at) {
    eachPixelOf(other, at, [&](int x, int y, const Color& pixel) {
        Color& p = mPixels[static_cast<size_t>(y) * mWidth + x];
        // What the upper pixel lets through. Its colour already contains its opacity, so it is
        // added as it stands.
        float rest = 1 - pixel.a;
        p = {pixel.r + p.r * rest, pixel.g + p.g * rest, pixel.b + p.b * rest, pixel.a + p.a * rest};
    });
}

Picture Picture::scaled(int width, int height) const {
    // Smaller: the mean of what falls on a pixel. Larger: between the nearest four.
    Picture result(width, height);
    float stepX = static_cast<float>(mWidth) / static_cast<float>(result.mWidth);
    float stepY = static_cast<float>(mHeight) / static_cast<float>(result.mHeight);
    // A reach of 1 blends between neighbours; shrinking widens it to the step. From 100 to 50
    // pixels, x = 0 has cx = 0.5 and reach 2, so columns -1 to 2 weigh 0.25, 0.75, 0.75 and 0.25,
    // with -1 clamped to column 0.
    float reachX = std::max(1.0f, stepX), reachY = std::max(1.0f, stepY);
    for (int y = 0; y < result.mHeight; ++y)
        for (int x = 0; x < result.mWidth; ++x) {
            float cx = (static_cast<float>(x) + 0.5f) * stepX - 0.5f;
            float cy = (static_cast<float>(y) + 0.5f) * stepY - 0.5f;
            Color sum{0, 0, 0, 0};
            float all = 0;
            for (int sy = static_cast<int>(std::ceil(cy - reachY)); static_cast<float>(sy) < cy + reachY;
                 ++sy)
                for (int sx = static_cast<int>(std::ceil(cx - reachX)); static_cast<float>(sx) < cx + reachX;
                     ++sx) {
                    float weight = (1 - std::abs(static_cast<float>(sx) - cx) / reachX) *
                                   (1 - std::abs(static_cast<float>(sy) - cy) / reachY);
                    const Color& p = at(std::clamp(sx, 0, mWidth - 1), std::clamp(sy, 0, mHeight - 1));
                    sum = {sum.r + p.r * weight, sum.g + p.g * weight, sum.b + p.b * weight,
                           sum.a + p.a * weight};
                    all += weight;
                }
            result.set(x, y, {sum.r / all, sum.g / all, sum.b / all, sum.a / all});
        }
    return result;
}

Picture Picture::blurred(float radius) const {
    // Three box blurs come close to a bell curve.
    Picture now = *this;
    // Half the window without its middle: a radius of 10 gives 5, a window of 11 pixels.
    int reach = std::max(1, static_cast<int>(radius / 2 + 0.5f));
    auto sweep = [&](bool across) {
        Picture next(mWidth, mHeight);
        int length = across ? mWidth : mHeight, lines = across ? mHeight : mWidth;
        auto part = 1.0f / static_cast<float>(2 * reach + 1);
        for (int l = 0; l < lines; ++l) {
            auto pixel = [&](int i) {
                if (i < 0 || i >= length) return Color{0, 0, 0, 0};
                return across ? now.at(i, l) : now.at(l, i);
            };
            Color sum{0, 0, 0, 0};
            // Keeps a running sum, so the cost per pixel doesn't grow with the radius. Starting at
            // -reach fills the window before the first pixel is written. Results go into next
            // because pixels leaving the window must still be read unblurred.
            for (int i = -reach; i < length; ++i) {
                Color in = pixel(i + reach), out = pixel(i - reach - 1);
                sum = {sum.r + in.r - out.r, sum.g + in.g - out.g, sum.b + in.b - out.b,
                       sum.a + in.a - out.a};
                // Adding and subtracting floats can leave a sum slightly below zero.
                Color mean{std::max(0.0f, sum.r * part), std::max(0.0f, sum.g * part),
                           std::max(0.0f, sum.b * part), clamp01(sum.a * part)};
                if (i >= 0) across ? next.set(i, l, mean) : next.set(l, i, mean);
            }
        }
        now = std::move(next);
    };
    for (int i = 0; i < 3; ++i) {
        sweep(true);
        sweep(false);
    }
    return now;
}

bool Picture::save(const std::string& path) const {
    std::error_code ignored;
    // A failure here is passed over: if the folder is really missing, writing the picture fails
    // and save returns false.
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    bool asJpeg = path.ends_with(".jpg");
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(
        0, mWidth, mHeight, asJpeg ? 24 : 32, asJpeg ? SDL_PIXELFORMAT_RGB24 : SDL_PIXELFORMAT_RGBA32);
    if (!surface) return false;
    for (int y = 0; y < mHeight; ++y) {
        auto* row = static_cast<uint8_t*>(surface->pixels) + static_cast<ptrdiff_t>(y) * surface->pitch;
        for (int x = 0; x < mWidth; ++x) {
            const Color& p = at(x, y);
            // JPEG has no opacity, so the multiplied colours are kept, which looks like the
            // picture on black. Fully transparent pixels are not divided by zero.
            float by = asJpeg || p.a <= 0 ? 1 : 1 / p.a;
            for (float part : {p.r, p.g, p.b})
                *row++ = static_cast<uint8_t>(clamp01(part * by) * 255 + 0.5f);
            if (!asJpeg) *row++ = static_cast<uint8_t>(clamp01(p.a) * 255 + 0.5f);
        }
    }
    // Written beside its place first: a build that is stopped leaves no half pictures.
    std::string half = path + (asJpeg ? ".half.jpg" : ".half.png");
    int failed = asJpeg ? IMG_SaveJPG(surface, half.c_str(), 92) : IMG_SavePNG(surface, half.c_str());
    SDL_FreeSurface(surface);
    std::error_code error;
    if (!failed) std::filesystem::rename(half, path, error);
    return !failed && !error;
}

}  // namespace paint
