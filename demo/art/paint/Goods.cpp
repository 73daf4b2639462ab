// What lies in a backpack: tokens, books, ores, vessels and letters. of= names a material or a colour.

#include "Lettering.h"
#include "Sign.h"
#include "Smith.h"

namespace paint {
namespace {

// Cords, ribbons, ties and stoppers share this red, and scroll and knot fall back on it when the
// order names no colour of their own.
constexpr Color kRed = rgb(0xd0301c);

/// A commander's token with a cut character.
void token(Smith& s, const Order& order) {
    // The second argument is the stuff used when the order names none, so a plain token is bronze.
    const Stuff body = stuffOf(order, kBronze);
    // The rim is chosen by the word in of=, not by the body's colour, so that it stands out: a
    // gold token gets a lacquer rim, a silver one a darker silver, and the rest get gold.
    const Stuff rim = order.get("of") == "gold"     ? kLacquer
                      : order.get("of") == "silver" ? kSilver.lit(0.7f)
                                                    : kGold;
    // Later shapes cover earlier ones, so the tassel goes first and the body hides its upper end.
    s.fringe({50, 80});
    // twin takes half an outline, as distances from an upright middle line, and mirrors it. {31,
    // 19} therefore gives a corner at x = 81 and another at x = 19.
    s.cast(twin({{0, 4}, {10, 8}, {17, 17}, {31, 19}, {33, 30}, {28, 38}, {28, 66}, {20, 76}, {0, 84}}),
           body.rounded(8));
    s.ink(outline(twin({{0, 12}, {11, 18}, {25, 26}, {22, 36}, {22, 63}, {16, 71}, {0, 77}}), 1.8f),
          rim.color.lit(0.9f));
    s.cast(hoop(50, 14, 4, 2.6f), rim);
    s.carve(order.get("seal", "令"), {50, 46}, 36, body.color.lit(0.3f),
            mix(body.color, rgb(0xffffff), 0.65f));
}

/// A round badge of honour on a silk cord.
void medallion(Smith& s, const Order& order) {
    const Stuff body = stuffOf(order, kGold);
    s.cast(band({{30, 6}, {40, 18}, {50, 24}, {60, 18}, {70, 6}}, 5, 5), {kRed, 0.2f, 3});
    s.fringe({50, 80});
    // Eight petals stand 45 degrees apart, 27 from the middle. With a radius of 11 they reach out
    // to 38, and the disc of radius 29 laid on them next leaves only their outer 9 units in sight.
    for (int i = 0; i < 8; ++i) {
        const float angle = engine::radians(45.f * i);
        s.cast(disc(50 + 27 * std::cos(angle), 52 + 27 * std::sin(angle), 11), body.lit(0.85f));
    }
    s.cast(disc(50, 52, 29), body);
    const std::string of = order.get("of");
    // Only silver and jade have a ground of their own. Other words, and none at all, give red.
    s.cast(disc(50, 52, 22), {of == "silver" ? rgb(0x2c6c9c) : of == "jade" ? rgb(0x1c5c3c) : kRed, 0.4f, 5});
    s.carve(order.get("seal", "荣"), {50, 52}, 30);
}

/// A book bound with thread.
void book(Smith& s, const Order& order) {
    // Only the colour is taken from the order; gloss and rounding stay those of a cloth cover
    // whatever material is named.
    const Stuff cover{stuffOf(order, {rgb(0x2c5c9c)}).color, 0.25f, 4};
    // The pages sit lower and further right than the cover, which is cast over them. That leaves a
    // strip 6 wide at the right and 9 high at the bottom, where the two thin lines at y = 89 and
    // 92 mark the leaves.
    s.cast(polygon({{22, 20}, {84, 20}, {84, 95}, {22, 95}}), kPaper.lit(0.85f));
    for (float y : {89.f, 92.f})
        s.ink(slab(53, y, 60, 0.8f), rgb(0x8a6a40));
    s.cast(polygon({{15, 7}, {78, 7}, {78, 86}, {15, 86}}), cover);
    // Stitches run from x = 68 to the cover's right edge at 78, and the long thread at x = 68
    // joins their inner ends, so the book is bound on the right.
    for (float y : {16.f, 35.f, 58.f, 77.f})
        s.ink(slab(73, y, 10, 1.6f), rgb(0xf8ecc8));
    s.ink(slab(68, 46, 1.4f, 78), rgb(0xf8ecc8));
    s.cast(slab(36, 50, 21, 49), kPaper);  // leaves a corner for the icon's level
    s.ink(outline(slab(36, 50, 17, 45), 0.9f), rgb(0xb03020));
    const std::string seal = order.get("seal", "兵法");
    // Sizes are in bytes, and a Chinese character takes three in UTF-8. "兵法" has six, so it is
    // split into two characters set one above the other; a single one goes in the middle, larger.
    // Whatever follows the sixth byte is dropped.
    if (seal.size() > 3) {
        s.carve(seal.substr(0, 3), {36, 40}, 17, rgb(0x2a0d08), rgb(0xf2dfb4));
        s.carve(seal.substr(3, 3), {36, 60}, 17, rgb(0x2a0d08), rgb(0xf2dfb4));
    } else {
        s.carve(seal, {36, 50}, 20, rgb(0x2a0d08), rgb(0xf2dfb4));
    }
}

/// Strips of bamboo, tied together; the last ones are broken.
void slips(Smith& s, const Order&) {
    const Stuff bamboo{rgb(0xd0a85c), 0.2f, 4};
    s.turn(-12, {50, 50}, 0.92f);
    for (int i = 0; i < 6; ++i) {
        // Strips stand 15 apart, from x = 13 to 88. The first four reach down to y = 92, the fifth
        // breaks off at 66 and the sixth at 44.
        const float x = 13 + 15.f * i, end = i < 4 ? 92 : i == 4 ? 66 : 44;
        // The cut makes the broken edge jagged: on the fifth strip the right side ends at 59, the
        // point at 66 and the left side at 63.9. With a cut of 0 the foot is level.
        const float cut = i < 4 ? 0 : 7;
        s.cast(polygon({{x - 6.5f, 8},
                        {x + 6.5f, 8},
                        {x + 6.5f, end - cut},
                        {x + 1, end},
                        {x - 6.5f, end - cut * 0.3f}}),
               bamboo);
        // Writing starts below the upper cord and stops 14 short of the strip's end. A whole strip
        // gets six marks, the fifth three, and the sixth none, since 31 is already past 44 - 14.
        for (float y = 31; y < end - 14; y += 8.5f) {
            s.ink(slab(x, y, 5.5f, 1.6f), rgb(0x2a140c));
            // The small stroke moves 1 left on even strips and 1 right on odd ones, so the columns
            // don't look alike.
            s.ink(slab(x - 1 + 2 * (i % 2), y + 2.6f, 1.6f, 4), rgb(0x2a140c));
        }
    }
    // The upper cord crosses all six strips. The lower one, at y = 79, stops at x = 64, because
    // the last two strips have broken off above it.
    for (float y : {19.f, 79.f})
        s.cast(band({{7, y}, {35, y + 1}, {y < 50 ? 94.f : 64.f, y}}, 3.4f, 3.4f), {kRed, 0.1f, 2});
}

/// Rolled up, with a red ribbon.
void scroll(Smith& s, const Order& order) {
    // The scroll is drawn lying flat and turned as a whole, which lets it be longer than the
    // picture is wide. A knob 53 from the middle lands about 42 to the side, and with its radius
    // of 7 stays just inside the edge at 50.
    s.turn(-38);
    const Stuff silk{order.color("silk", kRed), 0.3f, 10};
    s.cast(slab(50, 50, 112, 9, 4), kWood);
    for (float x : {-3.f, 103.f})
        s.cast(disc(x, 50, 7), kGold);
    s.cast(slab(50, 50, 88, 31, 5), kPaper.rounded(14));
    s.cast(slab(12, 50, 9, 32, 3), silk);
    s.cast(slab(88, 50, 9, 32, 3), silk);
    s.cast(slab(50, 50, 10, 34, 3), silk);
    // Both loose ends start at the middle of the ribbon, and the gold disc cast last covers the
    // place where they meet.
    s.cast(band({{50, 52}, {60, 70}, {56, 84}}, 6, 4), silk);
    s.cast(band({{50, 52}, {42, 68}, {36, 78}}, 6, 4), silk);
    s.cast(disc(50, 50, 6.5f), kGold);
}

/// An open scroll with what on= names drawn on it.
void chart(Smith& s, const Order& order) {
    s.cast(polygon({{14, 16}, {86, 16}, {86, 84}, {14, 84}}), kPaper);
    s.ink(outline(slab(50, 50, 62, 58), 1.3f), rgb(0xa0522c));
    // Without on= the scroll stays blank. Otherwise a second order is built in the same key=value
    // form, passing on= as the glyph and of= unchanged, and the finished sign is set in the middle
    // at half the picture's width.
    if (const std::string on = order.get("on"); !on.empty()) {
        Order inner;
        inner.words = {"glyph=" + on, "of=" + order.get("of")};
        s.put(sign(inner, s.pixels(50)), {50, 50});
    }
    const Stuff silk = stuffOf(order, kLacquer);
    // The rollers come after the paper and the drawing: their silk spans y = 7 to 19 and 81 to 93,
    // hiding the paper's bare edges at 16 and 84.
    for (float y : {13.f, 87.f}) {
        s.cast(slab(50, y, 96, 6, 3), kGold);
        s.cast(slab(50, y, 80, 12, 5), {silk.color, 0.4f, 6});
    }
}

/// A torn page with a way to a red cross.
void treasuremap(Smith& s, const Order& order) {
    s.turn(-8);
    s.cast(polygon({{10, 16},
                    {28, 11},
                    {48, 15},
                    {70, 9},
                    {88, 15},
                    {85, 34},
                    {91, 52},
                    {82, 61},
                    {86, 76},
                    {73, 79},
                    {62, 90},
                    {48, 84},
                    {32, 91},
                    {12, 86},
                    {15, 64},
                    {9, 46}}),
           Stuff{order.color("of", rgb(0xdcb878)), 0.05f, 6});
    const Color brush = rgb(0x7a4a24);
    // Only the first point has to be spelled Vec2; it fixes the type of the list, and the bare
    // pairs after it follow. Other point lists in these painters rely on the same rule.
    for (Vec2 peak : {Vec2{28, 38}, {40, 32}, {66, 70}})
        s.ink(band({peak + Vec2{-8, 8}, peak, peak + Vec2{9, 9}}, 1.5f, 3), brush);
    s.ink(band({{54, 24}, {62, 28}, {70, 23}, {80, 27}}, 2, 2), rgb(0x3a7a9c));
    // The dots climb from the lower left and stop at (53, 51), just short of the cross, whose
    // strokes meet at (66, 45).
    for (Vec2 step : {Vec2{22, 74}, {31, 69}, {39, 63}, {45, 55}, {53, 51}})
        s.ink(disc(step.x, step.y, 2.2f), kRed);
    // Each pass draws one stroke of the cross: a lean of -1 runs from (73, 38) to (59, 52), and a
    // lean of 1 from (59, 38) to (73, 52).
    for (float lean : {-1.f, 1.f})
        s.ink(stroke({66 - 7 * lean, 38}, {66 + 7 * lean, 52}, 4.5f, 4.5f), kRed);
}

/// A paper charm with a few characters and a seal.
void charm(Smith& s, const Order& order) {
    s.turn(14);
    s.cast(slab(50, 50, 48, 92, 2), Stuff{stuffOf(order, {rgb(0xf0c04c)}).color, 0.05f, 4});
    s.ink(outline(slab(50, 50, 39, 83), 1.6f), kRed);
    // turn sets the angle anew rather than adding to it, so 0 brings back the upright. The
    // characters stand straight on tilted paper, and their places, 54 above and 47 below, follow
    // its slant.
    s.turn(0);
    const std::string words = order.get("seal", "敕令");
    // As in book, three bytes make one character. The words must be at least three bytes long,
    // since substr needs a start no greater than the size; with exactly three the second piece is
    // empty.
    s.carve(words.substr(0, 3), {54, 31}, 31, kRed, rgb(0xf0c04c));
    s.carve(words.substr(3, 3), {47, 61}, 31, kRed, rgb(0xf0c04c));
}

/// Paper strips hang from a lacquered board: no battle today.
void truce(Smith& s, const Order&) {
    s.cast(band({{24, 26}, {50, 6}, {76, 26}}, 3, 3), {kRed, 0.2f, 2});
    s.cast(slab(50, 54, 76, 62, 6), kWood.rounded(6));
    s.cast(slab(50, 54, 62, 48, 3), Stuff{rgb(0xf0e4c8), 0.1f, 3});
    s.carve("免战", {50, 54}, 29, rgb(0x2a0d08), rgb(0xf0e4c8));
    // The nails sit on the wooden frame, between the board's edge at x = 12 and the pale panel's
    // at 19.
    for (float x : {16.f, 84.f})
        for (float y : {28.f, 80.f})
            s.cast(disc(x, y, 4.5f), kGold);
}

/// Broken out of something precious.
void shard(Smith& s, const Order& order) {
    const Stuff jade = stuffOf(order, kJade);
    s.turn(10);
    s.cast(polygon({{14, 62},
                    {18, 36},
                    {36, 16},
                    {62, 10},
                    {70, 30},
                    {60, 38},
                    {66, 52},
                    {52, 56},
                    {48, 72},
                    {34, 66},
                    {26, 76}}),
           Stuff{jade.color, 0.9f, 10});
    s.ink(band({{27, 58}, {31, 39}, {44, 27}, {58, 22}}, 2.6f, 1.6f), mix(jade.color, rgb(0xffffff), 0.7f));
    // The two splinters are a little darker than the main piece, and the smallest is rounded less.
    s.cast(polygon({{66, 66}, {84, 54}, {90, 72}, {74, 84}}), Stuff{jade.color.lit(0.9f), 0.9f, 9});
    s.cast(polygon({{46, 86}, {56, 80}, {60, 92}}), Stuff{jade.color.lit(0.9f), 0.9f, 6});
}

/// Facets around a peak, each as bright as it turns to the light.
void facets(Smith& s, const std::vector<Vec2>& rim, Vec2 peak, const Stuff& stuff) {
    // The whole shape is cast first for its body and edge; the flat triangles inked on it then
    // give each side its own tone.
    s.cast(polygon(rim), stuff);
    for (size_t i = 0; i < rim.size(); ++i) {
        // out points from the peak to the middle of one edge. The remainder joins the last corner
        // to the first, and an empty rim never gets here.
        const Vec2 a = rim[i], b = rim[(i + 1) % rim.size()], out = (a + b) * 0.5f - peak;
        // The light comes from the upper left, along (-0.6, -0.8), which has length 1, so the
        // result stays within -1 and 1. In ore, the edge from (18, 40) to (36, 16) gives out =
        // (-17, -16) and light of about 0.98. The floor of 1 prevents a division by zero when an
        // edge's middle falls on the peak.
        const float light = (-0.6f * out.x - 0.8f * out.y) / std::max(1.0f, out.length());
        // Lit sides move towards a warm white, by at most 0.35 for a dull stuff and 0.75 for one
        // with gloss 1. Sides turned away darken by as much as they face from the light, and a
        // side at exactly 0 keeps its colour.
        const Color c = light > 0 ? mix(stuff.color, rgb(0xfffdf0), light * (0.35f + 0.4f * stuff.gloss))
                                  : mix(stuff.color, stuff.color.lit(0.35f), -light);
        s.ink(polygon({a, b, peak}), c);
    }
}

/// A cluster of crystals.
void crystal(Smith& s, const Order& order) {
    const Stuff stone{stuffOf(order, {rgb(0xe0409c)}).color, 1, 6};
    // foot is the middle of the base, and also the point the prism is turned about, so each leans
    // without leaving its place. The shoulders lie at 72 percent of the height: the tallest has
    // its foot at y = 88, its tip at 8 and its shoulders at 30.4.
    auto prism = [&](Vec2 foot, float lean, float half, float high) {
        s.turn(lean, foot);
        // The axis has to be passed here because the prism stands at foot.x and not at the
        // picture's middle.
        s.cast(twin({{0.1f, foot.y - high}, {half, foot.y - high * 0.72f}, {half * 0.85f, foot.y}}, false,
                    foot.x),
               stone);
        // The lightest face covers the left side, a fainter one the right of the tip, and a dark
        // strip runs down the right edge. The first two share the ridge point at 64 percent of the
        // height, so changing it in one opens a seam.
        s.ink(polygon({{foot.x - half, foot.y - high * 0.72f},
                       {foot.x, foot.y - high},
                       {foot.x - half * 0.15f, foot.y - high * 0.64f},
                       {foot.x - half * 0.2f, foot.y},
                       {foot.x - half * 0.85f, foot.y}}),
              mix(stone.color, rgb(0xffffff), 0.55f));
        s.ink(polygon({{foot.x, foot.y - high},
                       {foot.x + half, foot.y - high * 0.72f},
                       {foot.x - half * 0.15f, foot.y - high * 0.64f}}),
              mix(stone.color, rgb(0xffffff), 0.25f));
        s.ink(polygon({{foot.x + half, foot.y - high * 0.72f},
                       {foot.x + half * 0.85f, foot.y},
                       {foot.x + half * 0.35f, foot.y},
                       {foot.x + half * 0.4f, foot.y - high * 0.67f}}),
              stone.color.lit(0.55f));
    };
    // Order sets the depth: the two slanted prisms lie behind, the tall one stands before them,
    // and the two short ones hide the feet.
    prism({40, 84}, -34, 10, 52);
    prism({62, 84}, 32, 11, 56);
    prism({50, 88}, -2, 15, 80);
    prism({34, 90}, -14, 8, 32);
    prism({68, 90}, 16, 8, 30);
}

/// A rough stone; "glow" has fire in its cracks, "cut" is a polished one.
void ore(Smith& s, const Order& order) {
    const Stuff stone = stuffOf(order, kStone);
    const Color fire = order.color("glow", rgb(0));
    // The glow is inked before the stone, which covers its middle and leaves only the rim of light
    // to show.
    if (!order.get("glow").empty()) s.ink(disc(50, 54, 40), fire.faded(0.75f), 16);
    // The second and third calls lay further faces over the first. All three share corners such as
    // (44, 44), the peak of the first, and the cracks below run through the same points, so these
    // numbers have to be moved together.
    facets(s, {{18, 40}, {36, 16}, {62, 12}, {84, 32}, {90, 60}, {74, 84}, {44, 90}, {16, 76}, {9, 58}},
           {44, 44}, stone);
    facets(s, {{44, 44}, {62, 12}, {84, 32}, {72, 54}}, {62, 36}, stone);
    facets(s, {{44, 44}, {72, 54}, {74, 84}, {44, 90}, {32, 66}}, {54, 64}, stone.lit(0.9f));
    if (order.get("glow").empty()) return;
    for (const auto& crack : {std::vector<Vec2>{{36, 18}, {44, 44}, {32, 66}, {18, 74}},
                              {{84, 34}, {72, 54}, {44, 44}},
                              {{72, 54}, {64, 70}, {72, 84}}}) {
        // A broad line in the fire's colour goes under a thin one that is three quarters white,
        // which makes the crack look hottest in its middle.
        s.ink(band(crack, 5, 2.5f), fire, 3);
        s.ink(band(crack, 2, 1), mix(fire, rgb(0xffffff), 0.75f));
    }
}

/// Cast bars in a heap.
void bars(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kIron);
    // x and y give the left front corner of the top face. The top goes 14 up from there, the front
    // 16 down, and the whole bar spans x - 4 to x + 52.
    auto bar = [&](float x, float y) {
        // The full outline is cast dark first; the lighter top face then covers its upper part,
        // and what stays dark reads as the front.
        s.cast(
            polygon(
                {{x, y}, {x + 12, y - 14}, {x + 46, y - 14}, {x + 50, y}, {x + 52, y + 16}, {x - 4, y + 16}}),
            metal.lit(0.75f));
        s.cast(polygon({{x, y}, {x + 10, y - 14}, {x + 42, y - 14}, {x + 48, y}}),
               Stuff{mix(metal.color, rgb(0xffffff), 0.25f), metal.gloss, 3});
        s.ink(outline(slab(x + 24, y + 8, 30, 8, 2), 1.2f), metal.color.lit(0.4f));
    };
    // The second bar overlaps the first between x = 44 and 56. The third, from 22 to 78, comes
    // last because it lies on both.
    bar(4, 66);
    bar(48, 66);
    bar(26, 34);
}

// A glazed bottle in two colours: of= sets the glaze, while paint= sets the lines and the
// character together. The stopper is red whatever the order says, and the gold ring cast last
// hides the joint at y = 32.
void vial(Smith& s, const Order& order) {
    const Stuff glaze{stuffOf(order, {rgb(0xe8f0f4)}).color, 0.9f, 16};
    const Color blue = order.color("paint", rgb(0x2c5cb0));
    s.cast(twin({{0, 32}, {9, 32}, {10, 40}, {26, 52}, {30, 70}, {22, 90}, {0, 93}}, true), glaze);
    // Both lines sag by 4 in the middle, which makes the flat outline look round.
    s.ink(band({{27, 60}, {50, 64}, {73, 60}}, 1.6f, 1.6f), blue);
    s.ink(band({{25, 84}, {50, 88}, {75, 84}}, 1.6f, 1.6f), blue);
    s.carve(order.get("seal", "药"), {50, 75}, 20, blue, rgb(0xf4f8fa));
    s.cast(twin({{0, 10}, {9, 10}, {13, 20}, {10, 30}, {0, 32}}, true), {kRed, 0.2f, 8});
    s.cast(slab(50, 32, 24, 5, 2.5f), kGold);
}

/// Wine, under red paper.
void winejar(Smith& s, const Order& order) {
    s.cast(twin({{0, 26}, {16, 27}, {18, 34}, {36, 46}, {38, 66}, {24, 92}, {0, 93}}, true),
           stuffOf(order, kClay));
    s.cast(twin({{0, 9}, {16, 11}, {21, 20}, {20, 32}, {0, 34}}, true), {kRed, 0.15f, 9});
    // The cover reaches down to y = 34 over the jar's neck, and this ring is laid across the
    // overlap.
    s.cast(slab(50, 31, 42, 5, 2.5f), kGold);
    s.cast(polygon({{50, 42}, {70, 62}, {50, 82}, {30, 62}}), {kRed, 0.1f, 3});
    s.carve(order.get("seal", "酒"), {50, 62}, 23);
}

// A tied sack: the gathered top and the belly overlap near y = 27, and the red tie is cast over
// that seam. Only the colour comes from the order, with gloss fixed at 0 so that named metals
// still look like cloth.
void sack(Smith& s, const Order& order) {
    const Stuff linen{stuffOf(order, {rgb(0xd0a468)}).color, 0, 16};
    s.cast(twin({{0, 10}, {16, 6}, {20, 14}, {10, 26}, {0, 27}}), linen);
    s.cast(twin({{0, 26}, {10, 27}, {30, 44}, {38, 70}, {32, 90}, {0, 94}}, true), linen);
    s.cast(slab(50, 27, 26, 6, 3), {kRed, 0.2f, 3});
    // The pale patch uses the same colour that carve gets as its last argument, so the two should
    // change together.
    s.ink(disc(50, 63, 19), rgb(0xf6e6c0));
    s.carve(order.get("seal", "粮"), {50, 63}, 28, rgb(0x5a2410), rgb(0xf6e6c0));
}

/// A bundle that a traveller ties over his shoulder.
void bundle(Smith& s, const Order& order) {
    const Stuff cloth{stuffOf(order, {rgb(0x3c78b4)}).color, 0.05f, 18};
    s.cast(twin({{0, 34}, {20, 36}, {40, 54}, {42, 76}, {28, 92}, {0, 94}}, true), cloth);
    for (Vec2 dot : {Vec2{28, 60}, {42, 78}, {60, 62}, {76, 74}, {58, 88}, {24, 80}})
        s.ink(polygon(star(dot, 4.5f, 2, 4)), rgb(0xf4e4b8));
    // side mirrors each ear of the knot about x = 50. Both begin at (50, 38), where the ellipse
    // cast afterwards covers the join.
    for (float side : {-1.f, 1.f})
        s.cast(blob({{50, 38},
                     {50 + 14 * side, 16},
                     {50 + 32 * side, 8},
                     {50 + 34 * side, 22},
                     {50 + 20 * side, 34}}),
               cloth.rounded(8));
    s.cast(ellipse({50, 37}, 11, 8), cloth.rounded(8));
}

/// Sweet cakes on a plate.
void cakes(Smith& s, const Order&) {
    s.cast(ellipse({50, 76}, 46, 15), {rgb(0xe4ecf4), 0.9f, 8});
    s.ink(outline(ellipse({50, 75}, 39, 10.5f), 1.4f), rgb(0x2c5cb0));
    const Stuff cake{rgb(0xf8d878), 0.15f, 5};
    // The upper cake comes last because it rests on the other two. Each has a darker side 31 wide
    // under a top of radius 15.5, so their edges meet.
    for (Vec2 at : {Vec2{32, 60}, {66, 60}, {49, 36}}) {
        s.cast(slab(at.x, at.y + 7, 31, 22, 4), cake.lit(0.85f));
        s.cast(ellipse({at.x, at.y - 3}, 15.5f, 7), cake);
        // The middle dot sits 2 higher and the outer ones 1 lower, following the curve of the top.
        for (float i : {-7.f, 0.f, 7.f})
            s.ink(disc(at.x + i, at.y - 3 + (i == 0 ? -2 : 1), 1.9f), rgb(0xe07818));
    }
}

/// Steamed buns in their basket.
void buns(Smith& s, const Order&) {
    const Stuff dough{rgb(0xfff4e0), 0.15f, 14};
    // The rear bun comes first and the front two overlap it. The basket, cast later from y = 58
    // down, hides their lower ends at 68.
    for (Vec2 at : {Vec2{50, 34}, {27, 50}, {73, 50}}) {
        s.cast(blob({at + Vec2{-23, 8}, at + Vec2{-15, -10}, at + Vec2{-3, -19}, at + Vec2{3, -19},
                     at + Vec2{15, -10}, at + Vec2{23, 8}, at + Vec2{0, 18}}),
               dough);
        // Three folds fan out from the top: the middle one drops straight, and the others drift
        // from 2 to 11 units sideways.
        for (float side : {-1.f, 0.f, 1.f})
            s.ink(band({at + Vec2{side * 2, -16}, at + Vec2{side * 7, -9}, at + Vec2{side * 11, -1}}, 1.8f,
                       0.8f),
                  rgb(0xc89868));
    }
    const Stuff bamboo{rgb(0xd09850), 0.3f, 6};
    s.cast(slab(50, 74, 92, 32, 6), bamboo);
    for (float x = 12; x < 92; x += 9.5f)
        s.ink(slab(x, 74, 1.4f, 18), rgb(0x7a4a1c, 0.8f));
    for (float y : {62.f, 87.f})
        s.cast(slab(50, y, 96, 6, 3), bamboo.lit(0.8f));
}

// A flower built from the outside in: leaves, then three rings of petals, each smaller and lighter
// than the one beneath and covering its inner ends, then gold stamens over the centre.
void peony(Smith& s, const Order& order) {
    const Color pink = stuffOf(order, {rgb(0xf0508c)}).color;
    for (Vec2 leaf : {Vec2{16, 78}, {84, 78}, {50, 94}})
        s.cast(blob({{50, 60},
                     {(50 + leaf.x) / 2 - 8, (60 + leaf.y) / 2 + 6},
                     leaf,
                     {(50 + leaf.x) / 2 + 8, (60 + leaf.y) / 2 - 6}}),
               {rgb(0x3c8c3c), 0.2f, 7});
    for (auto [radius, count, size, light] :
         {std::tuple{27.f, 8, 15.f, 0.8f}, {17.f, 7, 12.f, 1.f}, {8.f, 5, 9.f, 1.15f}})
        for (int i = 0; i < count; ++i) {
            // Adding radius * 7 degrees turns each ring by its own amount (189, 119 and 56), so
            // petals of neighbouring rings don't line up.
            const float angle = engine::radians(360.f * i / count + radius * 7);
            // The height is squeezed to 0.92 for a slightly tilted view. Rounding equal to the
            // radius makes each petal a full dome, and only the innermost ring, with light above
            // 1, gets white mixed in.
            s.cast(disc(50 + radius * std::cos(angle), 47 + radius * std::sin(angle) * 0.92f, size),
                   {mix(pink.lit(light), rgb(0xffffff), light > 1 ? 0.3f : 0), 0.15f, size});
        }
    for (Vec2 d : {Vec2{0, 0}, {5, 2}, {-5, 2}, {1, -5}})
        s.cast(disc(50 + d.x, 46 + d.y, 2.6f), kGold);
}

// A bowl of tea built from the bottom up: saucer, foot, wall, rim, tea. The tea's ellipse is 6
// narrower than the rim on either side, which leaves the lip showing. The order changes nothing.
void teabowl(Smith& s, const Order&) {
    const Stuff china{rgb(0xe4f0ea), 0.9f, 14};
    s.cast(ellipse({50, 84}, 44, 10), kWood.rounded(6));
    s.cast(slab(50, 78, 28, 10, 3), china);
    s.cast(twin({{0, 42}, {38, 42}, {34, 62}, {18, 78}, {0, 79}}, true), china);
    s.cast(ellipse({50, 43}, 38, 11), china);
    s.cast(ellipse({50, 44}, 32, 8), {rgb(0xc8801c), 0.8f, 6});
    s.ink(band({{20, 62}, {50, 69}, {80, 62}}, 1.6f, 1.6f), rgb(0x2c8c6c));
    // Steam starts at the rim's far edge, y = 32, and thins from 3.4 to 1 as it rises.
    for (float x : {38.f, 52.f, 65.f})
        s.ink(band({{x, 32}, {x + 5, 24}, {x - 3, 14}, {x + 3, 5}}, 3.4f, 1), rgb(0xffffff, 0.75f), 3);
}

// A sheaf of thirteen blades that cross at (50, 60), where the red tie covers them. Each foot
// stands on the side opposite to its tip.
void fodder(Smith& s, const Order& order) {
    const Stuff grass{stuffOf(order, {rgb(0x6cb83c)}).color, 0.1f, 3};
    for (int i = 0; i < 13; ++i) {
        // As 5 and 13 share no factor, i * 5 % 13 takes each value from 0 to 12 once. The lean
        // runs over -36 to 36 in steps of 6 but in mixed order: -36, -6, 24, -24 and so on. Blades
        // drawn one after another thus lie apart and overlap unevenly.
        const float lean = (i * 5 % 13 - 6) * 6.f;
        // Tips sink as the lean grows: an upright blade ends at y = 8, one leaning by 36 at 20.6.
        s.cast(band({{50 - lean * 0.5f, 94},
                     {50, 60},
                     {50 + lean * 0.7f, 30},
                     {50 + lean * 1.1f, 8 + std::abs(lean) * 0.35f}},
                    5, 1.5f),
               grass.lit(0.8f + 0.07f * (i % 4)));
    }
    s.cast(slab(50, 62, 30, 9, 4), {kRed, 0.1f, 4});
}

// A stick of ink leaning over its grinding stone, with fixed colours. The stick and its gold
// border are drawn upright and turned about (50, 44).
void inkstick(Smith& s, const Order&) {
    s.cast(polygon({{8, 60}, {74, 60}, {94, 84}, {26, 94}}), kStone.lit(0.6f));
    s.cast(ellipse({48, 76}, 24, 9), {rgb(0x14141c), 1, 5});
    s.turn(38, {50, 44});
    s.cast(slab(50, 36, 24, 72, 3), {rgb(0x2c2c3c), 0.7f, 5});
    s.ink(outline(slab(50, 36, 17, 64, 2), 1.3f), kGold.color);
    // The character stays upright, so it is placed by hand near where the turned stick has its
    // middle, about (55, 38).
    s.turn(0);
    s.carve("墨", {55, 36}, 20, kGold.color, rgb(0x14141c));
}

/// A lord's seal of jade.
void seal(Smith& s, const Order& order) {
    // Here the whole stuff is kept, not just its colour, so a named metal also brings its own
    // gloss and rounding.
    const Stuff jade = stuffOf(order, {rgb(0xd8ecc8), 0.9f, 7});
    s.cast(slab(50, 84, 72, 14, 2), {kRed, 0.5f, 4});
    s.cast(polygon({{14, 56}, {24, 44}, {76, 44}, {86, 56}, {86, 78}, {14, 78}}), jade);
    s.ink(slab(50, 57, 72, 1.4f), jade.color.lit(0.55f));
    // The carved handle reaches to y = 46, past the block's top at 44, so no gap shows between
    // them.
    s.cast(blob({{26, 44},
                 {24, 28},
                 {36, 22},
                 {40, 10},
                 {52, 8},
                 {56, 18},
                 {72, 24},
                 {80, 34},
                 {76, 45},
                 {50, 46}}),
           jade);
    s.cast(band({{40, 32}, {50, 28}, {62, 34}, {66, 42}}, 4, 3), jade.lit(0.85f));
    s.ink(disc(45, 18, 1.9f), INK);
    s.cast(band({{50, 10}, {58, 4}, {64, 6}}, 3.4f, 1.4f), kGold);
    s.cast(band({{20, 48}, {12, 58}, {10, 70}}, 3, 3), {kRed, 0.2f, 3});
}

/// A plain seal for everyday use, with its face to the viewer: it can be told at any size.
void chop(Smith& s, const Order& order) {
    s.cast(disc(50, 15, 13), kGold);
    // Ring, neck and block overlap, at y = 22 to 28 and 36 to 40, so they read as one piece of
    // gold.
    s.cast(twin({{9, 22}, {12, 30}, {30, 40}, {0, 40}}), kGold);
    s.cast(slab(50, 66, 82, 60, 7), kGold);
    // The red face leaves a gold frame 7 wide at the sides and 6 at top and bottom.
    s.ink(slab(50, 66, 68, 48, 3), kRed);
    s.carve(order.get("seal", "印"), {50, 66}, 46, rgb(0xfff6e0), rgb(0x7c1408));
}

/// An alchemist's pill: a glazed ball with a golden seal.
void pill(Smith& s, const Order& order) {
    const Color color = stuffOf(order, {rgb(0xd83a2a)}).color;
    s.ink(disc(50, 50, 40), rgb(0xfff0b0, 0.8f), 14);
    // Rounding equal to the radius carries the curve right to the middle, which makes a ball and
    // not a disc with a soft edge.
    s.cast(disc(50, 50, 37), {color, 1, 37});
    if (const std::string seal = order.get("seal"); !seal.empty()) {
        s.ink(hoop(50, 51, 25, 2), rgb(0xffe08a));
        s.carve(seal, {50, 51}, 31, rgb(0xffe9a0), color.lit(0.4f));
    } else {
        std::vector<Vec2> spiral;
        // Without a seal, eleven points one radian apart form a spiral: the radius grows by 2 a
        // step, from 0 in the middle to 20 at the last.
        for (float turn = 0; turn < 11; turn += 1)
            spiral.push_back(Vec2{50, 50} + Vec2{std::cos(turn), std::sin(turn)} * (2 * turn));
        s.ink(band(spiral, 2.4f, 4), rgb(0xffe08a));
    }
    // The gleam goes on last, above seal or spiral, at the upper left, where facets takes its
    // light from too.
    s.ink(disc(35, 33, 6.5f), rgb(0xffffff, 0.85f), 4);
}

/// A knot of red cord, for good fellowship.
void knot(Smith& s, const Order& order) {
    const Stuff cord{stuffOf(order, {kRed}).color, 0.3f, 3.5f};
    s.cast(band({{50, 18}, {44, 8}, {50, 2}, {56, 8}, {50, 18}}, 3, 3), cord);
    for (float side : {-1.f, 1.f})
        for (float y : {32.f, 56.f})
            s.cast(outline(ellipse({50 + 27 * side, y}, 9, 7), 4.5f), cord);
    // The weave is built as a plain square and turned by 45 degrees to stand on its corner; the
    // darker slab beneath shows between the cords.
    s.turn(45, {50, 44});
    s.cast(slab(50, 44, 44, 44, 4), cord.lit(0.7f));
    for (float at : {-16.f, -5.4f, 5.4f, 16.f}) {
        s.cast(slab(50 + at, 44, 7, 46, 3.5f), cord);
    }
    // Upright cords already lie everywhere, so a short crosswise piece is added only where the sum
    // has an odd tens digit: -16 and -5.4 give 18.6 and get one, two times -16 gives 8 and gets
    // none. Adding 40 keeps the sums positive before the cast.
    for (float at : {-16.f, -5.4f, 5.4f, 16.f})
        for (float over : {-16.f, -5.4f, 5.4f, 16.f})
            if ((static_cast<int>(at + over + 40) / 10) % 2) s.cast(slab(50 + over, 44 + at, 11, 7, 3), cord);
    // Back to upright, so that the tassels hang straight from the diamond's lower corner, near y =
    // 75.
    s.turn(0);
    for (float x : {43.f, 57.f})
        s.fringe({x, 76});
}

/// A round charm of the eight trigrams.
void bagua(Smith& s, const Order& order) {
    const Stuff jade = stuffOf(order, kJade);
    s.cast(polygon([] {
               std::vector<Vec2> corners;
               for (int i = 0; i < 8; ++i) {
                   // Starting at 22.5 degrees puts flat sides, not corners, at top and bottom, so
                   // each trigram sits along a side.
                   const float angle = engine::radians(22.5f + 45 * i);
                   corners.push_back(Vec2{50, 50} + Vec2{std::cos(angle), std::sin(angle)} * 47);
               }
               return corners;
           }()),
           jade);
    for (int i = 0; i < 8; ++i) {
        // Each trigram is drawn at the top of the picture, and the turn carries it to its side.
        s.turn(45.f * i);
        for (int row = 0; row < 3; ++row) {
            // Lines shorten towards the centre, where there is less room: half widths of 9, 7.9
            // and 6.8.
            const float y = 12 + 5.2f * row, half = 9 - 1.1f * row;
            // Three bits belong to each trigram, the lowest to its outermost line: i = 2 and row =
            // 1 read bit 7. A set bit draws a whole line, a clear one two pieces with a gap.
            if ((0b110100101110010011101000 >> (i * 3 + row)) & 1)
                s.ink(slab(50, y, half * 2, 3), INK);
            else
                for (float side : {-1.f, 1.f})
                    s.ink(slab(50 + side * half * 0.62f, y, half * 0.8f, 3), INK);
        }
    }
    s.turn(20);
    s.cast(disc(50, 50, 23), {rgb(0xfff8e8), 0.3f, 4});
    // The order matters here: first the right half is darkened, then a dark disc above and a light
    // one below bend the border, then come the dots. Their radius of 11.5 is half of 23, so the
    // two discs touch at the centre and just reach the edge.
    s.ink(common(disc(50, 50, 23), box({50, 20, 40, 60})), rgb(0x1c1420));
    s.ink(disc(50, 38.5f, 11.5f), rgb(0x1c1420));
    s.ink(disc(50, 61.5f, 11.5f), rgb(0xfff8e8));
    s.ink(disc(50, 38.5f, 3.4f), rgb(0xfff8e8));
    s.ink(disc(50, 61.5f, 3.4f), rgb(0x1c1420));
}

// A key drawn upright and turned to lie along the diagonal, which makes room for its length: the
// shaft ends at y = 101 before the turn. The teeth stick out to one side only, and the jewel sits
// in the middle of the ring.
void key(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kGold);
    s.turn(45);
    s.cast(slab(50, 62, 8, 78, 3), metal);
    for (float y : {78.f, 92.f})
        s.cast(slab(60, y, 17, 7, 2), metal);
    s.cast(hoop(50, 8, 15, 8), metal);
    s.cast(disc(50, 28, 7), metal);
    s.jewel(50, 8, 5, kRed);
}

// Ties the names used for these goods to their painters. A new painter needs a row here and must
// take a Smith and an Order like the others; facets has no row, as it is only a helper for ore.
const Looks GOODS = {{"token", make<token>},
                     {"medallion", make<medallion>},
                     {"book", make<book>},
                     {"slips", make<slips>},
                     {"scroll", make<scroll>},
                     {"chart", make<chart>},
                     {"treasuremap", make<treasuremap>},
                     {"charm", make<charm>},
                     {"truce", make<truce>},
                     {"shard", make<shard>},
                     {"crystal", make<crystal>},
                     {"ore", make<ore>},
                     {"bars", make<bars>},
                     {"vial", make<vial>},
                     {"winejar", make<winejar>},
                     {"sack", make<sack>},
                     {"bundle", make<bundle>},
                     {"cakes", make<cakes>},
                     {"peony", make<peony>},
                     {"teabowl", make<teabowl>},
                     {"fodder", make<fodder>},
                     {"inkstick", make<inkstick>},
                     {"seal", make<seal>},
                     {"chop", make<chop>},
                     {"knot", make<knot>},
                     {"bagua", make<bagua>},
                     {"key", make<key>},
                     {"pill", make<pill>},
                     {"buns", make<buns>}};

}  // namespace
}  // namespace paint
