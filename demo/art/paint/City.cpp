// The city's ground and sky, the plates with its buildings' names, and what moves there.

#include "Building.h"
#include "Lettering.h"
#include "Looks.h"
#include "Scenery.h"
#include "Shapes.h"

namespace paint {
namespace {

// --- the ground

/// A terrace: its pavement above, and the wall that carries it, with bushes and a flight of steps.
void paintTerrace(Picture& on, const Order& order) {
    // Paints from back to front: pavement, wall, balustrade, steps, bushes. Each part covers the
    // edge of the one before, so the order matters.
    Rect r = on.area();
    uint32_t seed = order.seed();
    // deck is a share of the height, while steps and half are pixels: the middle of the flight and
    // half its width.
    float deck = r.height * order.number("deck", 0.45f), steps = order.number("steps", r.width / 2),
          half = order.number("half", 90);
    Color stone = order.color("color", rgb(0xcaa98c));
    // With rise at 1.4 decks, depth runs from 1.4 / 2.4 = 0.58 at the back to 1 at the wall, so
    // slabs at the back are little more than half as wide.
    float rise = deck * 1.4f;  // the eye looks down on it
    on.fill(box({0, 0, r.width, deck}), [&](Vec2 p) {
        float depth = (p.y + rise) / (deck + rise), x = (p.x - steps) / depth / deck;
        // Dividing by depth makes the rows narrower towards the back: y falls from about 18.9
        // there to 11 at the wall, which gives eight rows. Odd rows shift by half a slab, so the
        // joints do not line up.
        float y = 11 / depth, row = std::floor(y), shift = static_cast<int>(row) % 2 ? 0.5f : 0;
        // The distance to the slab's edge, turned back into pixels, so that a joint stays about
        // one pixel wide near and far.
        float joint = std::min(fraction(x + shift) * deck * depth, fraction(y) * deck * 0.14f);
        // The noise is read at whole slab numbers, so one slab has one tone, while the clouds run
        // on across the joints.
        float tone = 0.93f + 0.12f * noise({std::floor(x + shift), row}) +
                     0.16f * (clouds(p * 0.011f, 3) - 0.5f) - (joint < 1 ? 0.16f : 0);
        // A lighter street leads to the steps. Scaled by depth, it narrows towards the back: with
        // half = 90 it reaches 99 pixels to each side at the wall and about 58 at the far edge.
        float street = std::abs(p.x - steps) < half * 1.1f * depth ? 1.16f : 0.97f;
        return mix(stone, rgb(0xf7c99a), 0.25f * smooth(deck, 0, p.y)).lit(tone * street);
    });
    // The wall runs 4 pixels past both sides, so that its ends stay outside the picture.
    bricks(on, {{-4, deck}, {r.width + 4, deck}, {r.width + 4, r.height}, {-4, r.height}}, stone.lit(0.66f),
           std::max(11.0f, (r.height - deck) * 0.27f));
    on.fill(
        box({0, deck, r.width, r.height - deck}),
        downward({0, deck, r.width, r.height - deck}, {{0, rgb(0x2c1028, 0.1f)}, {1, rgb(0x2c1028, 0.5f)}}));
    // The balustrade.
    float rail = std::max(14.0f, deck * 0.36f);
    // Posts stand 1.9 rail heights apart, except where the flight of steps needs its opening.
    for (float x = 8; x < r.width; x += rail * 1.9f) {
        if (std::abs(x - steps) < half + 8) continue;
        on.fill(box({x - 3, deck - rail, 7, rail + 2}, 2),
                downward({0, deck - rail, 1, rail}, {{0, rgb(0xffe8c8)}, {1, stone.lit(0.85f)}}));
        // The post covers x - 3 to x + 4, so its middle, and that of the knob, is x + 0.5.
        on.fill(circle({x + 0.5f, deck - rail - 2}, 4.4f), rgb(0xffeccc));
    }
    for (float side : {-1.0f, 1.0f})
        for (float up : {0.85f, 0.4f}) {
            float from = side < 0 ? 0 : steps + half, to = side < 0 ? steps - half : r.width;
            // Steps close to an edge leave no room for a rail there: with steps = 60 and half = 90
            // the left one would end at -30, and is left out.
            if (to > from) on.fill(box({from, deck - rail * up, to - from, rail * 0.17f}), rgb(0xf0d2b0));
        }
    // Painted after the posts, which reach 2 pixels below the deck, so this edge covers their
    // feet.
    on.fill(box({0, deck - 1, r.width, 5}), rgb(0xf8dcba));
    // One step for every 6 pixels of wall. A wall of 132 gives count = 22, and the loop draws 23
    // steps, from the deck's edge down to the foot.
    auto count = static_cast<int>((r.height - deck) / 6);
    for (int i = 0; i <= count; ++i) {
        float down = static_cast<float>(i) / static_cast<float>(count);
        // The flight widens by 16 percent on its way down, as it comes nearer: 180 pixels at the
        // top become about 209 at the foot when half is 90.
        Rect step{steps - half * (1 + 0.16f * down), deck + (r.height - deck) * down - 3,
                  half * 2 * (1 + 0.16f * down), 7};
        on.fill(box(step), downward(step, {{0, rgb(0xfbe4c2)}, {0.4f, rgb(0xd8b994)}, {1, rgb(0x86685e)}}));
    }
    // The side walls spread to 1.18 of half, a little more than the 1.16 of the lowest step, and
    // so cover the ends of the steps.
    for (float side : {-1.0f, 1.0f})
        line(on, {{steps + side * half, deck - rail * 0.5f}, {steps + side * half * 1.18f, r.height - 6}}, 9,
             11, rgb(0xe6c8a4));
    // Green at the foot of the wall, here and there.
    float ground = r.height - order.number("sunk", 0);
    for (float x = 20; x < r.width; x += 34 + 90 * random(seed)) {
        float size = (ground - deck) * (0.45f + 0.5f * random(seed));
        // A bush that would reach into the flight is skipped. The margin grows with its size,
        // which is why the size is chosen first.
        if (std::abs(x - steps) < half * 1.2f + size) continue;
        bool blooms = random(seed) < 0.3f;
        // Adding 5 hands each bush a seed of its own. "sunk" has already lifted the ground line by
        // that many pixels.
        bush(on, {x, ground + 2}, size, blooms ? rgb(0xffb8c0) : rgb(0xa9b45c), rgb(0x2b463e), seed += 5);
    }
}

/// The square in front: large slabs, a ring of inlaid stone, and the last light on it.
void paintSquare(Picture& on, const Order& order) {
    Rect r = on.area();
    // The same perspective as on the terrace, but over the whole picture: depth goes from 1.1 /
    // 2.1 = 0.52 at the top to 1 at the foot, and the slabs narrow towards eye.
    float eye = order.number("eye", r.width / 2), rise = r.height * 1.1f;
    Vec2 ring{order.number("ring", r.width / 2), r.height * 0.5f};
    on.cover([&](Vec2 p) {
        float depth = (p.y + rise) / (r.height + rise), x = (p.x - eye) / depth / 86;
        float y = 14 / depth, row = std::floor(y), shift = static_cast<int>(row) % 2 ? 0.5f : 0;
        // Rows spaced by 14 / depth shrink with the square of depth, and the widths only with
        // depth itself. Hence the two different factors.
        float joint = std::min(fraction(x + shift) * 86 * depth, fraction(y) * 22 * depth * depth);
        float tone =
            0.86f + 0.2f * noise({std::floor(x + shift), row}) + 0.2f * (clouds(p * 0.009f, 3) - 0.5f);
        Color c = mix(rgb(0xd2a888), rgb(0xa8808a), p.y / r.height).lit(tone * (joint < 1.5f ? 0.74f : 1));
        // Clouds stretched to 240 by 18 become flat streaks of light, which fade towards the
        // front.
        return mix(c, rgb(0xffd09a), 0.3f * clouds({p.x / 240, p.y / 18}, 3) * smooth(r.height, 0, p.y));
    });
    // All three rings keep the ratio 1.5 to 0.4, so they seem to lie flat on the ground.
    for (float part : {1.0f, 0.92f, 0.6f})
        on.fill(outline(ellipse(ring, r.height * 1.5f * part, r.height * 0.4f * part), 3.5f),
                rgb(0x8c4a3c, 0.6f));
    // Eight spokes, an eighth of a turn apart (0.7854) and begun half a step in, so that none is
    // level or upright. They run from 0.62 to 0.9 and fit between the rings at 0.6 and 0.92.
    for (int i = 0; i < 8; ++i) {
        float turn = static_cast<float>(i) * 0.7854f + 0.39f;
        Vec2 way{std::cos(turn) * r.height * 1.5f, std::sin(turn) * r.height * 0.4f};
        line(on, {ring + way * 0.62f, ring + way * 0.9f}, 5, 8, rgb(0x8c4a3c, 0.5f));
    }
    on.fill(box({0, 0, r.width, 4}), rgb(0xf8dcba, 0.8f));
}

/// The evening sky over the city, with the mountains behind it.
void paintFarAway(Picture& on, const Order& order) {
    Rect r = on.area();
    // Only these four colours are replaced; whatever else lightOf took from the order stays.
    Light light = lightOf(order);
    light.high = rgb(0x80568c);
    light.low = rgb(0xffcb84);
    light.far = rgb(0xe6a288);
    light.near = rgb(0x8a5472);
    Vec2 sun{r.width * order.number("sun", 0.8f), r.height * 0.24f};
    sky(on, light, r.height * 0.44f, sun, r.height * 0.062f);
    mountains(on, light, r.height * 0.5f, 4, order.seed());
    // Haze goes on last, over the feet of the mountains. It thickens from nothing at half the
    // height to its full 0.75 at 0.8 of it.
    on.fill(box({0, r.height * 0.5f, r.width, r.height * 0.5f}),
            downward({0, r.height * 0.5f, 1, r.height * 0.3f},
                     {{0, rgb(0xffd0a0, 0)}, {1, rgb(0xf4b890, 0.75f)}}));
}

/// A cloud with a flat foot, lit from the right.
void paintCloud(Picture& on, const Order& order) {
    Rect r = on.area();
    uint32_t seed = order.seed();
    std::vector<Vec2> middles;
    std::vector<float> sizes;
    // Sixteen puffs from 0.13 to 0.87 of the width. The sine is about 0.4 at the ends and 1 in the
    // middle, so the cloud is thickest there and its puffs can rise higher.
    for (int i = 0; i < 16; ++i) {
        float x = 0.13f + 0.74f * static_cast<float>(i) / 15, tall = std::sin(x * 3.14159f);
        sizes.push_back(r.height * (0.13f + 0.2f * tall * (0.5f + random(seed) * 0.5f)));
        middles.push_back({r.width * x, r.height * (0.68f - 0.2f * tall * random(seed))});
    }
    // Each puff adds up to 0.7 and fades out at 1.3 times its size. Overlapping puffs add up and
    // melt together, and clamp01 later cuts the sum to 1.
    on.cover([&](Vec2 p) {
        float thick = 0;
        for (size_t i = 0; i < middles.size(); ++i)
            thick += smooth(1, 0, (p - middles[i]).length() / sizes[i] / 1.3f) * 0.7f;
        // This fade makes the flat foot: full above 0.62 of the height, nothing below 0.9. The
        // noise is scaled by the height, so the cloud looks alike at any size.
        thick *=
            smooth(r.height * 0.9f, r.height * 0.62f, p.y) * (0.55f + 0.8f * clouds(p * (3 / r.height), 4));
        return mix(rgb(0xffe9cc, clamp01(thick) * 0.8f), rgb(0xe79c94, clamp01(thick) * 0.8f),
                   p.y / r.height * 1.2f - p.x / r.width * 0.3f);
    });
}

/// Light that falls into a lens: rays from the middle, soft enough to be drawn ten times as large.
void paintBeam(Picture& on, const Order&) {
    Vec2 middle = on.middle();
    on.cover([&](Vec2 p) {
        Vec2 d = p - middle;
        float far = d.length() / middle.x, turn = std::atan2(d.y, d.x);
        // Whole multiples of the angle, 9 and 23, let the pattern close without a seam where atan2
        // jumps from π to -π. The sum lies between -0.1 and 1, hence the clamp01 below.
        float rays = 0.45f + 0.3f * std::sin(turn * 9 + 1) + 0.25f * std::sin(turn * 23);
        float light = smooth(1, 0, far) * (0.1f + 0.34f * clamp01(rays)) + 0.22f * smooth(0.3f, 0, far);
        return rgb(0xffcf90, light);
    });
}

/// The plate with a building's name: upright, on a board that hangs from a cord.
void paintPlate(Picture& on, const Order& order) {
    Rect r = on.area();
    Vec2 middle = on.middle();
    // Twelve pixels stay free above the board for the cord. Its ends reach y = 13, one pixel into
    // the board, which is painted over them.
    Rect board{4, 12, r.width - 8, r.height - 18};
    line(on, {{middle.x, 0}, {board.x + 9, 13}}, 2, 2, rgb(0xe8b84e));
    line(on, {{middle.x, 0}, {board.right() - 9, 13}}, 2, 2, rgb(0xe8b84e));
    on.fill(grown(box(board, 7), 3), rgb(0x1c0808, 0.5f), 5);
    on.fill(box(board, 7), rgb(0xf2c45c));
    // Three pixels smaller on each side, so the gold beneath remains as a frame.
    Rect inside{board.x + 3, board.y + 3, board.width - 6, board.height - 6};
    on.fill(box(inside, 5),
            downward(inside, {{0, rgb(0xb5321e)}, {0.5f, rgb(0x8c1f14)}, {1, rgb(0x5e120e)}}));
    on.fill(outline(box(grown(inside, -3), 4), 1), rgb(0xffdf8c, 0.55f));
    write(on, order.caption, {middle.x, board.y + board.height / 2},
          {.size = board.width * 0.68f,
           .color = rgb(0xfff2c4),
           .edge = rgb(0x3c0a06),
           .edgeWidth = 1.5f,
           .upright = true});
}

// --- what moves there

/// One of the pictures of a flame, a flag or a passer-by in motion: frame=0, 1, 2 …
float frameOf(const Order& order, float count) {
    // An angle in radians: frame 1 of 4 gives a quarter turn, 1.57. As a whole turn leads back to
    // frame 0, the motion loops without a jump, provided count is the number of frames shown.
    return order.number("frame", 0) / count * 6.2832f;
}

// Three tongues grow from one foot, the largest and darkest first, so that the smaller ones lie
// inside it. Each has its own phase through part * 3, and sway moves the tip most and the foot not
// at all, so the flame bends.
void paintFlame(Picture& on, const Order& order) {
    Rect r = on.area();
    float turn = frameOf(order, 4), size = r.width * 0.62f;
    Vec2 foot{r.width / 2, r.height * 0.97f};
    constexpr struct {
        uint32_t color;
        float part;
    } tongues[] = {{0xf0481c, 1}, {0xff9c2c, 0.72f}, {0xffe88a, 0.44f}};
    for (auto [color, part] : tongues) {
        float s = size * part, sway = std::sin(turn + part * 3) * s * 0.2f,
              lick = 1.35f + 0.2f * std::cos(turn);
        on.fill(blob({foot + Vec2{-s * 0.4f, 0}, foot + Vec2{-s * 0.5f, -s * 0.45f},
                      foot + Vec2{-s * 0.22f + sway * 0.5f, -s * 0.85f}, foot + Vec2{sway * 1.5f, -s * lick},
                      foot + Vec2{s * 0.26f + sway * 0.5f, -s * 0.8f}, foot + Vec2{s * 0.5f, -s * 0.4f},
                      foot + Vec2{s * 0.4f, 0}}),
                rgb(color), 2);
    }
}

// The outline runs along the upper edge to the right and back along the lower one, both moved by
// the same wave, so the cloth keeps its height.
void paintFlag(Picture& on, const Order& order) {
    Rect r = on.area();
    float turn = frameOf(order, 6);
    Color cloth = order.color("color", rgb(0xd8321e));
    auto wave = [&](float x) {
        // The swing grows from 0.15 at the pole to 1.15 at the free end. Subtracting turn sends
        // the wave to the right from frame to frame.
        return std::sin(x / r.width * 6 - turn) * r.height * 0.09f * (0.15f + x / r.width);
    };
    std::vector<Vec2> edge;
    for (float t = 0; t <= 1.01f; t += 0.06f)
        edge.push_back({t * r.width * 0.96f, r.height * 0.14f + wave(t * r.width)});
    // Only t = 1 is above 0.95, so just the lower corner at the free end is drawn in.
    for (float t = 1; t >= -0.01f; t -= 0.06f)
        edge.push_back({t * r.width * (t > 0.95f ? 0.84f : 0.96f), r.height * 0.86f + wave(t * r.width)});
    // The cosine is the slope of the wave's sine, so light and shade travel with the folds.
    on.fill(polygon(edge), [&](Vec2 p) { return cloth.lit(1 + 0.3f * std::cos(p.x / r.width * 6 - turn)); });
    on.fill(outline(polygon(edge), 2), rgb(0xf0c050));
    if (!order.caption.empty())
        write(on, order.caption, {r.width * 0.45f, r.height * 0.5f + wave(r.width * 0.45f)},
              {.size = r.height * 0.5f, .edge = cloth.lit(0.4f), .edgeWidth = 1});
}

/// A passer-by, on his way to the right.
void paintPerson(Picture& on, const Order& order) {
    Rect r = on.area();
    // Frames 0 and 2 have the feet together; 1 and 3 are the two strides. The feet part by step to
    // either side, the hem widens with its size, and the arm swings by -1.1 * step.
    float step = std::sin(frameOf(order, 4)) * r.width * 0.13f, x = r.width / 2;
    Color robe = order.color("robe", rgb(0x4a78a0)), skin = rgb(0xf6cfa8), hair = rgb(0x2a1618);
    on.fill(ellipse({x, r.height * 0.975f}, r.width * 0.34f, r.height * 0.022f), rgb(0x2a1020, 0.4f), 2);
    for (float side : {-1.0f, 1.0f})
        on.fill(ellipse({x + side * step + 1, r.height * 0.95f}, r.width * 0.12f, r.height * 0.028f), hair);
    std::vector<Vec2> body{{x - r.width * 0.17f, r.height * 0.33f},
                           {x + r.width * 0.17f, r.height * 0.33f},
                           {x + r.width * 0.27f + std::abs(step) * 0.5f, r.height * 0.93f},
                           {x - r.width * 0.27f - std::abs(step) * 0.5f, r.height * 0.93f}};
    on.fill(polygon(body), [&](Vec2 p) { return robe.lit(0.78f + 0.5f * p.x / r.width); });
    on.fill(box({x - r.width * 0.2f, r.height * 0.54f, r.width * 0.4f, r.height * 0.05f}), robe.lit(0.45f));
    line(on, {{x - 1, r.height * 0.36f}, {x - 1 - step * 1.1f, r.height * 0.6f}}, r.width * 0.17f,
         r.width * 0.2f, robe.lit(1.2f));
    on.fill(circle({x - step * 1.1f, r.height * 0.63f}, r.width * 0.07f), skin);
    Vec2 head{x + r.width * 0.03f, r.height * 0.23f};
    // The hair lies behind and to the left of the face, which is painted over it. That is what
    // turns the head to the right.
    on.fill(circle(head - Vec2{r.width * 0.05f, r.height * 0.02f}, r.width * 0.2f), hair);
    on.fill(circle(head + Vec2{r.width * 0.04f, r.height * 0.015f}, r.width * 0.155f), skin);
    if (order.has("hat"))
        on.fill(polygon({head + Vec2{-r.width * 0.36f, -r.height * 0.02f}, head - Vec2{0, r.height * 0.15f},
                         head + Vec2{r.width * 0.36f, -r.height * 0.02f}}),
                rgb(0xd8b070));
    else
        on.fill(circle(head - Vec2{r.width * 0.06f, r.height * 0.115f}, r.width * 0.085f), hair);
}

// y grows downwards, so a positive beat lifts the wings: up in frame 1, level in 0 and 2, down in
// 3. The extra 0.05 keeps the joint of the wing a little raised when it is level.
void paintBird(Picture& on, const Order& order) {
    Rect r = on.area();
    float beat = std::sin(frameOf(order, 4)) * r.height * 0.34f;
    Vec2 middle = on.middle();
    for (float side : {-1.0f, 1.0f})
        line(on,
             curve({middle, middle + Vec2{side * r.width * 0.22f, -beat * 0.8f - r.height * 0.05f},
                    middle + Vec2{side * r.width * 0.47f, -beat * 0.35f}},
                   false),
             r.height * 0.13f, 0.8f, rgb(0x4a2c4c));
    on.fill(ellipse(middle, r.width * 0.09f, r.height * 0.07f), rgb(0x4a2c4c));
}

// Opacity falls from one half in the middle to nothing at half the width. Only the width counts,
// so the puff stays round in a picture of any shape.
void paintSmoke(Picture& on, const Order&) {
    Vec2 middle = on.middle();
    on.cover([&](Vec2 p) {
        float far = (p - middle).length() / middle.x;
        return rgb(0xf4dccc, smooth(1, 0, far) * 0.5f);
    });
}

void paintPetal(Picture& on, const Order&) {
    Rect r = on.area();
    Vec2 m = on.middle();
    on.fill(blob({m + Vec2{-r.width * 0.42f, r.height * 0.1f}, m + Vec2{0, -r.height * 0.3f},
                  m + Vec2{r.width * 0.42f, -r.height * 0.12f}, m + Vec2{r.width * 0.05f, r.height * 0.3f}}),
            downward(r, {{0, rgb(0xffeef0)}, {1, rgb(0xf28aa8)}}));
}

}  // namespace

// An order finds its painter by these words. Some differ from the function's name: "sunbeam" is
// paintBeam and "signboard" is paintPlate.
const Looks CITY = {{"terrace", paintTerrace}, {"square", paintSquare}, {"faraway", paintFarAway},
                    {"cloud", paintCloud},     {"sunbeam", paintBeam},  {"signboard", paintPlate},
                    {"flame", paintFlame},     {"flag", paintFlag},     {"person", paintPerson},
                    {"bird", paintBird},       {"smoke", paintSmoke},   {"petal", paintPetal}};

}  // namespace paint
