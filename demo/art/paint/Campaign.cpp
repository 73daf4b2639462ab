// The chapter map's floors and landmarks, the cards of stages and dungeons, and the star boxes.
#include "Building.h"
#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Places.h"
#include "Scenery.h"
#include "Shapes.h"
#include "Sign.h"

namespace paint {
namespace {

constexpr float kTurn = 6.2832f;

/// The map's floors are made of two tiles in turn, half=1 and half=2: along both, the angle goes once around.
float angleAt(const Picture& on, const Order& order, float x) {
    return (x / on.area().width + order.number("half", 1) - 1) * kTurn / 2;
}

/// Clouds that meet themselves again after a full turn.
float ringClouds(float angle, float radius, float y, int octaves) {
    return clouds({40 + std::cos(angle) * radius + y * 0.4f, 40 + std::sin(angle) * radius + y}, octaves);
}

/// A tile of mountains in color=, fading into mist=; "soft" ones are hills. Each shape= is another range.
void paintRidge(Picture& on, const Order& order) {
    Rect r = on.area();
    float shape = order.number("shape", 0), radius = order.number("peaks", 1),
          high = order.number("high", 0.7f);
    Color stone = order.color("color", rgb(0x7c9cb0)), mist = order.color("mist", rgb(0xf0eedc));
    auto top = [&](float x) {
        float angle = angleAt(on, order, x), n = ringClouds(angle, radius, shape, 2);
        float peak = order.has("soft") ? n : std::pow(1 - std::abs(2 * n - 1), 3.0f);
        return r.height * high * (1 - 0.75f * peak - 0.3f * ringClouds(angle, radius * 4, shape + 5, 3));
    };
    on.fill(Shape{r, [&](Vec2 p) { return (top(p.x) - p.y) * 0.7f; }}, [&](Vec2 p) {
        float folds = ringClouds(angleAt(on, order, p.x), radius * 7, p.y / 40, 3) - 0.5f;
        return mix(stone.lit(1 + folds * 0.35f), mist, smooth(0.3f, 1, p.y / r.height));
    });
}

void paintHaze(Picture& on, const Order&) {
    Rect r = on.area();
    on.cover([&](Vec2 p) {
        float thick =
            ringClouds(p.x / r.width * kTurn, 0.9f, p.y / 14, 4) * std::sin(p.y / r.height * kTurn / 2);
        return rgb(0xfffcf0, smooth(0.25f, 0.7f, thick) * 0.7f);
    });
}

/// A tile of meadow with the road. The places in CHAPTERSHOW.csv lie on it.
void paintHighway(Picture& on, const Order& order) {
    Rect r = on.area();
    auto edge = [&](float x) {
        return 70 + 26 * std::sin(angleAt(on, order, x) + 2) + 9 * std::sin(3 * angleAt(on, order, x));
    };
    on.fill(Shape{r, [&](Vec2 p) { return edge(p.x) - p.y; }}, [&](Vec2 p) {
        float angle = angleAt(on, order, p.x), patches = ringClouds(angle, 3, p.y / 26, 4);
        Color grass = mix(rgb(0xb8cc7c), rgb(0x4f8a44), p.y / r.height * 0.9f + (patches - 0.5f) * 0.9f);
        float away = std::abs(p.y - (r.height - 215 - 40 * std::sin(angle))) + (patches - 0.5f) * 22;
        Color dust = mix(rgb(0xecd6a0), rgb(0xc4a068), ringClouds(angle, 14, p.y / 5, 2) * 0.6f + away / 70);
        return mix(dust, grass.lit(0.86f + 0.14f * smooth(26, 44, away)), smooth(24, 29, away));
    });
    uint32_t seed = order.seed();
    for (float x : {70.0f, 150.0f, 300.0f, 400.0f, 480.0f}) {
        Vec2 foot{x + random(seed) * 20, edge(x) + 26 + random(seed) * 40};
        if (random(seed) < 0.65f)
            pineTree(on, foot, 62 + random(seed) * 26, seed);
        else
            blossomTree(on, foot, 76, rgb(0xffe0e6), rgb(0xe8869c), seed);
    }
}

/// A tile of the bushes in front.
void paintThicket(Picture& on, const Order& order) {
    Rect r = on.area();
    Color leaves = order.color("color", rgb(0x4f8a44));
    uint32_t seed = order.seed();
    for (float part : {0.25f, 0.72f})
        bush(on, {r.width * part, r.height + 4 + random(seed) * 10},
             r.height * (0.45f + random(seed) * 0.15f), leaves, leaves.lit(0.5f), seed);
}

constexpr float kSunHeight = 70;  ///< below the upper edge of the sky, whose middle the sun stands in

void paintHeaven(Picture& on, const Order& order) {
    sky(on, lightOf(order), on.area().height * 0.55f, {on.middle().x, kSunHeight}, 20);
}

/// The sun's beams over the land; as large as the sky and hung from the middle of its upper edge.
void paintSunshine(Picture& on, const Order& order) {
    const Vec2 sun{on.middle().x, kSunHeight};
    const Color color = order.color("color", rgb(0xfff0b0));
    on.cover([&](Vec2 p) {
        const Vec2 d = p - sun;
        const float turn = std::atan2(d.x, d.y), far = d.length();
        const float beams = smooth(0.2f, 1, 0.5f + 0.5f * std::sin(turn * 15 + 2 * std::sin(turn * 4)));
        return color.faded((0.25f + 0.75f * beams) * smooth(on.middle().x, 24, far) * smooth(18, 30, far) *
                           0.4f);
    });
}

void turnGrey(Picture& on) {
    for (int y = 0; y < on.height(); ++y)
        for (int x = 0; x < on.width(); ++x) {
            Color c = on.at(x, y);
            float grey = (c.r * 0.3f + c.g * 0.55f + c.b * 0.15f) * 0.85f;
            on.set(x, y, {grey, grey, grey * 1.08f, c.a});
        }
}

/// A chapter on the map: a house of floors= under color= tiles, its glyph= on a banner, and its name.
void paintLandmark(Picture& on, const Order& order) {
    Rect r = on.area();
    Vec2 foot{r.width / 2, r.height - 96};
    Color tiles = order.color("color", rgb(0x3f6f86));
    on.fill(ellipse(foot + Vec2{0, 6}, 124, 24), rgb(0x1c3014, 0.4f), 14);
    pineTree(on, foot + Vec2{-92, -4}, 104, 3);
    plinth(on, foot + Vec2{0, 8}, 86, 18, 26);
    Vec2 floor = foot - Vec2{0, 10};
    int floors = static_cast<int>(order.number("floors", 1));
    float high = floors > 2 ? 36 : floors > 1 ? 46 : 62, half = 66;
    for (int i = 0; i < floors; ++i, half *= 0.76f) {
        storey(on, floor, {.half = half, .high = high, .door = i == 0});
        roof(on, floor - Vec2{0, high - 4}, {half + 24, half * 0.6f, high * 0.7f, tiles});
        floor.y -= high * 1.45f;
    }
    on.draw(sign(order, 72, "🚩"), foot + Vec2{52, -62});
    plate(on, {26, r.height - 84, r.width - 52, 44});
    write(on, order.caption, {r.width / 2, r.height - 62}, {.size = 26, .maxWidth = r.width - 90});
    if (order.has("grey")) turnGrey(on);
}

/// The banner at the right of an open chapter's landmark, which covers the picture's left half.
void paintWaymark(Picture& on, const Order& order) {
    Vec2 top{on.area().width * 0.7f, 6};
    line(on, {top, {top.x, on.area().height - 40}}, 5, 6, rgb(0x4a2410));
    banner(on, top + Vec2{22, 6}, 40, 72, rgb(0xd8321e), order.caption);
}

/// A landscape, cut out of a wider one, that darkens where words will stand; the place at= (Places.cpp) or
/// glyph= stands in its middle.
void paintVista(Picture& on, const Order& order) {
    Rect r = on.area();
    Picture wide(on.height() * 4 / 3, on.height());
    Looks::all().at("landscape").paint(wide, Order{.path = order.path, .words = order.words});
    on.draw(wide, {(r.width - wide.area().width) / 2, 0});
    if (!order.get("at").empty()) {
        Picture place(on.width(), on.height());
        paintPlace(place, order);
        on.draw(place, {0, 0});
    }
    on.cover(downward(
        r, {{0, INK.faded(0.55f)}, {0.3f, INK.faded(0)}, {0.62f, INK.faded(0)}, {1, INK.faded(0.85f)}}));
    if (order.get("glyph").empty()) return;
    int size = static_cast<int>(order.number("size", 140));
    Vec2 middle{r.width * order.number("x", 0.5f), r.height * order.number("y", 0.52f)};
    on.fill(circle(middle, size * 0.45f), rgb(0xfff0c0, 0.55f), size * 0.7f);
    Picture sign(size, size);
    Looks::all().at("glyph").paint(sign, order);
    on.draw(sign, middle - Vec2{size / 2.0f, size / 2.0f});
}

/// A dungeon's card: a vista with its name, and the headings of what the game puts on it.
void paintPoster(Picture& on, const Order& order) {
    Rect r = on.area();
    paintVista(on, order);
    plate(on, {24, 24, 250, 54});
    write(on, order.caption, {149, 51}, {.size = 34});
    on.fill(box({320, 26, 110, 46}, 23), INK.faded(0.6f));
    write(on, "今日次数", {375, 92}, {.size = 22});
    on.fill(box({24, r.height - 392, r.width - 48, 240}, 14), INK.faded(0.6f));
    write(on, "镇守神将", {112, r.height - 366}, {.size = 24});
    write(on, "可能获得", {112, r.height - 246}, {.size = 24});
    goldRim(on, r, 4, 7);
}

/// A rim around a card, with a line of color=; "chosen" shines.
void paintMount(Picture& on, const Order& order) {
    Rect r = inner(on.area(), order.number("inset", 8));
    if (order.has("chosen")) on.fill(outline(box(r, 8), 8), rgb(0xffe060), 10);
    goldRim(on, r, 8, order.has("chosen") ? 9 : 6);
    on.fill(outline(box(inner(r, 11), 3), 4), order.color("color", GOLD_DARK));
    frets(on, inner(r, 18), 14, GOLD);
    if (order.has("grey")) turnGrey(on);
}

/// A star box in color=: shut, "ready" to be opened, or "open" and empty.
void paintCoffer(Picture& on, const Order& order) {
    Rect r = on.area();
    Color wood = order.color("color", rgb(0x9a5c2c)).lit(order.has("ready") ? 1.2f : 0.9f);
    if (order.has("pressed")) wood = wood.lit(0.75f);
    bool open = order.has("open");
    Rect body{10, r.height * 0.46f, r.width - 20, r.height * 0.46f};
    Rect lid{7, r.height * (open ? 0.04f : 0.16f), r.width - 14, r.height * (open ? 0.46f : 0.36f)};
    for (Rect part : {lid, body}) {
        bool inside = open && part.y == lid.y;
        on.fill(box(grown(part, 2), 9), INK);
        on.fill(box(part, 8),
                lacquerPaint(part, wood.lit(inside ? 0.3f : 1.15f), wood.lit(inside ? 0.15f : 0.6f)));
        on.fill(outline(box(inner(part, 2), 6), 3), goldPaint(part));
        for (float x : {0.26f, 0.74f})
            if (!inside) on.fill(box({r.width * x - 3, part.y, 6, part.height}), goldPaint(part));
    }
    Vec2 lock{r.width / 2, body.y + 5};
    on.fill(circle(lock, 9), INK);
    on.fill(circle(lock, 7), order.has("ready") ? rgb(0xfff8c0) : GOLD);
    if (order.has("ready")) on.fill(polygon(star({r.width - 14, 14}, 13, 3, 4)), rgb(0xffffff));
}

}  // namespace

const Looks CAMPAIGN = {{"mapridge", paintRidge},    {"maphaze", paintHaze},    {"maproad", paintHighway},
                        {"mapbush", paintThicket},   {"mapsky", paintHeaven},   {"maplight", paintSunshine},
                        {"landmark", paintLandmark}, {"stagecard", paintVista}, {"dungeoncard", paintPoster},
                        {"cardrim", paintMount},     {"waymark", paintWaymark}, {"starbox", paintCoffer}};

}  // namespace paint
