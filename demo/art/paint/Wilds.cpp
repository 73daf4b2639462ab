/*
 * Builds the wild places of the cards, each by a function that lays shapes on a Site from back to
 * front. What is lit goes to the site's `things`, and what shines by itself to its `lights`.
 * Chance comes from the site's seed, which the draws share, so one draw more or less changes all
 * that is placed after it. Some functions are mere groundwork that others call first and then
 * build upon. The table at the end ties names to builders and is what callers get.
 */
#include "Wilds.h"

#include "Scenery.h"

namespace paint {
namespace {

void bamboo(Site& s) {
    ground(s, rgb(0x6a8a48));
    // A path that narrows from 60 at the card's foot to 14 further back.
    s.things.fill(polygon(s.all({{-26, -40}, {34, -40}, {16, 4}, {2, 4}})), rgb(0xd8c494), 3);
    for (int i = 0; i < 17; ++i) {
        // The remainder spreads neighbours over five depths: the feet of the first five stalks are
        // at 4, -10, -24, -3 and -17.
        float x = -132 + 16.5f * i + random(s.seed) * 8, foot = 4 - (i * 7 % 5) * 7.f,
              high = 190 + random(s.seed) * 60;
        // Keeps the path open. The random numbers are drawn all the same, and a stalk whose foot
        // is below 0 still leaves one joint as a stump.
        if (std::abs(x - 8) < 24) high = 0;
        const Color green = mix(rgb(0x3c7a3c), rgb(0xa8c860), random(s.seed));
        // Joints of 24 in steps of 26; the gaps are the knots of the stalk.
        for (float y = foot; y < high; y += 26) {
            s.things.fill(stroke(s.at(x, y), s.at(x + 1, y + 24), 8, 7.5f), green);
            s.things.fill(stroke(s.at(x - 1.5f, y + 3), s.at(x - 1, y + 22), 1.6f, 1.6f),
                          rgb(0xe4f0b0, 0.6f));
            // The lower joints stay bare.
            if (y < 70) continue;
            const float side = random(s.seed) < 0.5f ? -1.f : 1.f;
            // Three leaves on one side; the lower a leaf hangs, the lighter it is, from 0.83 to
            // 1.23 of the stalk's green.
            for (float lean : {4.f, 14.f, 24.f})
                s.things.fill(polygon(s.all({{x, y},
                                             {x + side * 12, y + 5 - lean * 0.3f},
                                             {x + side * 32, y - lean},
                                             {x + side * 13, y - lean * 0.5f}})),
                              green.lit(0.75f + lean / 50));
        }
    }
}

/// It sits and howls to the upper left.
void wolf(Site& s, Vec2 foot, float size) {
    // The wolf is laid out around its foot, with y upwards, so the numbers below hold for any
    // size.
    auto at = [&](float x, float y) { return s.at(foot.x + x * size, foot.y + y * size); };
    // The whole body is painted twice, first a little larger and almost black, then in fur. That
    // way the dark line runs around the animal and not between its limbs.
    for (float rim : {1.6f, 0.0f}) {
        // One run of light to dark across the body, taken from the place on the picture, so that
        // separate parts blend together.
        auto fur = [&](Vec2 p) {
            return rim > 0 ? rgb(0x14161c)
                           : mix(rgb(0xc4ccd4), rgb(0x444c58), (p.x - at(-16, 0).x) / (34 * size));
        };
        auto limb = [&](Vec2 from, Vec2 to, float width, float widthEnd) {
            s.things.fill(grown(stroke(from, to, width * size, widthEnd * size), rim), fur);
        };
        auto bulk = [&](const std::vector<Vec2>& outline) { s.things.fill(grown(blob(outline), rim), fur); };
        bulk({at(22, 12), at(40, 14), at(56, 4), at(44, -1), at(20, 0)});  // the tail
        bulk({at(2, 66), at(14, 50), at(28, 26), at(30, 6), at(16, 0), at(0, 2), at(-8, 22), at(-13, 44),
              at(-8, 62)});
        limb(at(-8, 34), at(-10, 2), 10, 7);
        limb(at(0, 30), at(1, 2), 10, 7);
        limb(at(-10, 1.5f), at(-15, 1.5f), 5, 5);
        limb(at(1, 1.5f), at(-4, 1.5f), 5, 5);
        limb(at(0, 56), at(-5, 76), 24, 17);
        limb(at(-5, 79), at(-20, 98), 15, 5);  // the muzzle, wide open
        limb(at(-10, 76), at(-25, 86), 8, 3.5f);
        s.things.fill(grown(polygon({at(-2, 88), at(12, 92), at(5, 76)}), rim), fur);
    }
    // After both rounds, or the fur would cover it.
    s.things.fill(circle(at(-7, 84), 1.6f * size), rgb(0x14161c));
}

/// Below the moon, which the card has in its middle.
void wolves(Site& s, int count) {
    // The ledge has a step for each of the three places below; their feet are at or slightly under
    // its outline.
    rock(s.things,
         s.all({{-150, -60},
                {-150, 10},
                {-110, 60},
                {-52, 88},
                {0, 132},
                {44, 138},
                {62, 104},
                {96, 44},
                {150, 10},
                {150, -60}}),
         rgb(0x6c7074), 44);
    // Counts down as it goes: with 1 only the large wolf on the summit appears, with 3 the two
    // smaller ones lower down as well.
    for (auto [foot, size] : {std::pair{Vec2{12, 130}, 1.0f}, {{-74, 72}, 0.75f}, {{84, 46}, 0.7f}})
        if (count-- > 0) wolf(s, foot, size);
}

// The water is the top of a large ellipse: centred at -184 with a half height of 200, it ends at
// 16, where its gradient begins.
void marsh(Site& s) {
    s.things.fill(ellipse(s.at(0, -184), 330, 200),
                  downward({0, s.at(0, 16).y, 1, 90}, {{0, rgb(0x7cb09c)}, {1, rgb(0x1c4c44)}}), 3);
    for (Vec2 leaf : {Vec2{-84, -8}, {-40, -22}, {66, -14}, {100, -2}, {20, -28}})
        s.things.fill(ellipse(s.at(leaf.x, leaf.y), 19, 6),
                      downward({0, s.at(0, leaf.y + 6).y, 1, 12}, {{0, rgb(0x9cd068)}, {1, rgb(0x2c6a34)}}));
    for (int i = 0; i < 34; ++i) {
        float x = -130 + 260 * random(s.seed), high = 60 + 90 * random(s.seed),
              lean = 24 * random(s.seed) - 8;
        // Leaves the middle free for the stone and what sits on it. A reed skipped here has used
        // three random numbers, one fewer than a painted one.
        if (std::abs(x) < 52) continue;
        const Color reed = mix(rgb(0x3c6a30), rgb(0xc0c060), random(s.seed));
        line(s.things, curve(s.all({{x, -14}, {x + lean * 0.3f, high * 0.6f}, {x + lean, high}}), false),
             3.4f, 1.2f, reed);
        // Counts the skipped reeds too. The brown head takes up the last fifth of the stalk.
        if (i % 3 == 0)
            s.things.fill(stroke(s.at(x + lean * 0.8f, high * 0.8f), s.at(x + lean, high), 7, 6),
                          rgb(0x7a4424));
    }
    // The stone's top is at 18; in the snakes' place the figure is set just above its lower edge,
    // so the two overlap.
    rock(s.things, s.all({{-50, -22}, {-40, 8}, {0, 18}, {40, 8}, {50, -22}}), rgb(0x74786a), 20);
}

void snakes(Site& s) {
    marsh(s);
    s.put({"glyph=🐍"}, {0, 54}, 96);
}

void cave(Site& s) {
    ground(s, rgb(0x6c6048));
    rock(s.things,
         s.all(
             {{-150, -40}, {-140, 70}, {-96, 140}, {-30, 172}, {40, 176}, {100, 136}, {140, 60}, {150, -40}}),
         rgb(0x8a7c6c), 50);
    // The mouth, black inside and brown at the rim. It is about 130 wide and 106 high, and the
    // eyes that callers add have to fall within it.
    s.things.fill(blob(s.all({{-62, -30}, {-66, 40}, {-34, 96}, {4, 106}, {44, 90}, {66, 36}, {60, -30}})),
                  outward(s.at(0, 10), 100, {{0, rgb(0x0c0808)}, {0.7f, rgb(0x180e0c)}, {1, rgb(0x3c2c24)}}),
                  2);
    pineTree(s.things, s.at(-104, 96), 78, 3);
    // The bushes stand beside the mouth and, coming last, overlap the rock's foot.
    bush(s.things, s.at(96, -10), 34, rgb(0x86a850), rgb(0x284a24), 6);
    bush(s.things, s.at(-90, -14), 28, rgb(0x86a850), rgb(0x284a24), 8);
}

// `x` is the middle between the two eyes. The glow goes first, then the eye itself, on the lights.
void eyes(Site& s, float x, float y, float size, Color color) {
    for (float side : {-1.f, 1.f}) {
        glow(s, x + side * size * 2, y, size, color.faded(0.5f));
        // The outer corner is higher than the inner one, which gives the eyes their slant. At size
        // 6 an eye reaches from 7 to 19 beside the middle.
        s.lights.fill(polygon(s.all({{x + side * size * 3.1f, y + size * 0.9f},
                                     {x + side * size * 1.2f, y + size * 0.3f},
                                     {x + side * size * 1.2f, y - size * 0.7f},
                                     {x + side * size * 2.6f, y - size * 0.3f}})),
                      color);
    }
}

void bears(Site& s) {
    cave(s);
    // The second pair is smaller and lower than the first, and both lie inside the cave's mouth.
    eyes(s, 0, 44, 6, rgb(0xffc83c));
    eyes(s, 36, 18, 4, rgb(0xff9a2c));
}

void snakepit(Site& s) {
    cave(s);
    // The pairs are spread so that all four stay within the dark of the mouth; the two whole
    // snakes lie at its foot.
    for (Vec2 pair : {Vec2{-28, 40}, {24, 58}, {4, 14}, {38, 22}})
        eyes(s, pair.x, pair.y, 3.4f, rgb(0xa8ff5c));
    s.put({"glyph=🐍"}, {-34, 2}, 62);
    s.put({"glyph=🐍"}, {48, -12}, 50);
}

void coral(Site& s) {
    ground(s, rgb(0x5c9aa0));
    for (int i = 0; i < 6; ++i) {
        const float x = -112 + 45.f * i, high = 74 + 80 * random(s.seed);
        const Color colors[] = {rgb(0xf0705c), rgb(0xf8a0b8), rgb(0xf0b048), rgb(0xb870d8)};
        // Goes through the four colours in turn and starts again with the fifth stem, as 5 leaves
        // 1 when divided by 4.
        const Color red = colors[i * 5 % 4];
        // The stem is a quarter darker than its arms, which are painted over it.
        line(s.things, curve(s.all({{x, -16}, {x + 4, high * 0.5f}, {x - 3, high}}), false), 13, 6,
             red.lit(0.75f));
        // The arms change sides, from 25% of the height up to 85%, and get shorter on the way,
        // from 28.6 to 13.
        for (int arm = 0; arm < 6; ++arm) {
            const float y = high * (0.25f + 0.12f * arm), side = arm % 2 ? 1.f : -1.f,
                        far = 26 * (1.1f - 0.12f * arm);
            const auto way =
                curve(s.all({{x, y}, {x + side * far, y + 10}, {x + side * far * 1.1f, y + 34}}), false);
            line(s.things, way, 8, 4, red);
            // A pale tip on the last point of the arm.
            s.things.fill(circle(way.back(), 4.5f), mix(red, rgb(0xffffff), 0.5f));
        }
    }
    // Bubbles, as thin rings. They go on the lights, apart from the coral itself.
    for (int i = 0; i < 16; ++i)
        s.lights.fill(
            outline(circle(s.at(-120 + 240 * random(s.seed), 190 * random(s.seed)), 2 + 4 * random(s.seed)),
                    1.3f),
            rgb(0xffffff, 0.8f));
}

void crystals(Site& s) {
    ground(s, rgb(0x3c6a9c));
    // The four large crystals come first and the small pale one last, so it stands in front of
    // them.
    for (auto [x, y, size, color] : {std::tuple{-62.f, 70.f, 110, "of=58c8f8"},
                                     {60.f, 76.f, 116, "of=9c7cf8"},
                                     {-96.f, 40.f, 120, "of=7ce0e8"},
                                     {98.f, 40.f, 124, "of=58a8f8"},
                                     {0.f, 16.f, 74, "of=c8f0ff"}})
        s.put({"glyph=crystal", color}, {x, y}, size);
    glow(s, 0, 60, 26, rgb(0xc8f4ff, 0.7f));
}

void pines(Site& s) {
    ground(s, rgb(0x4c6448));
    // Roughly from the far trees to the near ones, which stand lower on the card and are mostly
    // taller.
    for (auto [x, y, high] : {std::tuple{-60.f, 26.f, 150.f},
                              {36.f, 28.f, 160.f},
                              {104.f, 16.f, 170.f},
                              {-112.f, 6.f, 200.f},
                              {-14.f, -6.f, 180.f},
                              {70.f, -18.f, 210.f}}) {
        // The height also serves as the last argument, and as no two heights are equal, no two
        // trees get the same one.
        pineTree(s.things, s.at(x, y), high, static_cast<uint32_t>(high));
        // A band of mist after each tree lies over those already painted too, so the far ones end
        // up paler than the near.
        s.things.fill(ellipse(s.at(x, y + 26), 150, 9), rgb(0xf0f0f4, 0.3f), 26);
    }
}

// Two walls with a gap of some 90 between them. The gap is left empty for what the callers hang or
// place in it.
void chasm(Site& s, Color stone) {
    rock(s.things,
         s.all({{-150, -44}, {-150, 150}, {-110, 176}, {-62, 150}, {-50, 90}, {-38, 40}, {-44, -44}}), stone,
         44);
    rock(s.things, s.all({{150, -44}, {150, 170}, {104, 190}, {60, 160}, {44, 104}, {52, 30}, {38, -44}}),
         stone, 44);
}

void cliff(Site& s) {
    chasm(s, rgb(0x84746c));
    // The ropes of a broken bridge: two on each side, 22 apart, fixed to the wall and falling into
    // the gap without meeting.
    for (float y : {150.f, 172.f})
        line(s.things, curve(s.all({{-64, y}, {-30, y - 34}, {-22, y - 70}}), false), 2.4f, 2.4f,
             rgb(0x4a2c18));
    for (float y : {150.f, 172.f})
        line(s.things, curve(s.all({{62, y}, {34, y - 28}, {26, y - 60}}), false), 2.4f, 2.4f, rgb(0x4a2c18));
    // Planks along the ropes, painted over them. Each leans the same way, 6 across on 16 upwards.
    for (Vec2 plank : {Vec2{-52, 140}, {-42, 128}, {-34, 112}, {52, 142}, {42, 130}, {34, 114}, {-26, 92}})
        s.things.fill(stroke(s.at(plank.x - 3, plank.y), s.at(plank.x + 3, plank.y + 16), 7, 7),
                      rgb(0x8a5a30));
    // The tree stands on the right wall and so has to come after it.
    deadTree(s, 96, 236, -1);
}

void gorge(Site& s) {
    chasm(s, rgb(0x6c5c84));
    // Goes down the left side of the bolt to its tip at -8,-20 and back up the right side, so that
    // the points make one closed outline.
    const std::vector<Vec2> bolt = s.all({{10, 230},
                                          {-14, 150},
                                          {8, 146},
                                          {-16, 70},
                                          {6, 66},
                                          {-8, -20},
                                          {30, 84},
                                          {8, 88},
                                          {34, 162},
                                          {12, 166},
                                          {36, 230}});
    // The same outline twice: blurred by 30 as a violet glow, then almost sharp and nearly white
    // as the core.
    s.lights.fill(polygon(bolt), rgb(0xb08cff, 0.7f), 30);
    s.lights.fill(polygon(bolt), rgb(0xfff4ff), 2);
}

/// Ribs out of the ground, and a skull.
void bones(Site& s) {
    ground(s, rgb(0x8c7c68));
    const Color bone = rgb(0xf0e4c8);
    // Each bone gets its own ink, 3 wider, right before it. Where bones cross, the later one
    // therefore keeps a dark edge against the earlier.
    auto limb = [&](const std::vector<Vec2>& way, float from, float to) {
        line(s.things, curve(s.all(way), false), from + 3, to + 3, INK);
        line(s.things, curve(s.all(way), false), from, to, bone);
    };
    for (int i = 0; i < 5; ++i) {
        // The ribs are highest at the second and third: 97, 111, 111, 97 and 83.
        const float x = -98 + 32.f * i, high = 118 - 14.f * std::abs(i - 1.5f);
        limb({{x - 16, -10}, {x - 20, high * 0.6f}, {x + 8, high}, {x + 24, high * 0.8f}}, 10, 4);
    }
    // The spine runs over the ribs and so follows them.
    limb({{-124, 88}, {-70, 112}, {0, 110}, {58, 74}}, 9, 9);
    // A place on the picture already, so from here on y counts downwards and the jaw is at +16.
    const Vec2 skull = s.at(82, 26);
    // Ink for skull and jaw together, then bone for both; done one by one, a line would part them.
    for (auto [grow, color] : {std::pair{2.f, INK}, {0.f, bone}}) {
        s.things.fill(grown(ellipse(skull, 34, 31), grow), color);
        s.things.fill(grown(box({skull.x - 18, skull.y + 16, 36, 26}, 6), grow), color);
    }
    for (float side : {-1.f, 1.f})
        s.things.fill(ellipse(skull + Vec2{side * 13, 4}, 9, 10), rgb(0x2c1a14));
    s.things.fill(polygon({skull + Vec2{0, 12}, skull + Vec2{5, 22}, skull + Vec2{-5, 22}}), rgb(0x2c1a14));
    for (float x : {-9.f, 0.f, 9.f})
        s.things.fill(box({skull.x + x - 0.8f, skull.y + 30, 1.8f, 12}), INK);
}

void ghostroad(Site& s) {
    ground(s, rgb(0x4c4868), 20);
    // The road winds and narrows from 110 at the card's foot to 10 at its far end, where it is 52
    // above the ground.
    s.things.fill(
        polygon(curve(
            s.all({{-70, -44}, {-10, -4}, {-44, 26}, {-8, 52}, {2, 52}, {-14, 26}, {44, -2}, {40, -44}}),
            false)),
        rgb(0xd8b868), 2);
    deadTree(s, -104, 170, 1);
    deadTree(s, 106, 150, -1);
    // Each post reaches from 10 below its place to 24 above, and the light floats just over its
    // top.
    for (Vec2 lamp : {Vec2{-74, 0}, {62, 8}, {-58, 44}, {26, 48}}) {
        line(s.things, {s.at(lamp.x, lamp.y - 10), s.at(lamp.x, lamp.y + 24)}, 3, 3, rgb(0x2c2430));
        ghostlight(s, lamp.x, lamp.y + 26, 9);
    }
}

void lilies(Site& s) {
    ground(s, rgb(0x3c3448), 30);
    for (int i = 0; i < 34; ++i) {
        // From the far flowers to the near ones: they move down from 54 to about -33 and grow from
        // 9 to almost 22, so near ones overlap those behind.
        const float deep = i / 34.f, x = -134 + 268 * random(s.seed), y = 54 - 90 * deep,
                    size = 9 + 13 * deep;
        line(s.things, {s.at(x, y - size * 2), s.at(x, y)}, 2.2f, 1.8f, rgb(0x3c6a3c));
        for (int petal = 0; petal < 9; ++petal) {
            // Nine petals from 10 to 170 degrees, a fan that opens upwards, since y counts upwards
            // on a site.
            const float turn = engine::radians(20.f * petal + 10);
            const Vec2 out{std::cos(turn) * size, std::sin(turn) * size};
            line(
                s.things,
                curve(
                    s.all({{x, y}, {x + out.x, y + out.y * 0.6f}, {x + out.x * 1.25f, y + out.y * 1.2f + 3}}),
                    false),
                3, 0.8f, mix(rgb(0x9c1018), rgb(0xff5c4c), random(s.seed)));
        }
    }
    ghostlight(s, -50, 110, 8);
    ghostlight(s, 64, 130, 10);
}

void rain(Site& s) {
    marsh(s);
    // Two clouds, whose lower edges are near 152 and 162. The highest drops end at 168 and so
    // reach into them.
    s.things.fill(ellipse(s.at(-20, 176), 96, 24), rgb(0x5c6478, 0.9f), 30);
    s.things.fill(ellipse(s.at(44, 186), 84, 24), rgb(0x747c90, 0.9f), 26);
    for (int i = 0; i < 60; ++i) {
        const float x = -110 + 230 * random(s.seed), y = 150 * random(s.seed);
        // 5 to the right on 18 upwards: the rain falls to the lower left, and a drop is thickest
        // at its lower end.
        s.lights.fill(stroke(s.at(x, y), s.at(x + 5, y + 18), 1.4f, 0.6f), rgb(0xe0f0ff, 0.75f));
    }
}

void geese(Site& s) {
    waves(s, rgb(0xb8d8dc), rgb(0x3c6c84), 14);
    // A bank of sand: centred at -150 and 148 in half height, it shows its top just below 0.
    s.things.fill(ellipse(s.at(80, -150), 260, 148), rgb(0xe8d4a4), 4);
    for (int i = 0; i < 7; ++i) {
        // The leader is the fourth bird, at 0,176. Each place further out is 30 to the side and 22
        // lower, so the outermost are at 110.
        const float row = std::abs(i - 3.f), x = (i - 3) * 30.f, y = 176 - row * 22, size = 17;
        for (float wing : {-1.f, 1.f})
            line(s.things,
                 curve(s.all({{x, y}, {x + wing * size * 0.5f, y + 8}, {x + wing * size, y + 2}}), false), 5,
                 1.5f, rgb(0x4c4450));
        s.things.fill(stroke(s.at(x, y - 3), s.at(x, y + 12), 5, 2), rgb(0x7c7078));
    }
    for (float x : {70.f, 86.f, 100.f})
        line(s.things, curve(s.all({{x, -20}, {x + 4, 30}, {x + 14, 64}}), false), 3, 1.4f, rgb(0x8c8c54));
    s.put({"glyph=🦢"}, {-30, 12}, 84);
}

void crag(Site& s) {
    rock(s.things,
         s.all({{-150, -44},
                {-116, 40},
                {-76, 70},
                {-50, 150},
                {-14, 200},
                {20, 170},
                {52, 92},
                {96, 58},
                {150, -44}}),
         rgb(0x9c6c50), 54);
    // The pines come after the rock and have their feet a little inside its outline, so they don't
    // float above the slopes.
    pineTree(s.things, s.at(-74, 62), 84, 9);
    pineTree(s.things, s.at(78, 56), 74, 4);
    // A blurred band of mist across the rock, just under the feet of the pines.
    s.things.fill(ellipse(s.at(20, 44), 150, 10), rgb(0xfff0dc, 0.5f), 24);
}

void valley(Site& s) {
    // Walls before ground, so that the ground covers their feet and closes the gap at the bottom.
    chasm(s, rgb(0x8c5848));
    ground(s, rgb(0x6c4434));
    // Centred at 50 and 104 high, the standard has its foot at about -2, on the valley's floor.
    s.put({"glyph=standard", "seal=止", "of=7c1c14"}, {2, 50}, 104);
}

// A builder takes nothing but the site, so the wolves, which need a count, are wrapped in lambdas;
// without captures these turn into plain function pointers. Marsh, cave and chasm have no name
// here, as they serve as groundwork for others.
constexpr Place WILDS[] = {{"bamboo", bamboo},
                           {"wolf", [](Site& s) { wolves(s, 1); }},
                           {"wolves", [](Site& s) { wolves(s, 3); }},
                           {"snakes", snakes},
                           {"bears", bears},
                           {"snakepit", snakepit},
                           {"coral", coral},
                           {"crystals", crystals},
                           {"pines", pines},
                           {"cliff", cliff},
                           {"gorge", gorge},
                           {"bones", bones},
                           {"ghostroad", ghostroad},
                           {"lilies", lilies},
                           {"rain", rain},
                           {"geese", geese},
                           {"crag", crag},
                           {"valley", valley}};

}  // namespace

// The span owns nothing. It stays valid because the table lives as long as the program.
std::span<const Place> wildPlaces() {
    return WILDS;
}

}  // namespace paint
