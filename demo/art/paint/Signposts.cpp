// The rows that lead to where an item can be had.

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Sign.h"

namespace paint {

namespace {

/// A dark board: a glyph and the caption in its upper line, and a note= below them.
void paintSignpost(Picture& on, const Order& order) {
    Rect r = inner(on.area(), 3);
    on.fill(box(r, 10), GOLD_DARK);
    on.fill(box(inner(r, 1.6f), 8.5f), downward(r, {{0, rgb(0x70321f)}, {1, rgb(0x40170f)}}));
    on.fill(outline(box(inner(r, 4.5f), 6), 1.2f), GOLD.faded(0.3f));
    std::string note = order.get("note");
    Picture sign = paint::sign(order, note.empty() ? 46 : 76);
    on.draw(sign, (note.empty() ? Vec2{52, 38} : Vec2{66, on.middle().y}) - sign.middle());
    write(on, order.caption, note.empty() ? Vec2{156, 38} : Vec2{232, 44},
          {.size = 32, .color = rgb(0xffe9b0), .edge = rgb(0x3c0a06), .maxWidth = 220});
    if (!note.empty())
        write(on, note, {232, 88},
              {.font = Font::Plain, .size = 20, .color = rgb(0xf2cc94), .edgeWidth = 0, .maxWidth = 230});
}

/// Lies over a signpost: an arrow at its right end; "pressed" darkens the board.
void paintPointer(Picture& on, const Order& order) {
    if (order.has("pressed")) on.fill(box(inner(on.area(), 3), 10), rgb(0, 0.3f));
    Vec2 tip{on.area().width - 16, on.middle().y};
    on.fill(polygon({tip, tip + Vec2{-20, 18}, tip + Vec2{-14, 0}, tip + Vec2{-20, -18}}),
            order.color("color", GOLD));
}

const Looks SIGNPOSTS = {{"signpost", paintSignpost}, {"signpost_arrow", paintPointer}};

}  // namespace

}  // namespace paint
