// The night sky of the star sign and the star camp, and what shines in it.
#include <sstream>

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Sign.h"

namespace paint {
namespace {

// 0 degrees is straight up and 90 to the right, since y grows downwards.
Vec2 around(Vec2 middle, float radius, float degrees) {
    return middle + Vec2{std::sin(engine::radians(degrees)), -std::cos(engine::radians(degrees))} * radius;
}

/// A dark sky with a milky way in color=.
void paintStarfield(Picture& on, const Order& order) {
    const Color mist = order.color("color", rgb(0x4a5cb8));
    const Rect all = on.area();
    on.cover([&](Vec2 p) {
        // Measured straight up or down from a line that rises to the right, in picture heights. On
        // a picture 400 high it starts at y 340 and is at 300 after 100 pixels.
        const float fromWay = std::abs(p.y - all.height * 0.85f + p.x * 0.4f) / all.height;
        const Color night = mix(rgb(0x080a24), mist.lit(0.3f), p.y / all.height);
        return mix(night, mist, smooth(0.5f, 0, fromWay) * smooth(0.25f, 0.9f, clouds(p / 170)) * 0.6f);
    });
    // The numbers depend on the order's seed alone, so the same order gets the same stars.
    uint32_t state = order.seed();
    const auto next = [&state] {
        // Unsigned arithmetic wraps around, which this generator relies on.
        state = state * 1664525 + 1013904223;
        // Drops the low bits, which repeat soonest in such a generator. The 24 left fit a float
        // exactly, so the result stays below 1.
        return static_cast<float>(state >> 8) / (1 << 24);
    };
    for (int i = 0; i < 520; ++i) {
        const Vec2 at{next() * all.width, next() * all.height};
        const float light = next();
        // The cube makes big stars rare: a light of 0.5 gives a radius of 0.68, and only close to
        // 1 does it near 1.9.
        on.fill(circle(at, 0.5f + light * light * light * 1.4f), rgb(0xf0f0ff, 0.25f + light * 0.55f), 1.5f);
    }
}

/// The lines through points=x,y,x,y,… which count from the lower left, as in a layout.
void paintConstellation(Picture& on, const Order& order) {
    std::istringstream numbers(order.get("points"));
    std::vector<Vec2> points;
    char comma;
    // The comma after a pair is read as the loop's step; at the end of the text that fails, and so
    // does the next condition. A last x without its y is dropped.
    for (float x, y; numbers >> x >> comma >> y; numbers >> comma)
        points.push_back({x, on.area().height - y});
    // A single point makes no line, and an order without points paints nothing.
    if (points.size() < 2) return;
    // The broad faint line goes first, as a glow around the thin one.
    line(on, points, 8, 8, rgb(0x8ab4ff, 0.16f));
    line(on, points, 2, 2, rgb(0xd8e4ff, 0.75f));
}

/// A star of the chart in color=; a "dim" one has no rays, a "ringed" one is the next to be lit.
void paintTwinkle(Picture& on, const Order& order) {
    const Color color = order.color("color", GOLD);
    const Vec2 middle = on.middle();
    // Half the width serves as the radius, so the picture is taken to be square.
    const float radius = middle.x;
    // Returns before the glow, so "ringed" has no effect on a dim star.
    if (order.has("dim")) {
        on.fill(circle(middle, radius * 0.3f), rgb(0x141838));
        on.fill(outline(circle(middle, radius * 0.3f), 2), color);
        return on.fill(polygon(star(middle, radius * 0.22f, radius * 0.07f, 4)), color);
    }
    // Fades to nothing at the radius, so that the glow doesn't end in a visible square.
    on.cover(outward(middle, radius, {{0, color}, {0.35f, color.faded(0.45f)}, {1, color.faded(0)}}));
    if (order.has("ringed")) on.fill(outline(circle(middle, radius * 0.62f), 2.5f), rgb(0xffffff, 0.9f));
    on.fill(polygon(star(middle, radius * 0.9f, radius * 0.14f, 4)), mix(color, rgb(0xffffff), 0.7f));
    on.fill(circle(middle, radius * 0.16f), rgb(0xffffff), 4);
}

/// A camp's disc in color= around its glyph=; a "chosen" one glows.
void paintAstrolabe(Picture& on, const Order& order) {
    const Color color = order.color("color", rgb(0x2c3c7c));
    const Vec2 middle = on.middle();
    // The margin of 12 leaves room for the blurred glow or shadow, which starts 4 outside the
    // disc.
    const float radius = middle.x - 12;
    const bool chosen = order.has("chosen");
    on.fill(circle(middle, radius + 4), chosen ? rgb(0xffe08a) : rgb(0, 0.6f), 14);
    on.fill(circle(middle, radius),
            outward(middle, radius, {{0, color.lit(chosen ? 1.3f : 0.9f)}, {1, color.lit(0.3f)}}));
    // Wider than the gold that follows, so a dark line stays on both sides of it.
    on.fill(outline(circle(middle, radius - 2), 7), INK);
    on.fill(outline(circle(middle, radius - 2), 4.5f), goldPaint(on.area()));
    for (float part : {0.9f, 0.64f, 0.33f})
        on.fill(outline(circle(middle, radius * part), 1.2f), GOLD.faded(0.7f));
    // 48 ticks. A float holds 7.5 and its multiples here exactly, so the sum meets 360 and no
    // extra tick falls on the first.
    for (float degrees = 0; degrees < 360; degrees += 7.5f)
        on.fill(stroke(around(middle, radius * 0.9f, degrees), around(middle, radius * 0.95f, degrees), 1.2f,
                       1.2f),
                GOLD.faded(0.7f));
    // Cut to whole pixels first and halved afterwards, so the sign stays centred: a radius of 88
    // gives 44 and an offset of 22.
    const int size = static_cast<int>(radius * 0.5f);
    on.draw(sign(order, size), middle - Vec2{1, 1} * (static_cast<float>(size) / 2));
}

/// A cut stone in color= with so many sides=.
void paintStone(Picture& on, const Order& order) {
    const Color color = order.color("color", GOLD), white = rgb(0xffffff);
    const Vec2 middle = on.middle();
    const int sides = static_cast<int>(order.number("sides", 6));
    // Six sides give steps of 60 degrees, with the first corner at the top.
    const float radius = middle.x * 0.84f, step = 360 / static_cast<float>(sides);
    std::vector<Vec2> rim, table;
    for (int i = 0; i < sides; ++i) {
        rim.push_back(around(middle, radius, step * static_cast<float>(i)));
        table.push_back(around(middle, radius * 0.55f, step * static_cast<float>(i)));
    }
    // Ink 6 wider, then gold 4 wider: what the facets leave uncovered is a golden rim with 2
    // pixels of dark around it.
    on.fill(grown(polygon(rim), 6), INK);
    on.fill(grown(polygon(rim), 4), goldPaint(on.area()));
    for (int i = 0; i < sides; ++i) {
        // Joins the last facet to the first corner.
        const int next = (i + 1) % sides;
        // The light comes from the upper left.
        const float light = std::cos(engine::radians(step * (static_cast<float>(i) + 0.5f) + 45));
        // Half a pixel wider, so that no gold shows through between neighbours.
        on.fill(grown(polygon({rim[i], rim[next], table[next], table[i]}), 0.5f),
                light > 0 ? mix(color, white, light * 0.5f) : color.lit(1 + light * 0.55f));
    }
    on.fill(polygon(table),
            downward(inner(on.area(), radius / 2), {{0, mix(color, white, 0.45f)}, {1, color}}));
    on.fill(outline(polygon(table), 1.2f), white.faded(0.6f));
    // The last corner of the table; with six sides it lies at 300 degrees, on the lit side.
    on.fill(polygon(star(table.back(), radius * 0.3f, radius * 0.05f, 4)), white);
}

const Looks STARS = {{"starfield", paintStarfield},
                     {"constellation", paintConstellation},
                     {"twinkle", paintTwinkle},
                     {"astrolabe", paintAstrolabe},
                     {"starstone", paintStone}};

}  // namespace
}  // namespace paint
