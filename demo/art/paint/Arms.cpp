// What heroes wear: arms, armour and jewellery, horses. of= names what it is made of.

#include "Smith.h"

namespace paint {
namespace {

// The red of whatever flutters: the threads of the spear, the feathers of the arrow and the plume
// of the helmet.
constexpr Stuff kSilk{rgb(0xd8321e), 0.1f, 5};

// Tip at y -14 and lower end at 60. The hilt is cast over that end, so the blade always goes
// first.
void swordBlade(Smith& s, const Stuff& metal) {
    s.cast(twin({{0.1f, -14}, {7, -2}, {8, 60}}), metal.rounded(8));
    s.ink(slab(50, 30, 1.6f, 56, 0.8f), metal.color.lit(0.5f));
}

// The parts hide each other's ends. The guard lies between y 53 and 73, over the blade's end at 60
// and the grip's top at 69; the pommel starts at 90.5, over the grip's foot at 95. Moving one of
// them opens a gap at its neighbour.
void swordHilt(Smith& s, const Stuff& fittings, const Stuff& grip) {
    s.cast(slab(50, 82, 10, 26, 3), grip);
    // The bindings keep to the part of the grip left bare between the guard, which ends at 73, and
    // the pommel, which starts at 90.5.
    for (float y : {76.f, 82.f, 88.f})
        s.ink(slab(50, y, 10, 2), fittings.color);
    s.cast(twin({{0, 58}, {9, 60}, {20, 53}, {21, 61}, {11, 70}, {0, 73}}, true), fittings);
    s.cast(disc(50, 98, 7.5f), fittings);
}

/// A straight sword; with length= shorter ones.
void sword(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kSteel);
    const bool plain = order.get("of") == "iron";
    // Iron is the poor sword: dulled bronze here, a grip of bare wood, no fringe and no jewel. A
    // gold blade gets silver, so that its fittings differ from it; any other stuff, or none named,
    // gets gold.
    const Stuff fittings = plain ? kBronze.lit(0.8f) : order.get("of") == "gold" ? kSilver : kGold;
    s.turn(45);
    // The fringe is drawn without a lean, so that it hangs straight down though the sword is
    // aslant. The lean must be set back afterwards, or the blade would stand upright. Being first,
    // the fringe lies behind the sword.
    if (!plain) {
        s.turn(0);
        s.fringe({15, 83});
        s.turn(45);
    }
    // No turn follows, so the factor 1.12 holds for the hilt as well as for the short blade, whose
    // tip is at y 6 instead of -14.
    if (order.has("short")) s.turn(45, {50, 56}, 1.12f);
    if (order.has("short"))
        s.cast(twin({{0.1f, 6}, {7, 20}, {8, 60}}), metal.rounded(7));
    else
        swordBlade(s, metal);
    swordHilt(s, fittings, plain ? kWood : kLacquer.lit(0.8f));
    if (!plain) s.jewel(50, 64, 3.6f, metal.color.lit(1.1f));
}

/// Two that cross: battle.
void swords(Smith& s, const Order& order) {
    // Both turn about the same point, (50, 48), and so cross there. Each is finished with its hilt
    // before the next begins, which puts the second wholly on top. Only the blades follow the
    // order's stuff; the hilts stay gold and lacquer.
    for (float lean : {-45.f, 45.f}) {
        s.turn(lean, {50, 48});
        swordBlade(s, stuffOf(order, kSteel));
        swordHilt(s, kGold, kLacquer);
    }
}

// The shaft runs from y 12 to 112 and the tip lies at -16, which is longer than the 100 of an
// upright drawing; the lean of 45 lays the spear along the diagonal.
void spear(Smith& s, const Order& order) {
    s.turn(45);
    s.cast(slab(50, 62, 5, 100, 2), kLacquer.lit(0.8f));
    s.cast(twin({{0.1f, -16}, {8, 2}, {5, 18}, {3, 22}}), stuffOf(order, kSteel).rounded(7));
    // Four threads from one knot at y 22, spreading as they fall: the outer ones end 7 * 1.5 =
    // 10.5 from the middle.
    for (float side : {-7.f, -2.5f, 2.5f, 7.f})
        s.cast(band({{50, 22}, {50 + side, 30}, {50 + side * 1.5f, 40}}, 4, 1.5f), kSilk);
    // Cast after the head, the shaft and the threads, because it covers the place at y 22 where
    // all three meet.
    s.cast(slab(50, 22, 9, 5, 2), kGold);
    s.cast(slab(50, 108, 7, 8, 2), kGold);
}

/// The axe of a god of war.
void axe(Smith& s, const Order& order) {
    s.turn(32);
    s.cast(slab(50, 56, 7, 106, 3), kLacquer.lit(0.7f));
    // The cutting edge to the right; the shorter spike at the back follows. Their inner sides, at
    // x 52 and 48, are left straight for the socket to cover.
    s.cast(blob({{52, 14}, {70, 8}, {92, 2}, {98, 28}, {90, 52}, {70, 42}, {52, 38}}),
           stuffOf(order, kSteel).rounded(12));
    s.cast(polygon({{48, 18}, {30, 12}, {22, 26}, {30, 38}, {48, 34}}), stuffOf(order, kSteel));
    // The socket spans x 43.5 to 56.5 and y 11 to 41, and so hides the joints of blade, spike and
    // shaft. It has to come after them.
    s.cast(slab(50, 26, 13, 30, 3), kGold);
    s.cast(slab(50, 108, 10, 8, 3), kGold);
    s.jewel(50, 26, 4, rgb(0xd0301c));
}

// The string comes first, so that the limbs cover its ends; the grip lies over the limbs, and the
// arrow over all of them.
void bow(Smith& s, const Order& order) {
    s.turn(0);
    s.cast(band({{20, 12}, {22, 88}}, 1.4f, 1.4f), kPaper);
    s.cast(band({{14, 10}, {24, 13}, {46, 26}, {56, 50}, {46, 74}, {24, 87}, {14, 90}}, 7, 7),
           stuffOf(order, kLacquer));
    s.cast(band({{54, 42}, {56, 50}, {54, 58}}, 9.5f, 9.5f), kGold);
    s.cast(slab(52, 50, 70, 2.6f, 1), kWood);
    // The notch of the arrowhead is at x 87, just where the shaft ends (52 + 70 / 2), while its
    // barbs reach back to 83.
    s.cast(polygon({{97, 50}, {83, 43}, {87, 50}, {83, 57}}), kSteel);
    for (float side : {-1.f, 1.f})
        s.cast(polygon({{26, 50}, {18, 50 + 7 * side}, {8, 50 + 7 * side}, {14, 50}}), kSilk);
}

void shield(Smith& s, const Order& order) {
    const Stuff face = stuffOf(order, kLacquer);
    // The whole shield in gold, of which the face then leaves only a rim: 9 at the top (y 5 to 14)
    // and 10 at the foot (86 to 96). Change the two outlines together.
    s.cast(twin({{0, 5}, {20, 10}, {36, 8}, {39, 40}, {30, 70}, {0, 96}}), kGold);
    s.cast(twin({{0, 14}, {19, 18}, {30, 17}, {32, 41}, {25, 65}, {0, 86}}), face);
    // Each ornament is written once, as a distance from the middle line at x 50, and mirrored by
    // the sign of side.
    for (float side : {-1.f, 1.f}) {
        s.cast(band({{50 + 10 * side, 27}, {50 + 20 * side, 24}, {50 + 25 * side, 30}, {50 + 19 * side, 33}},
                    4, 2),
               kGold);
        s.cast(band({{50 + 7 * side, 70}, {50 + 15 * side, 68}, {50 + 17 * side, 60}}, 4, 2), kGold);
        s.cast(disc(50 + 34 * side, 20, 3), kBronze);
        s.cast(disc(50 + 31 * side, 54, 3), kBronze);
    }
    // Eight discs an eighth of a turn apart (0.7854 is a quarter of pi). They reach 16 + 5 = 21
    // from the centre and the boss, cast over them, 15, so that the outer 6 show as petals.
    for (int i = 0; i < 8; ++i)
        s.cast(disc(50 + 16 * std::cos(i * 0.7854f), 47 + 16 * std::sin(i * 0.7854f), 5), kGold.lit(0.9f));
    s.cast(disc(50, 47, 15), kGold.rounded(14));
}

/// A general's helmet; the plain one is a leather cap.
void helmet(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kIron);
    const bool plain = order.get("of") == "leather";
    // Bronze gets lacquer, as gold would hardly stand out from it. Leather has bronze; anything
    // else, or no of= at all, has gold.
    const Stuff trim = plain ? kBronze : order.get("of") == "bronze" ? kLacquer : kGold;
    // The plume goes from the outer strands to the middle one, which thus lies on top. A lean of
    // 14 ends at (83.6, 23), a lean of 0 at (50, 9). All start at y 22, where the knob cast at the
    // end hides their roots.
    if (!plain)
        for (float lean : {-14.f, 14.f, -7.f, 7.f, 0.f})
            s.cast(band({{50, 22}, {50 + lean, 8}, {50 + lean * 2.4f, 9 + std::abs(lean)}}, 5, 3), kSilk);
    // neck guard with its rows of scales, behind the bowl
    s.cast(twin({{10, 50}, {33, 52}, {41, 90}, {30, 95}, {20, 74}, {0, 72}}), metal.lit(0.62f));
    for (float side : {-1.f, 1.f})
        for (int row = 0; row < 3; ++row)
            s.ink(band({{50 + 24 * side, 68 + 8.f * row}, {50 + 36 * side, 65 + 8.f * row}}, 1.2f, 1.2f),
                  trim.color.faded(0.8f));
    // The bowl covers the upper part of the neck guard, and its own lower edge, at y 62, is
    // covered by the brow band after it.
    s.cast(twin({{0, 20}, {12, 22}, {25, 32}, {32, 48}, {33, 62}, {0, 62}}, true), metal.rounded(18));
    s.cast(band({{19, 60}, {34, 64}, {50, 65}, {66, 64}, {81, 60}}, 9, 9), trim);
    s.cast(twin({{0, 38}, {5, 46}, {12, 54}, {8, 66}, {0, 72}}), trim);
    s.jewel(50, 58, 4, plain ? rgb(0x6a8a5a) : metal.color.lit(1.1f));
    s.cast(twin({{2.5f, 14}, {3, 20}, {9, 26}, {0, 27}}), trim);
}

/// A coat of scales with a mirror on its breast.
void armour(Smith& s, const Order& order) {
    const Stuff metal = stuffOf(order, kIron);
    const bool plain = order.get("of") == "leather";
    const Stuff trim = plain ? kBronze : order.get("of") == "bronze" ? kLacquer : kGold;
    // From the lowest layer to the highest: the lacquered skirt down to y 97, the plates on it
    // down to 90, then the coat down to 70.
    s.cast(twin({{0, 66}, {26, 64}, {34, 94}, {6, 97}, {0, 90}}), kLacquer.lit(plain ? 0.5f : 0.8f));
    s.cast(twin({{4, 64}, {27, 64}, {33, 88}, {8, 90}}), metal.lit(0.8f));
    s.cast(twin({{0, 22}, {11, 12}, {22, 12}, {30, 34}, {25, 52}, {27, 68}, {0, 70}}), metal.rounded(12));
    // Rows are 6 apart and rings 7.6 across, so that they overlap; every second row is shifted by
    // half the step of 7. With top 47 and half 21 the rows lie at 47, 53 and 59, with 7, 6 and 7
    // rings.
    auto scales = [&](float top, int rows, float half) {
        for (int row = 0; row < rows; ++row)
            for (float x = -half + (row % 2 ? 3.5f : 0); x <= half; x += 7)
                s.ink(outline(disc(50 + x, top + row * 6, 3.8f), 1), metal.color.lit(0.45f).faded(0.75f));
    };
    // One patch on the breast and one on the skirt, inked before collar, shoulders, belt and
    // mirror, which all lie over the scales.
    scales(47, 3, 21);
    scales(74, 3, 24);
    s.cast(twin({{0, 24}, {10, 12}, {16, 10}, {9, 26}, {0, 34}}), trim);  // collar
    for (float side : {-1.f, 1.f}) {
        const std::vector<Vec2> plate = {{50 + 18 * side, 11}, {50 + 34 * side, 14}, {50 + 46 * side, 32},
                                         {50 + 42 * side, 45}, {50 + 28 * side, 40}, {50 + 21 * side, 26}};
        s.cast(polygon(curve(plate, true)), metal.rounded(12));
        s.cast(band({{50 + 44 * side, 42}, {50 + 35 * side, 43}, {50 + 27 * side, 38}}, 4, 4), trim);
    }
    // The belt spans y 61 to 69 and covers the upper edges of the skirt and its plates, at 64 to
    // 66.
    s.cast(slab(50, 65, 56, 8, 2), kLeather.lit(0.7f));
    s.cast(disc(50, 65, 7), trim);
    if (plain) return;
    // A disc of 12 under one of 8.5 leaves a ring of 3.5 as the mirror's frame. Leather armour has
    // returned before this and goes without.
    s.cast(disc(50, 43, 12), trim);
    s.cast(disc(50, 43, 8.5f), kSilver.rounded(8));
}

/// A robe with wide sleeves.
void robe(Smith& s, const Order& order) {
    // Only the colour comes from the order's stuff; the other two values stay those of silk, so
    // that a robe of gold is coloured like gold but still shaded as cloth.
    const Stuff silk{stuffOf(order, {rgb(0xe05c94)}).color, 0.25f, 10};
    for (float side : {-1.f, 1.f})
        s.cast(polygon({{50 + 10 * side, 14},
                        {50 + 26 * side, 16},
                        {50 + 48 * side, 56},
                        {50 + 36 * side, 76},
                        {50 + 20 * side, 50}}),
               silk);
    s.cast(twin({{4, 12}, {20, 13}, {20, 54}, {32, 96}, {0, 97}}), silk);
    // This lapel runs on to the hem as the robe's front edge. The other ends at (50, 36) and is
    // cast over it, and the belt then crosses the long one.
    s.cast(band({{38, 12}, {50, 36}, {54, 96}}, 7, 7), kPaper);
    s.cast(band({{62, 12}, {50, 36}}, 7, 7), kPaper);
    s.cast(slab(50, 52, 42, 10, 2), kGold);
    for (Vec2 at : {Vec2{20, 54}, {80, 54}, {34, 78}, {68, 82}})
        s.ink(polygon(star(at, 5.5f, 2.4f, 5)), rgb(0xfff0c0));
}

/// A drop on a hook.
void earring(Smith& s, const Order& order) {
    const Stuff stone = stuffOf(order, kJade);
    const Stuff metal = order.get("of") == "wood" || order.get("of") == "bronze" ? kBronze : kGold;
    // The hook ends at y 34, under the bead that is cast next.
    s.cast(band({{42, 30}, {36, 18}, {46, 6}, {58, 12}, {56, 26}, {50, 34}}, 3, 4.5f), metal);
    s.cast(disc(50, 36, 6), metal);
    s.cast(twin({{0, 38}, {13, 50}, {22, 64}, {17, 79}, {0, 85}}, true), metal.rounded(6));
    // The stone is set into the metal drop: y 46 to 79 inside 38 to 85, which leaves the setting
    // as a rim.
    s.cast(twin({{0, 46}, {8, 54}, {15, 65}, {12, 75}, {0, 79}}, true), {stone.color, 1, 11});
    // Three pendants, the middle one the longest: its bead hangs at y 94, those beside it at 90.
    // Each bead covers the lower end of its rod.
    for (float side : {-1.f, 0.f, 1.f}) {
        s.cast(slab(50 + 9 * side, 88 - 3 * std::abs(side), 1.6f, 10), metal);
        s.cast(disc(50 + 9 * side, 94 - 4 * std::abs(side), 3.8f), {stone.color, 1, 4});
    }
}

/// A horse's head in its bridle; coat= and mane= are its colours.
void horse(Smith& s, const Order& order) {
    const Stuff coat{order.color("coat", rgb(0x9a5c2c)), 0.25f, 14};
    const Stuff mane{order.color("mane", coat.color.lit(0.4f)), 0.1f, 4};
    // The locks go from the lowest to the highest, each over the one below. Their roots, at x 64,
    // are covered by the head, which is therefore cast later.
    for (Vec2 end : {Vec2{96, 84}, {98, 66}, {95, 48}, {88, 32}, {80, 18}})
        s.cast(band({{64, end.y * 0.62f + 10}, {(64 + end.x) / 2 + 4, end.y * 0.8f}, end}, 15, 3), mane);
    // The far ear, dimmer and cast before the head; the near one comes after it.
    s.cast(polygon({{60, 26}, {58, 6}, {68, 14}, {72, 28}}), coat.lit(0.8f));
    s.cast(blob({{56, 18},
                 {44, 26},
                 {32, 46},
                 {15, 64},
                 {12, 76},
                 {20, 83},
                 {32, 80},
                 {42, 70},
                 {54, 68},
                 {52, 82},
                 {48, 99},
                 {88, 99},
                 {84, 66},
                 {78, 40},
                 {68, 22}}),
           coat);
    s.cast(polygon({{50, 24}, {46, 3}, {59, 12}, {63, 26}}), coat);
    s.cast(band({{58, 12}, {50, 20}, {42, 32}}, 9, 2.5f), mane);
    s.ink(ellipse({42, 44}, 3.6f, 4.2f), rgb(0x1a0c08));
    s.ink(disc(41, 42.5f, 1.3f), rgb(0xffffff));
    s.ink(ellipse({17, 71}, 2, 2.8f), rgb(0x1a0c08, 0.8f));
    const Stuff strap = order.has("war") ? kGold : kLacquer;
    // Three straps: round the nose, down the cheek, and one that joins them. The studs below sit
    // on its two joints, so a strap can't move without its stud.
    s.cast(band({{26, 53}, {34, 62}, {36, 76}}, 3.4f, 3.4f), strap);
    s.cast(band({{46, 25}, {56, 40}, {57, 66}}, 3.4f, 3.4f), strap);
    s.cast(band({{32, 60}, {44, 56}, {57, 56}}, 3.4f, 3.4f), strap);
    for (Vec2 stud : {Vec2{33, 60}, {57, 56}})
        s.cast(disc(stud.x, stud.y, 4), kGold);
    if (order.has("war")) s.jewel(49, 29, 3.6f, rgb(0xd8321e));
}

void boots(Smith& s, const Order&) {
    const Stuff cloth{rgb(0x3c3c5c), 0.15f, 10};
    // The boot shifted to the right comes first and the other is cast over it. A shift of 14 also
    // lifts by 4.2 and one of -8 lowers by 2.4, which makes the first look farther off.
    for (float shift : {14.f, -8.f}) {
        const Vec2 d{shift, -shift * 0.3f};
        // Takes its points as a copy and returns them moved, so that both boots are drawn from the
        // same numbers.
        auto at = [&](std::vector<Vec2> points) {
            for (Vec2& p : points)
                p = p + d;
            return points;
        };
        s.cast(polygon(at({{16, 84}, {78, 84}, {78, 92}, {20, 92}})), kPaper);
        s.cast(blob(at({{46, 18},
                        {72, 18},
                        {72, 50},
                        {78, 68},
                        {78, 85},
                        {18, 85},
                        {15, 76},
                        {24, 66},
                        {42, 60},
                        {48, 44}})),
               cloth);
        s.cast(polygon(at({{43, 14}, {75, 14}, {75, 25}, {43, 25}})), kGold.lit(0.9f));
        s.ink(band(at({{22, 74}, {36, 70}, {48, 60}}), 2, 2), kGold.color);
    }
}

// The twelve painters by the word that asks for them. They draw with a Smith, so make<> adapts
// each to what the table holds. The two sword helpers are no looks of their own.
const Looks ARMS = {{"sword", make<sword>},   {"swords", make<swords>}, {"spear", make<spear>},
                    {"bow", make<bow>},       {"axe", make<axe>},       {"shield", make<shield>},
                    {"helmet", make<helmet>}, {"armour", make<armour>}, {"earring", make<earring>},
                    {"horse", make<horse>},   {"boots", make<boots>},   {"robe", make<robe>}};

}  // namespace
}  // namespace paint
