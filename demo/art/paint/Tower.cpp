// The tower's halls and the trial's caves, with what stands in them.
#include "Building.h"
#include "Looks.h"
#include "Materials.h"
#include "Scenery.h"

namespace paint {
namespace {

/// The left half of one floor of the tower; the game mirrors it.
void paintTowerHall(Picture& on, const Order&) {
    const Rect r = on.area();
    const float ground = r.height * 0.8f;
    // Brightest at the right edge, which becomes the middle of the hall once the half is mirrored.
    on.cover([&](Vec2 p) {
        return mix(rgb(0x3a140e), rgb(0x9a4c26), p.x / r.width)
            .lit(0.85f + 0.3f * clouds({p.x / 5, p.y / 160}, 3));
    });
    // The windows reach from 74 to 206 and from 324 to 456, which keeps them clear of the pillars
    // below.
    for (float x : {140.f, 390.f}) {
        const Rect window{x - 66, 84, 132, 140};
        on.fill(box(grown(window, 7), 4), rgb(0x2a0d08));
        on.fill(box(window), downward(window, {{0, rgb(0x27386c)}, {1, rgb(0xe8a870)}}));
        // The same steps, 22 to 110, serve both ways and make five bars upright and five across.
        for (float step = 22; step < window.width; step += 22) {
            on.fill(box({window.x + step - 1.5f, window.y, 3, window.height}), rgb(0x5a1c10));
            on.fill(box({window.x, window.y + step + 2, window.width, 3}), rgb(0x5a1c10));
        }
    }
    // Centred on the right edge: this picture holds half the moon, and the mirrored one completes
    // it.
    const Vec2 moon{r.width, 180};
    on.fill(circle(moon, 112), goldPaint(circle(moon, 112).bounds));
    on.fill(circle(moon, 105), outward(moon, 105, {{0, rgb(0xffe6b0)}, {1, rgb(0xc8803c)}}));
    // Runs 2 pixels over the picture's sides and bottom, so that the smoothed edge of the box
    // isn't seen there.
    const Rect floor{-2, ground, r.width + 4, r.height - ground + 2};
    on.fill(box(floor), woodPaint(floor));
    // A soft dark line over the seam between wall and floor.
    on.fill(box({-2, ground - 3, r.width + 4, 6}), INK.faded(0.7f), 3);
    // Painted after the floor and 14 pixels down into it, so the pillars stand on it and not
    // behind it; the stone bases then hide their lower ends.
    for (float x : {16.f, 265.f, 496.f}) {
        on.fill(box({x - 15, 0, 30, ground + 14}),
                [=](Vec2 p) { return mix(rgb(0xd0442a), rgb(0x5c100a), std::abs(p.x - x - 4) / 18); });
        on.fill(box({x - 21, ground + 4, 42, 16}, 5), rgb(0x8a8070));
    }
    // The beam comes after the pillars and covers their tops.
    on.fill(box({-2, -2, r.width + 4, 40}),
            downward({0, 0, 1, 40}, {{0, rgb(0x143840)}, {1, rgb(0x2c6a6c)}}));
    on.fill(box({-2, 36, r.width + 4, 4}), GOLD);
    for (float x : {205.f, 325.f})
        lantern(on, {x, 70}, 22, 0.8f);
}

// The rock is blue-green at `light` and darkens until `reach` pixels away. It covers the whole
// picture, so it must come before all else.
void coverWithRock(Picture& on, Vec2 light, float reach) {
    on.cover([=](Vec2 p) {
        // Stretched more in x than in y, which gives the layers their level lie.
        const float strata = clouds({p.x / 70, p.y / 26}, 4);
        // Zero where the noise passes through 0.5, and that happens along thin winding lines; they
        // lose a quarter of their light.
        const float crack = smooth(0, 0.02f, std::abs(clouds(p / 60, 2) - 0.5f));
        return mix(rgb(0x3f7c8c), rgb(0x1a1630), (p - light).length() / reach)
            .lit((0.55f + 0.8f * strata) * (0.75f + 0.25f * crack));
    });
}

// The seed is a copy, so the caller's own doesn't move. Steps of 24 to 54 against bases 28 to 52
// wide let many neighbours touch, and lengths run from 24 to 94.
void stalactites(Picture& on, uint32_t seed) {
    for (float x = 0; x < on.area().width - 20; x += 24 + 30 * random(seed)) {
        const float length = 24 + 70 * random(seed), half = 14 + 12 * random(seed);
        // The base lies above the picture's upper edge, so the stone seems to grow out of the
        // ceiling.
        on.fill(polygon({{x - half, -2}, {x + half, -2}, {x + 2, length}}),
                downward({0, 0, 1, length}, {{0, rgb(0x120e20)}, {1, rgb(0x3c4c68)}}));
    }
}

void crystals(Picture& on, Vec2 foot, float size) {
    on.fill(circle(foot - Vec2{0, size * 0.4f}, size * 0.7f), rgb(0x60e0ff, 0.3f), size);
    // The nearly upright one comes last and stands in front of the two that lean outwards.
    for (float lean : {-0.5f, 0.55f, 0.05f}) {
        // The more a crystal leans, the less it rises: at size 70 the left one is 45 high, the
        // middle one 68.
        const Vec2 way = Vec2{lean, std::abs(lean) * 0.7f - 1} * size, side{size * 0.14f, lean * size * 0.1f};
        // Three quarters of the way up the sides stop running parallel and close to a point.
        const Vec2 neck = foot + way * 0.75f;
        on.fill(polygon({foot - side, neck - side, foot + way, neck + side, foot + side}), rgb(0x3aa0d8));
        // The right half again, lighter, so that the middle line reads as an edge between two
        // faces.
        on.fill(polygon({foot, foot + way, neck + side, foot + side}), rgb(0xa8f0ff));
    }
}

// Glow, stick, fire and bowl in this order: the bowl hides the foot of the flames.
void torch(Picture& on, Vec2 foot, float high) {
    const Vec2 bowl = foot - Vec2{0, high};
    on.fill(circle(bowl, 50), rgb(0xff9a30, 0.3f), 90);
    on.fill(stroke(foot, bowl, 14, 8), rgb(0x2a1c18));
    fire(on, bowl, 30);
    on.fill(polygon({bowl + Vec2{-22, -2}, bowl + Vec2{22, -2}, bowl + Vec2{9, 16}, bowl + Vec2{-9, 16}}),
            GOLD_DARK);
}

/// The left half of one floor of the trial.
void paintTrialCave(Picture& on, const Order& order) {
    const Rect r = on.area();
    // Lit from the right edge, where the mirrored half joins.
    coverWithRock(on, {r.width, r.height * 0.55f}, r.width);
    on.cover([&](Vec2 p) {
        // The second coordinate is fixed, so the noise depends on x alone and gives one wavy line,
        // up to 22 pixels below 0.76 of the height if the noise stays within 1. Above it the earth
        // is faded out and the rock remains.
        const float edge = r.height * 0.76f + clouds({p.x / 60, 3}, 2) * 22;
        return mix(rgb(0x241c28), rgb(0x6a5c58), p.x / r.width)
            .lit(0.6f + 0.7f * clouds({p.x / 40, p.y / 7}, 3))
            .faded(smooth(edge - 1, edge + 1, p.y));
    });
    stalactites(on, order.seed());
    crystals(on, {215, 305}, 70);
    crystals(on, {310, 300}, 38);
    torch(on, {420, 306}, 110);
}

void paintTowerView(Picture& on, const Order&) {
    const Rect r = on.area();
    // Sky and mountains take their light from an order, so one is made up here; the evening
    // doesn't depend on what the caller asks for.
    Order hour;
    hour.words = {"dusk"};
    sky(on, lightOf(hour), r.height * 0.75f, {r.width * 0.8f, r.height * 0.4f}, 30);
    mountains(on, lightOf(hour), r.height * 0.75f, 4, 11);
    Vec2 foot{r.width / 2, r.height - 46};
    plinth(on, foot + Vec2{0, 40}, 140, 40, 40);
    // Six storeys, with halves of 84, 73, 62, 51, 40 and 29. They go from the bottom up, so each
    // storey covers the top of the roof below.
    for (float half = 84; half > 20; half -= 11) {
        // `half` still is exactly 84 in the first round, so the comparison is sound, and the
        // lowest storey alone gets a door.
        storey(on, foot, {.half = half, .high = 38, .door = half == 84});
        // Starts 34 above the foot while the storey is 38 high, so the roof overlaps the wall and
        // leaves no gap.
        roof(on, foot - Vec2{0, 34}, {.half = half + 34, .ridge = half - 14, .high = 28});
        foot.y -= 59;
    }
    // Shades the foot of the view after the tower is done; the rim follows, so that it stays
    // bright.
    on.fill(box({0, r.height - 62, r.width, 62}), INK.faded(0.55f), 14);
    goldRim(on, r, 4, 7);
}

void paintTrialView(Picture& on, const Order& order) {
    const Rect r = on.area();
    const Vec2 gate{r.width / 2, 250};
    coverWithRock(on, gate, 280);
    // The corner radius equals half the width, which rounds the top to a half circle. Arches of
    // 108 and 84 leave a stone frame 24 wide at the top and the sides alike.
    auto arch = [&](float half) { return box({gate.x - half, gate.y - half - 10, 2 * half, 400}, half); };
    on.fill(arch(108), [](Vec2 p) { return rgb(0x77706c).lit(0.55f + 0.7f * clouds(p / 14, 3)); });
    on.fill(arch(84),
            outward(gate + Vec2{0, 80}, 170, {{0, rgb(0xffb050)}, {0.4f, rgb(0xa02c18)}, {1, INK}}));
    // From the far step to the near one. Each is 17 lower and 22 wider to both sides, and being 19
    // high it overlaps the one before by 2.
    for (int step = 0; step < 7; ++step) {
        const float near = static_cast<float>(step), half = 70 + near * 22;
        const Rect slab{gate.x - half, 340 + near * 17, 2 * half, 19};
        on.fill(box(slab, 2), downward(slab, {{0, rgb(0x94786a)}, {1, rgb(0x2c2228)}}));
    }
    stalactites(on, order.seed());
    for (float side : {-1.f, 1.f}) {
        torch(on, {gate.x + side * 138, 372}, 110);
        crystals(on, {gate.x + side * 164, 410}, 50);
    }
    on.fill(box({0, r.height - 62, r.width, 62}), INK.faded(0.55f), 14);
    goldRim(on, r, 4, 7);
}

/// What a floor's figure stands on; its front carries the floor's name.
void paintDais(Picture& on, const Order&) {
    const Rect r = on.area(), front{6, 28, r.width - 12, r.height - 30};
    // The upper face, narrower at the back. It reaches 2 pixels below the front's upper edge,
    // which is painted over it.
    on.fill(polygon({{44, 4}, {r.width - 44, 4}, {front.right(), 30}, {front.x, 30}}), [](Vec2 p) {
        return rgb(0xb8a88c).lit(0.75f + 0.4f * clouds({p.x / 30, p.y / 5}, 3));
    });
    on.fill(box(front, 4), lacquerPaint(front, rgb(0xa82a1c), rgb(0x54100a)));
    goldRim(on, front, 4, 3);
}

/// A chest, shut or "open".
void paintTrialChest(Picture& on, const Order& order) {
    const bool open = order.has("open");
    // The open lid stands upright behind the body; the shut one lies on it, 6 wider on both sides.
    const Rect body{30, 140, 220, 112}, lid = open ? Rect{38, 30, 204, 116} : Rect{24, 70, 232, 80};
    on.fill(ellipse({140, 248}, 130, 8), rgb(0, 0.5f), 6);
    auto piece = [&](Rect part, float radius, float light) {
        on.fill(box(part, radius), lacquerPaint(part, rgb(0xc8381e).lit(light), rgb(0x6a100c).lit(light)));
        // Both bands are 36 away from their side: on the body they run from 66 to 86 and from 194
        // to 214.
        for (float x : {part.x + 36, part.right() - 56})
            on.fill(box({x, part.y + 4, 20, part.height - 8}), goldPaint(part));
        goldRim(on, part, radius, 8);
    };
    // An open lid and the gleam of the contents come before the body, which then hides their lower
    // parts.
    if (open) {
        piece(lid, 26, 0.45f);
        on.fill(ellipse({140, 138}, 90, 26), rgb(0xffe890, 0.9f), 30);
    }
    piece(body, 10, 1);
    // A shut lid comes after the body, whose upper 10 pixels it covers.
    if (!open) piece(lid, 30, 1.1f);
    // Reaches from 137 to 187 and so lies across the seam of a shut chest; that is why it is
    // painted last.
    const auto lock = circle({140, 162}, 25);
    on.fill(grown(lock, 2), INK);
    on.fill(lock, goldPaint(lock.bounds));
    on.fill(stroke({140, 156}, {140, 172}, 11, 5), INK);
}

/// A card of lacquer in its `color`, with a rim of gold.
void paintTrialCard(Picture& on, const Order& order) {
    const Rect r = inner(on.area(), 2);
    const Color color = order.color("color", rgb(0x6a4a8c));
    on.fill(box(r, 14), lacquerPaint(r, color.lit(1.15f), color.lit(0.35f)));
    frets(on, inner(r, 14), 16, GOLD.faded(0.7f));
    goldRim(on, r, 14, 5);
}

/// Six fields, the first at the top.
void paintTrialWheel(Picture& on, const Order&) {
    const Vec2 middle = on.middle();
    const float radius = middle.x - 3;
    on.fill(circle(middle, radius), INK);
    on.fill(circle(middle, radius - 2), goldPaint(on.area()));
    on.fill(circle(middle, radius - 10), [=](Vec2 p) {
        const Vec2 way = p - middle;
        // atan2 gives -3 to 3 fields. Adding 6 makes that positive and keeps odd and even; without
        // it the cut towards zero would join the two fields beside angle 0. Straight up is -1.5 +
        // 6 = 4.5, so field 4, an even one.
        const bool odd = static_cast<int>(std::atan2(way.y, way.x) / engine::radians(60) + 6) % 2;
        return (odd ? rgb(0x2c4a6c) : rgb(0x1e3450)).lit(1.35f - 0.6f * way.length() / radius);
    });
    // The spokes stand at multiples of 60 degrees, exactly on the borders between the fields.
    for (float angle = 0; angle < 360; angle += 60) {
        const Vec2 way{std::cos(engine::radians(angle)), std::sin(engine::radians(angle))};
        on.fill(stroke(middle, middle + way * (radius - 8), 3, 3), GOLD);
    }
    // The hub covers the place where the spokes run together.
    on.fill(circle(middle, 72), goldPaint(circle(middle, 72).bounds));
    on.fill(circle(middle, 67), outward(middle, 67, {{0, rgb(0x7a3a18)}, {1, INK}}));
}

const Looks TOWER = {{"tower_hall", paintTowerHall}, {"trial_cave", paintTrialCave},
                     {"tower_view", paintTowerView}, {"trial_view", paintTrialView},
                     {"floor_dais", paintDais},      {"trial_chest", paintTrialChest},
                     {"trial_card", paintTrialCard}, {"trial_wheel", paintTrialWheel}};

}  // namespace
}  // namespace paint
