/// Paints smooth, shaded shapes. x runs to the right and y up; light falls from the upper right.
#pragma once

#include <functional>
#include <string>
#include <vector>

struct _cairo;

namespace figures {

struct Color {
    double r = 0, g = 0, b = 0, a = 1;

    static Color parse(const std::string& hex);  ///< "#rrggbb"
    Color mixed(Color other, double share) const;
    Color darker(double share) const { return mixed({0.10, 0.04, 0.16, a}, share); }
    Color lighter(double share) const { return mixed({1, 0.99, 0.94, a}, share); }
    Color faded(double alpha) const { return {r, g, b, a * alpha}; }
};

/// A corner of a shape; the contour runs smoothly through it unless it is sharp.
struct Point {
    double x, y;
    bool sharp = false;
};
using Shape = std::vector<Point>;
Shape disc(double x, double y, double radiusX, double radiusY);

class Brush {
public:
    explicit Brush(_cairo* cairo) : mCairo(cairo) {}

    /// A solid piece: shaded, with its details kept inside of it, and a dark contour around it all.
    void piece(const Shape& shape, Color color, const std::function<void()>& details = {});
    /// A flat spot of colour.
    void patch(const Shape& shape, Color color);
    void oval(double x, double y, double radiusX, double radiusY, Color color);
    void line(const Shape& shape, Color color, double width, bool closed = false);
    /// Light that fades out towards its rim.
    void glow(double x, double y, double radius, Color color);

    /// Everything that `draw` paints, moved, turned (degrees, counter-clockwise) and scaled.
    void placed(double x, double y, double degrees, double scale, const std::function<void()>& draw);

    void setContour(double width) { mContour = width; }

private:
    void trace(const Shape& shape, bool closed);
    void setColor(Color color);

    _cairo* mCairo;
    double mContour = 2.2;
};

using Drawing = std::function<void(Brush&)>;

}  // namespace figures
