// The city's buildings: what can be entered there, and what only stands there.

#include <map>

#include "Building.h"
#include "Lettering.h"
#include "Looks.h"
#include "Scenery.h"
#include "Shapes.h"
#include "Sign.h"

namespace paint {
namespace {

// Roof colours. The house picks from BLUE, GREEN and VIOLET too, so a change here also shows in
// the ordinary streets.
constexpr Color BLUE = rgb(0x3c7390), GREEN = rgb(0x3f7a5e), RED = rgb(0x9a4032), VIOLET = rgb(0x5e4f86),
                GOLDEN = rgb(0xc98c34);
constexpr Color STONE = rgb(0xb39c8a);

/// What every building is told: its picture, the middle of its foot, its size.
struct Plot {
    // The builders paint straight into this picture, from back to front; what is painted later
    // covers what came before.
    Picture& on;
    // y grows downwards, so whatever stands on the ground has a negative offset from here.
    Vec2 foot;
    // Builders measure mostly in shares of these two, which lets cliff() set a small tower and
    // houses on its rock with the same code.
    float width, high;
    uint32_t seed;
};

// --- what can be entered

/// The gate from which armies march: a wall with an arch, and a hall on top.
void gate(const Plot& p) {
    // half is half the middle wall's width at its top. The side walls reach only 0.76 of its
    // height.
    float half = p.width * 0.34f, wall = p.high * 0.36f;
    // The poles come first: they start at 0.72 of the wall's height, just below the top of the
    // side walls, which then hide their lower ends.
    for (float side : {-1.0f, 1.0f}) {
        Vec2 pole = p.foot + Vec2{side * half * 1.16f, -wall * 0.72f};
        line(p.on, {pole, pole - Vec2{0, p.high * 0.42f}}, 3.6f, 2.4f, rgb(0x6a3c24));
        p.on.fill(circle(pole - Vec2{0, p.high * 0.42f}, 4), rgb(0xf0c050));
    }
    // The side walls begin at 0.9 of half, behind the middle wall. That one is painted next and
    // covers the overlap, so no gap shows between them.
    for (float side : {-1.0f, 1.0f})
        bricks(p.on,
               {p.foot + Vec2{side * half * 0.9f, -wall * 0.76f},
                p.foot + Vec2{side * p.width * 0.5f, -wall * 0.76f}, p.foot + Vec2{side * p.width * 0.5f, 0},
                p.foot + Vec2{side * half * 0.9f, 0}},
               STONE.lit(0.84f), 11);
    bricks(p.on,
           {p.foot + Vec2{-half, -wall}, p.foot + Vec2{half, -wall}, p.foot + Vec2{half * 1.1f, 0},
            p.foot + Vec2{-half * 1.1f, 0}},
           STONE, 12);
    // Teeth on top of a wall, with from, to and y measured from the foot. They are 11 pixels wide
    // with gaps of 6 and reach one pixel into the wall, so that no seam shows. None begins within
    // the last 4 pixels.
    auto merlons = [&](float from, float to, float y) {
        for (float x = from; x < to - 4; x += 17)
            bricks(p.on,
                   {p.foot + Vec2{x, y - 11}, p.foot + Vec2{x + 11, y - 11}, p.foot + Vec2{x + 11, y + 1},
                    p.foot + Vec2{x, y + 1}},
                   STONE.lit(1.1f), 12);
    };
    merlons(-p.width * 0.5f, -half, -wall * 0.76f);
    merlons(half + 4, p.width * 0.5f, -wall * 0.76f);
    merlons(-half, half, -wall);
    float arch = p.width * 0.085f;
    // A doorway with a round top, given by its bounds and a distance that is negative inside.
    // Below 0.44 of the wall's height up is 0, so only the sideways distance counts; above it the
    // distance to the arc's centre does. With arch = 25.5, a point 30 pixels to the side at the
    // ground gives 4.5, outside; with grow = 7 it gives -2.5, inside.
    auto opening = [&](float grow) {
        return Shape{Rect{p.foot.x - arch - grow, p.foot.y - wall, 2 * (arch + grow), wall},
                     [=, foot = p.foot](Vec2 at) {
                         float y = foot.y - wall * 0.44f, up = std::min(at.y - y, 0.0f);
                         return std::hypot(at.x - foot.x, up) - arch - grow;
                     }};
    };
    // From the widest to the narrowest: 3 pixels of the light stone and 4 of the dark remain as a
    // frame around the glow.
    p.on.fill(opening(7), rgb(0xd9c4a4));
    p.on.fill(opening(4), rgb(0x7c6656));
    p.on.fill(opening(0), outward(p.foot - Vec2{0, wall * 0.16f}, wall * 0.62f,
                                  {{0, rgb(0xffe7a0)}, {0.5f, rgb(0xf09a48)}, {1, rgb(0x5a2030)}}));
    // From here on everything stands on top of the wall.
    Vec2 hall = p.foot - Vec2{0, wall};
    storey(p.on, hall, {half * 0.86f, p.high * 0.15f, 7});
    roof(p.on, hall - Vec2{0, p.high * 0.14f}, {half * 1.14f, half * 0.74f, p.high * 0.14f, BLUE});
    // The upper storey starts at 0.26, inside the lower roof, which spans 0.14 to 0.28. Painted
    // after it, the storey seems to rise out of the tiles.
    Vec2 upper = hall - Vec2{0, p.high * 0.26f};
    storey(p.on, upper, {half * 0.66f, p.high * 0.12f, 5});
    roof(p.on, upper - Vec2{0, p.high * 0.11f}, {half * 0.94f, half * 0.46f, p.high * 0.19f, BLUE});
    // For a single lantern the second point is left empty; a string of them, as at the inn, gives
    // both ends.
    for (float side : {-1.0f, 1.0f})
        lanterns(p.on, p.foot + Vec2{side * arch * 1.75f, -wall * 0.72f}, {}, 1, 13);
    Rect board{p.foot.x - p.width * 0.09f, upper.y + p.high * 0.005f, p.width * 0.18f, p.high * 0.085f};
    p.on.fill(box(board, 3), rgb(0x24406c));
    p.on.fill(outline(box(board, 3), 3), rgb(0xf0c050));
    write(p.on, "山河关", {p.foot.x, board.y + board.height / 2},
          {.size = board.height * 0.78f, .color = rgb(0xffe28a), .edge = rgb(0x101c34), .edgeWidth = 1});
}

/// The inn where heroes are met.
void inn(const Plot& p) {
    plinth(p.on, p.foot, p.width * 0.42f, p.high * 0.07f, p.width * 0.1f);
    // The plinth is as high as this step upwards, so the two figures of 0.07 must change together.
    Vec2 foot = p.foot - Vec2{0, p.high * 0.07f};
    constexpr float halves[] = {0.36f, 0.29f, 0.2f};
    // Each round paints a storey and its roof, then lifts foot for the next. Heights are 0.19,
    // 0.17 and 0.15, so the third storey stands at 0.07 + 0.265 + 0.245 = 0.58 of the height, and
    // the last roof ends near 0.89.
    for (int i = 0; i < 3; ++i) {
        float half = p.width * halves[i], high = p.high * (0.19f - 0.02f * static_cast<float>(i));
        storey(p.on, foot, {half, high, 5 - i, i == 0, rgb(0xc23a22)});
        roof(p.on, foot - Vec2{0, high * 0.95f},
             {half * 1.3f, half * (i == 2 ? 0.45f : 0.84f), p.high * (i == 2 ? 0.17f : 0.105f), RED});
        if (i < 2)
            for (float side : {-1.0f, 1.0f})
                lanterns(p.on, foot + Vec2{side * half * 1.16f, -high * 0.9f}, {}, 1, p.width * 0.032f);
        // The step of 0.075 is less than a roof's height of 0.105, so the next storey is painted
        // over the upper part of the roof below it and no sky shows between them.
        foot.y -= high + p.high * 0.075f;
    }
    lanterns(p.on, p.foot + Vec2{-p.width * 0.33f, -p.high * 0.235f},
             p.foot + Vec2{p.width * 0.33f, -p.high * 0.235f}, 6, p.width * 0.027f);
    banner(p.on, p.foot + Vec2{p.width * 0.42f, -p.high * 0.4f}, p.width * 0.11f, p.high * 0.24f,
           rgb(0xc8301c), "酒");
}

/// A door into the rock, with old signs that glow.
void maze(const Plot& p) {
    // Turns shares of the plot into a point of the picture: x from the middle, y upwards from the
    // foot. The minus sign lets the outlines below be read the natural way up.
    auto at = [&](float x, float y) { return p.foot + Vec2{x * p.width, -y * p.high}; };
    rock(p.on,
         {at(-0.46f, 0), at(-0.44f, 0.36f), at(-0.3f, 0.62f), at(-0.16f, 0.93f), at(0.02f, 0.86f),
          at(0.14f, 0.96f), at(0.29f, 0.66f), at(0.42f, 0.42f), at(0.47f, 0)},
         rgb(0x8d7f94), p.width * 0.2f);
    // door is half the width of the opening, and high the height of the masonry around it; the
    // opening itself takes up 0.82 of that.
    float door = p.width * 0.13f, high = p.high * 0.48f;
    bricks(p.on,
           {p.foot + Vec2{-door * 1.6f, -high}, p.foot + Vec2{door * 1.6f, -high},
            p.foot + Vec2{door * 1.7f, 0}, p.foot + Vec2{-door * 1.7f, 0}},
           rgb(0xa89aa6), 13);
    Rect inside{p.foot.x - door, p.foot.y - high * 0.82f, door * 2, high * 0.82f};
    p.on.fill(box(inside, 6), outward(p.foot - Vec2{0, high * 0.4f}, high * 0.6f,
                                      {{0, rgb(0xc8ffff)}, {0.4f, rgb(0x45c4dc)}, {1, rgb(0x1a3060)}}));
    p.on.fill(outline(box(inside, 6), 3), rgb(0x9cf0f8));
    // Four rings around the glow's centre, growing evenly. The widest has a radius of 0.71 of door
    // across and just under 1 upwards, so they stay clear of the door's sides.
    for (int i = 0; i < 4; ++i) {
        float turn = static_cast<float>(i) * 0.9f;
        p.on.fill(outline(ellipse(p.foot - Vec2{0, high * 0.4f}, door * (0.25f + 0.17f * turn),
                                  door * (0.35f + 0.24f * turn)),
                          1.6f),
                  rgb(0xe8ffff, 0.6f));
    }
    roof(p.on, p.foot - Vec2{0, high}, {door * 2.3f, door * 1.1f, p.high * 0.13f, rgb(0x5b7f88)});
    uint32_t seed = p.seed;
    // The bushes keep at least 0.27 of the width from the middle, so with their size of 0.075 they
    // leave the door free.
    for (float x : {-0.4f, -0.27f, 0.3f, 0.41f})
        bush(p.on, at(x, 0), p.width * 0.075f, rgb(0x9fb060), rgb(0x28443c), seed += 7);
    // Each light stands at 0.24 of the width, just outside the masonry, which reaches 0.208 to
    // 0.221.
    for (float side : {-1.0f, 1.0f})
        p.on.fill(circle(at(side * 0.24f, 0.5f), 4), rgb(0xa0f4ff), 9);
}

/// The tower of a thousand floors.
void tower(const Plot& p) {
    plinth(p.on, p.foot, p.width * 0.45f, p.high * 0.05f, p.width * 0.13f);
    Vec2 foot = p.foot - Vec2{0, p.high * 0.05f};
    constexpr int floors = 7;
    // The storeys narrow by 0.088 of the lowest each time, down to 0.47 at the top, while their
    // height only falls to 0.79. That makes the tower look taller than an even scaling would.
    for (int i = 0; i < floors; ++i) {
        float part = 1 - 0.088f * static_cast<float>(i), half = p.width * 0.29f * part,
              high = p.high * 0.081f * (0.6f + 0.4f * part);
        // The top roof has a ridge of 0.12 instead of 0.9 and more than twice the height, so it
        // ends in a point.
        bool top = i == floors - 1;
        storey(p.on, foot, {half, high, 3, i == 0, rgb(0xb0442e)});
        roof(p.on, foot - Vec2{0, high * 0.92f},
             {half * 1.58f, half * (top ? 0.12f : 0.9f), p.high * (top ? 0.12f : 0.052f), GREEN});
        foot.y -= high + p.high * 0.036f;
    }
    // foot is now where an eighth storey would stand, at about 0.81 of the height. The spire ends
    // near 0.97, so more floors or higher ones would push it out of the plot.
    float top = foot.y - p.high * 0.09f;
    // The spire starts 10 pixels lower, so that it is rooted in the roof instead of floating above
    // it.
    line(p.on, {{foot.x, top + 10}, {foot.x, top - p.high * 0.075f}}, 5, 2, rgb(0xf0c050));
    for (int i = 0; i < 3; ++i)
        p.on.fill(
            circle({foot.x, top - p.high * 0.017f * static_cast<float>(i)}, 6.5f - static_cast<float>(i)),
            rgb(0xffd868));
}

/// The camp of those who leave for a day's adventure.
void camp(const Plot& p) {
    // x is a share of the plot's width from the middle, but half and high are pixels.
    auto tent = [&](float x, float half, float high, Color cloth) {
        Vec2 foot = p.foot + Vec2{x * p.width, 0};
        std::vector<Vec2> side{foot + Vec2{-half, 0},
                               foot + Vec2{-half * 0.86f, -high * 0.42f},
                               foot + Vec2{-half * 0.3f, -high * 0.74f},
                               foot + Vec2{0, -high},
                               foot + Vec2{half * 0.3f, -high * 0.74f},
                               foot + Vec2{half * 0.86f, -high * 0.42f},
                               foot + Vec2{half, 0}};
        p.on.fill(polygon(side), [&](Vec2 at) {
            // across runs from -1 to 1 between the corners at the foot, down from 0 at the tip to
            // 1 at the ground.
            float across = (at.x - foot.x) / half, down = (at.y - foot.y + high) / high;
            // Dividing by the way down lets the stripes meet at the tip: one is 1.12 / 5 = 0.22 of
            // half wide at the foot and 0.12 halfway up. The 0.12 keeps the divisor from reaching
            // 0 at the tip, and adding 50, an even number, keeps the stripes' order.
            bool stripe = static_cast<int>(std::floor(across / (0.12f + down) * 5 + 50)) % 2;
            Color c = stripe ? cloth : mix(cloth, rgb(0xf0dfc0), 0.3f);
            // The cloth grows lighter to the right, where the light comes from, and the fast sine
            // lays fine folds over the stripes.
            return c.lit(0.82f + 0.22f * across + 0.12f * std::sin(across * 16));
        });
        std::vector<Vec2> hem{foot + Vec2{-half * 0.92f, -high * 0.42f}, foot + Vec2{0, -high * 0.35f},
                              foot + Vec2{half * 0.92f, -high * 0.42f}};
        line(p.on, curve(hem, false), 5, 5, rgb(0xe8b84e));
        p.on.fill(polygon({foot + Vec2{-half * 0.27f, 0}, foot + Vec2{0, -high * 0.42f},
                           foot + Vec2{half * 0.27f, 0}}),
                  outward(foot, high * 0.4f, {{0, rgb(0xffe08a)}, {1, rgb(0x7c3020)}}));
        line(p.on, {foot - Vec2{0, high}, foot - Vec2{0, high * 1.14f}}, 3, 2, rgb(0x6a3a20));
        p.on.fill(polygon({foot - Vec2{0, high * 1.14f}, foot + Vec2{half * 0.36f, -high * 1.08f},
                           foot - Vec2{0, high * 1.02f}}),
                  cloth.lit(1.1f));
    };
    // The two outer tents come first, as the large one in the middle overlaps both and has to
    // stand in front.
    tent(-0.27f, p.width * 0.2f, p.high * 0.64f, rgb(0x3a7a98));
    tent(0.28f, p.width * 0.19f, p.high * 0.6f, rgb(0x4e8a56));
    tent(0, p.width * 0.25f, p.high * 0.82f, rgb(0xc23c28));
    for (float side : {-1.0f, 1.0f}) {
        Vec2 drum = p.foot + Vec2{side * p.width * 0.4f, -p.high * 0.14f};
        p.on.fill(circle(drum, p.high * 0.11f), rgb(0xa82c1c));
        p.on.fill(circle(drum, p.high * 0.08f), rgb(0xf4e2bc));
        // The legs start within the drum's red rim, below the skin, and spread from 8 to 12 pixels
        // on their way to the ground.
        line(p.on, {drum + Vec2{-8, p.high * 0.09f}, p.foot + Vec2{side * p.width * 0.4f - 12, 0}}, 3, 3,
             rgb(0x5a2c1c));
        line(p.on, {drum + Vec2{8, p.high * 0.09f}, p.foot + Vec2{side * p.width * 0.4f + 12, 0}}, 3, 3,
             rgb(0x5a2c1c));
    }
}

/// The cauldron in which old things become new.
void furnace(const Plot& p) {
    plinth(p.on, p.foot, p.width * 0.44f, p.high * 0.1f, p.width * 0.14f);
    Vec2 foot = p.foot - Vec2{0, p.high * 0.1f};
    // The posts reach 0.62 while the roof begins at 0.6, so the roof covers their ends. Posts and
    // roof come before the cauldron, as they stand behind it.
    for (float side : {-1.0f, 1.0f}) {
        float x = foot.x + side * p.width * 0.36f;
        line(p.on, {{x, foot.y}, {x, foot.y - p.high * 0.62f}}, 9, 8, rgb(0xb23a26));
    }
    roof(p.on, foot - Vec2{0, p.high * 0.6f}, {p.width * 0.49f, p.width * 0.2f, p.high * 0.26f, GOLDEN});
    // The lower fire is painted before the legs and the bowl, so that its flames lick up behind
    // them.
    fire(p.on, foot - Vec2{0, 2}, p.width * 0.13f);
    float half = p.width * 0.2f, belly = p.high * 0.3f;
    Vec2 middle = foot - Vec2{0, p.high * 0.28f};
    for (float side : {-1.0f, 0.0f, 1.0f})
        line(p.on, {middle + Vec2{side * half * 0.75f, belly * 0.3f}, {foot.x + side * half * 0.95f, foot.y}},
             11, 7, rgb(0x6c4a24));
    // The box cuts the ellipse flat at 0.3 of belly above its middle. Below, it ends at 0.7, past
    // the ellipse's 0.62, so the bottom stays round.
    auto bowl = common(ellipse(middle, half, belly * 0.62f),
                       box({middle.x - half, middle.y - belly * 0.3f, half * 2, belly}));
    p.on.fill(bowl, [&](Vec2 at) {
        // The brightest point lies to the right of the middle and slightly above it, and the metal
        // darkens with the distance from there.
        Vec2 d = at - (middle + Vec2{half * 0.4f, -belly * 0.1f});
        // Two sines multiplied give a chequered field of bumps; only those above 0.35 are
        // lightened, as a pattern cast into the metal.
        float wave = std::sin((at.x - middle.x) / half * 19) * std::sin((at.y - middle.y) / belly * 21);
        return rgb(0xc08a3c).lit(1.32f - d.length() / half * 0.75f + (wave > 0.35f ? 0.16f : 0));
    });
    // The rim spans 0.4 to 0.24 of belly above the middle and so hides the flat cut at 0.3.
    Rect rim{middle.x - half * 1.08f, middle.y - belly * 0.4f, half * 2.16f, belly * 0.16f};
    p.on.fill(box(rim, 4), downward(rim, {{0, rgb(0xffdc84)}, {1, rgb(0x8a5a24)}}));
    // The handles stand on the rim, one pixel into it. They are measured in pixels and do not grow
    // with the plot.
    for (float side : {-1.0f, 1.0f})
        p.on.fill(outline(box({middle.x + side * half * 0.82f - 8, rim.y - 20, 16, 21}, 6), 4.5f),
                  rgb(0xc88e3c));
    fire(p.on, {middle.x, rim.y + 2}, p.width * 0.09f);
}

/// The hall of the brotherhoods.
void guildHall(const Plot& p) {
    plinth(p.on, p.foot, p.width * 0.46f, p.high * 0.1f, p.width * 0.12f);
    // Everything above is measured from the top of the plinth, not from the ground.
    Vec2 foot = p.foot - Vec2{0, p.high * 0.1f};
    storey(p.on, foot, {p.width * 0.4f, p.high * 0.31f, 7, true, rgb(0xa83424)});
    roof(p.on, foot - Vec2{0, p.high * 0.295f}, {p.width * 0.495f, p.width * 0.36f, p.high * 0.15f, VIOLET});
    // The lower roof ends at 0.445 above the plinth, so the upper storey at 0.42 begins inside it.
    Vec2 upper = foot - Vec2{0, p.high * 0.42f};
    storey(p.on, upper, {p.width * 0.29f, p.high * 0.13f, 5, false, rgb(0xa83424)});
    roof(p.on, upper - Vec2{0, p.high * 0.12f}, {p.width * 0.4f, p.width * 0.2f, p.high * 0.23f, VIOLET});
    for (float side : {-1.0f, 1.0f}) {
        // The two banners make a pair of words, the first on the left; only the sign of side
        // chooses between them.
        banner(p.on, foot + Vec2{side * p.width * 0.285f, -p.high * 0.27f}, p.width * 0.062f, p.high * 0.2f,
               rgb(0x6a3a9c), side < 0 ? "忠" : "义");
        lanterns(p.on, foot + Vec2{side * p.width * 0.44f, -p.high * 0.27f}, {}, 1, p.width * 0.026f);
    }
}

/// The pavilion under the blossoms, for two.
void pavilion(const Plot& p) {
    // The tree comes first, since it stands behind, and to the left, so that its crown shows
    // beside the roof.
    blossomTree(p.on, p.foot + Vec2{-p.width * 0.14f, 0}, p.high * 0.96f, rgb(0xffe4e8), rgb(0xc85a84),
                p.seed);
    plinth(p.on, p.foot + Vec2{p.width * 0.12f, 0}, p.width * 0.31f, p.high * 0.09f, p.width * 0.09f);
    // The shift of 0.12 to the right must be the same as the plinth's above, or the pavilion would
    // stand beside its base.
    Vec2 foot = p.foot + Vec2{p.width * 0.12f, -p.high * 0.09f};
    float half = p.width * 0.25f, high = p.high * 0.34f;
    // The light inside is partly transparent, so the tree's trunk still shows through the open
    // pavilion.
    Rect inside{foot.x - half * 0.9f, foot.y - high, half * 1.8f, high};
    p.on.fill(box(inside), outward(foot - Vec2{0, high * 0.5f}, half * 1.2f,
                                   {{0, rgb(0xffdc9a, 0.85f)}, {1, rgb(0xc0605a, 0.6f)}}));
    // No post stands between -0.4 and 0.4, and the rails below end there too: this is the way in.
    for (float x : {-0.92f, -0.4f, 0.4f, 0.92f})
        line(p.on, {foot + Vec2{half * x, 0}, foot + Vec2{half * x, -high}}, 7, 6, rgb(0xc84a3c));
    for (float y : {0.1f, 0.24f})
        for (float side : {-1.0f, 1.0f})
            line(p.on, {foot + Vec2{side * half * 0.4f, -high * y}, foot + Vec2{side * half, -high * y}}, 3,
                 3, rgb(0xd86a50));
    for (float side : {-1.0f, 1.0f}) {
        auto drape = curve(
            {foot + Vec2{side * half * 0.9f, -high * 0.98f}, foot + Vec2{side * half * 0.6f, -high * 0.72f},
             foot + Vec2{side * half * 0.82f, -high * 0.3f}},
            false);
        line(p.on, drape, 15, 7, rgb(0xf7a8b8));
    }
    // The roof comes after posts and drapes and covers their upper ends.
    roof(p.on, foot - Vec2{0, high}, {half * 1.45f, half * 0.16f, p.high * 0.28f, rgb(0xb0527a)});
    lanterns(p.on, foot + Vec2{0, -high * 0.98f}, {}, 1, p.width * 0.036f);
}

/// The market hall, with its goods outside.
void market(const Plot& p) {
    plinth(p.on, p.foot, p.width * 0.46f, p.high * 0.06f, 0);
    Vec2 foot = p.foot - Vec2{0, p.high * 0.06f};
    // Unlike the other halls, both storeys come before both roofs: the lower roof ends at 0.46 and
    // so covers the foot of the upper storey, which stands at 0.42.
    storey(p.on, foot, {p.width * 0.38f, p.high * 0.36f, 5, true});
    storey(p.on, foot - Vec2{0, p.high * 0.42f}, {p.width * 0.28f, p.high * 0.17f, 5});
    roof(p.on, foot - Vec2{0, p.high * 0.34f}, {p.width * 0.48f, p.width * 0.33f, p.high * 0.12f, GOLDEN});
    roof(p.on, foot - Vec2{0, p.high * 0.57f}, {p.width * 0.39f, p.width * 0.2f, p.high * 0.23f, GOLDEN});
    // Awnings over tables with fruit, silk and jars.
    for (float side : {-1.0f, 1.0f}) {
        // from is the middle of the awning, and half reaches to either side of it.
        float from = foot.x + side * p.width * 0.29f, half = p.width * 0.155f, top = foot.y - p.high * 0.25f;
        Rect table{from - half * 0.9f, foot.y - p.high * 0.1f, half * 1.8f, p.high * 0.1f};
        p.on.fill(box(table, 2), downward(table, {{0, rgb(0xa8683a)}, {1, rgb(0x5c3020)}}));
        constexpr Color goods[] = {rgb(0xf0603c), rgb(0xf6c23c), rgb(0x68b46c), rgb(0x5aa4d0), rgb(0xe884a4)};
        // Eleven goods in two rows, 3 and 6 pixels above the table's edge. Colours change after
        // every second one, and the right table starts two further on: 0, 0, 1, 1 … on the left,
        // 2, 2, 3, 3 … on the right.
        for (int i = 0; i < 11; ++i)
            p.on.fill(circle({table.x + 7 + (table.width - 14) * static_cast<float>(i) / 10,
                              table.y - (i % 2 ? 3.0f : 6.0f)},
                             6.5f),
                      goods[(i / 2 + (side > 0 ? 2 : 0)) % 5]);
        for (float x : {-0.95f, 0.95f})
            line(p.on, {{from + half * x, foot.y}, {from + half * x, top}}, 4, 4, rgb(0x7c4428));
        std::vector<Vec2> cloth{{from - half, top - 12},
                                {from + half, top - 12},
                                {from + half * 1.18f, top + 17},
                                {from - half * 1.18f, top + 17}};
        p.on.fill(polygon(cloth), [&](Vec2 at) {
            // Four stripes to each half of the awning. Adding 40 keeps the number positive and,
            // being even, does not swap the colours.
            bool stripe = static_cast<int>(std::floor((at.x - from) / half * 4 + 40)) % 2;
            // The awning is 12 + 17 = 29 pixels high, so the light falls from 1.1 at its upper
            // edge to 0.85 at the lower one.
            return (stripe ? rgb(0xd83c28) : rgb(0xfff0d0)).lit(1.1f - 0.25f * (at.y - top + 12) / 29);
        });
        // Nine round tabs along the lower edge: i / 4 - 1 runs from -1 to 1. They stand 0.295 of
        // half apart and are 0.28 wide, so they almost touch.
        for (int i = 0; i < 9; ++i)
            p.on.fill(circle({from + half * 1.18f * (static_cast<float>(i) / 4 - 1), top + 17}, half * 0.14f),
                      i % 2 ? rgb(0xfff0d0) : rgb(0xd83c28));
    }
    // The sign comes last, as it hangs in front of both the lower roof and the upper storey.
    Vec2 sign = foot - Vec2{0, p.high * 0.5f};
    p.on.fill(circle(sign, p.high * 0.085f), rgb(0x8a2416));
    p.on.fill(outline(circle(sign, p.high * 0.085f), 4), rgb(0xffd25a));
    write(p.on, "宝", sign, {.size = p.high * 0.11f});
}

/// A gate of bones and fire: what sleeps behind it wakes now and then.
void bossGate(const Plot& p) {
    auto at = [&](float x, float y) { return p.foot + Vec2{x * p.width, -y * p.high}; };
    // The glow is painted before the rocks, so that it only shines out around them.
    p.on.fill(circle(at(0, 0.4f), p.width * 0.3f), rgb(0xff5a2c, 0.35f), p.width * 0.3f);
    for (float side : {-1.0f, 1.0f}) {
        rock(p.on,
             {at(side * 0.14f, 0), at(side * 0.17f, 0.4f), at(side * 0.13f, 0.62f), at(side * 0.26f, 0.8f),
              at(side * 0.36f, 0.56f), at(side * 0.44f, 0.36f), at(side * 0.49f, 0)},
             rgb(0x6a4c5c), p.width * 0.16f);
        // Three horns on each rock, each one lower and further out: they start at heights 0.72,
        // 0.52 and 0.32. Multiplying x by side mirrors them with the rock.
        for (int i = 0; i < 3; ++i) {  // horns
            float y = 0.72f - 0.2f * static_cast<float>(i), x = 0.27f + 0.07f * static_cast<float>(i);
            line(
                p.on,
                curve({at(side * x, y), at(side * (x + 0.09f), y + 0.09f), at(side * (x + 0.08f), y + 0.25f)},
                      false),
                p.width * 0.045f, 1.5f, rgb(0xe4d2b4));
        }
    }
    // The fire's centre is low, at 0.1 of the height, so the gate is brightest at the ground and
    // nearly black under its arch.
    p.on.fill(
        blob({at(-0.17f, 0), at(-0.18f, 0.4f), at(0, 0.58f), at(0.18f, 0.4f), at(0.17f, 0)}),
        outward(at(0, 0.1f), p.high * 0.5f,
                {{0, rgb(0xfff0a0)}, {0.35f, rgb(0xff7a2c)}, {0.75f, rgb(0xa01c1c)}, {1, rgb(0x30081c)}}));
    // The skull of the last one.
    Vec2 skull = at(0, 0.69f);
    // All of the skull is measured in s, so this one number changes its size. The horns start at
    // 0.7 of s, inside the head's 0.9, and are painted first to hide their roots.
    float s = p.width * 0.17f;
    for (float side : {-1.0f, 1.0f})
        line(p.on,
             curve({skull + Vec2{side * s * 0.7f, -s * 0.3f}, skull + Vec2{side * s * 1.5f, -s * 0.75f},
                    skull + Vec2{side * s * 1.55f, -s * 1.5f}},
                   false),
             s * 0.36f, 2, rgb(0xd8c09a));
    p.on.fill(blob({skull + Vec2{-s * 0.9f, -s * 0.2f}, skull + Vec2{-s * 0.5f, -s * 0.8f},
                    skull + Vec2{s * 0.5f, -s * 0.8f}, skull + Vec2{s * 0.9f, -s * 0.2f},
                    skull + Vec2{s * 0.45f, s * 0.5f}, skull + Vec2{s * 0.25f, s * 0.95f},
                    skull + Vec2{-s * 0.25f, s * 0.95f}, skull + Vec2{-s * 0.45f, s * 0.5f}}),
              outward(skull + Vec2{s * 0.4f, -s * 0.5f}, s * 1.9f, {{0, rgb(0xfff4dc)}, {1, rgb(0x9a7c68)}}));
    for (float side : {-1.0f, 1.0f}) {
        // Dark socket first, then the glowing eye in it; the other way round the eye would be
        // gone.
        p.on.fill(ellipse(skull + Vec2{side * s * 0.42f, -s * 0.08f}, s * 0.24f, s * 0.2f), rgb(0x3a0c10));
        p.on.fill(circle(skull + Vec2{side * s * 0.42f, -s * 0.06f}, s * 0.1f), rgb(0xff7a30), 4);
        p.on.fill(ellipse(skull + Vec2{side * s * 0.11f, s * 0.4f}, s * 0.06f, s * 0.12f), rgb(0x4a1a18));
        fire(p.on, at(side * 0.33f, 0), p.width * 0.06f);
    }
}

/// The ring where players meet.
void arena(const Plot& p) {
    Vec2 foot = p.foot;
    // deck is a measure for the platform rather than its height: the front edge lies at 0.62 of
    // it, the back edge at 1.2.
    float half = p.width * 0.48f, deck = p.high * 0.34f;
    roof(p.on, foot - Vec2{0, p.high * 0.74f}, {p.width * 0.26f, p.width * 0.17f, p.high * 0.17f, RED});
    // The pillars start at deck, lower than the platform's back edge. The floor, painted later,
    // covers their feet, and so they stand behind it.
    for (float side : {-1.0f, 1.0f})
        line(p.on,
             {foot + Vec2{side * p.width * 0.2f, -deck}, foot + Vec2{side * p.width * 0.2f, -p.high * 0.75f}},
             10, 9, rgb(0xb83a26));
    Rect board{foot.x - p.width * 0.19f, foot.y - p.high * 0.71f, p.width * 0.38f, p.high * 0.16f};
    p.on.fill(box(board, 3), downward(board, {{0, rgb(0x7a1e14)}, {1, rgb(0x4a100c)}}));
    p.on.fill(outline(box(board, 3), 3), rgb(0xf0c050));
    // maxWidth keeps the four characters within the board when the plot is narrow and high.
    write(p.on, "天下第一", {board.x + board.width / 2, board.y + board.height / 2},
          {.size = board.height * 0.68f, .maxWidth = board.width * 0.9f});
    bricks(p.on,
           {foot + Vec2{-half, -deck * 0.62f}, foot + Vec2{half, -deck * 0.62f}, foot + Vec2{half * 0.84f, 0},
            foot + Vec2{-half * 0.84f, 0}},
           rgb(0xb08c74), 14);
    // The front edge is the same line as the top of the wall below. The back edge is shorter, 0.72
    // of it, which lays the floor flat. The shape is kept for the border further down.
    auto floor = polygon({foot + Vec2{-half, -deck * 0.62f}, foot + Vec2{-half * 0.72f, -deck * 1.2f},
                          foot + Vec2{half * 0.72f, -deck * 1.2f}, foot + Vec2{half, -deck * 0.62f}});
    p.on.fill(floor, [&](Vec2 at) {
        return rgb(0xe4c498).lit(0.92f + 0.12f * noise({at.x / 30, at.y / 8}));
    });
    Vec2 middle = foot - Vec2{0, deck * 0.9f};
    // Dividing by 0.62 gives both rings the same flatness: 0.24 of deck high for the outer one,
    // 0.155 for the inner.
    for (float part : {0.62f, 0.4f})
        p.on.fill(outline(ellipse(middle, half * part, deck * 0.24f * part / 0.62f), 3), rgb(0xb0402c));
    p.on.fill(outline(floor, 4), rgb(0x9c3020));
    // The picture is 0.13 of the width, so starting it 0.065 to the left puts it in the middle of
    // the front wall.
    Picture swords = sign(Order{.words = {"glyph=swords"}}, static_cast<int>(p.width * 0.13f));
    p.on.draw(swords, {foot.x - p.width * 0.065f, foot.y - deck * 0.62f});
    for (float x : {-0.97f, -0.71f, 0.71f, 0.97f}) {
        // The outer posts belong to the front edge and the inner ones to the back edge, so each
        // stands close to a corner of the floor.
        Vec2 post = foot + Vec2{half * x, std::abs(x) > 0.8f ? -deck * 0.6f : -deck * 1.18f};
        line(p.on, {post, post - Vec2{0, p.high * 0.17f}}, 7, 6, rgb(0x8c3424));
        fire(p.on, post - Vec2{0, p.high * 0.17f}, p.width * 0.032f);
    }
}

// --- what only stands there

void house(const Plot& p) {
    constexpr Color roofs[] = {BLUE, GREEN, rgb(0x7b5a4c), VIOLET, rgb(0x4f6c78)};
    // The seed alone decides colour and front, so a house looks the same each time. Seed 3 gives 3
    // / 3 % 5 = 1, GREEN, and an odd seed raises the storey's count from 3 to 4.
    Color tiles = roofs[p.seed / 3 % std::size(roofs)];
    // A plot higher than 0.9 of its width gets a second storey. Both kinds end at about 0.82 of
    // the height, as a low house has a much higher roof instead.
    bool tall = p.high > p.width * 0.9f;
    float floor = p.high * (tall ? 0.27f : 0.42f);
    storey(p.on, p.foot, {p.width * 0.36f, floor, 3 + static_cast<int>(p.seed % 2), !tall});
    roof(p.on, p.foot - Vec2{0, floor * 0.95f},
         {p.width * 0.48f, p.width * (tall ? 0.32f : 0.26f), p.high * (tall ? 0.16f : 0.42f), tiles});
    if (!tall) return;
    // 1.42 floors up is still within the lower roof, which covers 0.95 to about 1.54, so the upper
    // storey grows out of it.
    Vec2 upper = p.foot - Vec2{0, floor * 1.42f};
    storey(p.on, upper, {p.width * 0.27f, floor * 0.8f, 3});
    roof(p.on, upper - Vec2{0, floor * 0.76f}, {p.width * 0.4f, p.width * 0.2f, p.high * 0.24f, tiles});
}

/// A row of houses, one behind the other.
void houses(const Plot& p) {
    uint32_t seed = p.seed;
    // One house for each 0.72 of the height: a plot of 600 by 120 has room for 600 / 86.4, so 6.
    // In a plot narrower than that the count is 0, and the loops below, with their division by it,
    // do not run.
    auto count = static_cast<int>(p.width / (p.high * 0.72f));
    // Row 0 is the one behind: painted first, higher up and taller. Row 1 has one house less and
    // stands half a place further on, in front of the gaps.
    for (int row = 0; row < 2; ++row)
        for (int i = 0; i < count - row; ++i) {
            float part =
                (static_cast<float>(i) + 0.5f + 0.5f * static_cast<float>(row)) / static_cast<float>(count);
            float high = p.high * (row ? 0.62f : 0.8f) * (0.84f + 0.2f * random(seed));
            // The houses are 0.84 of the plot's height wide, more than their share of the row, so
            // they overlap into a closed street.
            house({p.on, p.foot + Vec2{(part - 0.5f) * p.width * 0.93f, row ? 0 : -p.high * 0.14f},
                   p.high * 0.84f, high, seed >> 7});
        }
}

// This and the two below only give a tree the form that KINDS asks for. The width plays no part:
// the tree grows with the plot's height.
void cherry(const Plot& p) {
    blossomTree(p.on, p.foot, p.high, rgb(0xffe9ec), rgb(0xc2527c), p.seed);
}

void maple(const Plot& p) {
    blossomTree(p.on, p.foot, p.high, rgb(0xffc04a), rgb(0xa8381c), p.seed);
}

void pine(const Plot& p) {
    pineTree(p.on, p.foot, p.high, p.seed);
}

void stall(const Plot& p) {
    float half = p.width * 0.4f;
    Rect table{p.foot.x - half, p.foot.y - p.high * 0.36f, half * 2, p.high * 0.34f};
    // Noise that changes every 3 pixels across but only every 40 down looks like upright grain in
    // the wood.
    p.on.fill(box(table, 3), [&](Vec2 at) {
        return rgb(0x9c6238).lit(0.8f + 0.3f * noise({at.x / 3, at.y / 40}) -
                                 0.3f * (at.y - table.y) / table.height);
    });
    for (int i = 0; i < 7; ++i) {
        // Seven jars spread over the table's two halves, from 0.14 to 1.85. The ellipses reach 2
        // pixels below the table's edge, so they seem to stand on it.
        Vec2 jar{table.x + half * (0.14f + 0.285f * static_cast<float>(i)), table.y};
        constexpr Color colors[] = {rgb(0x6c9cb8), rgb(0xd8a04c), rgb(0xb8523c), rgb(0x7ca06a)};
        // The seed shifts the row of colours, so neighbouring stalls can differ.
        p.on.fill(ellipse(jar - Vec2{0, 8}, 8, 10), colors[(static_cast<uint32_t>(i) + p.seed) % 4]);
    }
    for (float x : {-0.96f, 0.96f})
        line(p.on, {p.foot + Vec2{half * x, 0}, p.foot + Vec2{half * x, -p.high * 0.82f}}, 5, 5,
             rgb(0x7c4428));
    roof(p.on, p.foot - Vec2{0, p.high * 0.76f},
         {p.width * 0.48f, p.width * 0.3f, p.high * 0.2f, rgb(0xb88a4c)});
    lanterns(p.on, p.foot + Vec2{-half, -p.high * 0.72f}, p.foot + Vec2{half, -p.high * 0.72f}, 3,
             p.width * 0.05f);
}

/// Flowers along the edge of the square.
void hedge(const Plot& p) {
    uint32_t seed = p.seed;
    constexpr Color lights[] = {rgb(0xa9b45c), rgb(0xffc4cc), rgb(0xbcc464), rgb(0xffd27a)};
    for (int i = 0; i < 15; ++i) {
        // The sine is 0 at both ends and 1 in the middle, so the hedge starts and ends low, at
        // 0.32 of the height.
        float part = static_cast<float>(i) / 14, edge = std::sin(part * 3.14159f);
        float half = p.high * (0.32f + 0.42f * edge * (0.7f + 0.6f * random(seed)));
        // Taking the height off the width keeps the outer bushes inside: in a plot of 500 by 80
        // they stand 210 from the middle, with 40 pixels left. The 2 makes up for the margin that
        // paintBuilding leaves below the foot.
        bush(p.on, p.foot + Vec2{(part - 0.5f) * (p.width - p.high), 2}, half, lights[seed / 99 % 4],
             rgb(0x24403a), seed);
    }
}

/// A stone with a light in it.
void lamp(const Plot& p) {
    float half = p.width * 0.3f;
    // The halo goes first, so that the stone stands out dark against it.
    p.on.fill(circle(p.foot - Vec2{0, p.high * 0.6f}, p.width * 0.42f), rgb(0xffc860, 0.4f), p.width * 0.5f);
    bricks(p.on,
           {p.foot + Vec2{-half * 0.45f, -p.high * 0.48f}, p.foot + Vec2{half * 0.45f, -p.high * 0.48f},
            p.foot + Vec2{half * 0.6f, 0}, p.foot + Vec2{-half * 0.6f, 0}},
           STONE, 30);
    p.on.fill(box({p.foot.x - half, p.foot.y - p.high * 0.08f, half * 2, p.high * 0.08f}, 2),
              STONE.lit(1.1f));
    Rect light{p.foot.x - half * 0.7f, p.foot.y - p.high * 0.72f, half * 1.4f, p.high * 0.24f};
    p.on.fill(box(light, 3), STONE.lit(0.8f));
    // A border of 5 pixels, 4 below, remains of the stone around the light.
    p.on.fill(box({light.x + 5, light.y + 5, light.width - 10, light.height - 9}, 3), rgb(0xffe690));
    // This slab spans 0.5 to 0.455 and hides the line at 0.48 where the pillar meets the housing.
    p.on.fill(box({p.foot.x - half, p.foot.y - p.high * 0.5f, half * 2, p.high * 0.045f}, 1),
              STONE.lit(1.15f));
    roof(p.on, p.foot - Vec2{0, p.high * 0.72f}, {half * 1.45f, half * 0.2f, p.high * 0.17f, rgb(0x94867c)});
}

/// Far temples on a cliff from which water falls.
void cliff(const Plot& p) {
    auto at = [&](float x, float y) { return p.foot + Vec2{x * p.width, -y * p.high}; };
    // Both ends lie a tenth below the foot, so the rock runs out of the picture instead of ending
    // in a visible edge.
    rock(p.on,
         {at(-0.48f, -0.1f), at(-0.4f, 0.3f), at(-0.24f, 0.56f), at(-0.1f, 0.64f), at(0.12f, 0.62f),
          at(0.22f, 0.5f), at(0.38f, 0.28f), at(0.48f, -0.1f)},
         rgb(0xa8788a), p.width * 0.14f);
    Vec2 top = at(0.03f, 0.62f);
    // These seeds are fixed, so the two houses keep their roofs, GREEN and VIOLET, whatever seed
    // the cliff has. The tower is painted after them and stands in front.
    house({p.on, at(-0.13f, 0.6f), p.width * 0.16f, p.high * 0.22f, 3});
    house({p.on, at(0.16f, 0.55f), p.width * 0.15f, p.high * 0.16f, 9});
    tower({p.on, top, p.width * 0.14f, p.high * 0.36f, p.seed});
    // Three threads of water begin near the edge of the rock. Each drifts a little to the right
    // and widens from 4 to 9 pixels as it falls.
    for (int i = 0; i < 3; ++i) {
        float x = 0.26f - 0.035f * static_cast<float>(i);
        line(p.on, curve({at(x, 0.44f), at(x + 0.008f, 0.3f), at(x + 0.02f, 0)}, false), 4, 9,
             rgb(0xfff0e4, 0.6f));
    }
    uint32_t seed = p.seed;
    // The height of each pine follows the slope of the rock on its side: x = -0.32 gives 0.40, and
    // x = 0.25 gives 0.55 - 0.15 = 0.40.
    for (float x : {-0.32f, -0.26f, -0.03f, 0.25f, 0.33f})
        pineTree(p.on, at(x, x < 0 ? 0.5f + x * 0.3f : 0.55f - x * 0.6f), p.high * 0.13f, seed += 11);
}

using Builder = void (*)(const Plot&);
// A new building needs a function that takes a Plot and an entry here. "guild" and "boss" are the
// words for guildHall and bossGate.
const std::map<std::string, Builder> KINDS{
    {"gate", gate},     {"inn", inn},         {"maze", maze},       {"tower", tower},
    {"camp", camp},     {"furnace", furnace}, {"guild", guildHall}, {"pavilion", pavilion},
    {"market", market}, {"boss", bossGate},   {"arena", arena},     {"house", house},
    {"houses", houses}, {"cherry", cherry},   {"maple", maple},     {"pine", pine},
    {"stall", stall},   {"lamp", lamp},       {"hedge", hedge},     {"cliff", cliff}};

/// "building", with its kind, and mist=0.3 for what is far away.
void paintBuilding(Picture& on, const Order& order) {
    // The plot leaves 2 pixels free above and below the building.
    Rect r = on.area();
    // Every kind named in the order is built. Several would be painted over each other in the
    // alphabetical order of the map, and with none only the light below is applied.
    for (const auto& [name, build] : KINDS)
        if (order.has(name)) build({on, {r.width / 2, r.height - 2}, r.width, r.height - 4, order.seed()});
    // The light comes last, so that it falls on the finished building as a whole.
    eveningLight(on, order.number("mist", 0));
}

}  // namespace

// There is one look for all buildings; which of them is meant is decided in paintBuilding by a
// further word of the order.
const Looks BUILDINGS = {{"building", paintBuilding}};

}  // namespace paint
