// The five artifacts, their gems, and the refinery's furnace. Each is drawn on a square of 100 units.

#include "Looks.h"
#include "Materials.h"

namespace paint {
namespace {

constexpr Color BRONZE = rgb(0x3f9c88), STEEL = rgb(0xb8d4ea), LACQUER = rgb(0xc8301c), JADE = rgb(0x58d890);

class Smith {
public:
    explicit Smith(Picture& on) : mOn(on), mUnit(on.area().width / 100) {}

    auto slab(float x, float y, float width, float height, float radius = 1) const {
        return box({(x - width / 2) * mUnit, y * mUnit, width * mUnit, height * mUnit}, radius * mUnit);
    }
    auto oval(float x, float y, float rx, float ry) const {
        return ellipse(Vec2{x, y} * mUnit, rx * mUnit, ry * mUnit);
    }
    auto disc(float x, float y, float radius) const { return oval(x, y, radius, radius); }
    auto hoop(float x, float y, float radius, float width) const {
        return outline(disc(x, y, radius), width * mUnit);
    }
    auto rod(Vec2 from, Vec2 to, float width, float endWidth) const {
        return stroke(from * mUnit, to * mUnit, width * mUnit, endWidth * mUnit);
    }
    /// From its right half, top to bottom; x counts from the middle.
    auto mirrored(const std::vector<Vec2>& half, bool soft = false) const {
        const std::vector<Vec2> side = soft ? curve(half, false) : half;
        std::vector<Vec2> points;
        for (Vec2 p : side)
            points.push_back(Vec2{50 + p.x, p.y} * mUnit);
        for (auto p = side.rbegin(); p != side.rend(); ++p)
            points.push_back(Vec2{50 - p->x, p->y} * mUnit);
        return polygon(points);
    }

    /// A round, polished part with a dark edge, lit from the left.
    template <class S>
    void cast(const S& shape, Color color) {
        const Rect r = shape.bounds;
        const std::vector<Stop> light = {{0, color.lit(0.7f)},
                                         {0.3f, mix(color, rgb(0xffffff), 0.55f)},
                                         {0.55f, color},
                                         {1, color.lit(0.45f)}};
        mOn.fill(grown(shape, 0.6f * mUnit), INK);
        mOn.fill(shape, [&](Vec2 p) { return between(light, (p.x - r.x) / r.width); });
    }
    void jewel(float x, float y, float radius, Color color) {
        cast(disc(x, y, radius * 1.3f), GOLD);
        mOn.fill(disc(x, y, radius),
                 outward(Vec2{x - radius / 3, y - radius / 3} * mUnit, radius * 1.5f * mUnit,
                         {{0, rgb(0xffffff)}, {0.35f, color}, {1, color.lit(0.5f)}}));
    }
    /// So many places on a circle.
    template <class F>
    static void around(Vec2 middle, float radius, int count, const F& each) {
        for (int i = 0; i < count; ++i) {
            const float angle = engine::radians(360.0f * static_cast<float>(i) / static_cast<float>(count));
            each(middle + Vec2{std::cos(angle), std::sin(angle)} * radius);
        }
    }

private:
    Picture& mOn;
    float mUnit;
};

void drawSword(Smith& s) {
    s.cast(s.mirrored({{6, 28}, {5, 60}, {6, 84}, {0.1f, 98}}), STEEL);
    s.cast(s.slab(50, 32, 1, 48, 0.5f), GOLD);
    s.cast(s.slab(50, 8, 5, 18), LACQUER);
    for (float y : {12.f, 16.f, 20.f})
        s.cast(s.slab(50, y, 5.6f, 0.9f, 0.4f), GOLD);
    s.cast(s.mirrored({{3, 23}, {12, 25}, {21, 19}, {17, 30}, {8, 33}, {0.1f, 39}}), GOLD);
    s.jewel(50, 29, 3, LACQUER);
    s.jewel(50, 6, 3, JADE);
}

void drawBell(Smith& s) {
    s.cast(s.hoop(50, 12, 7, 3.5f), GOLD);
    s.jewel(50, 90, 4.5f, LACQUER);
    s.cast(s.mirrored({{1, 16}, {16, 19}, {24, 32}, {26, 58}, {30, 74}, {36, 84}}, true), BRONZE);
    s.cast(s.slab(50, 31, 49, 3), GOLD);
    s.cast(s.slab(50, 66, 57, 3), GOLD);
    s.cast(s.slab(50, 81, 74, 6, 3), GOLD);
    for (float x : {31.f, 38.f, 62.f, 69.f})
        for (float y : {41.f, 50.f, 59.f})
            s.cast(s.disc(x, y, 1.7f), GOLD);
    s.jewel(50, 50, 5.5f, LACQUER);
}

void drawMirror(Smith& s) {
    s.cast(s.slab(50, 72, 8, 22, 2), LACQUER);
    s.jewel(50, 93, 3.5f, JADE);
    Smith::around({50, 41}, 28, 8, [&](Vec2 p) { s.cast(s.disc(p.x, p.y, 10.5f), GOLD); });
    s.cast(s.disc(50, 41, 30), BRONZE);
    s.cast(s.disc(50, 41, 25), GOLD);
    s.cast(s.disc(50, 41, 22.5f), rgb(0x8cc8ff));
    Smith::around({50, 41}, 33.5f, 8, [&](Vec2 p) { s.jewel(p.x, p.y, 1.8f, LACQUER); });
}

void drawPagoda(Smith& s) {
    s.cast(s.slab(50, 90, 58, 7, 2), GOLD);
    s.cast(s.rod({50, 6}, {50, 20}, 1.5f, 4), GOLD);
    s.jewel(50, 6, 3, JADE);
    for (int storey = 3; storey >= 0; --storey) {
        const float top = 16 + 18.5f * storey, half = 9 + 3.6f * storey;
        s.cast(s.slab(50, top + 7, 2 * half, 11.5f), LACQUER);
        s.cast(s.slab(50, top + 11.5f, 6, 7, 2), GOLD_LIGHT);
        s.cast(s.mirrored({{half - 6, top}, {half + 3, top + 5}, {half + 12, top + 3}, {half + 7, top + 9}}),
               GOLD);
    }
}

void drawGourd(Smith& s) {
    constexpr Color kViolet = rgb(0x9448d8);
    s.cast(s.slab(50, 8, 10, 12, 2), GOLD);
    s.jewel(50, 7, 3.4f, JADE);
    s.cast(s.disc(50, 33, 17), kViolet);
    s.cast(s.oval(50, 71, 28, 26), kViolet);
    s.cast(s.rod({58, 47}, {80, 38}, 2, 5), LACQUER);
    s.cast(s.rod({58, 47}, {85, 55}, 2, 5), LACQUER);
    s.cast(s.slab(50, 44.5f, 27, 5, 2.5f), GOLD);
    s.cast(s.hoop(50, 73, 13, 1.6f), GOLD);
    s.jewel(50, 73, 6, rgb(0xff8a2a));
}

/// kind=1 to 5.
void paintRelic(Picture& on, const Order& order) {
    constexpr void (*kRelics[])(Smith&) = {drawSword, drawBell, drawMirror, drawPagoda, drawGourd};
    Smith smith(on);
    kRelics[std::clamp(static_cast<int>(order.number("kind", 1)), 1, 5) - 1](smith);
}

void paintJewel(Picture& on, const Order& order) {
    Smith(on).jewel(50, 50, 36, order.color("color", LACQUER));
}

/// On three legs, with a fire behind its round door.
void paintFurnace(Picture& on, const Order& order) {
    const Color metal = order.color("color", BRONZE), fire = order.color("fire", rgb(0xff7a1a));
    Smith s(on);
    on.fill(s.oval(50, 94, 36, 3.5f), rgb(0, 0.5f), 8);
    for (float side : {-1.f, 1.f}) {
        s.cast(s.rod({50 + 20 * side, 72}, {50 + 28 * side, 91}, 12, 6), metal);
        s.cast(s.slab(50 + 29 * side, 90, 11, 4.5f, 2), GOLD);
        s.cast(s.hoop(50 + 37 * side, 43, 8, 3.5f), GOLD);
    }
    s.cast(s.rod({50, 76}, {50, 93}, 12, 7), metal);
    s.cast(s.slab(50, 92, 12, 4.5f, 2), GOLD);
    s.cast(s.oval(50, 57, 35, 26), metal);
    s.cast(s.mirrored({{3, 12}, {9, 18}, {20, 23}, {27, 34}}, true), metal);
    s.cast(s.slab(50, 21, 34, 2.4f), GOLD);
    s.cast(s.slab(50, 32, 62, 6, 3), GOLD);
    s.jewel(50, 9, 4.4f, fire);
    Smith::around({50, 60}, 17.5f, static_cast<int>(order.number("studs", 8)),
                  [&](Vec2 p) { s.cast(s.disc(p.x, p.y, 2), GOLD); });
    s.jewel(50, 60, 10, fire);
}

const Looks RELICS = {{"relic", paintRelic}, {"jewel", paintJewel}, {"furnace", paintFurnace}};

}  // namespace
}  // namespace paint
