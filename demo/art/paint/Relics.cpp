// The five artifacts, their gems, and the refinery's furnace.

#include "Smith.h"

namespace paint {
namespace {

constexpr Color kRed = rgb(0xc8301c), kGreen = rgb(0x58d890);
constexpr Stuff kPatina{rgb(0x3f9c88), 0.8f, 9};

/// Its upper edge lies at `top`.
auto plank(float x, float top, float width, float height, float radius = 1) {
    // slab wants the middle, so half the height is added: plank(50, 8, 5, 18) has its middle at 17
    // and reaches from 8 to 26.
    return slab(x, top + height / 2, width, height, radius);
}

/// So many places on a circle.
template <class F>
void around(Vec2 middle, float radius, int count, const F& each) {
    // Begins to the right of the middle and goes clockwise, since y counts downward. Eight places
    // are 45 degrees apart, and a count of zero calls nothing.
    for (int i = 0; i < count; ++i) {
        const float angle = engine::radians(360.0f * static_cast<float>(i) / static_cast<float>(count));
        each(middle + Vec2{std::cos(angle), std::sin(angle)} * radius);
    }
}

// Hilt up, with the point of the blade at 98. The guard is cast after blade and grip, so it covers
// the place where they meet.
void drawSword(Smith& s) {
    s.cast(twin({{6, 28}, {5, 60}, {6, 84}, {0.1f, 98}}), kSteel);
    s.cast(plank(50, 32, 1, 48, 0.5f), kGold);
    s.cast(plank(50, 8, 5, 18), kLacquer);
    for (float y : {12.f, 16.f, 20.f})
        s.cast(plank(50, y, 5.6f, 0.9f, 0.4f), kGold);
    s.cast(twin({{3, 23}, {12, 25}, {21, 19}, {17, 30}, {8, 33}, {0.1f, 39}}), kGold);
    s.jewel(50, 29, 3, kRed);
    s.jewel(50, 6, 3, kGreen);
}

// The loop and the clapper come first, so the body hides the loop's lower end and the gold rim,
// from 81 to 87, covers the clapper's top at 85.5.
void drawBell(Smith& s) {
    s.cast(hoop(50, 12, 7, 3.5f), kGold);
    s.jewel(50, 90, 4.5f, kRed);
    s.cast(twin({{1, 16}, {16, 19}, {24, 32}, {26, 58}, {30, 74}, {36, 84}}, true), kPatina);
    s.cast(plank(50, 31, 49, 3), kGold);
    s.cast(plank(50, 66, 57, 3), kGold);
    s.cast(plank(50, 81, 74, 6, 3), kGold);
    // Columns 12 and 19 to either side of the middle, in the field between the upper two bands.
    // This leaves room for the jewel at 50.
    for (float x : {31.f, 38.f, 62.f, 69.f})
        for (float y : {41.f, 50.f, 59.f})
            s.cast(disc(x, y, 1.7f), kGold);
    s.jewel(50, 50, 5.5f, kRed);
}

void drawMirror(Smith& s) {
    s.cast(plank(50, 72, 8, 22, 2), kLacquer);
    s.jewel(50, 93, 3.5f, kGreen);
    // Eight discs reach out to 38.5, and the disc of 30 over them leaves a scalloped rim. The red
    // jewels at 33.5 use the same angles, so one sits on each lobe.
    around({50, 41}, 28, 8, [&](Vec2 p) { s.cast(disc(p.x, p.y, 10.5f), kGold); });
    s.cast(disc(50, 41, 30), kPatina);
    s.cast(disc(50, 41, 25), kGold);
    s.cast(disc(50, 41, 22.5f), Stuff{rgb(0x8cc8ff), 1, 10});
    around({50, 41}, 33.5f, 8, [&](Vec2 p) { s.jewel(p.x, p.y, 1.8f, kRed); });
}

void drawPagoda(Smith& s) {
    s.cast(plank(50, 90, 58, 7, 2), kGold);
    s.cast(stroke({50, 6}, {50, 20}, 1.5f, 4), kGold);
    s.jewel(50, 6, 3, kGreen);
    // From the widest storey at the bottom to the top one, so upper storeys lie over lower ones. A
    // wall ends 18.5 below its top, exactly where the next storey begins; the lowest ends at 90,
    // on the base.
    for (int storey = 3; storey >= 0; --storey) {
        const float top = 16 + 18.5f * storey, half = 9 + 3.6f * storey;
        s.cast(plank(50, top + 7, 2 * half, 11.5f), kLacquer);
        s.cast(plank(50, top + 11.5f, 6, 7, 2), Stuff{GOLD_LIGHT, 0.6f, 3});
        s.cast(twin({{half - 6, top}, {half + 3, top + 5}, {half + 12, top + 3}, {half + 7, top + 9}}),
               kGold);
    }
}

void drawGourd(Smith& s) {
    constexpr Stuff kViolet{rgb(0x9448d8), 0.9f, 24};
    s.cast(plank(50, 8, 10, 12, 2), kGold);
    s.jewel(50, 7, 3.4f, kGreen);
    s.cast(disc(50, 33, 17), kViolet);
    s.cast(ellipse({50, 71}, 28, 26), kViolet);
    s.cast(stroke({58, 47}, {80, 38}, 2, 5), kLacquer);
    s.cast(stroke({58, 47}, {85, 55}, 2, 5), kLacquer);
    // Comes after the ribbons, to hide where they start at (58, 47).
    s.cast(plank(50, 44.5f, 27, 5, 2.5f), kGold);
    s.cast(hoop(50, 73, 13, 1.6f), kGold);
    s.jewel(50, 73, 6, rgb(0xff8a2a));
}

/// kind=1 to 5.
void paintRelic(Picture& on, const Order& order) {
    constexpr void (*kRelics[])(Smith&) = {drawSword, drawBell, drawMirror, drawPagoda, drawGourd};
    Smith smith(on);
    // The clamp keeps the index inside the table: kind=0 gives the sword, kind=9 the gourd, and no
    // kind the sword.
    kRelics[std::clamp(static_cast<int>(order.number("kind", 1)), 1, 5) - 1](smith);
}

void paintJewel(Picture& on, const Order& order) {
    Smith(on).jewel(50, 50, 36, order.color("color", kRed));
}

/// On three legs, with a fire behind its round door.
void paintFurnace(Picture& on, const Order& order) {
    const Stuff metal = stuffOf(order, kPatina).rounded(12);
    const Color fire = order.color("fire", rgb(0xff7a1a));
    Smith s(on);
    s.ink(ellipse({50, 94}, 36, 3.5f), rgb(0, 0.5f), 6);
    // Mirrors leg, foot and handle about x = 50. They and the middle leg come before the belly,
    // which spans 31 to 83 and hides the legs' upper ends.
    for (float side : {-1.f, 1.f}) {
        s.cast(stroke({50 + 20 * side, 72}, {50 + 28 * side, 91}, 12, 6), metal);
        s.cast(plank(50 + 29 * side, 90, 11, 4.5f, 2), kGold);
        s.cast(hoop(50 + 37 * side, 43, 8, 3.5f), kGold);
    }
    s.cast(stroke({50, 76}, {50, 93}, 12, 7), metal);
    s.cast(plank(50, 92, 12, 4.5f, 2), kGold);
    s.cast(ellipse({50, 57}, 35, 26), metal);
    s.cast(twin({{3, 12}, {9, 18}, {20, 23}, {27, 34}}, true), metal);
    s.cast(plank(50, 21, 34, 2.4f), kGold);
    s.cast(plank(50, 32, 62, 6, 3), kGold);
    s.jewel(50, 9, 4.4f, fire);
    // The ring of studs surrounds the door, whose radius is 10. studs=0 leaves them out.
    around({50, 60}, 17.5f, static_cast<int>(order.number("studs", 8)),
           [&](Vec2 p) { s.cast(disc(p.x, p.y, 2), kGold); });
    s.jewel(50, 60, 10, fire);
}

const Looks RELICS = {{"relic", paintRelic}, {"jewel", paintJewel}, {"furnace", paintFurnace}};

}  // namespace
}  // namespace paint
