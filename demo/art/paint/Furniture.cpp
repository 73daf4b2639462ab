// Panels, buttons, frames, bars, marks and captions: lacquer, parchment and gold.

#include "Lettering.h"
#include "Looks.h"
#include "Materials.h"
#include "Sign.h"

namespace paint {
namespace {

/// A title on a plaque that hangs on the upper rim.
void plaque(Picture& on, const std::string& words, float middle, float top) {
    // Callers need not check for a title, since empty words leave the picture untouched.
    if (words.empty()) return;
    float size = 30;
    // Drawn once just to learn how wide the words come out; write() then sets them on the finished
    // plate. Words 120 pixels wide get a plaque of 210.
    Picture measure = letters(words, Font::Script, size);
    float width = static_cast<float>(measure.width()) + 90, height = 50;
    Rect r{middle - width / 2, top, width, height};
    plate(on, r);
    write(on, words, {middle, top + height / 2},
          {.size = size, .color = rgb(0xffe9b0), .edge = rgb(0x4a0d06)});
}

// --- panels

void paintPanel(Picture& on, const Order& order) {
    Rect all = on.area();
    // This returns before the plaque is drawn, so the caption of an inset field does not appear.
    if (order.has("inset")) {  // a field let into a panel: no rim of its own
        Rect whole = inner(all, 1);
        on.fill(box(whole, 10), rgb(0x160605, 0.62f));
        on.fill(outline(box(inner(whole, 1), 9), 1.6f), GOLD.faded(0.55f));
        return;
    }
    // The plaque fills the rows from 0 to 50, and this space moves the panel's upper edge to 21,
    // so the plaque's middle at 25 lies close to the rim it hangs on.
    float top = order.caption.empty() ? 0 : 18;  // space for the plaque
    // Leaves 3 pixels at the sides and 5 below, the latter for the shadow, which is moved down by
    // 3.
    Rect r{3, 3 + top, all.width - 6, all.height - 8 - top};
    // Small panels get smaller corners and a thinner rim, or these would eat up the field. A
    // rectangle 48 high and much wider has a radius of 12 and a rim of 4.
    float radius = std::min({18.0f, r.width / 4, r.height / 4});
    float rim = std::min({7.0f, r.width / 12, r.height / 12});
    on.fill(box({r.x, r.y + 3, r.width, r.height}, radius), rgb(0, 0.5f), 6);
    auto body = box(inner(r, 1), radius);
    Rect field = inner(r, rim);
    // The first word that matches decides the ground: parchment goes before wood, and lacquer is
    // what remains.
    if (order.has("parchment")) {
        on.fill(body, woodPaint(r));
        Rect sheet = inner(r, rim + 9);
        on.fill(box(grown(sheet, 3), 8), rgb(0x1c0a04, 0.6f), 6);
        on.fill(box(sheet, 6), parchmentPaint(sheet));
        on.fill(outline(box(inner(sheet, 7), 4), 1.2f), rgb(0x9a5c2c, 0.5f));
    } else if (order.has("wood")) {
        on.fill(body, woodPaint(r));
        on.fill(outline(box(inner(field, 5), radius - 8), 2), rgb(0x2e1406, 0.7f));
    } else {
        on.fill(body, lacquerPaint(r, rgb(0x6d231a), rgb(0x2a0b09)));
        if (!order.has("plain")) {  // where text comes close to the rim
            // The lower limit keeps the line's corners slightly round where the panel's radius has
            // shrunk; at the full radius of 18 it is 6.
            on.fill(outline(box(inner(field, 8), std::max(2.0f, radius - 12)), 1.5f), GOLD.faded(0.55f));
        }
    }
    // The rim comes after the ground and covers its edge, then come the clasps, and the plaque
    // lies on top of them all.
    goldRim(on, r, radius, rim);
    // "wood" suppresses the clasps even where "parchment" has chosen the ground.
    if (!order.has("plain") && !order.has("wood"))
        clasps(on, r, radius, rim * 2.2f, std::min(60.0f, r.height / 4));
    plaque(on, order.caption, all.width / 2, 0);
}

/// A soft dark band that fades out to both sides, as behind a toast; with or without its caption.
void paintBand(Picture& on, const Order& order) {
    Rect r = on.area();
    Color color = order.color("color", rgb(0x2a0b09));
    // Opacity is the product of two ramps: over 24 percent of the width from either side, and over
    // 3 pixels from the upper and lower edge. In a band 500 wide the middle 260 pixels have the
    // full 0.86.
    on.cover([&](Vec2 p) {
        float side = smooth(0, 0.24f, std::min(p.x, r.width - p.x) / r.width);
        float rim = smooth(0, 3, std::min(p.y, r.height - p.y));
        return color.faded(0.86f * side * rim);
    });
    // Two gold lines just inside the edges. They fade over 30 percent of the width, so they seem
    // to end sooner than the band does.
    for (float y : {4.0f, r.height - 5})
        on.fill(box({0, y, r.width, 1.8f}), [&](Vec2 p) {
            return GOLD.faded(0.9f * smooth(0, 0.3f, std::min(p.x, r.width - p.x) / r.width));
        });
    if (!order.caption.empty())
        write(on, order.caption, on.middle(), {.size = r.height * 0.56f, .maxWidth = r.width * 0.7f});
}

// --- buttons

struct ButtonColors {
    // The word that chooses this set when an order carries it.
    const char* name;
    // The first three shade the face from top to bottom. The last two serve the marks and captions
    // of round buttons; captionOf() picks its own colour for the others.
    Color light, body, dark, words, edge;
};
// Gold has to stay first: colorsOf() falls back on the first entry, and captionOf() knows gold by
// its address. If an order names several colours, the earliest in this table wins.
constexpr ButtonColors BUTTON_COLORS[] = {
    {"gold", rgb(0xffeaa0), rgb(0xe9a93c), rgb(0xa85a14), rgb(0xfffbe6), rgb(0x6e2c06)},
    {"red", rgb(0xf58a5c), rgb(0xc9351f), rgb(0x7c130d), rgb(0xfff0c4), rgb(0x560a06)},
    {"green", rgb(0xc6ee8e), rgb(0x5ea83a), rgb(0x24601c), rgb(0xfbffe4), rgb(0x173f10)},
    {"blue", rgb(0xa9dcf5), rgb(0x3c86c0), rgb(0x184a7c), rgb(0xf2fbff), rgb(0x0d2d52)},
    {"grey", rgb(0xd8d2c8), rgb(0x9a9084), rgb(0x5c544a), rgb(0xf6f2ea), rgb(0x3a342c)},
    {"dark", rgb(0x8a4a34), rgb(0x5c2418), rgb(0x2c0e0a), rgb(0xf6d898), rgb(0x1c0806)},
};

// Looks for a colour word in the order, then for the usual one, and ends with gold if neither is
// in the table. It hands out a reference to the entry itself, not a copy, because captionOf()
// compares addresses.
const ButtonColors& colorsOf(const Order& order, const char* usual) {
    for (const ButtonColors& colors : BUTTON_COLORS)
        if (order.has(colors.name)) return colors;
    // The std::string makes this compare the characters; two plain pointers would be compared by
    // address.
    for (const ButtonColors& colors : BUTTON_COLORS)
        if (colors.name == std::string(usual)) return colors;
    return BUTTON_COLORS[0];
}

/// As the layouts write on buttons that are blank.
Words captionOf(const Order& order, float size, float width) {
    // Gold has a light face and so gets dark words, the other colours light ones. The size passed
    // in counts only where the order has no font= of its own.
    return {.font = Font::Plain,
            .size = order.number("font", size),
            .color = &colorsOf(order, "gold") == BUTTON_COLORS ? rgb(0x5a2408) : rgb(0xfffbe8),
            .edgeWidth = 0,
            .maxWidth = width};
}

// Built from the outside in: shadow, ink, gold, a dark seam, the face, the gleam. Each box is
// smaller than the last and takes the same amount off its radius, which keeps the corners
// parallel.
void paintButton(Picture& on, const Order& order) {
    const ButtonColors& colors = colorsOf(order, "gold");
    // Scales the colours of the face and the upper end of the gleam; the gold rim and the words
    // stay as they are when pressed.
    float light = order.has("pressed") ? 0.82f : 1;
    Rect all = on.area();
    // Below the button 6 pixels stay free, against 2 above, as the shadow lies 4 lower.
    Rect r{3, 2, all.width - 6, all.height - 8};
    // Up to a height of 44 the ends are half circles; taller buttons keep corners of 22.
    float radius = order.has("square") ? 8 : std::min(r.height / 2, 22.0f);
    on.fill(box({r.x, r.y + 4, r.width, r.height}, radius), rgb(0, 0.5f), 4);
    on.fill(box(r, radius), INK);
    on.fill(box(inner(r, 1.5f), radius - 1.5f), goldPaint(r));
    Rect body = inner(r, 4.5f);
    on.fill(box(body, radius - 4.5f), INK.faded(0.8f));
    body = inner(body, 1);
    // The face is darkest at nine tenths and brightens again at the lower edge, which makes it
    // look curved.
    on.fill(box(body, radius - 5.5f), downward(body, {{0, colors.light.lit(light)},
                                                      {0.35f, colors.body.lit(light)},
                                                      {0.9f, colors.dark.lit(light)},
                                                      {1, colors.body.lit(light)}}));
    // The gleam on the upper half.
    Rect gleam{body.x + 3, body.y + 2, body.width - 6, body.height * 0.42f};
    on.fill(box(gleam, std::min(gleam.height / 2, radius - 6)),
            downward(gleam, {{0, rgb(0xffffff, 0.42f * light)}, {1, rgb(0xffffff, 0.06f)}}));
    Vec2 middle{all.width / 2, r.y + r.height / 2};
    // Alone, the sign sits in the middle. With a caption it goes to the left end and the words
    // move right by half its size: 18 pixels for a button body 50 high, whose sign is 36.
    if (!order.get("glyph").empty()) {
        auto size = static_cast<int>(r.height * 0.72f);
        float x = order.caption.empty() ? middle.x - static_cast<float>(size) / 2 : body.x + 10;
        on.draw(sign(order, size), {x, middle.y - static_cast<float>(size) / 2});
        if (!order.caption.empty()) middle.x += static_cast<float>(size) / 2;
    }
    if (!order.caption.empty())
        write(on, order.caption, middle, captionOf(order, std::min(r.height * 0.44f, 36.0f), r.width - 26));
}

/// A round button with a sign on it: close, back, dice, help.
void paintRound(Picture& on, const Order& order) {
    const ButtonColors& colors = colorsOf(order, "red");
    float light = order.has("pressed") ? 0.82f : 1;
    Vec2 middle = on.middle() - Vec2{0, 1};
    float radius = std::min(middle.x, middle.y) - 3;
    Rect r{middle.x - radius, middle.y - radius, 2 * radius, 2 * radius};
    on.fill(circle(middle + Vec2{0, 3}, radius), rgb(0, 0.5f), 4);
    on.fill(circle(middle, radius), INK);
    on.fill(circle(middle, radius - 1.5f), goldPaint(r));
    on.fill(circle(middle, radius * 0.8f), INK);
    on.fill(
        circle(middle, radius * 0.8f - 1.2f),
        outward(middle - Vec2{0, radius * 0.35f}, radius * 1.3f,
                {{0, colors.light.lit(light)}, {0.5f, colors.body.lit(light)}, {1, colors.dark.lit(light)}}));
    // Marks are given in arms from the middle, so they grow with the button. At a radius of 30 an
    // arm is 9.6 and a stroke 6, with an edge of 9 below it that shows 1.5 on each side.
    float arm = radius * 0.32f, width = radius * 0.2f;
    auto mark = [&](const std::vector<Vec2>& way) {
        std::vector<Vec2> points;
        for (Vec2 p : way)
            points.push_back(middle + p * arm);
        line(on, points, width + 3, width + 3, colors.edge);
        line(on, points, width, width, colors.words);
    };
    // Just one kind of mark is drawn. A glyph goes before the words for arrows and signs, these go
    // before a caption, and an order with none of them gets the cross.
    if (!order.get("glyph").empty()) {
        auto size = static_cast<int>(radius * 1.15f);
        on.draw(sign(order, size), middle - Vec2{1, 1} * (static_cast<float>(size) / 2));
    } else if (order.has("back")) {
        mark({{0.5f, -1}, {-0.6f, 0}, {0.5f, 1}});
    } else if (order.has("next")) {
        mark({{-0.5f, -1}, {0.6f, 0}, {-0.5f, 1}});
    } else if (order.has("plus") || order.has("minus")) {
        // Plus and minus share the level stroke; "plus" adds the upright one.
        mark({{-1, 0}, {1, 0}});
        if (order.has("plus")) mark({{0, -1}, {0, 1}});
    } else if (!order.caption.empty()) {
        write(on, order.caption, middle,
              {.size = order.number("font", radius * 0.8f),
               .color = colors.words,
               .edge = colors.edge,
               .maxWidth = radius * 1.4f});
    } else {
        mark({{-1, -1}, {1, 1}});
        mark({{1, -1}, {-1, 1}});
    }
}

/// A tab or a row of a list that can be chosen.
void paintTab(Picture& on, const Order& order) {
    Rect r = inner(on.area(), 2);
    bool chosen = order.has("chosen");
    Color light = chosen ? rgb(0xffdf8e) : rgb(0x7e3a26), dark = chosen ? rgb(0xc9822a) : rgb(0x3c140e);
    // Replaces the face colours whether chosen or not; a chosen red tab still differs by its rim
    // and its words.
    if (order.has("red")) {
        light = rgb(0xd8482c);
        dark = rgb(0x7c130d);
    }
    float radius = order.number("radius", 9);
    on.fill(box(r, radius), INK);
    on.fill(box(inner(r, 1.2f), radius - 1), chosen ? GOLD_LIGHT : GOLD_DARK);
    on.fill(box(inner(r, 2.8f), radius - 2.6f), downward(r, {{0, light}, {1, dark}}));
    // A clearly tall tab is written from top to bottom, so the room for its words is measured
    // along the height. At 36 by 56 inside the margin it is upright, since 56 exceeds 50.4.
    bool upright = r.height > r.width * 1.4f;
    float width = (upright ? r.height : r.width) - 16;
    Vec2 middle = on.middle();
    // The sign takes room at the left, so the words move right and get less width. For a height of
    // 50 the sign is 33, the shift about 20 and the loss about 43.
    if (!order.get("glyph").empty()) {
        float size = r.height * 0.66f;
        on.draw(sign(order, static_cast<int>(size)), {r.x + r.height * 0.2f, middle.y - size / 2});
        middle.x += size * 0.6f;
        width -= size * 1.3f;
    }
    if (!order.caption.empty())
        write(on, order.caption, middle,
              {.size = order.number("font", std::min(r.height, r.width) * 0.5f),
               .color = chosen ? rgb(0xfffbe8) : rgb(0xf2cc94),
               .edge = chosen ? rgb(0x7a3608) : rgb(0x220806),
               .maxWidth = width,
               .upright = upright});
}

// --- frames, icons, bars

constexpr Color QUALITY[][2] = {
    // light and dark, from white to red
    {rgb(0xd8d4cc), rgb(0x77706a)}, {rgb(0x86dc74), rgb(0x1f6a2a)}, {rgb(0x74c4f2), rgb(0x1a4f8e)},
    {rgb(0xcf92f2), rgb(0x5e2596)}, {rgb(0xffc25a), rgb(0xa84e0c)}, {rgb(0xff8470), rgb(0x9a1410)},
};

// The result indexes QUALITY without a further check, so it has to stay from 0 to 5. A change in
// the number of rows there must be followed in both returns.
int qualityOf(const Order& order) {
    std::string text = order.get("quality");
    // Without quality= the seed decides, so equal seeds give equal colours.
    if (text.empty()) return static_cast<int>(order.seed() % 6);
    // Text that is no number counts as 0, and numbers beyond the ends are pulled in: "9" becomes
    // 5.
    return std::clamp(std::atoi(text.c_str()), 0, 5);
}

void paintFrame(Picture& on, const Order& order) {
    const auto& [light, dark] = QUALITY[qualityOf(order)];
    Rect r = inner(on.area(), 1);
    // All measures of the rim are in hundredths of the shorter side, so it looks alike at every
    // size. In a picture of 102 pixels the unit is 1 and the radius 12; rim=2 doubles both.
    float unit = std::min(r.width, r.height) / 100 * order.number("rim", 1), radius = 12 * unit;
    // "hollow" leaves the middle clear, so a frame can lie over something else.
    if (!order.has("hollow"))
        on.fill(box(inner(r, 3 * unit), radius),
                outward(on.middle(), r.width * 0.72f, {{0, mix(light, dark, 0.35f)}, {1, dark.lit(0.55f)}}));
    // Outlines straddle the edge of their shape. From 4 units in, the ink of 8 covers units 0 to 8
    // and the coloured band of 6 covers 1 to 7, which leaves a dark line of one unit on both
    // sides.
    auto shape = box(inner(r, 4 * unit), radius);
    on.fill(outline(shape, 8 * unit), INK);
    on.fill(outline(shape, 6 * unit),
            downward(r, {{0, light.lit(1.15f)}, {0.5f, mix(light, dark, 0.5f)}, {1, light}}));
    on.fill(outline(box(inner(r, 2.8f * unit), radius), 1.3f * unit), rgb(0xffffff, 0.6f));
    if (!order.caption.empty())
        write(on, order.caption, on.middle(), {.size = r.height * 0.4f, .maxWidth = r.width * 0.8f});
}

/// A thing on its quality's frame.
void paintIcon(Picture& on, const Order& order) {
    // A caption is written by this call, so it ends up beneath the thing.
    paintFrame(on, order);
    float side = std::min(on.area().width, on.area().height);
    auto size = static_cast<int>(side * order.number("fill", 0.68f));
    Picture thing = sign(order, size);
    Vec2 at = on.middle() - thing.middle();
    // The shadow is the thing's own blurred shape, stamped in black a little lower. It has to come
    // before the thing, or it would darken it.
    on.stamp(thing.blurred(side * 0.03f), at + Vec2{0, side * 0.035f}, rgb(0, 0.7f));
    on.draw(thing, at);
}

/// What lies behind an item: its quality's colour, lighter towards the middle.
void paintTile(Picture& on, const Order& order) {
    // color= goes before the quality, whose dark shade is the default.
    Color color = order.color("color", QUALITY[qualityOf(order)][1]);
    // In a square the corners are about 0.71 of the width from the middle, so the last colour is
    // reached just there.
    on.fill(box(inner(on.area(), 1), 12),
            outward(on.middle(), on.area().width * 0.72f,
                    {{0, mix(color, rgb(0xffffff), 0.35f)}, {0.5f, color}, {1, color.lit(0.4f)}}));
}

void paintSkill(Picture& on, const Order& order) {
    const Color grounds[] = {rgb(0x8a2a1c), rgb(0x2a5a8a), rgb(0x3a7038), rgb(0x6a3a86), rgb(0x96601c)};
    // The seed picks the ground, so one skill keeps its colour from one painting to the next as
    // long as its seed is the same. The list may grow without a change here.
    Color ground = grounds[order.seed() % std::size(grounds)];
    on.fill(box(inner(on.area(), 1), 10),
            outward(on.middle(), on.area().width * 0.7f,
                    {{0, mix(ground, rgb(0xffe8b0), 0.55f)}, {1, ground.lit(0.45f)}}));
    auto size = static_cast<int>(on.area().width * 0.72f);
    // The variable hides the function of the same name from its own initializer on, hence the
    // qualified call.
    Picture sign = paint::sign(order, size);
    Vec2 at = on.middle() - sign.middle();
    on.stamp(sign.blurred(2), at + Vec2{0, 2}, rgb(0, 0.6f));
    on.draw(sign, at);
}

/// Lies over the picture of something of which one has only pieces: a broken corner.
void paintChip(Picture& on, const Order& order) {
    Rect r = on.area();
    // The shard takes both shades of the quality, as the frame does, so the two match when their
    // orders agree on it.
    const auto& [light, dark] = QUALITY[qualityOf(order)];
    // At the upper left: the count takes the lower right.
    auto shard = polygon({{2, r.height * 0.48f},
                          {r.width * 0.14f, r.height * 0.36f},
                          {r.width * 0.28f, r.height * 0.38f},
                          {r.width * 0.33f, r.height * 0.2f},
                          {r.width * 0.44f, r.height * 0.16f},
                          {r.width * 0.48f, 2},
                          {2, 2}});
    on.fill(grown(shard, 1.5f), INK.faded(0.7f));
    on.fill(shard, downward(shard.bounds, {{0, light}, {1, dark}}));
    // At this height the shard reaches from the left edge to about 0.38 of the width, so 0.18 puts
    // the character near its middle.
    write(on, "碎", {r.width * 0.18f, r.height * 0.18f}, {.size = r.height * 0.24f, .edgeWidth = 1.5f});
}

/// A cut stone with a few characters.
void paintBadge(Picture& on, const Order& order) {
    const auto& [light, dark] = QUALITY[qualityOf(order)];
    float radius = std::min(on.middle().x, on.middle().y) - 2;
    // With the inner radius so close to the outer one, the four-pointed star becomes nearly an
    // octagon.
    auto stone = polygon(star(on.middle(), radius, radius * 0.92f, 4));
    on.fill(grown(stone, 1), INK);
    // The stone that follows is 2.5 pixels smaller all round, and what it leaves uncovered is the
    // gold rim.
    on.fill(grown(stone, -1), goldPaint(on.area()));
    on.fill(grown(stone, -3.5f), downward(on.area(), {{0, light}, {0.5f, dark}, {1, dark.lit(0.6f)}}));
    write(on, order.caption, on.middle(),
          {.font = Font::Plain, .size = radius * 0.95f, .edgeWidth = 1.5f, .maxWidth = radius * 1.6f});
}

/// A sign alone, with its shadow.
void paintGlyph(Picture& on, const Order& order) {
    // Leaves 2 pixels on each side along the shorter side, which is also how far the shadow is
    // moved down.
    auto size = std::min(on.width(), on.height()) - 4;
    Picture thing = sign(order, size, "❔");
    Vec2 at = on.middle() - thing.middle();
    on.stamp(thing.blurred(2), at + Vec2{0, 2}, rgb(0, 0.5f));
    on.draw(thing, at);
}

/// With drop= so many pixels above it stay free.
void paintBar(Picture& on, const Order& order) {
    const float drop = order.number("drop", 0);
    // With drop=6 a picture 20 high holds a bar from 6.5 to 19.5, with a radius of 6.5.
    Rect r = inner({0, drop, on.area().width, on.area().height - drop}, 0.5f);
    float radius = std::min(r.width, r.height) / 2;
    // The track is the empty groove and takes no color=; the filling is a picture of its own,
    // painted by the rest.
    if (order.has("track")) {
        on.fill(box(r, radius), GOLD_DARK);
        on.fill(box(inner(r, 1.4f), radius), rgb(0x1c0806));
        on.fill(box(inner(r, 2.6f), radius), downward(r, {{0, rgb(0x0e0403)}, {1, rgb(0x4a2016)}}));
        return;
    }
    Color color = order.color("color", rgb(0xe9842c));
    bool upright = r.height > r.width;
    Rect side = upright ? Rect{0, r.x, 1, r.width} : r;
    auto paint =
        downward(side, {{0, mix(color, rgb(0xffffff), 0.55f)}, {0.45f, color}, {1, color.lit(0.55f)}});
    on.fill(box(r, order.has("straight") ? 0 : radius), [&](Vec2 p) {
        return upright ? paint({0, p.x}) : paint(p);
    });
}

// --- marks

/// An open ring with a bright head, to be turned: "please wait".
void paintRing(Picture& on, const Order&) {
    Vec2 middle = on.middle();
    // Both measures come from half the width alone, so the picture should be square.
    float radius = middle.x * 0.8f, width = middle.x * 0.22f;
    on.fill(
        outline(circle(middle, radius), width + 10),
        [&](Vec2 p) {
            return rgb(0x3a1206, 0.5f * clamp01(std::atan2(p.y - middle.y, p.x - middle.x) / 6.2832f + 0.6f));
        },
        8);
    on.fill(
        outline(circle(middle, radius), width),
        [&](Vec2 p) {
            // Runs from 0 to 1 once around, with the jump at the far left. There the ring is clear
            // on one side and full on the other, which makes the opening.
            float turn = std::atan2(p.y - middle.y, p.x - middle.x) / 6.2831853f + 0.5f;
            // From 0 on the middle line of the ring to 1 at its edges, where the bright tone is
            // halved to give a rounded look.
            float off = std::abs((p - middle).length() - radius) / width * 2;
            return mix(rgb(0xe08a1e), rgb(0xfff6d0), smooth(0.5f, 1, turn) * (1 - off * 0.5f))
                .faded(smooth(0, 0.95f, turn));
        },
        2);
    // The head sits exactly on the jump and hides the hard end of the ring.
    Vec2 head = middle + Vec2{-radius, 0};
    on.fill(circle(head, width * 0.72f), rgb(0xffe9a0), 3);
    on.fill(circle(head, width * 0.4f), rgb(0xffffff), width * 0.3f);
}

void paintStar(Picture& on, const Order& order) {
    Vec2 middle = on.middle();
    float radius = std::min(middle.x, middle.y) - 2;
    bool dim = order.has("dim");
    // Growing the star rounds its tips. At a radius of 50 they reach 44 before and 47 after, and
    // the dark edge adds 3.5; the small shift down balances the shape in its picture.
    auto shape = grown(polygon(star(middle + Vec2{0, radius * 0.06f}, radius * 0.88f, radius * 0.44f, 5)),
                       radius * 0.06f);
    on.fill(grown(shape, radius * 0.07f), dim ? rgb(0x1a1410, 0.8f) : rgb(0x7a3406));
    // The vectors are spelled out because the branches of a conditional need a type, which a bare
    // braced list lacks.
    on.fill(shape,
            downward(on.area(),
                     dim ? std::vector<Stop>{{0, rgb(0x6a6058)}, {1, rgb(0x38302a)}}
                         : std::vector<Stop>{{0, rgb(0xfffbd0)}, {0.5f, rgb(0xffc93c)}, {1, rgb(0xe8801a)}}));
}

void paintGlow(Picture& on, const Order& order) {
    Color color = order.color("color", rgb(0xffdc8a));
    Vec2 middle = on.middle();
    on.cover([&](Vec2 p) {
        // Distances are in halves of each side, so the glow becomes an ellipse that just touches
        // the edges. Halfway out the nearness is 0.5 and the opacity a quarter; the corners stay
        // clear.
        Vec2 d{(p.x - middle.x) / middle.x, (p.y - middle.y) / middle.y};
        float near = clamp01(1 - d.length());
        return mix(color, rgb(0xffffff), near * 0.5f).faded(near * near);
    });
}

/// The red dot on whatever waits for the player.
void paintDot(Picture& on, const Order&) {
    Vec2 middle = on.middle();
    // The 3 pixels around the dot are for its soft dark rim.
    float radius = middle.x - 3;
    on.fill(circle(middle, radius), rgb(0x4a0a08, 0.7f), 3);
    on.fill(circle(middle, radius - 1), rgb(0xfff4e0));
    // The light comes from the upper left, and the reach of 1.4 radii brings the darkest red to
    // about the opposite edge.
    on.fill(circle(middle, radius - 3),
            outward(middle - Vec2{radius, radius} * 0.3f, radius * 1.4f,
                    {{0, rgb(0xff8a70)}, {0.5f, rgb(0xf02a1c)}, {1, rgb(0xb0100c)}}));
}

/// Beams of light that go out from the middle, as behind a reward.
void paintRays(Picture& on, const Order& order) {
    Color color = order.color("color", rgb(0xffe08a));
    Vec2 middle = on.middle();
    // Should be a whole number: the angle jumps by a full turn at the left, and a fraction would
    // show a seam there.
    float beams = order.number("beams", 12);
    on.cover([&](Vec2 p) {
        Vec2 d = p - middle;
        float far = d.length() / middle.x, turn = std::atan2(d.y, d.x);
        // The first factor makes the beams, the second varies their strength between 0.4 and 1 in
        // a slower rhythm, so they do not all look the same.
        float beam =
            smooth(0.1f, 0.9f, 0.5f + 0.5f * std::sin(turn * beams)) * (0.7f + 0.3f * std::sin(turn * 5 + 1));
        // The limits are reversed: full up to 0.15 of half the width, gone at the edge.
        return color.faded(beam * smooth(1, 0.15f, far) * 0.85f);
    });
}

/// The money: a boat of gold, or of silver.
void paintIngot(Picture& on, const Order& order) {
    bool silver = order.has("silver");
    Color light = silver ? rgb(0xffffff) : rgb(0xfff3a8), body = silver ? rgb(0xb8c4d0) : rgb(0xf6b82c);
    Color dark = silver ? rgb(0x66748a) : rgb(0xb8620c), edge = silver ? rgb(0x2c3444) : rgb(0x6a2c04);
    Vec2 m = on.middle();
    // Points run from -10 to 10 across the shorter side. The hull's tips at 9.2 and its edge of
    // 0.8 add up to exactly 10.
    float u = std::min(m.x, m.y) / 10;
    auto at = [&](float x, float y) { return m + Vec2{x, y} * u; };
    auto hull = blob({at(-9.2f, -3.6f), at(-5, -0.4f), at(0, 0.6f), at(5, -0.4f), at(9.2f, -3.6f),
                      at(8.2f, 1.8f), at(5, 5.8f), at(0, 6.6f), at(-5, 5.8f), at(-8.2f, 1.8f)});
    // The dome goes first, since the hull has to cover its lower part.
    auto dome = ellipse(at(0, -0.8f), 4.9f * u, 4.4f * u);
    on.fill(grown(dome, 0.8f * u), edge);
    on.fill(dome, outward(at(-1.2f, -3), 6.5f * u, {{0, light}, {0.5f, body}, {1, dark}}));
    on.fill(grown(hull, 0.8f * u), edge);
    on.fill(hull, downward(hull.bounds, {{0, light}, {0.42f, body}, {1, dark}}));
    line(on, curve({at(-7.6f, -1.2f), at(-4, 1.4f), at(0, 2.2f), at(4, 1.4f), at(7.6f, -1.2f)}, false),
         0.7f * u, 0.7f * u, light.faded(0.8f));
}

/// Lines to divide things; they fade out at both ends.
void paintRule(Picture& on, const Order& order) {
    Color color = order.color("color", GOLD);
    Rect r = on.area();
    bool upright = r.height > r.width;
    on.cover([&](Vec2 p) {
        // Measured along the longer side. A rule of 200 has its full colour from 60 to 140.
        float along = upright ? p.y / r.height : p.x / r.width;
        return color.faded(smooth(0, 0.3f, std::min(along, 1 - along)));
    });
}

/// With "top" only the upper corners are round.
void paintBox(Picture& on, const Order& order) {
    float radius = order.number("radius", 0);
    Rect r = on.area();
    // Pushes the lower corners out of the picture. With a radius of 12 and a height of 40 the box
    // is 53 high, and its rounding starts at 41.
    if (order.has("top")) r.height += radius + 1;
    on.fill(box(r, radius), order.color("color", rgb(0)).faded(order.number("opacity", 1)));
}

/// A field to write in.
void paintField(Picture& on, const Order&) {
    Rect r = on.area();
    on.fill(box(r, 8), GOLD_DARK);
    on.fill(box(inner(r, 1.6f), 7), rgb(0x1e0a06));
    // Darkest at the top, as if the rim threw a shadow into it.
    on.fill(box(inner(r, 3), 6),
            downward(r, {{0, rgb(0x2a100a)}, {0.3f, rgb(0x4c2416)}, {1, rgb(0x5c3020)}}));
}

void paintCheck(Picture& on, const Order& order) {
    Rect r = inner(on.area(), 2);
    // Box and tick are separate pictures: with "mark" the ground stays clear, so the tick can lie
    // over the box.
    if (!order.has("mark")) {
        on.fill(box(r, 6), goldPaint(r));
        on.fill(box(inner(r, 3), 4), rgb(0x2c100a));
        return;
    }
    // Heights are taken from the width too, so the picture should be square.
    float s = r.width;
    std::vector<Vec2> way = {{r.x + s * 0.22f, r.y + s * 0.5f},
                             {r.x + s * 0.44f, r.y + s * 0.74f},
                             {r.x + s * 0.84f, r.y + s * 0.18f}};
    line(on, way, s * 0.2f + 3, s * 0.2f + 3, rgb(0x1f4a10));
    line(on, way, s * 0.2f, s * 0.2f, rgb(0xa4ee5a));
}

void paintArrow(Picture& on, const Order& order) {
    Rect r = inner(on.area(), 4);
    // The outline points up, starting at the left barb; the loop below turns it.
    std::vector<Vec2> way = {{r.x, r.y + r.height * 0.55f},
                             {r.x + r.width / 2, r.y},
                             {r.right(), r.y + r.height * 0.55f},
                             {r.x + r.width * 0.7f, r.y + r.height * 0.55f},
                             {r.x + r.width * 0.7f, r.top()},
                             {r.x + r.width * 0.3f, r.top()},
                             {r.x + r.width * 0.3f, r.y + r.height * 0.55f}};
    for (Vec2& p : way) {
        // Taken before any change, and each turn starts from it. So turns do not add up: of
        // several words the last one tested wins.
        Vec2 d = p - on.middle();
        if (order.has("down")) p = on.middle() + Vec2{d.x, -d.y};
        // Swaps the axes and scales them to fill the same rectangle. At 40 by 20 the tip, 10 above
        // the middle, lands 20 to the left of it.
        if (order.has("left")) p = on.middle() + Vec2{d.y * r.width / r.height, d.x * r.height / r.width};
        if (order.has("right")) p = on.middle() + Vec2{-d.y * r.width / r.height, d.x * r.height / r.width};
    }
    on.fill(grown(polygon(way), 2.5f), INK);
    on.fill(polygon(way), goldPaint(r));
}

/// Words alone, or after a sign.
void paintCaption(Picture& on, const Order& order) {
    Rect r = on.area();
    // Follows the same rule as paintTab(), so tall captions are written downwards there and here
    // alike.
    bool upright = r.height > r.width * 1.4f;
    Vec2 middle = on.middle();
    // The sign stands at the left edge, and the words are centred half its size further right to
    // make way.
    if (!order.get("glyph").empty()) {
        const float size = r.height * 0.7f;
        on.draw(sign(order, static_cast<int>(size)), {r.x + 4, middle.y - size / 2});
        middle.x += size / 2;
    }
    write(on, order.caption, middle,
          {.font = order.has("brush")   ? Font::Brush
                   : order.has("plain") ? Font::Plain
                                        : Font::Script,
           .size = order.number("font", std::min(r.width, r.height) * 0.66f),
           .color = order.color("color", rgb(0xffe9b0)),
           .edge = order.color("edge", rgb(0x4a1206)),
           .edgeWidth = order.number("edgewidth", 2),
           .maxWidth = (upright ? r.height : r.width) - 8,
           .upright = upright});
}

/// The characters of a digit atlas side by side, each in a cell of its own; "upright": from the bottom up.
void paintDigits(Picture& on, const Order& order) {
    // Each byte gets a cell, so the characters must be of one byte each. The default also keeps
    // the count above zero for the division below.
    std::string all = order.caption.empty() ? "0123456789" : order.caption;
    Rect r = on.area();
    bool upright = order.has("upright");
    // Ten digits in a width of 300 have cells of 30, with middles at 15, 45 and so on. Whoever
    // cuts the atlas has to divide it the same way.
    float cell = (upright ? r.height : r.width) / static_cast<float>(all.size());
    auto middleOf = [&](size_t i) {
        float along = cell * (static_cast<float>(i) + 0.5f);
        // Upright, the first character is lowest: at a height of 200 the "0" is centred at 190 and
        // the "9" at 10.
        return upright ? Vec2{r.width / 2, r.height - along} : Vec2{along, r.height / 2};
    };
    for (size_t i = 0; i < all.size(); ++i)
        write(on, all.substr(i, 1), middleOf(i),
              {.font = Font::Plain,
               .size = (upright ? cell : r.height) * 0.8f,
               .color = order.color("color", rgb(0xffe08a)),
               .edge = order.color("edge", rgb(0x6a1a06)),
               .maxWidth = upright ? r.width : cell});
}

}  // namespace

// The painters above are local to this file and are reached from outside through this table, so a
// new one needs an entry here under the word that orders use.
const Looks FURNITURE = {
    {"panel", paintPanel},     {"band", paintBand},     {"button", paintButton}, {"round", paintRound},
    {"dot", paintDot},         {"tab", paintTab},       {"frame", paintFrame},   {"icon", paintIcon},
    {"tile", paintTile},       {"skill", paintSkill},   {"chip", paintChip},     {"badge", paintBadge},
    {"glyph", paintGlyph},     {"bar", paintBar},       {"ring", paintRing},     {"star", paintStar},
    {"glow", paintGlow},       {"rays", paintRays},     {"ingot", paintIngot},   {"rule", paintRule},
    {"box", paintBox},         {"field", paintField},   {"check", paintCheck},   {"arrow", paintArrow},
    {"caption", paintCaption}, {"digits", paintDigits},
};

}  // namespace paint
