// The floor of the line-up screen, and the mark of a chosen talent.
#include "Looks.h"
#include "Shapes.h"

namespace paint {
namespace {

/// A slanted slab that a hero stands on, in color= with a rim in edge=. Its corners stay clear: fingers and
/// feet hit a cell where it is opaque.
void paintSlab(Picture& on, const Order& order) {
    const Rect all = on.area();
    const float slant = order.number("slant", 34), rounding = 8, in = rounding + 1;
    const auto slab = grown(polygon({{slant + in, in},
                                     {all.width - in, in},
                                     {all.width - slant - in, all.height - in},
                                     {in, all.height - in}}),
                            rounding);
    const Color color = order.color("color", rgb(0x3a140e)), edge = order.color("edge", rgb(0xb07c34));
    on.fill(slab, downward(all, {{0, color.lit(0.7f).faded(0.85f)}, {1, color.faded(0.92f)}}));
    on.fill(outline(grown(slab, -1.5f), 3), edge);
    on.fill(outline(grown(slab, -9), 1), edge.faded(0.4f));
}

/// Lies over an icon: a bright rim, and a tick in its lower right corner.
void paintTicked(Picture& on, const Order&) {
    const Rect all = on.area();
    const Vec2 at{all.width - 18, all.height - 18};
    on.fill(outline(box(grown(all, -3), 10), 5), rgb(0xffd75a));
    on.fill(circle(at, 17), rgb(0xfff0b0));
    on.fill(circle(at, 15), rgb(0x3c9428));
    line(on, {at + Vec2{-8, 0}, at + Vec2{-2, 7}, at + Vec2{8, -7}}, 5, 4, rgb(0xffffff));
}

const Looks FORMATION = {{"slab", paintSlab}, {"ticked", paintTicked}};

}  // namespace
}  // namespace paint
