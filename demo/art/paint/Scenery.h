/// What landscapes and the city are made of: the light of an hour, skies, mountains, lanterns.
#pragma once

#include "Order.h"

namespace paint {

struct Light {
    const char* name;
    Color high, low, sun, far, near, mist;
    float lamps;  ///< how brightly windows shine
};
/// The one that the order names: day, dusk, night, dawn or war.
const Light& lightOf(const Order& order);

/// From 0 to 1; the same row of numbers for the same seed.
float random(uint32_t& seed);

void sky(Picture& on, const Light& light, float horizon, Vec2 sun, float sunSize);
/// Ridges behind one another, paler the farther they are, with mist in between.
void mountains(Picture& on, const Light& light, float horizon, int ranges, uint32_t seed);
void lantern(Picture& on, Vec2 at, float size, float glow);

}  // namespace paint
