// Riches: heaps of ingots, and the market's chest.

#include "Looks.h"
#include "Shapes.h"

namespace paint {
namespace {

// The ingot's look paints a whole picture, so it gets a small one of its own, which is then laid
// down centred on `middle`.
void drawIngot(Picture& on, Vec2 middle, float size, const char* metal = "gold") {
    Picture ingot(static_cast<int>(size), static_cast<int>(size));
    Looks::all().at("ingot").paint(ingot, Order{.words = {metal}});
    on.draw(ingot, middle - ingot.middle());
}

/// A pyramid of ingots, rows=1, 2, 3 … high.
void paintHoard(Picture& on, const Order& order) {
    const int rows = static_cast<int>(order.number("rows", 3));
    // Three rows give a width of 2.95 ingots; the lowest row needs 1 + 2 * 0.84 = 2.68 of them.
    const float size = on.area().width / (0.8f * rows + 0.55f);
    // From the top down, so that nearer rows overlap those behind. Row 2 holds three ingots at
    // -0.84, 0 and 0.84 sizes from the middle.
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i <= row; ++i)
            drawIngot(on,
                      on.middle() + Vec2{(i - row / 2.0f) * 0.84f, (row - (rows - 1) / 2.0f) * 0.5f} * size,
                      size);
}

/// A lacquered chest with golden bands, open and full; of=bronze is a wooden one.
void paintChest(Picture& on, const Order& order) {
    // The chest is laid out on a width of 26 units; the shadow, its lowest part, ends at 21.3, so
    // the picture needs about that height.
    const float u = on.area().width / 26;
    const Color edge = rgb(0x3c0a06);
    const bool bronze = order.get("of") == "bronze";
    // The edge is the same box grown by 0.22 units and painted first.
    auto part = [&](float x, float y, float width, float height, float radius, Color light, Color dark) {
        const Rect area{x * u, y * u, width * u, height * u};
        on.fill(grown(box(area, radius * u), 0.22f * u), edge);
        on.fill(box(area, radius * u), downward(area, {{0, light}, {1, dark}}));
    };
    // The pack takes the five numbers of a place and hands them on to `part`, followed by the two
    // colours.
    auto lacquer = [&](auto... place) {
        part(place..., bronze ? rgb(0xa8703c) : rgb(0xd8402a), bronze ? rgb(0x4c2810) : rgb(0x7c140c));
    };
    auto gold = [&](auto... place) {
        part(place..., bronze ? rgb(0x9cdcc0) : rgb(0xfff0a0), bronze ? rgb(0x2c7060) : rgb(0xc8801c));
    };

    // From back to front: shadow, lid, its inside, ingots, front, bands, lock. Another order would
    // put the riches before the chest.
    on.fill(ellipse({13 * u, 20.2f * u}, 11.5f * u, 1.1f * u), rgb(0, 0.45f), u);
    gold(3.6f, 1.2f, 18.8f, 11.0f, 3.0f);
    part(4.6f, 2.2f, 16.8f, 10, 2.2f, rgb(0x6c120a), rgb(0xf09a30));
    // The lowest ingots reach down to 12.4, and the front, which starts at 11.4, cuts them off, so
    // they seem to lie inside.
    for (Vec2 place : {Vec2{13, 6.4f}, {10, 8}, {16, 8}, {6.8f, 9.6f}, {13, 9.6f}, {19.2f, 9.6f}})
        drawIngot(on, place * u, 5.6f * u, bronze ? "silver" : "gold");
    lacquer(3.0f, 11.4f, 20.0f, 8.4f, 0.8f);
    for (float x : {5.2f, 19.0f})
        gold(x, 11.4f, 1.8f, 8.4f, 0.2f);
    gold(2.4f, 11.0f, 21.2f, 1.5f, 0.6f);
    gold(2.4f, 18.9f, 21.2f, 1.3f, 0.6f);
    gold(10.8f, 12.4f, 4.4f, 4.4f, 2.2f);
    on.fill(circle({13 * u, 14.2f * u}, 0.65f * u), edge);
    on.fill(stroke({13 * u, 14.2f * u}, {13 * u, 15.7f * u}, 0.4f * u, 0.6f * u), edge);
}

const Looks TREASURE = {{"hoard", paintHoard}, {"chest", paintChest}};

}  // namespace
}  // namespace paint
