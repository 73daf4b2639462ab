/*
 * Paints the parts of buildings, and the plants, lights and fire around them, from simple shapes.
 * Positions count from a foot or an upper point with y growing downwards, and details scale with
 * the sizes given. Later fills cover earlier ones, so the order of calls within a painter is the
 * order of its layers, from back to front. The plants take their seed by value and leave the
 * caller's as it was. The evening light recolours what already stands in the picture, so it has to
 * come after the painting.
 */
#include "Building.h"

#include "Lettering.h"
#include "Scenery.h"
#include "Shapes.h"

namespace paint {
namespace {

constexpr Color GOLD = rgb(0xe8b84e);

/// How far the roof reaches at a part of its height, from 0 at the ridge to 1 at the eaves.
float reach(const Roof& roof, float down) {
    // The power keeps the roof steep at the ridge and flattens it towards the eaves: halfway down,
    // 0.5 to the power of 1.9 is 0.27, so only 27% of the widening has happened. A negative part
    // would give no number, so callers stay within 0 to 1.
    return roof.ridge + (roof.half - roof.ridge) * std::pow(down, 1.9f);
}

}  // namespace

void roof(Picture& on, Vec2 foot, const Roof& roof) {
    const float lift = roof.high * 0.2f;
    std::vector<Vec2> left, right, eaves;
    for (int i = 0; i <= 14; ++i) {
        float down = static_cast<float>(i) / 14, x = reach(roof, down);
        // Only the lowest 28% of the side bends up. At the corner it has risen by 0.18 of the
        // height, close to the 0.16 at which the eaves end, so the two curves nearly meet.
        float y = foot.y - roof.high * (1 - down) - lift * smooth(0.72f, 1, down) * 0.9f;
        right.push_back({foot.x + x, y});
        left.push_back({foot.x - x, y});
    }
    for (int i = 0; i <= 20; ++i) {
        // Runs from the right corner to the left, to go on where the right side ends. The fifth
        // power leaves the middle almost level: halfway out, only 3% of the lift is felt.
        float across = 1 - static_cast<float>(i) / 10;
        eaves.push_back({foot.x + roof.half * across,
                         foot.y + roof.high * 0.05f - lift * std::pow(std::abs(across), 5.0f) * 1.05f});
    }
    // The left side is taken backwards, from eaves to ridge, then the right side down and the
    // eaves back to the left. In another order the outline would cross itself.
    std::vector<Vec2> all(left.rbegin(), left.rend());
    all.insert(all.end(), right.begin(), right.end());
    all.insert(all.end(), eaves.begin(), eaves.end());

    // A roof with half = 90 and high = 43.4 gets 16 ribs to each side of its middle and about 7
    // rows. The lower limits keep a pattern on small roofs.
    const float ribs = std::max(6.0f, std::round(roof.half / 5.5f)), rows = std::max(4.0f, roof.high / 6);
    on.fill(polygon(all), [&](Vec2 p) {
        float down = clamp01((p.y - foot.y + roof.high) / roof.high);
        // Dividing by the roof's reach at this height lets the ribs draw together towards the
        // ridge instead of running straight down. The lower limit keeps the divisor away from zero
        // where the ridge is very short.
        float across = (p.x - foot.x) / std::max(4.0f, reach(roof, down) + 2);
        float rib = std::sin(fraction(across * ribs) * 3.14159f);
        float row = fraction(down * rows);
        Color c = roof.tiles.lit(0.55f + 0.55f * rib - 0.16f * smooth(0.75f, 1, row));
        c = mix(c, rgb(0xffcf8a), 0.24f * rib * smooth(0.9f, 0, down));
        return c.lit(1.08f - 0.3f * down);
    });

    const float thick = std::max(2.0f, roof.high * 0.075f);
    line(on, eaves, thick, thick, roof.tiles.lit(0.42f));
    for (int i = 1; i < static_cast<int>(ribs); ++i) {  // the round ends of the tiles
        float across = 2 * static_cast<float>(i) / ribs - 1;
        Vec2 at{foot.x + roof.half * across,
                foot.y + roof.high * 0.05f - lift * std::pow(std::abs(across), 5.0f) * 1.05f};
        on.fill(circle(at, thick * 0.5f), mix(roof.tiles, GOLD, 0.55f));
    }
    Color edge = mix(roof.tiles.lit(0.8f), GOLD, 0.45f);
    for (const auto* side : {&left, &right}) {
        // A wide dark stroke with a narrow bright one on top makes the edge look round. The points
        // run from ridge to eaves, so the stroke is thicker at the corner.
        line(on, *side, thick * 1.1f, thick * 1.5f, edge.lit(0.7f));
        line(on, *side, thick * 0.5f, thick * 0.7f, edge.lit(1.15f));
    }
    float top = foot.y - roof.high, horn = thick * 2.6f;
    // The outer points rise by a horn above the ridge while the middle sags a little, which gives
    // the curve its upturned ends.
    std::vector<Vec2> ridge{{foot.x - roof.ridge - horn * 0.5f, top - horn},
                            {foot.x - roof.ridge, top - thick * 0.6f},
                            {foot.x, top + thick * 0.2f},
                            {foot.x + roof.ridge, top - thick * 0.6f},
                            {foot.x + roof.ridge + horn * 0.5f, top - horn}};
    line(on, curve(ridge, false), thick * 1.9f, thick * 1.9f, edge.lit(0.62f));
    line(on, curve(ridge, false), thick * 0.8f, thick * 0.8f, edge.lit(1.2f));
    on.fill(circle({foot.x, top - thick * 0.7f}, thick * 1.1f), GOLD);
}

void storey(Picture& on, Vec2 foot, const Storey& s) {
    Rect wall{foot.x - s.half, foot.y - s.high, 2 * s.half, s.high};
    on.fill(box(wall), downward(wall, {{0, rgb(0x5a2c24)}, {0.35f, rgb(0xa8744e)}, {1, rgb(0xc99a68)}}));
    // The bays divide the width, so there must be at least one.
    float beam = s.high * 0.17f, bay = wall.width / static_cast<float>(s.bays);
    for (int i = 0; i < s.bays; ++i) {
        // With 3 bays the door is in bay 1, the true middle; with 4 it is in bay 2, just right of
        // it.
        bool isDoor = s.door && i == s.bays / 2;
        float inset = bay * (isDoor ? 0.13f : 0.17f);
        // A door reaches down to the foot, while a window ends a fifth of the storey above it and
        // leaves room for the panel below. In a storey 62 high, the window is about 34 high and
        // the door 46.
        Rect window{wall.x + bay * static_cast<float>(i) + inset, wall.y + beam * 1.5f, bay - 2 * inset,
                    s.high - beam * 1.5f - (isDoor ? 0 : s.high * 0.2f)};
        on.fill(grown(box(window), 2), s.wood.lit(0.45f));
        Vec2 lamp{window.x + window.width / 2, window.y + window.height * 0.55f};
        on.fill(box(window), outward(lamp, std::max(window.width, window.height) * 0.8f,
                                     {{0, rgb(0xfff2b8)}, {0.45f, rgb(0xffcb62)}, {1, rgb(0xd8762e)}}));
        Color bars = s.wood.lit(0.4f);
        // For a door the step is half its width, so a single upright bar fits and the next would
        // already be at the edge. Windows get a lattice of quarters, but never closer than 5
        // pixels.
        float step = isDoor ? window.width / 2 : std::max(5.0f, window.width / 4);
        for (float x = window.x + step; x < window.right() - 2; x += step)
            on.fill(box({x - 0.7f, window.y, 1.5f, window.height}), bars);
        // Here top() is the edge with the greater y, so the lower one in the picture.
        for (float y = window.y + step; y < window.top() - 2 && !isDoor; y += step)
            on.fill(box({window.x, y - 0.7f, window.width, 1.5f}), bars);
        if (!isDoor)
            on.fill(box({wall.x + bay * static_cast<float>(i), foot.y - s.high * 0.15f, bay, s.high * 0.15f}),
                    s.wood.lit(0.66f));
    }
    float thick = std::max(3.0f, s.half * 0.055f);
    // One pillar more than there are bays, since both ends of the wall have one. They come after
    // the windows and cover the seams between bays.
    for (int i = 0; i <= s.bays; ++i) {
        float x = wall.x + bay * static_cast<float>(i);
        on.fill(box({x - thick / 2, wall.y, thick, s.high}, 1), [&](Vec2 p) {
            // The sine peaks at 0.58 of the pillar's width and is still 0.43 at its right edge but
            // 0 at its left, so the pillar looks round and lit from the right.
            return s.wood.lit(0.62f + 0.75f * std::sin(clamp01((p.x - x) / thick + 0.5f) * 2.7f));
        });
        on.fill(box({x - thick * 0.8f, foot.y - thick * 0.7f, thick * 1.6f, thick * 0.7f}), rgb(0xcfc0a8));
    }
    // The painted beam, and below it the shadow of the eaves.
    Rect band{wall.x - thick / 2, wall.y, wall.width + thick, beam};
    on.fill(box(band), [&](Vec2 p) {
        // Runs from -0.5 to 0.5 within each repeat and is 0 at the foot's x, so one diamond sits
        // exactly in the middle of the beam. A repeat is 2.4 beams long, and the same factor below
        // turns the distance back into beams, which keeps the diamonds as wide as they are high.
        float at = fraction((p.x - foot.x) / (beam * 2.4f) + 0.5f) - 0.5f;
        float diamond = std::abs(at) * 2.4f + std::abs((p.y - band.y) / beam - 0.5f);
        return diamond < 0.26f   ? GOLD
               : diamond < 0.42f ? rgb(0xd8f0e8)
                                 : mix(rgb(0x1f6f74), rgb(0x2c4f92), 0.5f + 0.5f * std::sin(p.x / beam));
    });
    // Comes last, because it has to darken beam, pillars and windows alike. It fades to nothing at
    // half the storey's height.
    on.fill(box({band.x, band.y, band.width, s.high * 0.5f}),
            downward({band.x, band.y, band.width, s.high * 0.5f},
                     {{0, rgb(0x1c0818, 0.72f)}, {0.45f, rgb(0x1c0818, 0.3f)}, {1, rgb(0x1c0818, 0)}}));
}

void plinth(Picture& on, Vec2 foot, float half, float high, float steps) {
    bricks(on,
           {{foot.x - half, foot.y - high},
            {foot.x + half, foot.y - high},
            {foot.x + half * 1.015f, foot.y},
            {foot.x - half * 1.015f, foot.y}},
           rgb(0xb9a48e), high * 0.55f);
    on.fill(box({foot.x - half - 2, foot.y - high, half * 2 + 4, std::max(2.0f, high * 0.2f)}, 1),
            rgb(0xf0dcb8));
    // `steps` is about half the width of the stairs; zero or less leaves the plinth without any.
    if (steps <= 0) return;
    // A plinth 18 high gets 3 steps of 6 each. Even a very low one has 2.
    int count = std::max(2, static_cast<int>(high / 5));
    for (int i = 0; i < count; ++i) {
        float down = static_cast<float>(i) / static_cast<float>(count), wide = steps * (0.86f + 0.2f * down);
        Rect step{foot.x - wide, foot.y - high * (1 - down), wide * 2, high / static_cast<float>(count)};
        on.fill(box(step), downward(step, {{0, rgb(0xf4e2c2)}, {0.4f, rgb(0xd4bd9a)}, {1, rgb(0x8c7664)}}));
    }
    for (float side : {-1.0f, 1.0f})
        line(on, {{foot.x + side * steps * 0.88f, foot.y - high - 2}, {foot.x + side * steps * 1.1f, foot.y}},
             4, 5, rgb(0xe4d0ae));
}

void bricks(Picture& on, const std::vector<Vec2>& corners, Color stone, float size) {
    auto shape = polygon(corners);
    on.fill(shape, [&, low = shape.bounds.y, high = shape.bounds.height](Vec2 p) {
        // A brick is 2.1 times as long as it is high, and odd rows are shifted by half a brick.
        // The rows count from the picture's origin and not from the shape, so walls with the same
        // `size` share one grid.
        float row = std::floor(p.y / size), x = p.x / (size * 2.1f) + (static_cast<int>(row) % 2 ? 0.5f : 0);
        // Distance in pixels from the brick's upper and left edges. The other two joints belong to
        // its neighbours, so each is drawn just once.
        float joint = std::min({fraction(p.y / size) * size, fraction(x) * size * 2.1f});
        // The noise is asked with the brick's own column and row, so one brick has one tone, while
        // the clouds vary within it.
        float tone = 0.86f + 0.26f * noise({std::floor(x) + 3, row}) + 0.1f * (clouds(p * 0.08f, 2) - 0.5f);
        return stone.lit(tone * (joint < 1.3f ? 0.68f : 1) * (1.08f - 0.3f * (p.y - low) / high));
    });
}

void rock(Picture& on, const std::vector<Vec2>& outline, Color stone, float size) {
    auto shape = blob(outline);
    on.fill(shape, [&](Vec2 p) {
        auto height = [&](Vec2 at) {
            return clouds({at.x / size, at.y / (size * 1.6f)}, 4) +
                   0.5f * std::abs(clouds({at.x / size * 2.3f + 9, at.y / size * 0.8f}, 3) - 0.5f);
        };
        // Compares the height here with that of a point to the upper right, where the sun is.
        // Ground that falls that way gives a positive slope and becomes brighter.
        float slope = (height(p) - height(p + Vec2{3, -2})) * 7;
        // The distance is negative inside the shape. The darkening grows from the edge inwards, so
        // the outline keeps a lighter rim.
        float inside = smooth(0, size * 0.5f, -shape.distance(p));
        return stone.lit(0.84f + slope * 0.75f - 0.12f * inside);
    });
}

void banner(Picture& on, Vec2 top, float width, float high, Color cloth, const std::string& sign) {
    // The sides end 0.35 of the width above the lower edge and the middle reaches it, so the cloth
    // hangs in a point: 14 pixels long on a banner 40 wide.
    Rect r{top.x - width / 2, top.y, width, high};
    std::vector<Vec2> corners{{r.x, r.y},
                              {r.right(), r.y},
                              {r.right(), r.top() - width * 0.35f},
                              {top.x, r.top()},
                              {r.x, r.top() - width * 0.35f}};
    on.fill(polygon(corners), [&](Vec2 p) {
        return cloth.lit(0.92f + 0.2f * std::sin((p.x - r.x) / width * 7 + p.y / high * 2));
    });
    on.fill(outline(polygon(corners), std::max(1.2f, width * 0.06f)), GOLD);
    on.fill(box({r.x - width * 0.14f, r.y - width * 0.08f, width * 1.28f, width * 0.14f}, 2), rgb(0x6a2c18));
    if (!sign.empty())
        write(on, sign, {top.x, r.y + high * 0.42f},
              {.size = std::min(width * 0.74f, high * 0.5f), .edge = cloth.lit(0.4f), .edgeWidth = 1});
}

void lanterns(Picture& on, Vec2 from, Vec2 to, int count, float size) {
    std::vector<Vec2> rope;
    float sag = (to - from).length() * 0.08f;
    for (int i = 0; i <= 12; ++i) {
        float t = static_cast<float>(i) / 12;
        // The parabola is 0 at both ends and equals the sag in the middle, where 4 * 0.5 * 0.5 is
        // 1.
        rope.push_back(from + (to - from) * t + Vec2{0, 4 * sag * t * (1 - t)});
    }
    if (count > 1) line(on, rope, 1.3f, 1.3f, rgb(0x3c1a14));
    for (int i = 0; i < count; ++i) {
        // Lanterns stand in the middle of equal parts, so none hangs at an end of the rope: 4 of
        // them are at 0.125, 0.375, 0.625 and 0.875. A single one hangs at `from`, without a rope.
        float t = count > 1 ? (static_cast<float>(i) + 0.5f) / static_cast<float>(count) : 0;
        lantern(on, from + (to - from) * t + Vec2{0, 4 * sag * t * (1 - t) + size * 0.6f}, size, 0.75f);
    }
}

void blossomTree(Picture& on, Vec2 foot, float high, Color light, Color dark, uint32_t seed) {
    std::vector<Vec2> trunk{foot, foot + Vec2{high * 0.03f, -high * 0.2f},
                            foot + Vec2{-high * 0.03f, -high * 0.4f},
                            foot + Vec2{high * 0.04f, -high * 0.6f}};
    line(on, curve(trunk, false), high * 0.075f, high * 0.035f, rgb(0x4a2620));
    for (float side : {-1.0f, 1.0f})
        line(on,
             curve({foot + Vec2{0, -high * 0.36f}, foot + Vec2{side * high * 0.13f, -high * 0.5f},
                    foot + Vec2{side * high * 0.27f, -high * 0.56f}},
                   false),
             high * 0.04f, high * 0.018f, rgb(0x4a2620));
    // Clouds of petals, the lit ones last.
    constexpr Vec2 clumps[] = {{-0.25f, 0.58f}, {0.27f, 0.6f}, {0, 0.7f}, {-0.14f, 0.8f}, {0.16f, 0.8f}};
    // The first layer lays large dark petals as a ground, the second covers them with small ones
    // of all tones, and the third adds only those on the sunny side.
    for (int layer = 0; layer < 3; ++layer)
        for (Vec2 clump : clumps) {
            int petals = layer ? 110 : 60;
            for (int i = 0; i < petals; ++i) {
                // The square root spreads the petals evenly over the clump; without it they would
                // crowd in its middle.
                float turn = random(seed) * 6.283f, far = std::sqrt(random(seed)) * high * 0.17f;
                Vec2 at = foot + Vec2{clump.x * high + std::cos(turn) * far * 1.15f,
                                      -clump.y * high + std::sin(turn) * far * 0.8f};
                // The petal's offset from the middle of its clump, in clump radii. Up and to the
                // right are lit, and up is negative y, hence the minus in the next line.
                Vec2 sunward = (at - foot - Vec2{clump.x * high, -clump.y * high}) * (1 / (high * 0.17f));
                float lit = 0.5f + 0.34f * sunward.x - 0.42f * sunward.y;
                if (layer == 2 && lit < 0.5f) continue;
                float size = high * (layer ? 0.012f + 0.014f * random(seed) : 0.035f);
                on.fill(circle(at, size), mix(dark, light, layer ? lit + (random(seed) - 0.5f) * 0.3f : 0));
            }
        }
}

void pineTree(Picture& on, Vec2 foot, float high, uint32_t seed) {
    line(on,
         curve({foot, foot + Vec2{high * 0.05f, -high * 0.35f}, foot + Vec2{-high * 0.02f, -high * 0.7f},
                foot + Vec2{high * 0.03f, -high * 0.93f}},
               false),
         high * 0.06f, high * 0.02f, rgb(0x54301f));
    for (int i = 0; i < 7; ++i) {
        // The boughs climb from 0.36 to 0.93 of the height, where the trunk ends, changing sides
        // each time and growing shorter.
        float up = 0.36f + 0.095f * static_cast<float>(i), side = i % 2 ? 1.0f : -1.0f;
        float half = high * (0.27f - 0.026f * static_cast<float>(i)) * (0.85f + 0.3f * random(seed));
        Vec2 middle = foot + Vec2{side * high * 0.12f * (1.2f - up), -high * up};
        for (int needle = 0; needle < 150; ++needle) {
            float x = random(seed) * 2 - 1, y = random(seed);
            // The needles fill a flat dome: thickest in the middle, thin at the ends, which also
            // droop slightly.
            Vec2 at = middle + Vec2{x * half, -y * high * 0.055f * (1 - x * x) + x * x * high * 0.012f};
            Vec2 tip = at + Vec2{x * high * 0.02f, -high * 0.022f};
            line(on, {at, tip}, 1.8f, 0.8f,
                 mix(rgb(0x17403c), rgb(0x86a850), y * 0.65f + 0.2f * x + 0.2f * random(seed)));
        }
    }
}

void bush(Picture& on, Vec2 foot, float half, Color light, Color dark, uint32_t seed) {
    for (int i = 0; i < 130; ++i) {
        // Keeps the leaves within a half disc above the foot, so the bush is round on top and
        // level below.
        float x = random(seed) * 2 - 1, y = std::sqrt(1 - x * x) * random(seed);
        on.fill(circle(foot + Vec2{x * half, -y * half * 0.75f}, half * (0.05f + 0.07f * random(seed))),
                mix(dark, light, y * 0.7f + x * 0.2f + 0.25f * random(seed)));
    }
}

void fire(Picture& on, Vec2 foot, float size) {
    on.fill(circle(foot - Vec2{0, size * 0.6f}, size * 0.9f), rgb(0xff8a2c, 0.5f), size * 2.2f);
    constexpr struct {
        uint32_t color;
        float part;
    } tongues[] = {{0xe8401c, 1}, {0xff9a2c, 0.74f}, {0xffe27a, 0.46f}};
    // The tongues share one foot and go from large to small, so each leaves a border of the one
    // behind it. At size 40 their tips are about 60, 44 and 28 high.
    for (auto [color, part] : tongues) {
        float s = size * part;
        on.fill(blob({foot + Vec2{-s * 0.42f, 0}, foot + Vec2{-s * 0.5f, -s * 0.45f},
                      foot + Vec2{-s * 0.2f, -s * 0.8f}, foot + Vec2{s * 0.06f, -s * 1.5f},
                      foot + Vec2{s * 0.3f, -s * 0.85f}, foot + Vec2{s * 0.5f, -s * 0.4f},
                      foot + Vec2{s * 0.4f, 0}}),
                rgb(color), 2);
    }
}

void eveningLight(Picture& on, float mist) {
    auto width = static_cast<float>(on.width()), height = static_cast<float>(on.height());
    Picture before = on;
    for (int y = 0; y < on.height(); ++y)
        for (int x = 0; x < on.width(); ++x) {
            Color p = before.at(x, y);
            if (p.a <= 0) continue;
            float right = static_cast<float>(x) / width, down = static_cast<float>(y) / height;
            Color sun = mix({0.84f, 0.74f, 0.98f, 1}, {1.12f, 1.03f, 0.88f, 1}, right);
            Color c{p.r * sun.r, p.g * sun.g, p.b * sun.b, p.a};
            // What the sun sees past it has a bright edge.
            int beyond = std::min(x + 2, on.width() - 1), above = std::max(y - 2, 0);
            // Only nearly opaque pixels get a rim, and only where the picture is clear two pixels
            // up and to the right. At the border the neighbour is clamped into the picture, so a
            // filled picture gets no rim along its edges.
            float rim = p.a > 0.9f ? clamp01(1 - before.at(beyond, above).a) * 0.42f : 0;
            c = {c.r + rim, c.g + rim * 0.72f, c.b + rim * 0.36f, c.a};
            // The mist is thickest at the bottom: with 0.4 it covers 0.14 at the top and nearly
            // 0.4 in the lowest row.
            float veil = mist * (0.35f + 0.65f * down * down);
            Color haze = rgb(0xf2b892);
            // Colours are already multiplied by their alpha here, so the haze has to be as well;
            // otherwise soft edges would glow.
            c = {c.r * (1 - veil) + haze.r * veil * c.a, c.g * (1 - veil) + haze.g * veil * c.a,
                 c.b * (1 - veil) + haze.b * veil * c.a, c.a};
            // For the same reason no channel may exceed the alpha, which the warm light and the
            // rim could otherwise cause.
            on.set(x, y, {std::min(c.r, c.a), std::min(c.g, c.a), std::min(c.b, c.a), c.a});
        }
}

}  // namespace paint
