// What stands for a place or a deed: banners, gifts, letters, crowns.

#include "Smith.h"

namespace paint {
namespace {

// The red shared by the cloths, wrappers and gems here; shapes that need another red spell it out.
constexpr Color kRed = rgb(0xd0301c);

/// A banner on its pole, with a character.
void flag(Smith& s, const Order& order) {
    // Takes only the colour from the order's stuff; the other two numbers are fixed, so the banner
    // looks like cloth whatever stuff is asked for.
    const Stuff cloth{stuffOf(order, {kRed}).color, 0.1f, 6};
    s.cast(slab(22, 53, 5, 88, 2), kWood);
    s.cast(polygon({{22, -4}, {28, 8}, {22, 16}, {16, 8}}), kGold);
    // The cloth begins and ends at x = 24, over the pole that spans 19.5 to 24.5, so no gap shows
    // between them.
    s.cast(polygon(curve(
               {{24, 16}, {44, 12}, {66, 19}, {92, 14}, {84, 40}, {93, 66}, {68, 70}, {46, 63}, {24, 68}},
               false)),
           cloth);
    s.ink(band({{28, 63}, {46, 58}, {68, 64}, {88, 61}}, 2.4f, 2.4f), kGold.color);
    s.ink(band({{28, 21}, {44, 17}, {66, 24}, {87, 19}}, 2.4f, 2.4f), kGold.color);
    s.carve(order.get("seal", "帅"), {56, 41}, 34);
}

/// A tripod of bronze: renown.
void tripod(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kGold);
    // Side is -1 and then 1, which mirrors a part about the middle line: 50 + 26 * side gives 24
    // and 76. Other figures here use the same device.
    for (float side : {-1.f, 1.f}) {
        s.cast(band({{50 + 26 * side, 30}, {50 + 28 * side, 10}, {50 + 16 * side, 10}, {50 + 15 * side, 30}},
                    6, 6),
               metal);
        s.cast(band({{50 + 20 * side, 66}, {50 + 25 * side, 80}, {50 + 23 * side, 94}}, 13, 8), metal);
    }
    // The legs come before the bowl, which reaches down to y = 77 and so covers their upper ends
    // at 66 and 68. In the same way the rim below hides the ends of the two handles at y = 30.
    s.cast(band({{50, 68}, {50, 96}}, 12, 8), metal);
    s.cast(twin({{0, 32}, {36, 32}, {38, 46}, {32, 66}, {14, 76}, {0, 77}}, true), metal.rounded(16));
    s.cast(slab(50, 31, 80, 9, 3), metal);
    s.ink(slab(50, 44, 62, 2), metal.color.lit(0.5f));
    for (float side : {-1.f, 1.f}) {
        s.ink(outline(slab(50 + 17 * side, 55, 10, 9, 1), 2), metal.color.lit(0.5f));
        s.ink(slab(50 + 17 * side, 55, 3, 2), metal.color.lit(0.5f));
    }
    s.jewel(50, 55, 5, kRed);
}

/// An upright envelope with a red strip for the name.
void letter(Smith& s, const Order&) {
    // The turn holds for everything cast after it, until the next call sets another angle.
    s.turn(12);
    s.cast(slab(50, 50, 60, 88, 3), kPaper);
    s.cast(polygon({{20, 6}, {80, 6}, {72, 19}, {28, 19}}), kPaper.lit(0.9f));
    s.cast(slab(50, 54, 22, 58, 1), {kRed, 0.1f, 3});
    // The characters stay upright while the paper leans, so their places follow the leaning strip
    // by hand: 10 above the middle it has moved about 2 to the right, 15 below about 3 to the
    // left.
    s.turn(0);
    s.carve("亲", {53, 40}, 17);
    s.carve("启", {48, 65}, 17);
}

/// A lacquered box under a golden bow.
void giftbox(Smith& s, const Order& order) {
    const Stuff box = stuffOf(order, kLacquer);
    s.cast(slab(50, 68, 72, 48, 4), box.rounded(9));
    s.cast(slab(50, 68, 13, 48), kGold);
    // The lid is 84 wide against 72, so it juts out 6 on each side. It covers the upper part of
    // the box and its ribbon, which is why the ribbon is cast again on the lid.
    s.cast(slab(50, 42, 84, 17, 4), box.lit(1.1f));
    s.cast(slab(50, 42, 14, 17), kGold);
    for (float side : {-1.f, 1.f}) {
        s.cast(band({{50, 32}, {50 + 14 * side, 34}, {50 + 20 * side, 48}}, 7, 6), kGold);
        s.cast(outline(blob({{50, 30}, {50 + 14 * side, 10}, {50 + 32 * side, 12}, {50 + 28 * side, 28}}), 7),
               kGold);
    }
    // The knot comes last, because it hides the point where loops and tails meet.
    s.cast(ellipse({50, 30}, 8, 7), kGold);
}

// Hangs five pairs of crackers on a string and lets sparks fly at its lower end.
void firecrackers(Smith& s, const Order&) {
    s.cast(band({{50, 2}, {50, 14}, {50, 88}}, 3, 3), {kRed, 0.1f, 2});
    // Goes from the lowest row to the highest, so that each pair overlaps the one beneath it.
    for (int row = 4; row >= 0; --row)
        for (float side : {-1.f, 1.f}) {
            // The pivot lies on the string at the height of the row, so both crackers of a pair
            // swing about the same point. The gold strips below are inked under the same turn and
            // stay on the paper.
            s.turn(side * 28, {50, 18.f + row * 15});
            s.cast(slab(50 + side * 15, 25.f + row * 15, 11, 25, 2), {kRed, 0.5f, 5});
            for (float end : {14.5f, 35.5f})
                s.ink(slab(50 + side * 15, end + row * 15, 11, 3), kGold.color);
        }
    s.turn(0);
    s.jewel(50, 12, 6, kRed);
    // Only the first entry names its type; the others are converted to it.
    for (auto [x, y, size] : {std::tuple{24.f, 86.f, 11.f}, {76.f, 87.f, 10.f}, {50.f, 86.f, 13.f}}) {
        s.ink(disc(x, y, size), rgb(0xffb020, 0.8f), 9);
        s.ink(polygon(star({x, y}, size, size * 0.3f, 6)), rgb(0xfff8c0));
    }
}

// Lays a brush across the picture, over a stroke of ink that it has left.
void brush(Smith& s, const Order&) {
    // Inked before the turn, so the stroke stays level and lies under the brush.
    s.ink(band({{8, 84}, {28, 92}, {56, 86}, {80, 93}}, 8, 2), rgb(0x14101c, 0.85f));
    s.turn(38);
    // The brush is drawn standing and longer than the picture, from y = -10 to 110. Turned by 38
    // degrees about the middle, its tip, 60 below the middle, lands near (13, 97), inside again.
    // Shorten or turn it only with both ends in mind.
    s.cast(twin({{5, 66}, {8, 80}, {6, 96}, {0.2f, 110}}, true), {rgb(0x2c2430), 0.3f, 7});
    s.cast(slab(50, 28, 10, 72, 4), {rgb(0xc89048), 0.5f, 5});
    s.cast(slab(50, 65, 14, 12, 3), kGold);
    s.cast(slab(50, -7, 12, 6, 3), kLacquer);
}

/// A nobleman's golden crown, with the pin that holds it.
void crown(Smith& s, const Order&) {
    // The pin goes first, so that the crown covers its middle and only the ends stick out.
    s.cast(slab(50, 66, 98, 5, 2.5f), kJade);
    for (float x : {3.f, 97.f})
        s.cast(disc(x, 66, 5), kJade);
    for (float side : {-1.f, 1.f})
        s.cast(blob({{50 + 14 * side, 78},
                     {50 + 34 * side, 74},
                     {50 + 43 * side, 48},
                     {50 + 36 * side, 22},
                     {50 + 30 * side, 42},
                     {50 + 18 * side, 52}}),
               kGold.lit(0.9f));
    s.cast(twin({{0, 6}, {8, 22}, {20, 34}, {22, 56}, {20, 80}, {0, 80}}, true), kGold.rounded(12));
    s.cast(twin({{0, 24}, {6, 34}, {10, 46}, {6, 56}, {0, 58}}, true), kLacquer);
    s.cast(slab(50, 82, 66, 13, 5), kGold);
    s.jewel(50, 82, 5, kRed);
    for (float x : {27.f, 73.f})
        s.jewel(x, 82, 3, rgb(0x3cb88c));
    s.jewel(50, 9, 4, kRed);
}

/// An old lock with its key hole.
void lock(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kGold);
    // This is a closed ring from y = 11 to 61. The body starts at y = 41 and covers the lower
    // part, which leaves an arch.
    s.cast(outline(slab(50, 36, 42, 50, 20), 9), kIron);
    s.cast(slab(50, 66, 74, 50, 9), metal.rounded(9));
    s.ink(outline(slab(50, 66, 62, 38, 5), 1.8f), metal.color.lit(0.5f));
    s.ink(disc(50, 61, 7), INK);
    s.ink(polygon({{47, 62}, {53, 62}, {55, 79}, {45, 79}}), INK);
}

/// An anvil with a hammer.
void anvil(Smith& s, const Order&) {
    s.cast(twin({{0, 58}, {14, 58}, {16, 72}, {28, 84}, {30, 95}, {0, 95}}), kIron.lit(0.8f));
    s.cast(polygon({{6, 46}, {30, 42}, {88, 42}, {88, 60}, {34, 62}, {20, 56}}), kIron.rounded(5));
    // Only the hammer turns, about a point of its own. The sparks come after the reset and are
    // placed in plain coordinates, just above the anvil's face at y = 42.
    s.turn(-32, {50, 30});
    s.cast(slab(62, 24, 64, 7, 3), kWood);
    s.cast(slab(28, 24, 19, 34, 3), kDarkIron);
    s.turn(0);
    s.ink(polygon(star({33, 41}, 13, 4, 6)), rgb(0xffd860));
    s.ink(polygon(star({33, 41}, 7, 2, 6)), rgb(0xffffff));
}

// A drum seen from the front on two legs, with a stick lying across it.
void drum(Smith& s, const Order&) {
    for (float side : {-1.f, 1.f})
        s.cast(band({{50 + 14 * side, 60}, {50 + 34 * side, 95}}, 7, 8), kWood);
    s.cast(disc(50, 46, 41), kLacquer.rounded(10));
    s.cast(disc(50, 46, 31), {rgb(0xf8e4bc), 0.2f, 8});
    // Sixteen studs, 0.3927 radians or a sixteenth of a circle apart. Their radius of 36 is midway
    // between the skin's 31 and the body's 41.
    for (int i = 0; i < 16; ++i)
        s.ink(disc(50 + 36 * std::cos(i * 0.3927f), 46 + 36 * std::sin(i * 0.3927f), 2.4f), rgb(0xffe080));
    // Turns about the middle of the drum, not of the picture, so the stick's head stays near the
    // centre of the skin.
    s.turn(45, {50, 46});
    s.cast(slab(50, 20, 6, 58, 3), kWood);
    s.cast(disc(50, 44, 7), {rgb(0xd0301c), 0.2f, 7});
}

/// Stars that are one figure, on a disc of night.
void constellation(Smith& s, const Order& order) {
    s.cast(disc(50, 50, 46), kGold);
    s.cast(disc(50, 50, 39), {order.color("night", rgb(0x2c2c7c)), 0.5f, 12});
    const std::vector<Vec2> dipper = {{22, 38}, {36, 32}, {46, 42}, {57, 50}, {60, 68}, {77, 64}, {74, 47}};
    for (size_t i = 0; i < dipper.size(); ++i) {
        // Each star is joined to the next, but the last goes back to star 3 instead of star 0.
        // Stars 3 to 6 thereby close into the bowl, and 0 to 3 remain an open handle.
        const Vec2 next = dipper[i + 1 < dipper.size() ? i + 1 : 3];
        s.ink(stroke(dipper[i], next, 1.8f, 1.8f), rgb(0xffe9a0, 0.8f));
    }
    for (Vec2 at : dipper) {
        s.ink(disc(at.x, at.y, 6), rgb(0xffe080, 0.7f), 5);
        s.ink(polygon(star(at, 7, 2.4f, 4)), rgb(0xfffbe0));
    }
    for (Vec2 at : {Vec2{34, 62}, {62, 26}, {40, 76}, {26, 52}})
        s.ink(disc(at.x, at.y, 1.5f), rgb(0xffffff, 0.8f));
}

/// A diviner's compass.
void compass(Smith& s, const Order&) {
    s.cast(slab(50, 50, 90, 90, 8), kLacquer.lit(0.85f));
    s.cast(disc(50, 50, 41), kGold);
    for (float radius : {35.f, 27.f, 19.f})
        s.ink(hoop(50, 50, radius, 1.4f), rgb(0x6a3a0c));
    for (int i = 0; i < 24; ++i) {
        const float angle = engine::radians(15.f * i);
        const Vec2 way{std::cos(angle), std::sin(angle)};
        // Marks every 15 degrees run from the inner ring to the middle one; each third goes on to
        // 39, which gives eight long ones, 45 degrees apart.
        s.ink(stroke(Vec2{50, 50} + way * 19, Vec2{50, 50} + way * (i % 3 ? 27.f : 39.f), 1.2f, 1.2f),
              rgb(0x6a3a0c));
    }
    s.cast(disc(50, 50, 13), {rgb(0xf4ecd8), 0.4f, 4});
    // No reset is needed afterwards: the last disc sits on the pivot and looks the same at any
    // angle.
    s.turn(28);
    s.cast(polygon({{50, 14}, {55, 50}, {45, 50}}), {kRed, 0.6f, 3});
    s.cast(polygon({{50, 86}, {55, 50}, {45, 50}}), kIron);
    s.cast(disc(50, 50, 4), kGold);
}

// --- what a hero is good at, and what he feels

auto heartShape(Vec2 at = {50, 50}, float size = 1) {
    // Only the right half is written down, with x counted from the middle line. The mirrored
    // outline lies around (50, 50), so that point is taken off before scaling. With at = (64, 38)
    // and size 0.72, the tip at (50, 92) goes to about (64, 68).
    std::vector<Vec2> points =
        mirrored(curve({{0, 28}, {13, 13}, {32, 13}, {42, 30}, {32, 58}, {0, 92}}, false));
    for (Vec2& p : points)
        p = at + (p - Vec2{50, 50}) * size;
    return polygon(points);
}

// A single heart that takes its colour, but no other property, from the order.
void heart(Smith& s, const Order& order) {
    s.cast(heartShape(), {stuffOf(order, {rgb(0xe8302c)}).color, 0.9f, 20});
    s.ink(ellipse({31, 30}, 7, 5), rgb(0xffffff, 0.8f), 4);
}

// Two hearts, the second overlapping the first.
void hearts(Smith& s, const Order&) {
    s.cast(heartShape({64, 38}, 0.72f), {rgb(0xf05c9c), 0.9f, 14});
    s.cast(heartShape({36, 60}, 0.76f), {rgb(0xe8302c), 0.9f, 14});
}

void bolt(Smith& s, const Order& order) {
    s.cast(polygon({{56, 3}, {20, 54}, {45, 54}, {34, 97}, {82, 39}, {55, 39}, {73, 3}}),
           stuffOf(order, kGold));
}

// A flame with a brighter one inside it.
void blaze(Smith& s, const Order&) {
    s.cast(blob({{50, 96},
                 {23, 86},
                 {15, 62},
                 {25, 42},
                 {34, 50},
                 {40, 24},
                 {58, 4},
                 {61, 28},
                 {75, 42},
                 {85, 64},
                 {76, 86}}),
           {rgb(0xf0501c), 0.6f, 14});
    s.emboss(blob({{50, 92}, {33, 83}, {31, 66}, {44, 57}, {53, 40}, {63, 58}, {69, 72}, {65, 85}}),
             {rgb(0xffc83c), 0.5f, 12});
}

// A round target with an arrow in its middle.
void target(Smith& s, const Order&) {
    s.cast(disc(46, 54, 41), kPaper);
    s.ink(hoop(46, 54, 30, 9), kRed);
    s.cast(disc(46, 54, 13), {kRed, 0.4f, 8});
    s.cast(stroke({46, 54}, {84, 16}, 5, 5), kWood);
    // The two offsets mirror each other across the slanting shaft, so one outline serves for both
    // feathers.
    for (Vec2 side : {Vec2{0, -14}, {14, 0}})
        s.cast(polygon({{80, 20}, Vec2{80, 20} + side, Vec2{92, 8} + side * 0.8f, {92, 8}}),
               {rgb(0x3c78b4), 0.2f, 4});
}

void gust(Smith& s, const Order&) {
    const Stuff air{rgb(0xb8e0f4), 0.5f, 5};
    s.cast(band({{8, 36}, {46, 38}, {68, 32}, {66, 14}, {50, 16}}, 11, 6), air);
    s.cast(band({{14, 56}, {60, 57}, {88, 50}, {88, 30}, {74, 32}}, 11, 6), air);
    s.cast(band({{22, 75}, {52, 74}, {72, 80}, {68, 95}, {54, 92}}, 11, 6), air);
}

// Three stars on one centre, each smaller and brighter than the last. All have nine points, so
// their rays line up; change the number in all three.
void burst(Smith& s, const Order&) {
    s.cast(polygon(star({50, 50}, 48, 27, 9)), {rgb(0xf0441c), 0.5f, 12});
    s.emboss(polygon(star({50, 50}, 33, 18, 9)), {rgb(0xffb428), 0.5f, 8});
    s.emboss(polygon(star({50, 50}, 18, 10, 9)), {rgb(0xfff8d0), 0.5f, 5});
}

// --- feasts and tools

void paperlantern(Smith& s, const Order&) {
    // The fringe starts at y = 78, just where the lower cap ends.
    s.fringe({50, 78});
    s.cast(slab(50, 12, 5, 14), kGold);
    s.cast(ellipse({50, 46}, 36, 29), {kRed, 0.5f, 24});
    // Both ribs run from y = 18 to 74, the heights of the two caps, which are cast afterwards and
    // cover the points where the ribs meet.
    for (float half : {12.f, 25.f})
        s.ink(outline(ellipse({50, 46}, half, 28), 1.6f), rgb(0xffb84c, 0.8f));
    for (float y : {18.f, 74.f})
        s.cast(slab(50, y, 34, 8, 3), kGold);
    s.carve("福", {50, 46}, 26);
}

void redpacket(Smith& s, const Order&) {
    s.turn(-8);
    s.cast(slab(50, 50, 62, 90, 5), {kRed, 0.3f, 5});
    s.cast(twin({{0, 5}, {31, 5}, {31, 26}, {0, 42}}), {rgb(0xe84430), 0.3f, 5});
    s.turn(0);
    // The seal is set without the turn, yet sits on the flap's tip: leaning by 8 degrees moves
    // that tip from (50, 42) to about (49, 42).
    s.cast(disc(48, 43, 15), kGold);
    s.carve("福", {48, 43}, 18, kRed, rgb(0xffe9a0));
}

void gear(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kBronze);
    // The teeth reach in to y = 23 and the wheel's edge is at y = 15, so the wheel cast over them
    // hides their roots.
    for (int tooth = 0; tooth < 8; ++tooth) {
        s.turn(45.f * tooth);
        s.cast(slab(50, 13, 17, 20, 3), metal);
    }
    s.turn(0);
    s.cast(disc(50, 50, 35), metal);
    s.cast(disc(50, 50, 15), {rgb(0x4a2414), 0.3f, 5});
}

void speech(Smith& s, const Order&) {
    s.cast(polygon({{26, 62}, {22, 94}, {54, 72}}), kPaper);
    s.cast(ellipse({50, 43}, 45, 34), kPaper.rounded(12));
    // A smaller tail of the same paper is laid over the oval's lower edge, so that bubble and tail
    // look like one piece.
    s.emboss(polygon({{29, 62}, {26, 86}, {50, 70}}), kPaper);
    for (float x : {30.f, 50.f, 70.f})
        s.ink(disc(x, 43, 5.5f), rgb(0x8a3a20));
}

void moon(Smith& s, const Order&) {
    const auto full = disc(46, 50, 43), shade = disc(68, 38, 36);
    // Cuts one disc out of the other: distances are negative inside, so the larger of the two is
    // negative only within the full disc and outside the shade. At (10, 50) they are -7 and about
    // -23, which is moon; at (46, 50) they are -43 and about 11, which is cut away. The full
    // disc's bounds suffice, as cutting adds nothing.
    s.cast(Shape{full.bounds, [=](Vec2 p) { return std::max(full.distance(p), -shade.distance(p)); }},
           {rgb(0xffe07a), 0.7f, 14});
}

// Constructing this list enters the looks into the shared table. Orders go by these names, which
// can differ from the functions: "standard" is flag and "dipper" is constellation.
const Looks INSIGNIA = {{"standard", make<flag>},
                        {"tripod", make<tripod>},
                        {"letter", make<letter>},
                        {"giftbox", make<giftbox>},
                        {"firecrackers", make<firecrackers>},
                        {"brush", make<brush>},
                        {"crown", make<crown>},
                        {"lock", make<lock>},
                        {"dipper", make<constellation>},
                        {"compass", make<compass>},
                        {"anvil", make<anvil>},
                        {"drum", make<drum>},
                        {"heart", make<heart>},
                        {"hearts", make<hearts>},
                        {"bolt", make<bolt>},
                        {"blaze", make<blaze>},
                        {"target", make<target>},
                        {"gust", make<gust>},
                        {"burst", make<burst>},
                        {"paperlantern", make<paperlantern>},
                        {"redpacket", make<redpacket>},
                        {"gear", make<gear>},
                        {"speech", make<speech>},
                        {"moon", make<moon>}};

}  // namespace
}  // namespace paint
