// The fields that battles are fought on, layer by layer, and the lights and letters of a fight.

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Scenery.h"

namespace paint {
namespace {

// Not one of the lights that lightOf finds; lightOfField picks it when the order has "sea".
constexpr Light DEEP_SEA = {"sea",         rgb(0x0c3c6c), rgb(0x48b4c4), rgb(0xd8fff8),
                            rgb(0x3c94b0), rgb(0x14466c), rgb(0x6cccd0), 0.6f};

// Heavens, ground and verge all ask here, so that the layers of one field share one light. "sea"
// wins over whatever else the order says of its light.
const Light& lightOfField(const Order& order) {
    return order.has("sea") ? DEEP_SEA : lightOf(order);
}

// Moves the seed on with each call. The same order thus gives the same picture, but one call more
// or less in a painter changes everything drawn after it.
float spread(uint32_t& seed, float from, float to) {
    return from + (to - from) * random(seed);
}

// --- the sky and the ground

void paintHeavens(Picture& on, const Order& order) {
    const Light& light = lightOfField(order);
    const Rect r = on.area();
    uint32_t seed = order.seed();
    // The sun's place is a share of the width. Under the sea it stands 60 above the picture, so
    // that only its light comes in.
    const Vec2 sun{r.width * order.number("sun", 0.68f), order.has("sea") ? -60.0f : 118.0f};
    // The sky goes on to 280, a little past the 262 of the mountains below, which is also kHorizon
    // in paintField. Keep these in step.
    sky(on, light, 280, sun, 34);
    // Stars come after the sky and before the mountains, which cover those that fall behind a
    // ridge.
    if (order.has("night"))
        for (int i = 0; i < 120; ++i)
            on.fill(circle({spread(seed, 0, r.width), spread(seed, 0, 220)}, spread(seed, 0.6f, 1.6f)),
                    rgb(0xffffff, spread(seed, 0.3f, 0.9f)));
    mountains(on, light, 262, 3, seed);
    if (!order.has("sea")) return;
    // Sunbeams in the water. The noise depends only on the slope (x - sun.x) / (y + 260), so its
    // value holds along straight lines that meet at y -260: what lies 100 beside the sun at y 0
    // lies 200 beside it at y 260. The beams fade out by y 340.
    on.cover([&](Vec2 p) {
        const float beam = clouds({(p.x - sun.x) / (p.y + 260) * 9 + 40, 0}, 2);
        return light.sun.faded(smooth(0.45f, 0.8f, beam) * smooth(340, 0, p.y) * 0.4f);
    });
    for (int i = 0; i < 40; ++i)
        on.fill(outline(circle({spread(seed, 0, r.width), spread(seed, 40, 280)}, spread(seed, 2, 7)), 1.2f),
                light.sun.faded(0.5f));
}

/// `at` is a place on the ground, in paces from the middle of the field.
Color flagstones(Vec2 at, Color stone) {
    // Odd rows are shifted by half a stone. The place (0.7, 3.2) is in row 3, so along is 0.7 +
    // 0.5 = 1.2: stone 1 of that row, 0.2 from its left joint.
    const float row = std::floor(at.y), along = at.x + fraction(row * 0.5f);
    // How far it is to the nearest joint: 0 on the joint, 0.5 in the middle of a stone.
    const float edge =
        std::min(0.5f - std::abs(fraction(along) - 0.5f), 0.5f - std::abs(fraction(at.y) - 0.5f));
    // The first noise is asked with whole numbers of stone and row, so that one stone has one
    // tone; the factor 7 sets neighbours far apart in the noise. The clouds add a grain that runs
    // within the stone.
    Color color = stone.lit(0.82f + 0.2f * noise({std::floor(along) * 7 + 50, row * 7 + 50}) +
                            0.16f * clouds(at * 3 + Vec2{50, 50}, 3));
    color = color.lit(0.66f + 0.34f * smooth(0.005f, 0.04f, edge));
    // The ring in which the two sides meet.
    const float out = at.length();
    // Both steps are 1 only between 1.53 and 1.92 paces from the middle, which leaves a red ring
    // at half strength. The gold lines at 1.5 and 1.95 then cover its soft edges.
    color = mix(color, rgb(0x9c2c1c), smooth(1.95f, 1.92f, out) * smooth(1.5f, 1.53f, out) * 0.5f);
    for (float ring : {0.6f, 1.5f, 1.95f})
        color = mix(color, GOLD, smooth(0.045f, 0.02f, std::abs(out - ring)) * 0.75f);
    return color;
}

/// "ground", with a light, `color`, `trodden`, and one of: paved, embers, tufts.
void paintGround(Picture& on, const Order& order) {
    const Light& light = lightOfField(order);
    const Rect r = on.area();
    // Without `trodden` the track has the colour of the rest and can't be told from it.
    const Color wild = order.color("color", rgb(0x6c9c44)), trodden = order.color("trodden", wild);
    const bool paved = order.has("paved"), embers = order.has("embers"), sea = order.has("sea");
    // How far a place is from the worn track, an ellipse around (width / 2, 200) that is 760 by
    // 135 from its centre. The clouds make its edge ragged. Below 0.95 all is trodden, above 1.2
    // all is wild.
    auto fromTrack = [&](Vec2 p) {
        return Vec2{(p.x - r.width / 2) / 760, (p.y - 200) / 135}.length() +
               clouds({p.x / 90, p.y / 26}, 3) * 0.5f;
    };
    on.cover([&](Vec2 p) {
        // Nearness grows from 0.5 at the top to 1.4 at the bottom, and never reaches 0, by which
        // the next line would divide.
        const float near = 0.5f + 0.9f * p.y / r.height;
        // From the picture to paces on the ground. A pace is 65 wide at the top (130 * 0.5) and
        // 182 at the bottom. Depth goes from 8.6 - 16 = -7.4 at the top to about 2.9 at the
        // bottom, with the middle of the field a little above half the height.
        const Vec2 at{(p.x - r.width / 2) / near / 130, 8.6f - 8 / near};
        const Vec2 far = at + Vec2{60, 60};
        // Paving takes `color` for its stone and knows no track.
        Color color = paved ? flagstones(at, wild)
                            : mix(trodden, wild, smooth(0.95f, 1.2f, fromTrack(p)))
                                  .lit(0.74f + 0.32f * clouds(far * 1.2f, 3) + 0.16f * noise(far * 16));
        if (embers || sea) {
            // Where the clouds pass through 0.5 they draw winding lines, and the vein is the
            // distance from such a line. Embers are thin and bright, the light on the sea floor is
            // broad and faint. With both words the sea wins.
            const float vein = std::abs(clouds(far * (sea ? 1.3f : 0.7f), 3) - 0.5f);
            color = mix(color, sea ? light.sun : rgb(0xff7a24),
                        smooth(sea ? 0.05f : 0.016f, 0, vein) * (sea ? 0.3f : 0.8f));
        }
        // The far ground fades into the mist of the sky, down to y 110.
        color = mix(color, light.mist, smooth(110, -40, p.y) * 0.4f);
        // Shade right under the horizon and again towards the bottom. The two never overlap (y up
        // to 14, and from 290), so their sum stays within 0.55.
        return mix(color, light.near.lit(0.6f), smooth(14, 0, p.y) * 0.55f + smooth(290, 480, p.y) * 0.5f);
    });
    // Pebbles and grass are for open ground only.
    if (paved) return;
    uint32_t seed = order.seed();
    for (int i = 0; i < 420; ++i) {
        const Vec2 foot{spread(seed, 0, r.width), spread(seed, 16, r.height)};
        // Things grow towards the viewer: about 3.4 at y 16, 13 at y 360.
        const float size = 3 + foot.y / 36;
        // Of the 420 places each ninth, 47 in all, is a pebble, with its shadow filled first. The
        // others carry grass if "tufts" is asked for and they lie off the track; each seventh tuft
        // also bears a flower.
        if (i % 9 == 0) {
            on.fill(ellipse(foot + Vec2{1, 2}, size * 0.9f, size * 0.4f), rgb(0, 0.25f), 2);
            on.fill(ellipse(foot, size * 0.7f, size * 0.42f), trodden.lit(spread(seed, 0.7f, 1.15f)));
        } else if (order.has("tufts") && fromTrack(foot) > 1.1f) {
            for (float lean : {-0.6f, 0.05f, 0.6f})
                on.fill(stroke(foot, foot + Vec2{lean * size, -size * spread(seed, 1, 1.7f)}, 2.4f, 0.5f),
                        wild.lit(spread(seed, 0.55f, 1.25f)));
            if (i % 7 == 0) on.fill(circle(foot - Vec2{0, size * 1.5f}, size * 0.26f), light.sun);
        }
    }
}

// --- what stands at the far edge of the field

void bamboo(Picture& on, Vec2 foot, float size, Color color, uint32_t& seed) {
    // The height is 330 whatever the size, which only sets how thick the cane and how large the
    // leaves are. Far bamboo is thinner but not shorter.
    const Vec2 top = foot + Vec2{spread(seed, -36, 36), -330};
    on.fill(stroke(foot, top, size * 11, size * 7), color.lit(spread(seed, 0.85f, 1.15f)));
    // Knots come at even steps from a random start, so that those of neighbouring canes don't line
    // up. Leaves grow only above 0.4 of the height.
    for (float part = spread(seed, 0.05f, 0.15f); part < 1; part += 0.14f) {
        const Vec2 knot = foot + (top - foot) * part;
        on.fill(ellipse(knot, size * 6.5f, 1.6f), color.lit(0.6f));
        for (int leaf = 0; leaf < 4 && part > 0.4f; ++leaf) {
            const Vec2 way{spread(seed, -60, 60) * size, spread(seed, -8, 30) * size};
            // `wide` is the leaf's direction turned by a right angle, a tenth as long. For way
            // (40, 0) the leaf goes from 10 to 50 beside the knot and is widest, 4 to each side,
            // at 24.
            const Vec2 wide = Vec2{-way.y, way.x} * 0.1f, stem = knot + way * 0.25f;
            on.fill(polygon({stem, stem + way * 0.35f + wide, stem + way, stem + way * 0.35f - wide}),
                    color.lit(spread(seed, 0.7f, 1.3f)));
        }
    }
}

void pine(Picture& on, Vec2 foot, float size, Color color, uint32_t& seed) {
    const float high = size * spread(seed, 130, 220);
    on.fill(stroke(foot, foot - Vec2{0, high * 0.5f}, size * 13, size * 7), color.lit(0.5f));
    // Six tiers from the lowest up. Each is 0.28 of the height from edge to tip but starts only
    // 0.14 above the last, so that it covers the tip below. The top one ends at 0.84 + 0.28 = 1.12
    // of `high`.
    for (float part = 0.14f; part < 0.85f; part += 0.14f) {
        const float half = high * 0.36f * (1.05f - part), low = foot.y - high * part;
        const auto tier = polygon({{foot.x - half, low},
                                   {foot.x - half * 0.3f, low - high * 0.13f},
                                   {foot.x, low - high * 0.28f},
                                   {foot.x + half * 0.3f, low - high * 0.13f},
                                   {foot.x + half, low},
                                   {foot.x, low + high * 0.03f}});
        on.fill(tier, downward(tier.bounds, {{0.2f, color.lit(1.45f)}, {1, color.lit(0.75f)}}));
    }
}

// The angle counts from straight up: 0 goes to (0, -1). After its own stroke a branch splits in
// two, one to each side.
void branch(Picture& on, Vec2 from, float angle, float length, float width, Color color, uint32_t& seed) {
    const Vec2 to = from + Vec2{std::sin(angle), -std::cos(angle)} * length;
    on.fill(stroke(from, to, width, width * 0.72f), color);
    // Ends the recursion, after the twig is drawn. It holds because each length is at most 0.8 of
    // the last: 80 falls to 13.4 after eight steps. With a factor of 1 or more there would be no
    // end.
    if (length < 14) return;
    for (float side : {-1.0f, 1.0f})
        branch(on, to, angle + side * spread(seed, 0.2f, 0.7f), length * spread(seed, 0.55f, 0.8f),
               width * 0.7f, color.lit(1.08f), seed);
}

void coral(Picture& on, Vec2 foot, float size, Color color, uint32_t& seed) {
    const Color kinds[] = {rgb(0xf0687c), rgb(0xf0a048), rgb(0xb070e0)};
    // The 2.99 keeps the index within 0 to 2 even at the top of the range. Size squared sets how
    // much of the kind's own colour shows: 0.7 close by, but 0.25 at size 0.6, where the misty
    // colour prevails.
    branch(on, foot, spread(seed, -0.2f, 0.2f), size * spread(seed, 30, 56), size * 17,
           mix(color, kinds[static_cast<int>(spread(seed, 0, 2.99f))], size * size * 0.7f), seed);
}

void deadTree(Picture& on, Vec2 foot, float size, Color color, uint32_t& seed) {
    branch(on, foot, spread(seed, -0.2f, 0.2f), size * spread(seed, 40, 80), size * 13, color, seed);
}

void banner(Picture& on, Vec2 foot, float high, const std::string& word, Color cloth) {
    const Vec2 top = foot - Vec2{0, high};
    on.fill(stroke(foot, top - Vec2{0, 14}, 7, 4), rgb(0x3a1c10));
    const auto flag = polygon({top + Vec2{-27, 6}, top + Vec2{27, 6}, top + Vec2{29, 112}, top + Vec2{1, 96},
                               top + Vec2{-25, 112}});
    // The same shape, grown by 2.5, shows as a gold hem around the cloth; it must be filled before
    // it.
    on.fill(grown(flag, 2.5f), GOLD);
    on.fill(flag, [&](Vec2 p) { return cloth.lit(0.9f + 0.14f * std::sin(p.x / 5 + p.y / 30)); });
    on.fill(stroke(top + Vec2{-34, 5}, top + Vec2{34, 5}, 5, 5), GOLD_DARK);
    write(on, word, top + Vec2{1, 50}, {.size = 38, .edgeWidth = 1});
}

void rampart(Picture& on, const Light& light) {
    const Rect r = on.area();
    const float top = r.height - 84;
    const Color brick = mix(rgb(0x9a8474), light.far, 0.35f).lit(0.85f);
    // Reckons from places in the picture, not in the box, so that the courses run on from the wall
    // into its battlements.
    auto masonry = [&](Vec2 p) {
        const float row = std::floor(p.y / 15), along = p.x / 40 + fraction(row * 0.5f);
        // Joints are about equally thick both ways: 0.1 of a course of 15 is 1.5, 0.04 of a brick
        // of 40 is 1.6.
        const float joint = fraction(p.y / 15) < 0.1f || fraction(along) < 0.04f ? 0.72f : 1;
        return brick.lit(joint * (0.82f + 0.25f * noise({std::floor(along) * 5, row * 5})) *
                         (1.1f - (p.y - top) / 260));
    };
    on.fill(box({0, top, r.width, 90}), masonry);
    for (float x = 8; x < r.width; x += 60)
        on.fill(box({x, top - 22, 38, 24}), masonry);
    on.fill(box({0, top + 4, r.width, 5}), brick.lit(1.25f));
    // The centre lies 12 below the picture, which leaves only the upper part of the ellipses to be
    // seen: an arch with its top 58 above the edge.
    const Vec2 gate{r.width / 2, r.height + 12};
    on.fill(ellipse(gate, 72, 80), brick.lit(1.25f));
    on.fill(ellipse(gate, 62, 70), rgb(0x7c1c14));
    on.fill(box({gate.x - 1, gate.y - 70, 2, 70}), INK);
    for (float x : {-38.0f, -18.0f, 18.0f, 38.0f})
        for (float y : {-50.0f, -36.0f, -22.0f})
            on.fill(circle(gate + Vec2{x, y}, 3), GOLD);
}

/// "verge", with a light, `color`, `count` of bamboo, pines, corals or snags, and any of: far, rampart, rocks,
/// lanterns, a caption for banners. It is thickest at both sides.
void paintVerge(Picture& on, const Order& order) {
    const Light& light = lightOfField(order);
    const Rect r = on.area();
    const bool far = order.has("far");
    // What is far takes on 0.4 of the mist; plants and rocks are both tinted from this colour.
    const Color color = mix(order.color("color", light.near), light.mist, far ? 0.4f : 0);
    uint32_t seed = order.seed();
    if (order.has("rampart")) rampart(on, light);
    using Plant = void (*)(Picture&, Vec2, float, Color, uint32_t&);
    const std::pair<const char*, Plant> plants[] = {
        {"bamboo", bamboo}, {"pines", pine}, {"corals", coral}, {"snags", deadTree}};
    // Each kind that the order names is planted `count` times. All draw on one seed, so adding a
    // kind moves those that come later in the table, and the rocks.
    for (auto [name, plant] : plants) {
        for (int i = 0; order.has(name) && i < static_cast<int>(order.number("count", 12)); ++i) {
            // Feet stand between 0.04 and 0.26 of the width from a side, right and left by turns,
            // which keeps the middle free for the fighters. The far row goes in to 0.4. They stand
            // 4 below the edge, so that no stem ends in sight.
            const float inward = r.width * spread(seed, 0.04f, far ? 0.4f : 0.26f);
            plant(on, {i % 2 ? inward : r.width - inward, r.height + 4}, far ? 0.6f : 1, color, seed);
        }
    }
    for (float x = 0; order.has("rocks") && x < r.width; x += spread(seed, 24, 90)) {
        // The factor grows from 0.7 in the middle to 1.9 at the sides, so rocks there are almost
        // three times as large.
        const float size = spread(seed, 10, 24) * (0.7f + std::abs(x / r.width - 0.5f) * 2.4f);
        const auto rock = blob({{x - size * 1.6f, r.height + 8},
                                {x - size, r.height - size * spread(seed, 0.5f, 0.9f)},
                                {x + size * 0.2f, r.height - size},
                                {x + size * 1.2f, r.height - size * spread(seed, 0.3f, 0.7f)},
                                {x + size * 1.6f, r.height + 8}});
        on.fill(rock, downward(rock.bounds, {{0, mix(color, light.mist, 0.3f)}, {0.8f, color.lit(0.55f)}}));
    }
    for (float x : {-330.0f, -160.0f, 160.0f, 330.0f}) {  // the counted hits stand at both ends
        const Vec2 foot{r.width / 2 + x, r.height};
        if (!order.caption.empty())
            banner(on, foot, 190, order.caption, x < 0 ? rgb(0xb82c1c) : rgb(0x2c4c8c));
        if (!order.has("lanterns")) continue;
        on.fill(stroke(foot, foot - Vec2{0, 124}, 6, 4), rgb(0x3a1c10));
        // Subtracting a negative x goes to the right: the arm reaches from 4 left of the post to
        // 26 right of it, and the lantern hangs at 22 right, below the arm.
        on.fill(stroke(foot - Vec2{4, 120}, foot - Vec2{-26, 120}, 4, 3), rgb(0x3a1c10));
        lantern(on, foot - Vec2{-22, 104}, 24, light.lamps);
    }
}

// --- lights and letters

/// Darkness that gathers towards the edges, or towards one: "low", "right".
void paintGloom(Picture& on, const Order& order) {
    const Color color = order.color("color", rgb(0x100408)).faded(order.number("opacity", 0.8f));
    const bool low = order.has("low"), right = order.has("right");
    const Rect r = on.area();
    // "low" is asked first and wins over "right". Without either, the distance is taken in shares
    // of width and height, so the dark follows the picture's shape: 0.45 in the middle, full in
    // the corners.
    on.cover([&](Vec2 p) {
        if (low) return color.faded(smooth(0, r.height, p.y));
        if (right) return color.faded(smooth(0, r.width * 0.5f, p.x));
        return color.faded(
            0.45f + 0.55f * smooth(0.15f, 0.6f, Vec2{p.x / r.width - 0.5f, p.y / r.height - 0.5f}.length()));
    });
}

/// Lines of speed towards the middle.
void paintRush(Picture& on, const Order& order) {
    const Color color = order.color("color", rgb(0xffffff));
    const Vec2 middle = on.middle();
    // The noise gets the angle alone, so that a streak keeps its strength from the middle
    // outwards. The stronger a ray, the farther in it starts: at 0.66 for a ray of 0.7, at 0.8 for
    // one of 0.5.
    on.cover([&](Vec2 p) {
        const Vec2 d{p.x / middle.x - 1, p.y / middle.y - 1};
        const float ray = noise({std::atan2(d.y, d.x) * 42 + 200, 0});
        return color.faded(smooth(0.5f, 0.7f, ray) * smooth(1.15f - ray * 0.7f, 1.3f, d.length()) * 0.85f);
    });
}

/// A band of streaming light; "edged" has rims of gold, "upright" streams from the top and fades to its sides.
void paintStream(Picture& on, const Order& order) {
    const Color dark = order.color("color", rgb(0xffffff)), bright = order.color("light", rgb(0xffffff));
    const bool edged = order.has("edged"), upright = order.has("upright");
    const Rect r = on.area();
    on.cover([&](Vec2 p) {
        // Upright swaps the axes, so that below at.x always runs along the stream and at.y across
        // it.
        const Vec2 at = upright ? Vec2{p.y, p.x} : p;
        const float middle = 1 - std::abs(2 * at.y / (upright ? r.width : r.height) - 1);
        // The noise is stretched 420 along and 5 across, which draws it out into long streaks.
        const float streak = smooth(0.4f, 0.85f, clouds({at.x / 420, at.y / 5}, 2));
        // With rims the band is opaque and mixes both colours. Otherwise only `color` is used, and
        // streaks and edges differ in how much shows through; `light` then has no effect.
        if (edged) return mix(dark, bright, middle * 0.45f + streak * 0.5f);
        return dark.faded((upright ? smooth(0, r.height * 0.6f, p.y) : 1) * smooth(0, 0.9f, middle) *
                          (0.15f + 0.7f * streak));
    });
    if (!edged) return;
    for (float y : {0.0f, r.height - 8})
        on.fill(box({0, y, r.width, 8}), goldPaint({0, y, r.width, 8}));
}

/// Somebody in flight, to the right: an afterimage.
void paintGhost(Picture& on, const Order&) {
    // The places are fixed and don't follow the picture's size: the head reaches x 142 and the
    // trailing foot y 156, so the order has to give room for them.
    const Color white = rgb(0xffffff, 0.55f);
    on.fill(circle({112, 46}, 30), white, 8);
    line(on, {{98, 80}, {66, 118}, {22, 146}}, 44, 12, white);
    line(on, {{70, 116}, {96, 132}, {84, 156}}, 18, 10, white);
    line(on, {{92, 84}, {52, 76}, {8, 60}}, 16, 3, white);
}

/// The shadow at a fighter's feet.
void paintPool(Picture& on, const Order&) {
    // The ellipse keeps 14 from the sides and 9 from top and bottom, so that its soft edge has
    // room to fade.
    on.fill(ellipse(on.middle(), on.middle().x - 14, on.middle().y - 9), rgb(0, 0.36f), 14);
}

/// A shell of light around a fighter.
void paintDome(Picture& on, const Order&) {
    const Vec2 middle = on.middle();
    on.cover([&](Vec2 p) {
        // 1 on the ellipse that touches the picture's edges. The light rises from 0.08 inside to
        // its brightest near 0.95 and is gone at 1, so the corners stay empty.
        const float out = Vec2{p.x / middle.x - 1, p.y / middle.y - 1}.length();
        return rgb(0xffc850, (0.08f + 0.7f * smooth(0.65f, 0.96f, out)) * smooth(1, 0.95f, out));
    });
}

// Used for shouts and numerals alike, so that the words and the counted hits of a fight look the
// same.
void boldLetters(Picture& on, const std::string& words, Font font, Vec2 middle, float size,
                 const Order& order) {
    const Picture face = letters(words, font, size, size * 0.028f);
    // The wider letters that show as a rim. At size 100 the face is thickened by 2.8 and this by
    // 7.6; the fixed 1.6 keeps a rim on small letters too.
    const Picture edge = letters(words, font, size, size * 0.06f + 1.6f);
    const Color color = order.color("color", rgb(0xffb42c));
    // Shadow, rim, face, in this order, each covering the last. Each is centred by its own middle,
    // since the two pictures needn't be equally large.
    on.stamp(edge, middle - edge.middle() + Vec2{0, size * 0.035f}, rgb(0, 0.6f));
    on.stamp(edge, middle - edge.middle(), order.color("edge", rgb(0x4a0c04)));
    on.stamp(face, middle - face.middle(),
             downward({0, middle.y - size * 0.42f, 1, size * 0.84f},
                      {{0, mix(color, rgb(0xffffff), 0.85f)}, {0.55f, color}, {1, color.lit(0.85f)}}));
}

/// Words that must be read in an instant, on any ground.
void paintShout(Picture& on, const Order& order) {
    boldLetters(on, order.caption, order.has("plain") ? Font::Plain : Font::Script, on.middle(),
                order.number("font", on.area().height * 0.74f), order);
}

/// The ten digits in the same way.
void paintNumerals(Picture& on, const Order& order) {
    // Ten equal cells in a row, with each digit centred in its own, so that digit d can be cut out
    // at d * cell. In a width of 1000 the 3 stands at 350, with a size of 136.
    const float cell = on.area().width / 10;
    for (int digit = 0; digit < 10; ++digit)
        boldLetters(on, std::to_string(digit), Font::Plain,
                    {cell * (static_cast<float>(digit) + 0.5f), on.middle().y}, cell * 1.36f, order);
}

/// Heavens above a ground, in one picture.
void paintField(Picture& on, const Order& order) {
    // Where the ground begins. The picture must be higher than this, or nothing is left for the
    // ground.
    constexpr int kHorizon = 262;
    // The ground has a picture of its own because paintGround takes its top edge for the horizon
    // and reckons perspective and mist from there. Laid on at kHorizon, it covers the lower part
    // of the heavens.
    Picture above(on.width(), on.height()), below(on.width(), on.height() - kHorizon);
    paintHeavens(above, order);
    paintGround(below, order);
    on.draw(above, {0, 0});
    on.draw(below, {0, kHorizon});
}

// All painters here take a Picture and an Order, even those that ignore the order, such as ghost,
// pool and dome, because the table holds only that kind of function.
const Looks BATTLEFIELD = {{"openfield", paintField}, {"heavens", paintHeavens}, {"ground", paintGround},
                           {"verge", paintVerge},     {"gloom", paintGloom},     {"rush", paintRush},
                           {"stream", paintStream},   {"ghost", paintGhost},     {"pool", paintPool},
                           {"dome", paintDome},       {"shout", paintShout},     {"numerals", paintNumerals}};

}  // namespace
}  // namespace paint
