/*
 * Draws smooth shapes with cairo. Shapes are lists of corners that become a path of Bézier curves,
 * which is then filled, clipped to or stroked. Cairo's current path and source are shared state:
 * each painting method sets both anew before it paints, so nothing depends on what was drawn
 * before except the transformation and the clip in force. Those two are changed between a save and
 * a restore.
 */
#include "demo/figures/Paint.h"

#include <cairo.h>

#include <cmath>
#include <cstdlib>

namespace figures {

// Twelve corners 30 degrees apart are enough, because the contour is rounded through them when it
// is traced.
Shape disc(double x, double y, double radiusX, double radiusY) {
    Shape shape;
    for (int i = 0; i < 12; ++i)
        shape.push_back({x + radiusX * std::cos(i * M_PI / 6), y + radiusY * std::sin(i * M_PI / 6)});
    return shape;
}

// Skips the first character and reads the rest as one number: "#ff8000" gives 1, 128/255 and 0.
// Without hex digits there the colour is black.
Color Color::parse(const std::string& hex) {
    long value = std::strtol(hex.c_str() + 1, nullptr, 16);
    return {(value >> 16 & 255) / 255.0, (value >> 8 & 255) / 255.0, (value & 255) / 255.0, 1};
}

// A share of 0 keeps this colour and 1 gives the other; shares beyond that aren't clamped.
Color Color::mixed(Color other, double share) const {
    auto mix = [share](double from, double to) { return from + (to - from) * share; };
    return {mix(r, other.r), mix(g, other.g), mix(b, other.b), mix(a, other.a)};
}

void Brush::setColor(Color color) {
    cairo_set_source_rgba(mCairo, color.r, color.g, color.b, color.a);
}

// The shape needs at least one corner. A closed one wraps around for its neighbours; an open one
// repeats its end corners.
void Brush::trace(const Shape& shape, bool closed) {
    auto size = static_cast<int>(shape.size());
    auto at = [&](int i) {
        return closed ? shape[(i + size) % size] : shape[std::min(std::max(i, 0), size - 1)];
    };
    cairo_new_path(mCairo);
    cairo_move_to(mCairo, shape[0].x, shape[0].y);
    for (int i = 0; i < (closed ? size : size - 1); ++i) {
        Point before = at(i - 1), from = at(i), to = at(i + 1), after = at(i + 2);
        // A control point lies a sixth of the way between the corner's two neighbours, which gives
        // both curves at a corner the same direction. For an open line with x at 0, 6 and 12, the
        // first curve has its controls at 1 and 4. A sharp corner has the control on itself.
        double out = from.sharp ? 0 : 1 / 6.0, in = to.sharp ? 0 : 1 / 6.0;
        cairo_curve_to(mCairo, from.x + (to.x - before.x) * out, from.y + (to.y - before.y) * out,
                       to.x - (after.x - from.x) * in, to.y - (after.y - from.y) * in, to.x, to.y);
    }
    if (closed) cairo_close_path(mCairo);
}

void Brush::piece(const Shape& shape, Color color, const std::function<void()>& details) {
    trace(shape, true);
    double left, bottom, right, top;
    cairo_path_extents(mCairo, &left, &bottom, &right, &top);

    cairo_save(mCairo);
    // Keeps the path for the fill below; the clip then holds the details and the shade inside the
    // piece.
    cairo_clip_preserve(mCairo);
    cairo_pattern_t* light = cairo_pattern_create_linear(left, bottom, right, top);
    Color low = color.darker(0.16), high = color.lighter(0.12);
    cairo_pattern_add_color_stop_rgba(light, 0, low.r, low.g, low.b, low.a);
    cairo_pattern_add_color_stop_rgba(light, 0.55, color.r, color.g, color.b, color.a);
    cairo_pattern_add_color_stop_rgba(light, 1, high.r, high.g, high.b, high.a);
    cairo_set_source(mCairo, light);
    cairo_fill(mCairo);
    cairo_pattern_destroy(light);
    if (details) details();

    // The side that the light doesn't reach: all that the shape leaves free when it is moved towards the
    // light.
    double depth = std::min({(right - left) * 0.16, (top - bottom) * 0.16, 6.0});
    // A piece 30 wide and 50 high has a depth of 4.8, so the copy moves 4.8 right and 3.36 up.
    Shape moved = shape;
    for (Point& point : moved)
        point.x += depth, point.y += depth * 0.7;
    trace(moved, true);
    cairo_rectangle(mCairo, left - 50, bottom - 50, right - left + 100, top - bottom + 100);
    // With this rule the moved shape is a hole in the rectangle, and the clip leaves a rim at the
    // lower left.
    cairo_set_fill_rule(mCairo, CAIRO_FILL_RULE_EVEN_ODD);
    setColor({0.16, 0.05, 0.25, 0.24});
    cairo_fill(mCairo);
    cairo_restore(mCairo);

    // Drawn after the restore, as the clip would cut off the outer half of the line.
    if (mContour > 0) line(shape, color.darker(0.72), mContour, true);
}

void Brush::patch(const Shape& shape, Color color) {
    trace(shape, true);
    setColor(color);
    cairo_fill(mCairo);
}

void Brush::oval(double x, double y, double radiusX, double radiusY, Color color) {
    cairo_save(mCairo);
    cairo_translate(mCairo, x, y);
    cairo_scale(mCairo, radiusX, radiusY);
    cairo_new_path(mCairo);
    cairo_arc(mCairo, 0, 0, 1, 0, 2 * M_PI);
    // The path survives the restore, the scale doesn't. Radii must not be 0, since cairo refuses a
    // scale that can't be undone.
    cairo_restore(mCairo);
    setColor(color);
    cairo_fill(mCairo);
}

void Brush::line(const Shape& shape, Color color, double width, bool closed) {
    trace(shape, closed);
    setColor(color);
    cairo_set_line_width(mCairo, width);
    cairo_set_line_join(mCairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(mCairo, CAIRO_LINE_CAP_ROUND);
    cairo_stroke(mCairo);
}

void Brush::glow(double x, double y, double radius, Color color) {
    cairo_pattern_t* light = cairo_pattern_create_radial(x, y, 0, x, y, radius);
    cairo_pattern_add_color_stop_rgba(light, 0, color.r, color.g, color.b, color.a);
    cairo_pattern_add_color_stop_rgba(light, 0.35, color.r, color.g, color.b, color.a * 0.55);
    cairo_pattern_add_color_stop_rgba(light, 1, color.r, color.g, color.b, 0);
    cairo_new_path(mCairo);
    cairo_arc(mCairo, x, y, radius, 0, 2 * M_PI);
    cairo_set_source(mCairo, light);
    cairo_fill(mCairo);
    cairo_pattern_destroy(light);
}

void Brush::placed(double x, double y, double degrees, double scale, const std::function<void()>& draw) {
    cairo_save(mCairo);
    // Points are scaled first, then turned, then moved: with x 10, y 0, 90 degrees and scale 2,
    // the point (1, 0) lands on (10, 2). Line widths scale too.
    cairo_translate(mCairo, x, y);
    cairo_rotate(mCairo, degrees * M_PI / 180);
    cairo_scale(mCairo, scale, scale);
    draw();
    cairo_restore(mCairo);
}

}  // namespace figures
