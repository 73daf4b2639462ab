/// What a stage's place is put together on.
#pragma once

#include "Building.h"
#include "Materials.h"
#include "Sign.h"

namespace paint {

/// x counts from the middle, y upwards from the ground; a card shows 134 to both sides, and some 200 above.
class Site {
public:
    Site(Picture& on, uint32_t seed) : things(on), lights(on.width(), on.height()), seed(seed) {}

    Vec2 at(float x, float y = 0) const {
        return {things.area().width / 2 + x, things.area().height * 0.73f - y};
    }
    std::vector<Vec2> all(std::vector<Vec2> points) const {
        for (Vec2& p : points)
            p = at(p.x, p.y);
        return points;
    }
    /// One of the painter's things.
    void put(const std::vector<std::string>& words, Vec2 middle, int size) {
        const Picture sign = paint::sign(Order{.words = words}, size);
        things.draw(sign, at(middle.x, middle.y) - sign.middle());
    }

    Picture& things;
    Picture lights;  ///< what shines by itself
    uint32_t seed;
};

void ground(Site& s, Color earth, float high = 0);
/// A light of its own.
void glow(Site& s, float x, float y, float size, Color color);
void waves(Site& s, Color light, Color dark, float top);
void deadTree(Site& s, float x, float high, float side);
void ghostlight(Site& s, float x, float y, float size);

struct Place {
    const char* name;
    void (*build)(Site&);
};

}  // namespace paint
