// The maze: a road through one gate after another, its banners and the backs of its cards.

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Scenery.h"

namespace paint {
namespace {

// The mist doubles as the colour of distance: gates, paving and glow all blend towards it.
constexpr Color kMist = rgb(0x8c78d8), kGlow = rgb(0xd8f4ff);

/// `size` 1 stands at the lower edge of the picture, 0 at the end of the road.
void gate(Picture& on, Vec2 end, float size) {
    // Offsets from the end of the road are scaled, so the gates share one vanishing point: a post
    // at 430 stands 51.6 from the middle for size 0.12 and 344 for size 0.8.
    auto at = [&](float x, float y) { return end + Vec2{x, y} * size; };
    // The edges run backwards, from 0.75 down to 0, so a gate of 0.8 keeps its own colours and
    // smaller ones drift towards the mist.
    auto misty = [&](uint32_t color) { return mix(rgb(color), kMist, smooth(0.75f, 0, size) * 0.8f); };
    for (float side : {-1.0f, 1.0f}) {
        const Vec2 top = at(side * 430, -330), foot = at(side * 430, 330);
        on.fill(stroke(top, foot, 50 * size, 58 * size), [&](Vec2 p) {
            // Multiplying by `side` mirrors the shading: 25 * size outward from the axis gives 1,
            // the dark red, and as far inward gives 0.
            return mix(misty(0xc03c2c), misty(0x48101c), (p.x - top.x) * side / (50 * size) + 0.5f);
        });
        const Vec2 base = at(side * 430 - 46, 300);
        on.fill(box({base.x, base.y, 92 * size, 62 * size}, 8 * size), misty(0x4c4868));
    }
    on.fill(stroke(at(-480, -262), at(480, -262), 30 * size, 30 * size), misty(0x8c241c));
    on.fill(stroke(at(-480, -246), at(480, -246), 5 * size, 5 * size), misty(0xe0ab4a));
    on.fill(polygon({at(-590, -372), at(-470, -350), at(-400, -404), at(400, -404), at(470, -350),
                     at(590, -372), at(520, -312), at(-520, -312)}),
            misty(0x1c3c5c));
    on.fill(stroke(at(-520, -312), at(520, -312), 8 * size, 8 * size), misty(0xe0ab4a));
    for (float side : {-1.0f, 1.0f})
        lantern(on, at(side * 340, -190), 38 * size, 1);
}

/// The road ends in the middle, so that enlarging the picture walks along it.
void paintWay(Picture& on, const Order& order) {
    const Light& light = lightOf(order);
    const Vec2 end = on.middle();
    uint32_t seed = order.seed();
    sky(on, light, end.y, {end.x, end.y - 40}, 30);
    mountains(on, light, end.y, 3, seed);
    on.fill(box({-2, end.y, on.area().width + 4, end.y + 2}), [&](Vec2 p) {
        // The 4 keeps `near` above 0 at the horizon, because the next line divides by it.
        const float near = (p.y - end.y + 4) / end.y;
        // Dividing by `near` makes the perspective: a ground unit is 130 wide where `near` is 1
        // and 65 where it is 0.5. The road's middle lies at x = 60.
        const Vec2 ground{(p.x - end.x) / near / 130 + 60, 3 / near};
        // Rows are half a unit deep, and each is shifted by half a stone against the one before.
        const float row = std::floor(ground.y * 2), along = ground.x + row / 2;
        // Distance to the stone's nearest edge: fractions 0.9 and 0.5 give 0.5 - max(0.4, 0) =
        // 0.1. It is 0 on a joint.
        const float joint =
            0.5f - std::max(std::abs(fraction(along) - 0.5f), std::abs(fraction(ground.y * 2) - 0.5f));
        const Color stone = rgb(0x6c6c9c).lit((0.75f + 0.3f * noise({std::floor(along) * 7, row * 7})) *
                                              (0.6f + 0.4f * smooth(0.005f, 0.05f, joint)));
        const Color moss = rgb(0x1c3448).lit(0.6f + 0.8f * clouds(ground * 1.5f, 3));
        return mix(mix(stone, moss, smooth(2.7f, 2.8f, std::abs(ground.x - 60))), kMist,
                   smooth(0.45f, 0, near));
    });
    on.cover(outward(end, 330, {{0, kGlow.faded(0.95f)}, {0.25f, kGlow.faded(0.4f)}, {1, kMist.faded(0)}}));
    // Smallest first, so that nearer gates cover those behind them.
    for (float size : {0.12f, 0.18f, 0.28f, 0.46f, 0.8f})
        gate(on, end, size);
    on.cover([&](Vec2 p) {
        const float drift = smooth(0.42f, 0.8f, clouds({p.x / 260, p.y / 60}, 4));
        return kMist.lit(1.15f).faded(drift * smooth(230, 20, std::abs(p.y - end.y - 130)) * 0.5f);
    });
    for (int i = 0; i < 60; ++i)
        on.fill(circle({random(seed) * on.area().width, 120 + random(seed) * 480}, 1 + random(seed) * 2),
                kGlow.faded(0.8f), 5);
    on.cover(outward(end, 780, {{0.5f, rgb(0x0c0820, 0)}, {1, rgb(0x0c0820, 0.7f)}}));
}

Words goldenWords(float size) {
    Words words;
    words.font = Font::Script;
    words.size = size;
    return words;
}

/// A sash of its `color` that fades out at both ends, with a caption.
void paintBanner(Picture& on, const Order& order) {
    const Rect r = on.area();
    // The inner function copies `color`, a parameter that is gone once `fading` returns. Dividing
    // by the width alone relies on the area starting at x = 0.
    auto fading = [&](Color color) {
        return [=](Vec2 p) { return color.faded(smooth(0.5f, 0.22f, std::abs(p.x / r.width - 0.5f))); };
    };
    on.fill(box({0, 16, r.width, r.height - 32}), fading(order.color("color", rgb(0xa01414)).lit(0.7f)));
    for (float y : {14.0f, r.height - 18})
        on.fill(box({0, y, r.width, 4}), fading(GOLD));
    write(on, order.caption, on.middle(), goldenWords(96));
}

void paintCard(Picture& on, const Order& order) {
    const Rect r = grown(on.area(), -3);
    on.fill(box(r, 14), outward(on.middle(), 180, {{0, rgb(0x7850c8)}, {1, rgb(0x24144c)}}));
    goldRim(on, r, 14, 6);
    frets(on, grown(r, -16), 22, GOLD);
    on.fill(outline(circle(on.middle(), 62), 4), GOLD);
    write(on, order.caption, on.middle(), goldenWords(84));
}

const Looks MAZE = {{"mazeway", paintWay}, {"mazebanner", paintBanner}, {"mazecard", paintCard}};

}  // namespace
}  // namespace paint
