// Backgrounds: skies, mountains in the mist, towns with bent roofs, the hall behind full-screen windows, and
// the game's title card.

#include "Scenery.h"

#include "Lettering.h"
#include "Looks.h"
#include "Shapes.h"

namespace paint {
namespace {

// Paints whole backgrounds as layers, each laid over the ones before, so the order of the calls
// decides what hides what. A landscape takes one row of this table through lightOf and hands it to
// the sky, mountains, water, houses and street, which mix their colours from it and so fit
// together. Chance comes from one seed stepped by random: functions that take it by reference move
// the caller's row of numbers on, while mountains and street work on a copy and leave it where it
// was. The hall and the title card have colours of their own and don't use the table.
constexpr Light LIGHTS[] = {
    {"day", rgb(0x6fb2dc), rgb(0xf6ecd0), rgb(0xffffff), rgb(0xa9c6cf), rgb(0x3d6a52), rgb(0xf4f0e0), 0.1f},
    {"dusk", rgb(0x6a3a5c), rgb(0xffc070), rgb(0xfff2c0), rgb(0xd88a6c), rgb(0x3a1c30), rgb(0xffd8a0), 0.8f},
    {"night", rgb(0x0c1436), rgb(0x4c5488), rgb(0xf2f4ff), rgb(0x4a5688), rgb(0x0e1228), rgb(0x8c98c8), 1},
    {"dawn", rgb(0x7c9cc0), rgb(0xffdcc0), rgb(0xfffaf0), rgb(0xbcb4c8), rgb(0x46506c), rgb(0xfff0e4), 0.4f},
    {"war", rgb(0x2c1014), rgb(0xe8702c), rgb(0xffd890), rgb(0x9c4028), rgb(0x220c0c), rgb(0xf09048), 0.9f},
};

}  // namespace

// The table's order decides, not the order's words: with both night and dusk given, dusk wins
// because its row comes first. The reference points into the table, so it stays valid.
const Light& lightOf(const Order& order) {
    for (const Light& light : LIGHTS)
        if (order.has(light.name)) return light;
    // Day is the first row and so the default; another row put before it would take over that
    // part.
    return LIGHTS[0];
}

// Steps the seed, which wraps at 32 bits, and builds the result from its bits 8 to 23. Both ends
// can occur: 0xffff gives exactly 1, so a caller that picks from a list must multiply by a little
// less than its length.
float random(uint32_t& seed) {
    seed = seed * 1664525u + 1013904223u;
    return static_cast<float>(seed >> 8 & 0xffff) / 65535.0f;
}

void sky(Picture& on, const Light& light, float horizon, Vec2 sun, float sunSize) {
    Rect r = on.area();
    on.cover([&](Vec2 p) {
        float t = p.y / horizon;
        // The curve holds the upper colour longer than a straight blend: halfway to the horizon, t
        // = 0.5 gives 0.15 + 0.2 = 0.35.
        Color c = mix(light.high, light.low, t * t * 0.6f + t * 0.4f);
        // The noise is stretched sideways, which turns its patches into flat bands of cloud.
        float streaks = clouds({p.x / (r.width * 0.22f), p.y / (r.height * 0.045f)}, 5);
        c = mix(c, light.mist, smooth(0.52f, 0.85f, streaks) * 0.55f);
        // The glow has a share of 0.75 at the sun's middle and falls off smoothly; 2.4 sun sizes
        // away it is 0.75 / e, about 0.28.
        return mix(c, light.sun, std::exp(-(p - sun).length() / (sunSize * 2.4f)) * 0.75f);
    });
    on.fill(circle(sun, sunSize), light.sun.faded(0.96f), 3);
}

// Goes from the farthest ridge to the nearest, so that each one covers the foot of the one behind.
// As the seed is a copy, the number of ranges has no effect on what the caller draws next.
void mountains(Picture& on, const Light& light, float horizon, int ranges, uint32_t seed) {
    Rect r = on.area();
    for (int i = 0; i < ranges; ++i) {
        // Five ranges give 0.2, 0.4 and so on up to 1. Nearer ridges stand lower in the picture,
        // are broader, and shrink in height from 0.38 to 0.22 of the picture.
        float near = static_cast<float>(i + 1) / static_cast<float>(ranges);
        float base = horizon + (r.height - horizon) * near * 0.45f;
        float high = r.height * (0.42f - 0.2f * near), wide = r.width * (0.1f + 0.11f * near);
        float shift = random(seed) * 400;
        // One ridge height per column, worked out once because both the shape and its paint look
        // it up for every point. The extra entry serves a point right on the right-hand edge.
        std::vector<float> tops(static_cast<size_t>(on.width()) + 1);
        for (size_t x = 0; x < tops.size(); ++x) {
            float at = static_cast<float>(x) / wide + shift;
            // Noise of 0.5 gives the full peak of 1, while 0 and 1 both give 0. The fold at 0.5
            // makes the crest, and squaring it below narrows it.
            float peak = 1 - std::abs(2 * clouds({at * 0.7f, shift}, 2) - 1);  // sharp crests
            tops[x] = base - high * (0.75f * peak * peak + 0.35f * clouds({at * 3, shift + 5}, 4));
        }
        Color rock = mix(light.far, light.near, near * near);
        // Below the ridge the distance is negative, which means inside. It is measured straight
        // down and so too long on a slope; at 45 degrees a drop of 10 is really about 7 away,
        // hence the 0.7.
        on.fill(
            Shape{r, [&](Vec2 p) { return (tops[static_cast<size_t>(p.x)] - p.y) * 0.7f; }},
            [&](Vec2 p) {
                float deep = (p.y - tops[static_cast<size_t>(p.x)]) / (high * 0.9f);
                float folds = clouds({p.x / (wide * 0.12f), p.y / (wide * 0.5f) + shift}, 3) - 0.5f;
                // Mist gathers towards the foot of a ridge and thins with nearness: of five ranges
                // the farthest takes up to about 0.88 of it, the nearest 0.3.
                return mix(rock.lit(1 + folds * 0.3f), light.mist,
                           smooth(0.15f, 1.15f, deep) * (1.02f - near * 0.72f));
            },
            1.5f);
    }
}

// The parts scale with size: the body is 1.24 wide and 1 high, and the tassel ends 1.05 below the
// middle. Only the halo depends on glow, so the body stays red and gold even at 0.
void lantern(Picture& on, Vec2 at, float size, float glow) {
    on.fill(circle(at, size), rgb(0xff9a3c, 0.45f * glow), size * 3);
    on.fill(ellipse(at, size * 0.62f, size * 0.5f),
            outward(at, size * 0.62f, {{0, rgb(0xffc860)}, {0.6f, rgb(0xe8402a)}, {1, rgb(0x9c160e)}}));
    for (float y : {-0.5f, 0.5f})
        on.fill(box({at.x - size * 0.25f, at.y + size * y - size * 0.06f, size * 0.5f, size * 0.12f}),
                rgb(0xf0c050));
    line(on, {at + Vec2{0, size * 0.5f}, at + Vec2{0, size * 1.05f}}, size * 0.12f, size * 0.05f,
         rgb(0xf0b040));
}

namespace {

// The middle lies near the level of the eaves, and y grows downwards: the ridge is at -high, the
// tips lift to -0.2 high, and the eaves sag to 0.1 high between them.
void roof(Picture& on, Vec2 middle, float half, float high, Color tiles, Color edge) {
    // Bent towards the sky at both ends.
    auto side = [&](float s) {
        return std::vector<Vec2>{
            middle + Vec2{s * half * 0.5f, -high}, middle + Vec2{s * half * 0.62f, -high * 0.52f},
            middle + Vec2{s * half * 0.86f, -high * 0.16f}, middle + Vec2{s * half * 1.16f, -high * 0.2f}};
    };
    std::vector<Vec2> outlineOfRoof = curve(side(-1), false), right = curve(side(1), false);
    std::vector<Vec2> eaves =
        curve({middle + Vec2{half * 1.16f, -high * 0.2f}, middle + Vec2{half * 0.6f, high * 0.06f},
               middle + Vec2{0, high * 0.1f}, middle + Vec2{-half * 0.6f, high * 0.06f},
               middle + Vec2{-half * 1.16f, -high * 0.2f}},
              false);
    // Joins the parts into one closed round: the left side reversed, from tip to ridge, the right
    // side from ridge to tip, then the eaves back to the left tip. In another order the outline
    // would cross itself.
    std::vector<Vec2> all(outlineOfRoof.rbegin(), outlineOfRoof.rend());
    all.insert(all.end(), right.begin(), right.end());
    all.insert(all.end(), eaves.begin(), eaves.end());
    auto shape = polygon(all);
    on.fill(shape, [&](Vec2 p) {
        // The divisor grows from 0.55 of half at the ridge to 1.05 at the middle's level, so the
        // columns of tiles fan out with the roof.
        float row = (p.x - middle.x) / (half * 0.55f + half * 0.5f * (p.y - middle.y + high) / high);
        // Adding 100 keeps the value positive left of the middle, where fmod would give negative
        // remainders and break the pattern. The result swings between 0 and 0.5 across each
        // column.
        float tile = std::abs(std::fmod(row * 9 + 100, 1.0f) - 0.5f);
        return tiles.lit(0.72f + tile * 0.75f).lit(1.2f - 0.4f * (p.y - middle.y + high) / high);
    });
    // Roofs lower than about 17 would get a hair-thin edge, so it never goes below 1.2.
    float thin = std::max(1.2f, high * 0.07f);
    line(on, eaves, thin, thin, edge);
    line(on,
         {middle + Vec2{-half * 0.58f, -high * 1.06f}, middle + Vec2{-half * 0.4f, -high},
          middle + Vec2{half * 0.4f, -high}, middle + Vec2{half * 0.58f, -high * 1.06f}},
         thin * 2, thin * 2, edge.lit(0.8f));
}

/// A house with its foot at a place; tall ones get a second floor.
void house(Picture& on, Vec2 foot, float width, int floors, const Light& light, uint32_t& seed) {
    // Dusk, night and war have lamps above 0.5 and darken the walls; day and dawn leave them as
    // they are.
    float dark = light.lamps > 0.5f ? 0.62f : 1;
    const Color roofs[] = {rgb(0x4c6a78), rgb(0x7a4436), rgb(0x5a7250), rgb(0x58506c)};
    // With 3.99 instead of 4 the index stays at 3 even when random returns 1.
    Color tiles = mix(roofs[static_cast<int>(random(seed) * 3.99f)].lit(dark), light.near, 0.15f);
    for (int floor = 0; floor < floors; ++floor) {
        // Upper floors step in by 0.22 of the ground floor's width: 1, 0.78, 0.56.
        float half = width / 2 * (1 - 0.22f * static_cast<float>(floor)),
              high = width * 0.36f * (floor ? 0.8f : 1);
        Rect wall{foot.x - half * 0.82f, foot.y - high, half * 1.64f, high};
        on.fill(box(wall),
                downward(wall, {{0, rgb(0xa88660).lit(dark * 0.7f)}, {1, rgb(0xecd6ae).lit(dark)}}));
        int bays = floor ? 3 : 4;
        for (int bay = 0; bay < bays; ++bay) {
            float w = wall.width / static_cast<float>(bays);
            Rect window{wall.x + w * (static_cast<float>(bay) + 0.2f), wall.y + high * 0.28f, w * 0.6f,
                        high * (floor ? 0.45f : 0.5f)};
            // Each window takes one number whether it ends up lit or not. The chance is 0.4 by day
            // and 0.85 at night.
            bool lit = random(seed) < 0.35f + light.lamps * 0.5f;
            on.fill(box(window, 1.5f),
                    lit ? mix(rgb(0x6a4428), rgb(0xffd67a), light.lamps) : rgb(0x4a2c1c).lit(dark));
            for (float part : {0.33f, 0.66f})
                on.fill(box({window.x + window.width * part - 0.8f, window.y, 1.6f, window.height}),
                        rgb(0x4a1c10));
            on.fill(box({window.x, window.y + window.height / 2 - 0.8f, window.width, 1.6f}), rgb(0x4a1c10));
        }
        // Counts up to and including bays, since four bays need five pillars.
        for (int pillar = 0; pillar <= bays; ++pillar) {
            float x = wall.x + wall.width * static_cast<float>(pillar) / static_cast<float>(bays);
            on.fill(box({x - width * 0.014f, wall.y, width * 0.028f, high}), rgb(0xb23a22).lit(dark));
        }
        roof(on, {foot.x, wall.y + high * 0.06f}, half * 1.08f, width * 0.3f, tiles,
             mix(rgb(0xd8a850), tiles, 0.35f).lit(dark + 0.1f));
        if (!floor)
            for (float side : {-1.0f, 1.0f})
                lantern(on, {foot.x + side * half * 0.86f, wall.y + high * 0.36f}, width * 0.055f,
                        light.lamps);
        // The next floor starts 0.17 of the width above this wall, inside the roof just painted,
        // whose ridge is about 0.28 above it. The new wall therefore hides the roof's top and
        // seems to grow out of it.
        foot.y = wall.y - width * 0.17f;
    }
}

/// A street that goes away from the eye, with houses on both sides.
void street(Picture& on, const Light& light, float horizon, uint32_t seed) {
    Rect r = on.area();
    float ground = horizon + r.height * 0.03f;
    on.fill(box({0, ground, r.width, r.height - ground}), [&](Vec2 p) {
        // Nearness to the eye, from 0.06 at the far end to 1.06 at the bottom. The added 0.06
        // keeps the divisions in the next line away from zero.
        float deep = (p.y - ground) / (r.height - ground) + 0.06f;
        // Dividing by deep makes the perspective: a stone is 46 * deep wide, about 3 at the far
        // end and 49 in front. The floor calls give all points of one stone the same shade.
        float stone = noise({std::floor((p.x - r.width / 2) / deep / 46), std::floor(3.2f / deep)});
        Color c = mix(rgb(0x9a7c5c), rgb(0xd8b98c), stone * 0.4f + 0.3f).lit(light.lamps > 0.5f ? 0.55f : 1);
        return mix(c, light.low, smooth(0.35f, 0, deep) * 0.6f);
    });
    // Far rows come first, so that nearer houses cover them.
    for (int row = 0; row < 5; ++row) {
        float near = static_cast<float>(row + 1) / 5;
        float width = r.width * (0.075f + 0.17f * near * near),
              foot = ground + (r.height - ground) * 0.5f * near * near;
        // Walks from the middle of the street outwards to the left; each step also places a house
        // at the mirrored spot on the right.
        for (float x = r.width / 2 - width * 0.35f * near - width * 0.2f; x > -width; x -= width * 1.02f)
            if (row > 1 || x > r.width * 0.1f) {
                float left = x - width * (0.45f + near * 0.7f);
                // The pair shares its place and width but draws its own numbers, so height, roof
                // and windows can differ.
                house(on, {left, foot}, width, 1 + (random(seed) < 0.45f), light, seed);
                house(on, {r.width - left, foot}, width, 1 + (random(seed) < 0.45f), light, seed);
                // The two nearest rows get a single pair each, as their houses already reach the
                // picture's sides.
                if (row > 2) break;
            }
    }
}

// Paints a branch, then its three twigs by calling itself, then flowers over them. A twig is at
// most 0.6 as long as its branch, which ends the recursion: from 100 the longest are 60, 36 and
// 21.6, and the next, about 13, is too short.
void blossoms(Picture& on, Vec2 from, float angle, float length, float width, uint32_t& seed) {
    if (length < 16) return;
    std::vector<Vec2> way{from};
    for (int i = 0; i < 5; ++i) {
        // The bends add up, at most 0.25 radians each, and the twigs turn away from the last angle
        // reached.
        angle += (random(seed) - 0.5f) * 0.5f;
        way.push_back(way.back() + Vec2{std::cos(angle), std::sin(angle)} * (length / 5));
    }
    line(on, curve(way, false, 3), width, width * 0.55f, rgb(0x2c1614));
    for (int twig = 0; twig < 3; ++twig) {
        float turn = (0.4f + random(seed) * 0.7f) * (random(seed) < 0.5f ? -1.0f : 1.0f);
        // Twigs leave from points 2, 3 and 4 of the six, so the root and the tip stay bare of
        // them.
        blossoms(on, way[static_cast<size_t>(2 + twig)], angle + turn,
                 length * (0.35f + random(seed) * 0.25f), width * 0.5f, seed);
    }
    for (size_t i = 1; i < way.size(); ++i) {
        if (random(seed) < 0.35f) continue;
        Vec2 at = way[i] + Vec2{random(seed) - 0.5f, random(seed) - 0.5f} * 14;
        float size = 4 + random(seed) * 5;
        Color petal = mix(rgb(0xfff0f0), rgb(0xf27a92), random(seed));
        for (int p = 0; p < 5; ++p) {
            // A fifth of a full turn is about 1.2566. Adding the size turns flowers of different
            // sizes differently.
            float a = static_cast<float>(p) * 1.2566f + size;
            on.fill(circle(at + Vec2{std::cos(a), std::sin(a)} * size * 0.7f, size * 0.55f), petal);
        }
        on.fill(circle(at, size * 0.3f), rgb(0xffd860));
    }
}

void water(Picture& on, const Light& light, float top) {
    Rect r = on.area();
    // The mirror image must come from a copy: reading the picture while painting it could pick up
    // water instead of the scene above.
    Picture above = on;
    on.fill(box({0, top, r.width, r.height - top}), [&](Vec2 p) {
        float deep = p.y - top, wave = (clouds({p.x / 90, p.y / 5}, 3) - 0.5f) * (6 + deep * 0.16f);
        // A point 100 below the waterline shows what is 110 above it, moved by a wave that grows
        // with depth. The clamps keep the lookup inside the picture.
        int y = std::clamp(static_cast<int>(top - deep * 1.1f + wave), 0, on.height() - 1);
        int x = std::clamp(static_cast<int>(p.x + wave), 0, on.width() - 1);
        Color c = above.at(x, y);
        float gleam = smooth(0.66f, 0.8f, clouds({p.x / 130, p.y / 3.4f}, 3));
        return mix(mix(c, light.high, 0.3f).lit(0.92f), light.sun, gleam * 0.4f);
    });
}

/// The game's name as on its title card: dark edge, bright face.
void goldLetters(Picture& on, const std::string& words, Vec2 middle, float size) {
    Picture face = letters(words, Font::Brush, size, size * 0.012f);
    Picture edge = letters(words, Font::Brush, size, size * 0.05f);
    // Shadow, edge and face go on in this order, so that a dark rim stays visible around the face.
    // Each is centred by its own middle, since the pictures needn't be equally large.
    on.stamp(edge.blurred(size * 0.04f), middle - edge.middle() + Vec2{0, size * 0.034f}, rgb(0x140303));
    on.stamp(edge, middle - edge.middle(), rgb(0x3c0a06));
    Rect band{0, middle.y - size * 0.45f, 1, size * 0.9f};
    on.stamp(
        face, middle - face.middle(),
        downward(band,
                 {{0, rgb(0xffffff)}, {0.35f, rgb(0xfff0b0)}, {0.62f, rgb(0xf4b440)}, {1, rgb(0xffe08a)}}));
}

/// "landscape", with a light and any of: street, tower, blossom, water, lanterns.
void paintLandscape(Picture& on, const Order& order) {
    const Light& light = lightOf(order);
    Rect r = on.area();
    uint32_t seed = order.seed();
    float horizon = r.height * order.number("horizon", 0.62f);
    // The number is drawn even if the order sets the sun itself, so setting it doesn't change the
    // rest of the scene. Left to chance, the sun stands between 0.3 and 0.7 of the width.
    Vec2 sun{r.width * order.number("sun", 0.3f + 0.4f * random(seed)), horizon - r.height * 0.3f};
    sky(on, light, horizon, sun, r.height * 0.075f);
    mountains(on, light, horizon, order.has("street") ? 3 : 5, seed);
    // Comes after the mountains and before the buildings, so only sky and ridges are mirrored.
    if (order.has("water")) water(on, light, r.height * 0.8f);
    if (order.has("tower")) {
        float width = r.height * 0.36f;
        Vec2 foot{r.width * order.number("tower", 0.82f), r.height * 0.84f};
        // A mound for the tower to stand on, painted first so that the house covers its top.
        on.fill(blob({foot + Vec2{-width * 1.3f, width * 0.7f}, foot + Vec2{-width * 0.7f, 0},
                      foot + Vec2{width * 0.7f, -2}, foot + Vec2{width * 1.4f, width * 0.8f}}),
                downward({0, foot.y, r.width, width * 0.5f},
                         {{0, mix(light.near, rgb(0x5a4a34), 0.5f)}, {1, light.near.lit(0.6f)}}),
                2);
        house(on, foot, width, 3, light, seed);
    }
    if (order.has("street")) street(on, light, horizon, seed);
    if (order.has("lanterns"))
        for (int i = 0; i < 6; ++i) {
            Vec2 at{r.width * (0.06f + 0.18f * static_cast<float>(i)),
                    r.height * (0.06f + 0.05f * random(seed))};
            line(on, {{at.x, 0}, at}, 1.5f, 1.5f, rgb(0x3a1a10));
            lantern(on, at, r.height * 0.045f, 0.7f);
        }
    if (order.has("blossom")) blossoms(on, {-10, r.height * 0.2f}, -0.1f, r.width * 0.34f, 13, seed);
    // Darkens everything painted so far but not the caption, which follows.
    if (float dim = order.number("dim", 0); dim > 0) on.cover(rgb(0x140608, dim));
    if (!order.caption.empty())
        goldLetters(on, order.caption, {r.width / 2, r.height * 0.21f}, r.height * 0.2f);
}

/// The hall behind full-screen windows: dark boards, a lattice, curtains at the sides.
void paintHall(Picture& on, const Order& order) {
    Rect r = on.area();
    Color wall = order.color("color", rgb(0x5c2a1c));
    on.cover([&](Vec2 p) {
        // Boards are 128 wide: board is 0 in the middle of one and 64 at a seam, and the last 3
        // before a seam turn darker.
        float grain = clouds({p.x / 5, p.y / 190}, 3), board = std::abs(std::fmod(p.x, 128.0f) - 64);
        Vec2 d{(p.x - r.width / 2) / r.width, (p.y - r.height * 0.42f) / r.height};
        return wall.lit((0.72f + grain * 0.4f) * (1.12f - d.length() * 1.05f) *
                        (0.72f + 0.28f * smooth(64, 61, board)));
    });
    float cell = r.height / 14;
    for (float y : {cell * 0.6f, cell * 1.6f})
        on.fill(box({0, y, r.width, 2.5f}), rgb(0xc98a3c, 0.55f));
    for (float x = cell; x < r.width; x += cell * 1.6f)
        on.fill(outline(box({x, cell * 0.8f, cell * 0.9f, cell * 0.65f}, 3), 2), rgb(0xc98a3c, 0.45f));
    on.fill(box({0, r.height - cell, r.width, cell}),
            downward({0, r.height - cell, r.width, cell}, {{0, rgb(0x2c0e08)}, {1, rgb(0x120504)}}));
    on.fill(box({0, r.height - cell - 2, r.width, 3}), rgb(0xc98a3c, 0.8f));
    for (bool right : {false, true}) {
        float width = r.width * 0.075f;
        auto curtain = [&](Vec2 p) {
            float x = right ? r.width - p.x : p.x;
            // The curtain is narrowest at 0.62 of the height, 0.8 of width, as if tied there; it
            // widens to about 1.31 at the top and 1.06 at the bottom. Measuring x from the right
            // edge mirrors it.
            return x - width * (0.8f + 0.5f * std::pow(std::abs(p.y / r.height - 0.62f), 1.4f) * 2);
        };
        on.fill(
            Shape{r, curtain},
            [&](Vec2 p) {
                float x = (right ? r.width - p.x : p.x) / width;
                float fold = std::sin(x * 15 + std::sin(p.y / 130) * 0.6f);
                return mix(rgb(0x6a100e), rgb(0xcc3a24), 0.45f + 0.4f * fold)
                    .lit(1.05f - 0.5f * p.y / r.height);
            },
            2);
    }
}

/// The title card that is seen first.
void paintTitle(Picture& on, const Order& order) {
    Rect r = on.area();
    Vec2 middle = on.middle();
    on.cover([&](Vec2 p) {
        float far = (Vec2{(p.x - middle.x) / r.width, (p.y - middle.y) / r.height}).length();
        float smoke = clouds({p.x / 210, p.y / 120}, 5);
        return mix(rgb(0xa82a18), rgb(0x1c0606), far * 1.5f + (smoke - 0.5f) * 0.7f);
    });
    // A golden sun behind the name, with rays that fade.
    float radius = r.height * 0.33f;
    on.cover([&](Vec2 p) {
        Vec2 d = p - middle;
        float turn = std::atan2(d.y, d.x), far = d.length() / radius;
        // Gives 24 rays. The factor must be a whole number, or a seam would show on the left,
        // where atan2 jumps from pi to -pi.
        float ray = 0.5f + 0.5f * std::sin(turn * 24);
        return rgb(0xffb84c, smooth(1, 1.08f, far) * smooth(2.7f, 1, far) * 0.2f * ray);
    });
    on.fill(circle(middle, radius),
            outward(middle - Vec2{0, radius * 0.4f}, radius * 1.5f,
                    {{0, rgb(0xffe9a8)}, {0.5f, rgb(0xf0a83c)}, {1, rgb(0xb4521a)}}),
            2);
    on.fill(outline(circle(middle, radius + 9), 3), rgb(0xf0c060, 0.8f));
    // A fixed seed gives the title the same ridges every time.
    uint32_t seed = 7;
    for (int range = 0; range < 3; ++range) {
        float shift = random(seed) * 90, near = static_cast<float>(range) / 2;
        on.fill(
            Shape{r,
                  [&](Vec2 p) {
                      float peak = 1 - std::abs(2 * clouds({p.x / 210 + shift, shift}, 3) - 1);
                      // From back to front the ridges start lower, at 0.86 to 0.91 of the height,
                      // and their greatest rise shrinks from 0.3 to 0.165.
                      return r.height * (0.86f + 0.05f * near) -
                             r.height * 0.3f * peak * peak * (1 - near * 0.45f) - p.y;
                  }},
            [&](Vec2 p) {
                return mix(mix(rgb(0x7c2414), rgb(0x1a0606), near), rgb(0xd86a2c),
                           smooth(r.height * 0.62f, r.height, p.y) * (0.35f - near * 0.3f));
            },
            2);
    }
    goldLetters(on, order.caption, middle - Vec2{0, r.height * 0.015f}, r.width * 0.185f);
    if (std::string latin = order.get("below"); !latin.empty()) {
        std::string spaced;
        // Spaces the letters out: "abc" becomes "a  b  c", with no gap before the first.
        for (char c : latin)
            spaced += std::string(spaced.empty() ? "" : "  ") + c;
        write(
            on, spaced, {middle.x, r.height * 0.8f},
            {.font = Font::Plain, .size = r.height * 0.045f, .color = rgb(0xffdc9a), .edge = rgb(0x2a0806)});
    }
}

}  // namespace

// The words by which an order chooses one of these painters.
const Looks SCENERY = {{"landscape", paintLandscape}, {"hall", paintHall}, {"title", paintTitle}};

}  // namespace paint
