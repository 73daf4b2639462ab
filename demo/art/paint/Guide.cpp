// What the tutorial points with.
#include "Looks.h"
#include "Materials.h"

namespace paint {
namespace {

/// Darkness with a round hole that has a soft edge.
void paintPeephole(Picture& on, const Order&) {
    const float radius = on.middle().x;
    on.cover([&](Vec2 p) { return rgb(0, smooth(0.8f, 0.98f, (p - on.middle()).length() / radius)); });
}

/// A shining ring of gold.
void paintHalo(Picture& on, const Order&) {
    const auto ring = circle(on.middle(), on.middle().x * 0.84f);
    on.fill(outline(ring, 12), rgb(0xffc040, 0.7f), 12);
    on.fill(outline(ring, 4), GOLD_LIGHT);
}

const Looks GUIDE = {{"peephole", paintPeephole}, {"halo", paintHalo}};

}  // namespace
}  // namespace paint
