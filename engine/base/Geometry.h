/// Points, sizes, rectangles, colours and transforms. Lengths are in points of the design area, y points up,
/// angles are in degrees and turn clockwise.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

struct Vec2 {
    float x = 0, y = 0;

    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    bool operator==(const Vec2&) const = default;
    float length() const { return std::hypot(x, y); }
};

struct Size {
    float width = 0, height = 0;

    Size operator*(float f) const { return {width * f, height * f}; }
    bool operator==(const Size&) const = default;
    Vec2 middle() const { return {width / 2, height / 2}; }
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    bool contains(Vec2 p) const { return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height; }
    bool operator==(const Rect&) const = default;
    float right() const { return x + width; }
    float top() const { return y + height; }
};

struct Rgb {
    uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Rgb&) const = default;
};

/// What a node's colour and opacity, and those of the nodes above it, make of a picture.
struct Tint {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    static uint8_t product(int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); }
    Tint times(Rgb c, int opacity) const {
        return {product(r, c.r), product(g, c.g), product(b, c.b), product(a, opacity)};
    }
};

/// An affine transform in space. Pictures lie in the plane z = 0 until someone tilts them.
struct Transform {
    // x' = xx * x + xy * y + xz * z + tx, and so on
    float xx = 1, xy = 0, xz = 0, tx = 0;
    float yx = 0, yy = 1, yz = 0, ty = 0;
    float zx = 0, zy = 0, zz = 1, tz = 0;

    bool isFlat() const { return zx == 0 && zy == 0 && tz == 0; }
    /// Where a point of the picture's plane goes, seen from above.
    Vec2 apply(Vec2 p) const { return {xx * p.x + xy * p.y + tx, yx * p.x + yy * p.y + ty}; }

    Transform operator*(const Transform& o) const {
        Transform r;
        r.xx = xx * o.xx + xy * o.yx + xz * o.zx;
        r.xy = xx * o.xy + xy * o.yy + xz * o.zy;
        r.xz = xx * o.xz + xy * o.yz + xz * o.zz;
        r.tx = xx * o.tx + xy * o.ty + xz * o.tz + tx;
        r.yx = yx * o.xx + yy * o.yx + yz * o.zx;
        r.yy = yx * o.xy + yy * o.yy + yz * o.zy;
        r.yz = yx * o.xz + yy * o.yz + yz * o.zz;
        r.ty = yx * o.tx + yy * o.ty + yz * o.tz + ty;
        r.zx = zx * o.xx + zy * o.yx + zz * o.zx;
        r.zy = zx * o.xy + zy * o.yy + zz * o.zy;
        r.zz = zx * o.xz + zy * o.yz + zz * o.zz;
        r.tz = zx * o.tx + zy * o.ty + zz * o.tz + tz;
        return r;
    }
};

inline float radians(float degrees) {
    return degrees * 0.017453292519943295f;
}

}  // namespace engine
