// The plates of relations, and the treasure map.

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Sign.h"

namespace paint {

namespace {

/// A glyph= and the caption on an enamel plate of this color=.
void paintRelation(Picture& on, const Order& order) {
    const Rect r = inner(on.area(), 3);
    const Color color = order.color("color", GOLD_DARK);
    on.fill(box(r, r.height / 2), goldPaint(r));
    on.fill(box(inner(r, 3), r.height / 2 - 3), downward(r, {{0, color}, {1, color.lit(0.45f)}}));
    const Picture sign = paint::sign(order, 32);
    on.draw(sign, Vec2{36, on.middle().y} - sign.middle());
    write(on, order.caption, on.middle() + Vec2{18, 0}, {.size = 32, .edge = color.lit(0.3f)});
}

/// A field of sand, or "covered" by mist.
void paintMapCell(Picture& on, const Order& order) {
    const Rect r = inner(on.area(), 1);
    if (!order.has("covered")) {
        on.fill(box(r, 7), GOLD_DARK);
        return on.fill(box(inner(r, 1.5f), 6), parchmentPaint(r));
    }
    on.fill(box(r, 7), [](Vec2 at) { return mix(rgb(0x2c4450), rgb(0x6c909c), clouds(at * 0.05f)); });
    on.fill(outline(box(inner(r, 1), 6), 1.5f), rgb(0xb0d0d8, 0.35f));
    write(on, "?", on.middle(), {.size = 30, .color = rgb(0xd0e8ec, 0.4f), .edgeWidth = 0});
}

/// A scrap of an old chart with a dotted trail, to lay a treasure on.
void paintMapChart(Picture& on, const Order&) {
    const Rect r = inner(on.area(), 3);
    on.fill(box(r, 12), GOLD_DARK);
    on.fill(box(inner(r, 2), 10), [](Vec2 at) {
        return mix(rgb(0x5c9c9c), rgb(0xd8b878), smooth(0.42f, 0.46f, clouds(at * 0.025f)));
    });
    for (float x = 14; x < r.width - 6; x += 11)
        on.fill(circle({x, on.middle().y + 44 * std::sin(x * 0.05f)}, 2.2f), rgb(0xa82a1c));
    on.fill(circle(on.middle(), 42), rgb(0xfff4d0, 0.8f), 22);
}

const Looks AFFECTION = {
    {"relation", paintRelation}, {"map_cell", paintMapCell}, {"map_chart", paintMapChart}};

}  // namespace

}  // namespace paint
