/// What the furniture is made of: gold, lacquer, parchment and wood.
#pragma once

#include "Shapes.h"

namespace paint {

constexpr Color GOLD_LIGHT = rgb(0xfff0b8), GOLD = rgb(0xe0ab4a), GOLD_DARK = rgb(0x8a5418);
constexpr Color INK = rgb(0x2a0d08);

inline Rect inner(Rect r, float by) {
    return grown(r, -by);
}

// Colours depend on the height within r alone, so shapes painted with the same r share one sheen.
inline auto goldPaint(Rect r) {
    return downward(r,
                    {{0, GOLD_LIGHT}, {0.18f, GOLD}, {0.5f, rgb(0xb87a28)}, {0.82f, GOLD}, {1, GOLD_DARK}});
}

/// A rim of polished gold between two dark lines.
inline void goldRim(Picture& on, Rect r, float radius, float width) {
    // The middle of the rim lies half its width and 1 further inside r, so the dark line, 2 wider
    // than the gold, ends at the edge of r: a width of 8 gives an inset of 5 and a reach of 5.
    auto shape = box(inner(r, width / 2 + 1), std::max(0.0f, radius - width / 2));
    on.fill(outline(shape, width + 2), INK);
    on.fill(outline(shape, width), goldPaint(r));
    on.fill(outline(box(inner(r, 1.5f + width * 0.3f), radius - width * 0.3f), std::max(0.8f, width * 0.22f)),
            GOLD_LIGHT.faded(0.75f));
}

/// Golden fittings that clasp the corners of a rim, `width` over it and so long on each side: what lies in the
/// panel never meets them.
inline void clasps(Picture& on, Rect r, float radius, float width, float length) {
    for (int corner = 0; corner < 4; ++corner) {
        // The two bits of the number choose the side and the end, so 0 to 3 visit all corners.
        bool right = corner & 1, low = corner & 2;
        // Measures from the corner inwards, which lets one outline serve all four.
        auto at = [&](float x, float y) {
            return Vec2{right ? r.right() - x : r.x + x, low ? r.top() - y : r.y + y};
        };
        float notch = width * 0.6f;
        auto shape =
            common(polygon({at(0, 0), at(length, 0), at(length - notch, width), at(width + notch, width),
                            at(width, width + notch), at(width, length - notch), at(0, length)}),
                   box(r, radius));
        on.fill(grown(shape, 1.2f), INK);
        // The shading spans just the clasp's own length, not the whole panel, so each clasp runs
        // through all its tones.
        on.fill(shape, downward(r.width < 1 ? r : Rect{r.x, low ? r.top() - length : r.y, r.width, length},
                                {{0, GOLD_LIGHT}, {0.35f, GOLD}, {1, rgb(0xb87a28)}}));
        on.fill(outline(grown(shape, -2.6f), 1), GOLD_DARK.faded(0.8f));
        on.fill(circle(at(width * 0.78f, width * 0.78f), width * 0.24f), rgb(0xa82a1c));
    }
}

/// The angular scrolls that sit in the corners of a panel.
inline void frets(Picture& on, Rect r, float size, Color color) {
    const std::vector<Vec2> way = {{0, 1.9f}, {0, 0}, {1.9f, 0}};
    const std::vector<Vec2> hook = {{0.3f, 1.2f},  {0.3f, 0.3f},   {1.2f, 0.3f},
                                    {1.2f, 0.85f}, {0.72f, 0.85f}, {0.72f, 0.62f}};
    for (int corner = 0; corner < 4; ++corner) {
        bool right = corner & 1, low = corner & 2;
        for (const auto* path : {&way, &hook}) {
            std::vector<Vec2> points;
            for (Vec2 p : *path)
                points.push_back({right ? r.right() - p.x * size : r.x + p.x * size,
                                  low ? r.top() - p.y * size : r.y + p.y * size});
            line(on, points, size * 0.09f + 0.8f, size * 0.09f + 0.8f, color);
        }
    }
}

inline auto lacquerPaint(Rect r, Color light, Color dark) {
    return [=](Vec2 p) {
        // Lighter towards the upper middle, with the faint stripes of brushed lacquer.
        Vec2 d{(p.x - r.x - r.width / 2) / r.width, (p.y - r.y - r.height * 0.35f) / r.height};
        // The distance is measured in parts of the rectangle, so the light spot stretches with it,
        // and darkening stops at two thirds. The noise changes much faster down than across, which
        // draws it out into level stripes.
        float shade = clamp01(d.length() * 1.5f) * 0.9f + (clouds({p.x / 90, p.y / 6}, 2) - 0.5f) * 0.16f;
        return mix(light, dark, shade);
    };
}

inline auto parchmentPaint(Rect r) {
    return [=](Vec2 p) {
        // Distance to the nearest side. The stain is added to it below, so the dark border has an
        // uneven inner edge.
        float edge = std::min(std::min(p.x - r.x, r.right() - p.x), std::min(p.y - r.y, r.top() - p.y));
        float stain = clouds(p / 46, 4), fibre = clouds({p.x / 3, p.y / 22}, 2);
        Color c = mix(rgb(0xd6ae74), rgb(0xf7e8c6), smooth(-4, 34, edge + stain * 14));
        return c.lit(0.94f + stain * 0.07f + (fibre - 0.5f) * 0.05f);
    };
}

inline auto woodPaint(Rect r) {
    return [=](Vec2 p) {
        // Shifts the grain up and down along the plank, so its lines wave.
        float bend = clouds({p.x / 160, p.y / 30}, 3) * 9;
        float grain = clouds({p.x / 120, p.y / 2.4f + bend}, 3);
        float plank = std::fmod(p.y - r.y, 58.0f);
        // Planks are 58 high. The distance to the nearest seam, 1 at a height of 57, darkens the
        // wood within 2.5 of it.
        float gap = smooth(0, 2.5f, std::min(plank, 58 - plank));
        return mix(rgb(0x4a2410), rgb(0x9a5c2c), 0.25f + grain * 0.6f).lit(0.6f + 0.4f * gap);
    };
}

/// The red plate with pointed ends that titles stand on.
inline void plate(Picture& on, Rect r) {
    auto shape = polygon({{r.x + 14, r.y},
                          {r.right() - 14, r.y},
                          {r.right(), r.y + r.height / 2},
                          {r.right() - 14, r.top()},
                          {r.x + 14, r.top()},
                          {r.x, r.y + r.height / 2}});
    // Each layer covers the middle of the one before, so the order matters: what remains is a
    // shadow, a gold rim of 4, a dark line of 1 and the lacquer.
    on.fill(grown(shape, 3), INK.faded(0.55f), 6);
    on.fill(shape, goldPaint(r));
    on.fill(grown(shape, -4), INK);
    on.fill(grown(shape, -5), lacquerPaint(r, rgb(0xb5301c), rgb(0x6a100c)));
}

}  // namespace paint
