/// A picture that is being painted: smooth shapes, layers and soft shadows. x counts from the left, y from
/// the top, in pixels.
#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Geometry.h"

namespace paint {

using engine::Rect;
using engine::Vec2;

struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    Color faded(float by) const { return {r, g, b, a * by}; }
    Color lit(float by) const { return {r * by, g * by, b * by, a}; }
};

constexpr Color rgb(uint32_t hex, float alpha = 1) {
    return {static_cast<float>(hex >> 16 & 255) / 255, static_cast<float>(hex >> 8 & 255) / 255,
            static_cast<float>(hex & 255) / 255, alpha};
}

inline float clamp01(float x) {
    return std::min(1.0f, std::max(0.0f, x));
}

inline float fraction(float x) {
    return x - std::floor(x);
}

/// From 0 at `from` to 1 at `to`, without corners.
inline float smooth(float from, float to, float x) {
    float t = clamp01((x - from) / (to - from));
    return t * t * (3 - 2 * t);
}

inline Color mix(Color a, Color b, float t) {
    t = clamp01(t);
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

/// Clouds of numbers between 0 and 1; the same for the same place.
float noise(Vec2 at);
float clouds(Vec2 at, int octaves = 4);

class Picture {
public:
    Picture(int width, int height);

    int width() const { return mWidth; }
    int height() const { return mHeight; }
    Vec2 middle() const { return {static_cast<float>(mWidth) / 2, static_cast<float>(mHeight) / 2}; }
    Rect area() const { return {0, 0, static_cast<float>(mWidth), static_cast<float>(mHeight)}; }

    /// Paints a shape (see Shapes.h) in a colour, or in what a function of the place gives. Its edge is
    /// `soft` pixels wide.
    template <class Shape, class Paint>
    void fill(const Shape& shape, const Paint& paint, float soft = 1) {
        int left = std::max(0, static_cast<int>(shape.bounds.x - soft));
        int right = std::min(mWidth, static_cast<int>(shape.bounds.right() + soft) + 1);
        int top = std::max(0, static_cast<int>(shape.bounds.y - soft));
        int bottom = std::min(mHeight, static_cast<int>(shape.bounds.top() + soft) + 1);
        for (int y = top; y < bottom; ++y)
            for (int x = left; x < right; ++x) {
                Vec2 at{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                float cover = clamp01(0.5f - shape.distance(at) / soft);
                if (cover > 0) put(x, y, colorAt(paint, at), cover);
            }
    }

    /// Paints everything.
    template <class Paint>
    void cover(const Paint& paint) {
        for (int y = 0; y < mHeight; ++y)
            for (int x = 0; x < mWidth; ++x)
                put(x, y, colorAt(paint, {static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f}), 1);
    }

    /// Paints through another picture's opacity, with its upper left corner at a place.
    template <class Paint>
    void stamp(const Picture& shape, Vec2 at, const Paint& paint) {
        eachPixelOf(shape, at, [&](int x, int y, const Color& pixel) {
            Vec2 place{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            put(x, y, colorAt(paint, place), pixel.a);
        });
    }

    /// Lays another picture on top, with its upper left corner at a place.
    void draw(const Picture& other, Vec2 at);

    Picture scaled(int width, int height) const;
    Picture blurred(float radius) const;

    /// The pixel with its colour multiplied by its opacity.
    const Color& at(int x, int y) const { return mPixels[static_cast<size_t>(y) * mWidth + x]; }
    void set(int x, int y, Color multiplied) { mPixels[static_cast<size_t>(y) * mWidth + x] = multiplied; }

    /// As PNG, or as JPEG when the name ends in ".jpg". Makes the folders above it.
    bool save(const std::string& path) const;

private:
    template <class Paint>
    static Color colorAt(const Paint& paint, Vec2 at) {
        if constexpr (std::is_convertible_v<Paint, Color>)
            return paint;
        else
            return paint(at);
    }
    template <class F>
    void eachPixelOf(const Picture& other, Vec2 at, const F& each) {
        int left = static_cast<int>(std::lround(at.x)), top = static_cast<int>(std::lround(at.y));
        for (int y = std::max(0, -top); y < other.mHeight && y + top < mHeight; ++y)
            for (int x = std::max(0, -left); x < other.mWidth && x + left < mWidth; ++x)
                if (other.at(x, y).a > 0) each(x + left, y + top, other.at(x, y));
    }
    void put(int x, int y, Color color, float cover) {
        float a = clamp01(color.a * cover);
        Color& p = mPixels[static_cast<size_t>(y) * mWidth + x];
        p = {color.r * a + p.r * (1 - a), color.g * a + p.g * (1 - a), color.b * a + p.b * (1 - a),
             a + p.a * (1 - a)};
    }

    int mWidth, mHeight;
    std::vector<Color> mPixels;  // colours multiplied by their opacity
};

// Paints that run from one colour to another.

struct Stop {
    float at;
    Color color;
};

inline Color between(const std::vector<Stop>& stops, float at) {
    if (at <= stops.front().at) return stops.front().color;
    for (size_t i = 1; i < stops.size(); ++i)
        if (at < stops[i].at)
            return mix(stops[i - 1].color, stops[i].color,
                       (at - stops[i - 1].at) / (stops[i].at - stops[i - 1].at));
    return stops.back().color;
}

/// From the top to the bottom of an area; the stops lie between 0 and 1.
inline auto downward(Rect area, const std::vector<Stop>& stops) {
    return [=](Vec2 p) { return between(stops, (p.y - area.y) / area.height); };
}

/// From a middle outward; the stops are parts of the radius.
inline auto outward(Vec2 middle, float radius, const std::vector<Stop>& stops) {
    return [=](Vec2 p) { return between(stops, (p - middle).length() / radius); };
}

}  // namespace paint
