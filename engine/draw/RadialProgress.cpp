/*
 * Uncovers a picture with a fan of triangles about the midpoint. The shape is worked out in a unit
 * square with y upwards, and scaled to the content size as each corner is added. The rim starts at
 * twelve o'clock, takes in the square's corners that the hand has passed, and ends where the hand
 * leaves the square.
 */
#include "engine/draw/RadialProgress.h"

#include <numbers>

#include "engine/draw/Renderer.h"
#include "engine/scene/Actions.h"

namespace engine {
namespace {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;

/// Where a hand at this angle, clockwise from twelve o'clock, leaves the unit square.
Vec2 tipOfHand(Vec2 middle, float angle) {
    Vec2 way{std::sin(angle), std::cos(angle)};
    auto reach = [](float from, float step) {
        // The distance to the side that the hand heads for. Along an axis it hardly moves on, 2
        // stands for out of reach, as the other axis then gives less than 1. From the centre at a
        // quarter turn: 0.5 and 2, so the tip is (1, 0.5).
        return std::abs(step) < 1e-6f ? 2 : ((step > 0 ? 1 : 0) - from) / step;
    };
    return middle + way * std::min(reach(middle.x, way.x), reach(middle.y, way.y));
}

}  // namespace

RadialProgress* RadialProgress::create(const std::string& path) {
    return create(TextureCache::load(path));
}

RadialProgress* RadialProgress::create(Texture* texture) {
    auto* ring = engine::create<RadialProgress>();
    ring->mTexture = texture;
    ring->setAnchorPoint({0.5f, 0.5f});
    if (texture) ring->setContentSize(texture->getSize());
    return ring;
}

void RadialProgress::setPercent(float percent) {
    // Asked this way round, the test also turns NaN into 0.
    mPercent = percent > 0 ? std::min(percent, 100.0f) : 0;
}

void RadialProgress::setMidpoint(Vec2 midpoint) {
    // On the very rim, two corners would lie at one angle.
    mMidpoint = {std::clamp(midpoint.x, 0.001f, 0.999f), std::clamp(midpoint.y, 0.001f, 0.999f)};
}

Action* RadialProgress::progressTo(float duration, float percent) {
    // The action holds the ring weakly: once the ring is gone, its steps do nothing.
    return progress(duration, mPercent, percent, [ring = Weak<RadialProgress>(this)](float now) {
        if (ring) ring->setPercent(now);
    });
}

void RadialProgress::draw(Renderer& renderer, const Transform& world, Tint tint) {
    if (!mTexture || mPercent <= 0) return;
    // The fan is always laid clockwise; a reversed one in a mirror.
    auto mirrored = [this](Vec2 point) { return mReverse ? Vec2{1 - point.x, point.y} : point; };
    // At most the middle, the top, four corners and the tip.
    Vertex fan[7];
    int count = 0;
    auto add = [&](Vec2 point) {
        point = mirrored(point);
        Vec2 place{point.x * getContentSize().width, point.y * getContentSize().height};
        fan[count++] = Vertex::at(world, place, {point.x, 1 - point.y}, tint);
    };

    // Mirrored here and again in add, so the fan's centre ends up at mMidpoint itself.
    Vec2 middle = mirrored(mMidpoint);
    float angle = kTurn * mPercent / 100;
    add(middle);
    add({middle.x, 1});
    for (Vec2 corner : {Vec2{1, 1}, Vec2{1, 0}, Vec2{0, 0}, Vec2{0, 1}}) {
        // With x before y the angle runs clockwise from twelve; the left half comes out negative
        // and gets a full turn added. At 50 percent about the centre, the corners at 45 and 135
        // degrees are passed: five points, three triangles.
        float cornerAngle = std::atan2(corner.x - middle.x, corner.y - middle.y);
        if ((cornerAngle < 0 ? cornerAngle + kTurn : cornerAngle) < angle) add(corner);
    }
    add(tipOfHand(middle, angle));

    constexpr uint16_t kTriangles[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
    renderer.drawTriangles({mTexture, {}, isGrey()}, fan, count, kTriangles, (count - 2) * 3);
}

}  // namespace engine
