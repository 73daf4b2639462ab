/*
 * Builds the scene for a stage's card and lays it on the picture. paintPlace finds a builder by
 * name and hands it a Site with two layers: things, which is tinted by the hour, and lights, which
 * goes on afterwards in its own colours. Builders work from back to front, since later fills cover
 * earlier ones. They give heights upward from the ground, whereas picture rows count downward, so
 * a box starts at its upper edge and hangs down from there.
 */
#include "Places.h"

#include "Scenery.h"
#include "Wilds.h"

namespace paint {
namespace {

// Sizes follow from half, so one number scales the house. The roof is set at 0.8 of half, just
// under the storey's 0.85, so that no gap shows: for half = 34 that is 27.2 against 28.9.
void house(Site& s, float x, float y, float half, Color tiles, bool door = true) {
    storey(s.things, s.at(x, y), {.half = half, .high = half * 0.85f, .door = door});
    roof(s.things, s.at(x, y + half * 0.8f), {half * 1.4f, half * 0.8f, half * 0.75f, tiles});
}

void village(Site& s) {
    ground(s, rgb(0x9a8a50));
    pineTree(s.things, s.at(-100, 22), 130, 5);
    house(s, 62, 30, 34, rgb(0x5c6a70));
    house(s, -42, 14, 44, rgb(0x7a5a44));
    blossomTree(s.things, s.at(104, 8), 112, rgb(0xffe0e6), rgb(0xe8869c), 4);
    // Posts at -1, 16 and 33 fall within 24 of the road at x = 20 and are left out. The rails are
    // 17 wide, the same as the step, so neighbours touch; change both together.
    for (float x = -120; x < 130; x += 17)  // a fence, open for the road
        if (std::abs(x - 20) > 24) {
            s.things.fill(box({s.at(x, 16).x, s.at(x, 16).y, 5, 24}, 2), rgb(0x7a4a24));
            s.things.fill(box({s.at(x, 10).x, s.at(x, 10).y, 17, 4}), rgb(0x9a6434));
        }
    banner(s.things, s.at(22, 86), 24, 54, rgb(0xd8321e), "村");
    lanterns(s.lights, s.at(-96, 62), s.at(8, 66), 3, 9);
}

/// A junk under its ribbed sail.
void junk(Site& s, float x, float y, float size, float lean) {
    // Turns a point of the ship about (x, y), then scales it. With heights upward, a positive lean
    // tips the mast to the right: at 24 degrees (4, 128) becomes about (55.7, 115.3) before size
    // is applied.
    auto at = [&](float px, float py) {
        const float a = engine::radians(lean);
        return s.at(x + (px * std::cos(a) + py * std::sin(a)) * size,
                    y + (py * std::cos(a) - px * std::sin(a)) * size);
    };
    line(s.things, {at(4, 10), at(4, 128)}, 6 * size, 4 * size, rgb(0x5a3018));
    const std::vector<Vec2> sail = {at(-30, 30), at(-36, 80), at(-22, 122),
                                    at(34, 112), at(44, 66),  at(38, 28)};
    // The dark, slightly larger copy goes down first, and what sticks out around the sail becomes
    // its outline. Its 1.6 pixels don't grow with size.
    s.things.fill(grown(polygon(sail), 1.6f), rgb(0x4a1a10));
    s.things.fill(polygon(sail), downward(polygon(sail).bounds, {{0, rgb(0xe88a4c)}, {1, rgb(0xa8442c)}}));
    // The rib ends climb by 88 on the left and 80 on the right, following the sail's slanted
    // edges. At 0.2 a rib runs from height 47.6 to 44.
    for (float rib : {0.2f, 0.4f, 0.6f, 0.8f})
        line(s.things, {at(-33, 30 + 88 * rib), at(41, 28 + 80 * rib)}, 2.4f * size, 2.4f * size,
             rgb(0x5a2414));
    // Painted after the mast, whose foot at height 10 vanishes behind the hull.
    const auto hull = polygon(
        {at(-74, 34), at(-58, 18), at(48, 14), at(78, 40), at(66, 2), at(48, -14), at(-44, -14), at(-62, 0)});
    s.things.fill(grown(hull, 1.6f), INK);
    s.things.fill(hull, downward(hull.bounds, {{0, rgb(0xc07a40)}, {1, rgb(0x5a2c14)}}));
    line(s.things, {at(-64, 12), at(72, 16)}, 4 * size, 4 * size, GOLD);
}

void ferry(Site& s) {
    waves(s, rgb(0x9cc8cc), rgb(0x285870), 24);
    junk(s, 14, 8, 1, 0);
    lanterns(s.lights, s.at(-62, 62), s.at(-62, 62), 1, 10);
    line(s.things, {s.at(-62, 8), s.at(-62, 68)}, 4, 4, rgb(0x5a3018));
    // Five posts from -130 to -42. The planks are 21 wide on a step of 22, which leaves a gap of
    // one pixel, and they are painted over the heads of the posts.
    for (float x = -130; x < -30; x += 22) {
        s.things.fill(box({s.at(x, 6).x, s.at(x, 6).y, 6, 40}), rgb(0x5a3418));
        s.things.fill(box({s.at(x - 4, 10).x, s.at(x - 4, 10).y, 21, 8}, 1), rgb(0xa8703c));
    }
}

void wreck(Site& s) {
    waves(s, rgb(0x6c9cb0), rgb(0x14344c), 10);
    junk(s, 0, 16, 1.1f, 24);
    // Nearly opaque water laid over the ship from height 0 down, so the hull seems sunk. It must
    // come after the junk and before the rocks that stand in front. Its left edge is the picture's
    // own column 0, not a place of the site.
    s.things.fill(box({0, s.at(0, 0).y, 268, 200}), rgb(0x1c4a64, 0.86f), 12);
    rock(s.things, s.all({{-140, -44}, {-130, 20}, {-100, 36}, {-70, 6}, {-54, -44}}), rgb(0x5c6874), 26);
    rock(s.things, s.all({{66, -44}, {84, 0}, {110, 26}, {140, 14}, {140, -44}}), rgb(0x5c6874), 26);
}

void palace(Site& s) {
    ground(s, rgb(0x3c8a98));
    plinth(s.things, s.at(0, -14), 112, 26, 34);
    // Goes from the bottom up, so the upper storey at 98 is painted over the lower roof at 62.
    storey(s.things, s.at(0, 12), {.half = 86, .high = 54, .bays = 5, .door = true});
    roof(s.things, s.at(0, 62), {116, 74, 42, rgb(0x1c8a8c)});
    storey(s.things, s.at(0, 98), {.half = 50, .high = 34});
    roof(s.things, s.at(0, 130), {76, 40, 42, rgb(0x1c8a8c)});
    for (float x : {-100.f, 100.f})
        glow(s, x, 40, 12, rgb(0x8cf0ff, 0.8f));
}

void abyss(Site& s) {
    waves(s, rgb(0x4c8cac), rgb(0x081c34), 30);
    // From the largest ellipse, 126 by 39.2, to the smallest, 18 by 5.6; the other way round the
    // large ones would hide the small. Odd rings are lighter, and smaller rings fade towards the
    // dark middle.
    for (int ring = 7; ring > 0; --ring)
        s.things.fill(ellipse(s.at(0, -8), 18.f * ring, 5.6f * ring),
                      mix(rgb(0x041020), ring % 2 ? rgb(0x9cd4e4) : rgb(0x2c6484), ring / 7.f), 2);
    const Rect pillar{s.at(-15).x, s.at(0, 184).y, 30, 188};
    s.things.fill(grown(box(pillar, 3), 2), INK);
    s.things.fill(box(pillar, 3), [&](Vec2 p) {
        // Brightest three tenths of the way across. The right edge reaches 0.7 * 1.5 = 1.05, which
        // mix clamps to the full dark colour.
        return mix(rgb(0x7c8ca4), rgb(0x1c2438), std::abs((p.x - pillar.x) / 30 - 0.3f) * 1.5f);
    });
    for (float y : {180.f, 150.f, 40.f, 10.f}) {
        // Stands out 3 pixels on both sides of the pillar, which is 30 wide.
        const Rect ring{pillar.x - 3, s.at(0, y).y, 36, 12};
        s.things.fill(box(ring, 3), goldPaint(ring));
    }
    glow(s, 0, 186, 14, rgb(0xffe080, 0.8f));
}

void ruins(Site& s) {
    ground(s, rgb(0x74684c));
    deadTree(s, 92, 140, -1);
    house(s, -34, 10, 56, rgb(0x5c5048), false);
    s.things.fill(polygon(s.all({{-16, 120}, {12, 90}, {30, 96}, {44, 62}, {10, 58}, {-12, 78}})),
                  rgb(0x1c1418));  // a hole in the roof
    // Bare rafters over the hole, so they follow it. Their lean shrinks from 6 to 0 while their
    // tops sink from 96 to 75.
    for (int i = 0; i < 4; ++i)
        line(s.things, {s.at(-14 + 15.f * i, 60), s.at(-8 + 13.f * i, 96 - 7.f * i)}, 3, 3, rgb(0x6a4428));
    rock(s.things, s.all({{40, -20}, {50, 12}, {76, 16}, {92, -20}}), rgb(0x8c8478), 18);
    bush(s.things, s.at(-104, -10), 30, rgb(0xa8985c), rgb(0x4c4424), 6);
}

void bridge(Site& s) {
    waves(s, rgb(0x6c8ca0), rgb(0x141c30), 10);
    // Height of the roadway: 74 in the middle and 21.5 at x = 105. The stonework, posts and rails
    // share it, so they stay together when it changes.
    auto arch = [](float x) { return 74 - x * x / 210; };
    // fill visits only the pixels within the bounds, so these must enclose the whole bridge: they
    // run from height 90 down to -50, above the roadway's highest point of 74.
    const Shape span{Rect{0, s.at(0, 90).y, 268, 140}, [&](Vec2 p) {
                         const float x = p.x - s.at(0).x, y = s.at(0).y - p.y;
                         // Negative inside the opening, which is a half ellipse 70 wide to either
                         // side with its top at 44. Below -12 the max drops the height, so the
                         // sides run straight down.
                         const float under = std::hypot(x / 1.25f, std::max(0.f, y + 12)) - 56;
                         // The larger of the two distances keeps what lies below the roadway and
                         // outside the opening. At x = 0, height 60 gives max(-11.2, -16), which
                         // is stone; height 30 gives max(-35.2, 14), which is open. The 0.8
                         // tempers the first term, as a height difference overstates the distance
                         // to a slope.
                         return std::max((y - arch(x)) * 0.8f, -under);
                     }};
    s.things.fill(span, [&](Vec2 p) {
        // Courses are 13 high with stones 26 long, shifted by half a stone in odd courses.
        // Doubling the second fraction makes both joints equally wide: 0.12 of 13 and 0.06 of 26
        // are both 1.56 pixels.
        const float joint = std::min(fraction(p.y / 13),
                                     fraction(p.x / 26 + (static_cast<int>(p.y / 13) % 2 ? 0.5f : 0)) * 2);
        // noise gets whole numbers, so the brightness, from 0.85 to 1.15, is constant over a cell
        // of 26 by 13 pixels.
        return rgb(0x9c98a8).lit((joint < 0.12f ? 0.65f : 1) *
                                 (0.85f + 0.3f * noise({std::floor(p.x / 26), std::floor(p.y / 13)})));
    });
    for (float x = -128; x <= 130; x += 21) {
        const Vec2 top = s.at(x, arch(x) + 26);
        s.things.fill(box({top.x - 4, top.y, 8, 28}, 2), rgb(0xc8c4cc));
        s.things.fill(circle(top, 5.5f), rgb(0xe0dce0));
        // The last post stands at 124 and gets no rail, as there is no post after it. A post's
        // foot reaches 2 below the roadway, so none seems to float.
        if (x < 120)
            line(s.things, {s.at(x, arch(x) + 14), s.at(x + 21, arch(x + 21) + 14)}, 5, 5, rgb(0xb0acb8));
    }
    ghostlight(s, -70, 116, 10);
    ghostlight(s, 76, 112, 10);
}

void darkferry(Site& s) {
    waves(s, rgb(0x4c6c84), rgb(0x0c1428), 24);
    const auto hull = blob(s.all({{-96, 34}, {-50, 12}, {40, 12}, {98, 40}, {64, -10}, {-54, -12}}));
    s.things.fill(grown(hull, 2), INK);
    s.things.fill(hull, downward(hull.bounds, {{0, rgb(0x9a6a44)}, {1, rgb(0x2c1810)}}));
    const auto cabin = blob(s.all({{-32, 14}, {-30, 44}, {4, 60}, {38, 44}, {40, 14}}));
    s.things.fill(grown(cabin, 2), INK);
    s.things.fill(cabin, downward(cabin.bounds, {{0, rgb(0xc8a468)}, {1, rgb(0x5c4424)}}));
    s.things.fill(box({s.at(-14, 36).x, s.at(0, 36).y, 34, 24}, 8), rgb(0x1c120c));
    line(s.things, {s.at(-78, 10), s.at(-84, 98)}, 4, 3, rgb(0x5a3418));
    // The arm of the pole ends above the ghostlight at (-62, 70); move them together.
    line(s.things, {s.at(-84, 98), s.at(-62, 94)}, 3, 2, rgb(0x5a3418));
    ghostlight(s, -62, 70, 12);
    ghostlight(s, 2, 22, 7);
}

void citygate(Site& s) {
    ground(s, rgb(0x4c4450));
    bricks(s.things, s.all({{-150, 86}, {150, 86}, {150, -30}, {-150, -30}}), rgb(0x7c7484), 13);
    // Battlements 15 wide with gaps of 11. They start at 84, below the wall's top at 86, so no
    // seam shows.
    for (float x = -140; x < 150; x += 26)
        bricks(s.things, s.all({{x, 102}, {x + 15, 102}, {x + 15, 84}, {x, 84}}), rgb(0x8c8494), 13);
    // A corner radius of 30, half the width, turns the top into a round arch.
    s.things.fill(box({s.at(-30, 56).x, s.at(0, 56).y, 60, 120}, 30), rgb(0x140c10));
    storey(s.things, s.at(0, 92), {.half = 62, .high = 40, .bays = 5});
    roof(s.things, s.at(0, 128), {92, 54, 48, rgb(0x4c4458)});
    for (float x : {-84.f, 84.f})
        banner(s.things, s.at(x, 78), 26, 58, rgb(0x5c2c7c), "");
    ghostlight(s, -44, 16, 8);
    ghostlight(s, 44, 16, 8);
}

void mirror(Site& s) {
    ground(s, rgb(0x4c4460));
    plinth(s.things, s.at(0, -14), 84, 34, 30);
    // kind=3 is the number for which paintRelic calls drawMirror.
    s.put({"glyph=relic", "kind=3"}, {0, 92}, 150);
    ghostlight(s, -74, 34, 12);
    ghostlight(s, 74, 34, 12);
}

void cloudstairs(Site& s) {
    // From the top step, 17.8 to either side at height 191, down to the lowest, 62 at -30. The
    // step height of 17 equals the climb per step, so they meet without gaps, and lower steps
    // cover the clouds of higher ones.
    for (int i = 13; i >= 0; --i) {
        const float y = -30 + 17.f * i, half = 62 - 3.4f * i;
        bricks(s.things, s.all({{-half, y + 17}, {half, y + 17}, {half + 3, y}, {-half - 3, y}}),
               rgb(0xd8d0c8).lit(0.8f + 0.02f * i), 17);
        s.things.fill(box({s.at(-half, y + 17).x, s.at(0, y + 17).y, half * 2, 4}), rgb(0xffffff, 0.7f));
        if (i % 3 == 1)
            for (float side : {-1.f, 1.f})
                s.things.fill(ellipse(s.at(side * (half + 34), y), 62, 16), rgb(0xffffff, 0.85f), 22);
    }
    glow(s, 0, 206, 34, rgb(0xfff4c0, 0.9f));
}

// y is the height of the feet, and the drum's middle lies 78 above it. The legs come first so that
// the body hides their upper ends.
void drum(Site& s, float y) {
    for (float side : {-1.f, 1.f})
        line(s.things, {s.at(side * 20, y + 70), s.at(side * 60, y)}, 9, 9, rgb(0x6a2c18));
    s.things.fill(grown(circle(s.at(0, y + 78), 58), 3), INK);
    s.things.fill(circle(s.at(0, y + 78), 58),
                  outward(s.at(-20, y + 100), 100, {{0, rgb(0xf06444)}, {1, rgb(0x6c140c)}}));
    s.things.fill(circle(s.at(0, y + 78), 46),
                  outward(s.at(-14, y + 92), 70, {{0, rgb(0xfff4d8)}, {1, rgb(0xd8b07c)}}));
    for (int i = 0; i < 20; ++i) {
        // A twentieth of a full turn, so the studs close the circle. Their radius of 52 is midway
        // between the skin at 46 and the rim at 58.
        const float a = i * 0.31416f;
        s.things.fill(circle(s.at(52 * std::cos(a), y + 78 + 52 * std::sin(a)), 3), GOLD_LIGHT);
    }
    s.put({"glyph=dipper", "night=7c1c14"}, {0, y + 78}, 52);
}

void drums(Site& s) {
    ground(s, rgb(0x6c7484));
    plinth(s.things, s.at(0, -16), 104, 34, 36);
    drum(s, 18);
    for (float x : {-92.f, 92.f})
        banner(s.things, s.at(x, 116), 26, 92, rgb(0x2c5c9c), x < 0 ? "风" : "雷");
}

void drumcliff(Site& s) {
    rock(s.things, s.all({{-150, -44}, {-110, 10}, {-70, 54}, {70, 58}, {96, 20}, {110, -44}}), rgb(0x6c6c84),
         44);
    // The feet end at height 52, a little below the rock's upper edge of 54 to 58, so the drum
    // stands firmly on it.
    drum(s, 52);
    // Lightning goes into lights, so the hour doesn't dim it.
    s.lights.fill(
        polygon(s.all({{104, 216}, {84, 160}, {98, 158}, {82, 104}, {116, 168}, {102, 170}, {118, 216}})),
        rgb(0xfff4c0), 3);
}

void battlefield(Site& s) {
    ground(s, rgb(0x7c5038));
    auto stuck = [&](const std::vector<std::string>& words, float x, float y, int size) {
        s.put(words, {x, y}, size);
    };
    banner(s.things, s.at(-70, 150), 40, 92, rgb(0xa8281c), "战");
    line(s.things, {s.at(-70, -6), s.at(-70, 156)}, 5, 5, rgb(0x4a2410));
    // kind=1 is the sword of paintRelic.
    stuck({"glyph=relic", "kind=1"}, 62, 60, 140);
    stuck({"glyph=shield", "of=bronze"}, 4, 22, 74);
    stuck({"glyph=helmet", "of=bronze"}, 100, 0, 56);
    // The tops lie at 1.12 times x, so the spears fan outward: the one at -116 leans to about
    // -130. A shaft ends at 112, inside its head, which spans 108 to 138.
    for (float x : {-116.f, -24.f, 26.f, 112.f}) {
        line(s.things, {s.at(x, -10), s.at(x + x * 0.12f, 112)}, 4, 3, rgb(0x5a3018));
        s.things.fill(
            polygon(s.all({{x * 1.12f, 138}, {x * 1.12f + 6, 116}, {x * 1.12f, 108}, {x * 1.12f - 6, 116}})),
            rgb(0xc8d0d8));
    }
}

void beacon(Site& s) {
    ground(s, rgb(0x8a6444));
    bricks(s.things, s.all({{-150, 34}, {-60, 40}, {-50, -34}, {-150, -34}}), rgb(0xa88c70), 12);
    bricks(s.things, s.all({{70, 24}, {96, 40}, {150, 30}, {150, -34}, {60, -34}}), rgb(0xa88c70), 12);
    bricks(s.things, s.all({{-46, 118}, {46, 118}, {60, -34}, {-60, -34}}), rgb(0xb89878), 13);
    // The outer battlements jut 8 and 9 beyond the tower's top, and the feet at 114 overlap its
    // edge at 118.
    for (float x : {-54.f, -24.f, 6.f, 36.f})
        bricks(s.things, s.all({{x, 136}, {x + 19, 136}, {x + 19, 114}, {x, 114}}), rgb(0xc8a888), 13);
    s.things.fill(box({s.at(-13, 50).x, s.at(0, 50).y, 26, 40}, 13), rgb(0x2c1810));
    fire(s.lights, s.at(0, 122), 46);
}

void camp(Site& s) {
    ground(s, rgb(0x7c5c44));
    // The big middle tent comes last because it stands in front. The first entry names std::tuple,
    // which settles the list's type and lets the others be plain braces.
    for (auto [x, y, size, cloth] : {std::tuple{-70.f, 12.f, 0.8f, rgb(0xa88c68)},
                                     {74.f, 10.f, 0.8f, rgb(0x98785c)},
                                     {0.f, -8.f, 1.2f, rgb(0xc8a878)}}) {
        const auto tent = polygon(s.all({{x, y + 96 * size}, {x + 62 * size, y}, {x - 62 * size, y}}));
        s.things.fill(grown(tent, 2), INK);
        s.things.fill(tent,
                      [&, x = x, cloth = cloth](Vec2 p) { return cloth.lit(p.x < s.at(x).x ? 1.1f : 0.7f); });
        s.things.fill(polygon(s.all({{x, y + 62 * size}, {x + 17 * size, y}, {x - 17 * size, y}})),
                      rgb(0x2c1810));
    }
    s.put({"glyph=💀"}, {0, 84}, 40);
    for (float x : {-116.f, 118.f}) {
        line(s.things, {s.at(x, -10), s.at(x, 150)}, 4, 4, rgb(0x4a2410));
        banner(s.things, s.at(x, 148), 26, 60, rgb(0x7c1c14), "");
    }
    fire(s.lights, s.at(44, -26), 16);
}

void altar(Site& s) {
    ground(s, rgb(0x74503c));
    plinth(s.things, s.at(0, -18), 112, 26, 34);
    plinth(s.things, s.at(0, 8), 78, 24, 0);
    s.put({"glyph=axe"}, {26, 92}, 124);
    // After the axe, which it partly covers.
    s.put({"glyph=shield", "of=bronze"}, {-18, 82}, 112);
    for (float x : {-94.f, 94.f})
        fire(s.lights, s.at(x, 10), 20);
}

// The names that at= can give, with their builders.
constexpr Place BUILT[] = {{"village", village},
                           {"ferry", ferry},
                           {"wreck", wreck},
                           {"palace", palace},
                           {"abyss", abyss},
                           {"ruins", ruins},
                           {"bridge", bridge},
                           {"darkferry", darkferry},
                           {"citygate", citygate},
                           {"mirror", mirror},
                           {"cloudstairs", cloudstairs},
                           {"drums", drums},
                           {"drumcliff", drumcliff},
                           {"battlefield", battlefield},
                           {"beacon", beacon},
                           {"camp", camp},
                           {"altar", altar}};

}  // namespace

void paintPlace(Picture& on, const Order& order) {
    std::vector<Place> places(std::begin(BUILT), std::end(BUILT));
    places.insert(places.end(), wildPlaces().begin(), wildPlaces().end());
    // Takes the first match, so a name in BUILT wins over the same name among the wild places. An
    // unknown name leaves the picture untouched.
    const auto place = std::ranges::find(places, order.get("at"), &Place::name);
    if (place == places.end()) return;
    Picture things(on.width(), on.height());
    Site site(things, order.seed());
    place->build(site);
    // The first hour found wins: an order with both night and war is painted as night.
    const Color hour = order.has("night")  ? Color{0.52f, 0.58f, 0.88f}
                       : order.has("dusk") ? Color{0.98f, 0.8f, 0.78f}
                       : order.has("war")  ? Color{0.98f, 0.72f, 0.6f}
                       : order.has("dawn") ? Color{0.92f, 0.91f, 0.97f}
                                           : Color{1, 1, 1};
    for (int y = 0; y < things.height(); ++y)
        for (int x = 0; x < things.width(); ++x) {
            const Color c = things.at(x, y);
            // Colours are multiplied by at most 1, so they stay within the unchanged opacity. This
            // happens before things is drawn, so what was already on the picture keeps its
            // colours.
            things.set(x, y, {c.r * hour.r, c.g * hour.g, c.b * hour.b, c.a});
        }
    on.draw(things, {0, 0});
    // Last and untinted, so lanterns and fires shine in front of the things at night.
    on.draw(site.lights, {0, 0});
}

}  // namespace paint
