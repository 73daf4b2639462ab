/*
 * Paints the pieces of an outdoor scene into two pictures of a Site: solid things into one,
 * shining ones into the other. Places are given in the site's own measure, in which y grows
 * upwards, and are turned into picture points before painting.
 */
#include "Site.h"

namespace paint {

void ground(Site& s, Color earth, float high) {
    // The top of the ellipse is at -194 + 200 = 6 above high, just where the gradient starts.
    s.things.fill(ellipse(s.at(0, -194 + high), 330, 200),
                  downward({0, s.at(0, 6 + high).y, 1, 90}, {{0, earth.lit(1.25f)}, {1, earth.lit(0.4f)}}),
                  3);
}

void glow(Site& s, float x, float y, float size, Color color) {
    s.lights.fill(circle(s.at(x, y), size), color, size * 1.6f);
}

void waves(Site& s, Color light, Color dark, float top) {
    s.things.fill(box({0, s.at(0, top).y, 268, 200}), [&](Vec2 p) {
        const float deep = (p.y - s.at(0, top).y) / 90,
                    gleam = smooth(0.6f, 0.75f, clouds({p.x / 60, p.y / 4}, 3));
        return mix(mix(light, dark, deep), rgb(0xffffff), gleam * 0.35f);
    });
}

void deadTree(Site& s, float x, float high, float side) {
    const Color bark = rgb(0x4c3c38);
    line(s.things, curve(s.all({{x, -8}, {x + side * 6, high * 0.5f}, {x - side * 4, high}}), false), 11, 3,
         bark);
    for (float up : {0.4f, 0.55f, 0.7f, 0.85f}) {
        // Branches alternate sides, with 0.55 and 0.85 flipped, and shorten upwards from 0.32 to
        // 0.14 of the height.
        const float far = high * 0.4f * (1.2f - up) * (up == 0.55f || up == 0.85f ? -side : side);
        line(
            s.things,
            curve(
                s.all({{x, high * up}, {x + far, high * (up + 0.1f)}, {x + far * 1.4f, high * (up + 0.24f)}}),
                false),
            5, 1.4f, bark);
    }
}

void ghostlight(Site& s, float x, float y, float size) {
    // The halo goes first, so that the pale flame lies over it.
    glow(s, x, y, size, rgb(0x4cd0c0, 0.6f));
    s.lights.fill(blob(s.all({{x - size * 0.5f, y},
                              {x - size * 0.3f, y + size * 0.7f},
                              {x, y + size * 1.6f},
                              {x + size * 0.5f, y + size * 0.6f},
                              {x + size * 0.4f, y - size * 0.2f}})),
                  rgb(0xd0fff0), 3);
}

}  // namespace paint
