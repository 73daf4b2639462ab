// What windows are fitted out with: plates, sheets, rows, headings, tabs, medals, stamps and emblems.

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Sign.h"

namespace paint {
namespace {

void diamond(Picture& on, Vec2 at, float radius) {
    auto shape = polygon(star(at, radius, radius * 0.6f, 4));
    on.fill(grown(shape, 1), INK.faded(0.7f));
    on.fill(shape, goldPaint(shape.bounds));
}

/// The plate of a window's title; blank, or with its caption.
void paintPlate(Picture& on, const Order& order) {
    Rect r = inner(on.area(), 5);
    plate(on, r);
    for (float x : {r.x + 22, r.right() - 22})
        diamond(on, {x, on.middle().y}, 7);
    if (!order.caption.empty())
        write(on, order.caption, on.middle(), {.size = r.height * 0.6f, .maxWidth = r.width - 70});
}

/// Parchment that lies in a window.
void paintSheet(Picture& on, const Order&) {
    Rect r = inner(on.area(), 2);
    on.fill(box(r, 10), INK);
    on.fill(box(inner(r, 1), 9), goldPaint(r));
    on.fill(box(inner(r, 3), 7), parchmentPaint(grown(r, 10)));
    on.fill(outline(box(inner(r, 8), 4), 1.2f), rgb(0x9a5c2c, 0.4f));
}

/// A row of a list or a card of a grid: light, or "dark"; "chosen" glows.
void paintRow(Picture& on, const Order& order) {
    bool chosen = order.has("chosen"), dark = order.has("dark");
    Rect r = inner(on.area(), 4);
    if (chosen)
        on.fill(box(grown(r, 1), 12), rgb(0xffc040), 6);
    else
        on.fill(box({r.x, r.y + 2, r.width, r.height}, 10), rgb(0x1c0806, 0.45f), 4);
    on.fill(box(r, 10), chosen ? rgb(0xd8601a) : GOLD_DARK);
    Color top = chosen ? rgb(0xfff6cc) : rgb(0xfdf3da), bottom = chosen ? rgb(0xffcf70) : rgb(0xead0a0);
    if (dark) {
        top = chosen ? rgb(0xb8402a) : rgb(0x70321f);
        bottom = chosen ? rgb(0x741610) : rgb(0x40170f);
    }
    on.fill(box(inner(r, chosen ? 2.5f : 1.6f), 8.5f), downward(r, {{0, top}, {1, bottom}}));
    on.fill(outline(box(inner(r, 4.5f), 6), 1.2f), dark ? GOLD.faded(0.3f) : rgb(0xffffff, 0.65f));
}

/// A red ribbon with swallow tails, above a section.
void paintRibbon(Picture& on, const Order& order) {
    Rect r = inner(on.area(), 3);
    float notch = r.height * 0.35f, y = on.middle().y;
    auto shape = polygon({{r.x, r.y},
                          {r.right(), r.y},
                          {r.right() - notch, y},
                          {r.right(), r.top()},
                          {r.x, r.top()},
                          {r.x + notch, y}});
    on.fill(grown(shape, 1.5f), INK.faded(0.7f));
    on.fill(shape, goldPaint(r));
    on.fill(grown(shape, -2), downward(r, {{0, rgb(0xcc4428)}, {1, rgb(0x7c130d)}}));
    for (float x : {r.x + notch + 14, r.right() - notch - 14})
        diamond(on, {x, y}, r.height * 0.16f);
    if (!order.caption.empty())
        write(on, order.caption, on.middle(),
              {.size = r.height * 0.62f, .maxWidth = r.width - 4 * notch - 30});
}

/// A tab that grows out of a sheet: above it, or with "side" to its left. "chosen" is bright.
void paintFlap(Picture& on, const Order& order) {
    bool chosen = order.has("chosen");
    Rect r = inner(on.area(), 2), body = r;
    (order.has("side") ? body.width : body.height) += 30;  // the joined edge lies outside the picture
    on.fill(box(body, 16), INK);
    on.fill(box(inner(body, 1.2f), 15), [&](Vec2 p) { return chosen ? goldPaint(r)(p) : rgb(0xa8702c); });
    on.fill(box(inner(body, 3.4f), 13),
            chosen ? downward(r, {{0, rgb(0xf0703c)}, {0.45f, rgb(0xc9351f)}, {1, rgb(0x8c1810)}})
                   : downward(r, {{0, rgb(0x6e3422)}, {1, rgb(0x38130d)}}));
    on.fill(outline(box(inner(body, 6.5f), 10), 1), GOLD_LIGHT.faded(chosen ? 0.55f : 0.14f));
    if (!order.caption.empty())
        write(on, order.caption, on.middle(),
              {.font = Font::Plain,
               .size = order.number("font", 26),
               .color = chosen ? rgb(0xfffbe8) : rgb(0xe2b87c),
               .edgeWidth = 0,
               .maxWidth = r.width - 24});
}

/// The medal of place=1, 2 or 3; any other place gives a blank one of wood.
void paintMedal(Picture& on, const Order& order) {
    constexpr Color METALS[][2] = {{rgb(0xa8683c), rgb(0x4a2410)},
                                   {rgb(0xfff3a8), rgb(0xd8881c)},
                                   {rgb(0xffffff), rgb(0x8494ac)},
                                   {rgb(0xffcc9c), rgb(0xa8541c)}};
    int place = static_cast<int>(order.number("place", 0));
    if (place < 1 || place > 3) place = 0;
    const auto& [light, dark] = METALS[place];
    float radius = on.area().width * 0.38f;
    Vec2 middle{on.middle().x, place ? radius + 4 : on.middle().y};
    if (place)
        for (float side : {-1.0f, 1.0f}) {
            auto at = [&](float x, float y) { return middle + Vec2{side * x, y} * radius; };
            auto tail =
                polygon({at(0, 0.4f), at(0.6f, 0.2f), at(1.05f, 1.3f), at(0.6f, 1.2f), at(0.35f, 1.5f)});
            on.fill(grown(tail, 1.2f), INK);
            on.fill(tail, downward(tail.bounds, {{0, rgb(0x8c1810)}, {1, rgb(0xe8482c)}}));
        }
    auto rim = polygon(star(middle, radius, radius * 0.88f, 14));
    on.fill(grown(rim, 1.5f), INK);
    on.fill(rim, downward(rim.bounds, {{0, light}, {1, dark}}));
    on.fill(circle(middle, radius * 0.74f), dark.lit(0.7f));
    on.fill(circle(middle, radius * 0.68f), downward(rim.bounds, {{0, dark}, {1, light}}));
    if (place)
        write(on, std::to_string(place), middle,
              {.font = Font::Plain, .size = radius * 1.1f, .color = rgb(0xffffff), .edge = dark.lit(0.45f)});
}

/// A seal pressed on askew: "claimed", "sold out".
void paintStamp(Picture& on, const Order& order) {
    Color ink = order.color("color", rgb(0xc82418));
    Picture flat(on.width(), on.height());
    Vec2 middle = on.middle();
    Rect r{middle.x * 0.12f, middle.y * 0.42f, middle.x * 1.76f, middle.y * 1.16f};
    flat.fill(box(r, 8), rgb(0xfff4dc, 0.85f));
    flat.fill(outline(box(inner(r, 2), 7), 3.5f), ink);
    flat.fill(outline(box(inner(r, 6.5f), 3), 1.2f), ink);
    write(flat, order.caption, middle,
          {.size = r.height * 0.62f, .color = ink, .edgeWidth = 0, .maxWidth = r.width - 20});
    // Turned by shifting each column, which keeps the letters sharp.
    for (int x = 0; x < on.width(); ++x) {
        float shift = (static_cast<float>(x) - middle.x) * 0.36f * middle.y / middle.x;
        for (int y = 0; y < on.height(); ++y) {
            float from = static_cast<float>(y) + shift;
            int row = static_cast<int>(std::floor(from));
            if (row >= 0 && row + 1 < on.height())
                on.set(x, y, mix(flat.at(x, row), flat.at(x, row + 1), fraction(from)));
        }
    }
}

/// A glyph on a round shield with its name below: the way into something. color= is the shield's; "pressed"
/// is darker, "grey" without colour.
void paintEmblem(Picture& on, const Order& order) {
    Rect all = on.area();
    float radius = std::min(all.width, all.height) * 0.43f;
    Vec2 middle{all.width / 2, order.caption.empty() ? all.height / 2 : radius + 3};
    Color color = order.color("color", rgb(0xa82a1c));
    on.fill(circle(middle + Vec2{0, 3}, radius), rgb(0, 0.5f), 5);
    on.fill(circle(middle, radius), INK);
    on.fill(circle(middle, radius - 1.2f), goldPaint(circle(middle, radius).bounds));
    on.fill(circle(middle, radius * 0.86f), INK);
    on.fill(circle(middle, radius * 0.86f - 1),
            outward(middle - Vec2{0, radius * 0.2f}, radius,
                    {{0, mix(color, rgb(0xfff0c0), 0.5f)}, {0.6f, color}, {1, color.lit(0.45f)}}));
    Picture sign = paint::sign(order, static_cast<int>(radius * 1.3f));
    Vec2 at = middle - sign.middle() - Vec2{0, radius * 0.05f};
    on.stamp(sign.blurred(2), at + Vec2{0, 2}, rgb(0, 0.6f));
    on.draw(sign, at);
    if (!order.caption.empty()) {
        float size = order.number("font", all.height * 0.26f);
        write(on, order.caption, {middle.x, all.height - size * 0.5f - 5},
              {.size = size, .edge = rgb(0x3c0a06), .edgeWidth = 2.6f, .maxWidth = all.width - 6});
    }
    bool grey = order.has("grey");
    float light = order.has("pressed") ? 0.78f : 1;
    for (int y = 0; y < on.height(); ++y)
        for (int x = 0; x < on.width(); ++x) {
            Color c = on.at(x, y);
            if (grey) c.r = c.g = c.b = c.r * 0.3f + c.g * 0.59f + c.b * 0.11f;
            on.set(x, y, c.lit(light));
        }
}

/// A sign, size= pixels large, at x= and y= (parts of the sides) of a picture that is empty else.
void paintMark(Picture& on, const Order& order) {
    const Picture mark = sign(order, static_cast<int>(order.number("size", on.area().width)));
    on.draw(mark,
            Vec2{on.area().width * order.number("x", 0.5f), on.area().height * order.number("y", 0.5f)} -
                mark.middle());
}

/// The experience around a portrait, or its "track": from 13 to 66 percent of a turn against the clock, about
/// a middle at six tenths of the height.
void paintArc(Picture& on, const Order& order) {
    Vec2 middle{on.middle().x, on.area().height * 0.4f};
    float radius = middle.x - 8;
    std::vector<Vec2> way;
    for (float percent = 14; percent <= 65; ++percent) {
        float angle = engine::radians(percent * 3.6f);
        way.push_back(middle - Vec2{std::sin(angle), std::cos(angle)} * radius);
    }
    if (order.has("track")) {
        line(on, way, 15, 15, INK);
        line(on, way, 13, 13, GOLD);
        line(on, way, 10, 10, rgb(0x1c0806));
    } else {
        line(on, way, 8, 8, order.color("color", GOLD));
        line(on, way, 3, 3, rgb(0xffffff, 0.45f));
    }
}

/// The lacquered beam along the top of a screen.
void paintBeam(Picture& on, const Order&) {
    Rect r = on.area();
    float edge = r.height - 9;
    on.fill(box({-9, edge, r.width + 18, 5}), rgb(0, 0.55f), 7);
    on.fill(box({-9, -9, r.width + 18, edge + 9}), [&](Vec2 p) {
        return mix(rgb(0x7c2418), rgb(0x2e0b08),
                   p.y / edge + (clouds({p.x / 90, p.y / 5}, 2) - 0.5f) * 0.25f);
    });
    Rect rim{-9, edge - 3, r.width + 18, 4};
    on.fill(box(grown(rim, 1)), INK);
    on.fill(box(rim), goldPaint(rim));
}

}  // namespace

const Looks FITTINGS = {
    {"plate", paintPlate}, {"sheet", paintSheet}, {"row", paintRow},     {"ribbon", paintRibbon},
    {"flap", paintFlap},   {"medal", paintMedal}, {"stamp", paintStamp}, {"emblem", paintEmblem},
    {"beam", paintBeam},   {"arc", paintArc},     {"mark", paintMark},
};

}  // namespace paint
