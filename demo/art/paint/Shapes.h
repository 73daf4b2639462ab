/// Shapes to paint with. Each knows how far a point lies outside of it (inside: below zero), which is what
/// makes smooth edges, outlines and soft shadows of any width.
#pragma once

#include "Picture.h"

namespace paint {

// Describes shapes as functions that give a signed distance, together with a box around them.
// Simple shapes such as box, ellipse, stroke and polygon compute it directly, and grown, outline
// and common wrap other shapes and change their result, so they can be nested freely. The wrappers
// hold copies of what they wrap; line instead refers to its caller's points and hands its shape
// straight to the picture.
template <class Distance>
struct Shape {
    Rect bounds;
    Distance distance;
};
// Lets Shape{rect, lambda} be written without the lambda's type, which has no name.
template <class Distance>
Shape(Rect, Distance) -> Shape<Distance>;

// A negative amount shrinks the box; each side moves by it, so the width changes by twice as much.
inline Rect grown(Rect r, float by) {
    return {r.x - by, r.y - by, r.width + 2 * by, r.height + 2 * by};
}

inline auto box(Rect r, float radius = 0) {
    Vec2 middle{r.x + r.width / 2, r.y + r.height / 2};
    return Shape{r, [=](Vec2 p) {
                     // How far the point lies beyond the straight part of a side. In a box 100
                     // wide with radius 10, a point 60 right of the middle has x = 20, and 20 - 10
                     // leaves it 10 outside.
                     float x = std::abs(p.x - middle.x) - r.width / 2 + radius;
                     float y = std::abs(p.y - middle.y) - r.height / 2 + radius;
                     return std::hypot(std::max(x, 0.0f), std::max(y, 0.0f)) +
                            std::min(std::max(x, y), 0.0f) - radius;
                 }};
}

inline auto ellipse(Vec2 middle, float rx, float ry) {
    return Shape{Rect{middle.x - rx, middle.y - ry, 2 * rx, 2 * ry}, [=](Vec2 p) {
                     Vec2 d = p - middle;
                     float k = std::hypot(d.x / rx, d.y / ry);
                     // At the very middle k is 0 and the division below would fail; the shorter
                     // radius is the depth there.
                     if (k < 1e-4f) return -std::min(rx, ry);
                     // Measures along the ray from the middle, which is exact for a circle: radius
                     // 10 and a point 15 away give k = 1.5 and 0.5 * 15 / 1.5 = 5. For other
                     // ellipses it is an approximation.
                     return (k - 1) * d.length() / k;
                 }};
}

inline auto circle(Vec2 middle, float radius) {
    return ellipse(middle, radius, radius);
}

/// A stroke of a brush that gets thinner or thicker on its way.
inline auto stroke(Vec2 from, Vec2 to, float widthFrom, float widthTo) {
    float w = std::max(widthFrom, widthTo) / 2;
    Rect bounds{std::min(from.x, to.x) - w, std::min(from.y, to.y) - w, std::abs(from.x - to.x) + 2 * w,
                std::abs(from.y - to.y) + 2 * w};
    return Shape{bounds, [=](Vec2 p) {
                     Vec2 way = to - from, d = p - from;
                     // Where along the stroke the point is nearest, held between the ends, which
                     // makes them round. The small addend avoids dividing by zero when both ends
                     // are the same, so such a stroke is a dot.
                     float t = clamp01((d.x * way.x + d.y * way.y) / (way.x * way.x + way.y * way.y + 1e-6f));
                     return (d - way * t).length() - (widthFrom + (widthTo - widthFrom) * t) / 2;
                 }};
}

// Needs at least one point. The last is joined to the first, and the shape owns its points, so it
// can outlive the caller's list.
inline auto polygon(std::vector<Vec2> points) {
    Vec2 low = points[0], high = points[0];
    for (Vec2 p : points) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return Shape{Rect{low.x, low.y, high.x - low.x, high.y - low.y}, [points = std::move(points)](Vec2 p) {
                     float nearest = 1e9f;
                     bool inside = false;
                     for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
                         Vec2 a = points[i], b = points[j], way = b - a, d = p - a;
                         float t =
                             clamp01((d.x * way.x + d.y * way.y) / (way.x * way.x + way.y * way.y + 1e-6f));
                         Vec2 off = d - way * t;
                         nearest = std::min(nearest, off.x * off.x + off.y * off.y);
                         // Counts the edges crossed on the way to the right; an odd number means
                         // inside. Comparing with > on both ends counts a shared corner once, and
                         // skips level edges, so way.y isn't zero here.
                         if ((a.y > p.y) != (b.y > p.y) && p.x < way.x * (p.y - a.y) / way.y + a.x)
                             inside = !inside;
                     }
                     return inside ? -std::sqrt(nearest) : std::sqrt(nearest);
                 }};
}

/// More points on a soft curve through the given ones.
std::vector<Vec2> curve(const std::vector<Vec2>& through, bool closed, int steps = 6);

/// A closed shape with a soft outline through the points.
inline auto blob(const std::vector<Vec2>& through) {
    return polygon(curve(through, true));
}

/// A line along points, `width` at its start and `widthEnd` at its end.
template <class Paint>
void line(Picture& on, const std::vector<Vec2>& points, float width, float widthEnd, const Paint& paint) {
    // One shape, so that see-through colours don't add up where the pieces meet.
    Rect bounds = box({points[0].x, points[0].y, 0, 0}).bounds;
    for (Vec2 p : points) {
        // The far sides must be read before x and y move, because they depend on them.
        float right = std::max(bounds.right(), p.x), bottom = std::max(bounds.top(), p.y);
        bounds.x = std::min(bounds.x, p.x);
        bounds.y = std::min(bounds.y, p.y);
        bounds.width = right - bounds.x;
        bounds.height = bottom - bounds.y;
    }
    // A single point makes no pieces: the distance stays at 1e9 and nothing is painted.
    auto pieces = static_cast<float>(points.size() - 1);
    on.fill(Shape{grown(bounds, std::max(width, widthEnd)),
                  [&](Vec2 p) {
                      float nearest = 1e9f;
                      for (size_t i = 0; i + 1 < points.size(); ++i) {
                          auto part = static_cast<float>(i);
                          // Spreads the change of width evenly over the pieces, however long they
                          // are: 10 to 2 over two pieces gives 10 to 6, then 6 to 2.
                          float a = width + (widthEnd - width) * part / pieces;
                          float b = width + (widthEnd - width) * (part + 1) / pieces;
                          nearest = std::min(nearest, stroke(points[i], points[i + 1], a, b).distance(p));
                      }
                      return nearest;
                  }},
            paint);
}

// Taking the amount off the distance moves the edge outwards by it; a negative one moves it
// inwards.
template <class S>
auto grown(const S& shape, float by) {
    return Shape{grown(shape.bounds, by), [=](Vec2 p) { return shape.distance(p) - by; }};
}

/// The line around a shape, half of it inside.
template <class S>
auto outline(const S& shape, float width) {
    // With a width of 4 around a circle of radius 50, the points from 48 to 52 count as inside.
    return Shape{grown(shape.bounds, width), [=](Vec2 p) { return std::abs(shape.distance(p)) - width / 2; }};
}

// The larger distance is below zero only where both are, which leaves the overlap. It can't reach
// beyond the first shape, so that one's box is enough.
template <class A, class B>
auto common(const A& a, const B& b) {
    return Shape{a.bounds, [=](Vec2 p) { return std::max(a.distance(p), b.distance(p)); }};
}

inline std::vector<Vec2> star(Vec2 middle, float outer, float inner, int points) {
    std::vector<Vec2> corners;
    for (int i = 0; i < points * 2; ++i) {
        // Starts straight up, as y grows downwards; five points put a corner every 36 degrees,
        // outer and inner in turn.
        float angle = engine::radians(180.0f * static_cast<float>(i) / static_cast<float>(points) - 90);
        float radius = i % 2 ? inner : outer;
        corners.push_back(middle + Vec2{std::cos(angle), std::sin(angle)} * radius);
    }
    return corners;
}

}  // namespace paint
