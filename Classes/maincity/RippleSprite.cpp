/*
 * Draws a picture through a grid of triangles and makes it ripple by shifting which point of the
 * texture each grid point shows, while the grid itself stays in place. Touches add ripples to a
 * list. Each update first calms the grid, then lets every ripple that has spread add its shift,
 * and finally drops those whose time is over. draw only reads the result.
 */
#include "maincity/RippleSprite.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/input/TouchListener.h"

using namespace engine;

namespace {

constexpr int kColumns = 60, kRows = 40;
constexpr float kTurn = 2 * std::numbers::pi_v<float>;

/// From −1 to 1, so far behind the ripple's front.
float wave(const _rippleData& ripple, float behind) {
    // Without the distance in the formula, the whole disc swings in step.
    if (ripple.type == RIPPLE_TYPE_RUBBER) return std::sin(ripple.runTime * kTurn / ripple.rippleCycle);
    // One wave is as long as the way the front runs in one cycle: by default 100 * 0.25 / 1.4,
    // about 17.9 points. For water, two lengths behind the front the height is 1/2, and squared it
    // leaves a quarter of the swing.
    const float length = ripple.radius * ripple.rippleCycle / ripple.lifespan;
    const float height = ripple.type == RIPPLE_TYPE_WATER && behind > length ? length / behind : 1;
    return height * height * std::sin(behind * kTurn / length);
}

}  // namespace

bool RippleSprite::init(const char* file) {
    setTexture(file);
    if (!getTexture()) return false;
    tesselate();

    auto* listener = addTouchListener(TouchListener::create());
    listener->swallows = true;
    auto stir = [this](const Touch& touch) {
        addRipple(convertToNodeSpace(touch.position), RIPPLE_TYPE_WATER, 2);
    };
    listener->onMoved = stir;
    listener->onBegan = [this, stir](const Touch& touch) {
        // Only the first touch is tested; a finger that then leaves the picture still adds
        // ripples, centred outside it.
        if (!isPointInsideSprite(convertToNodeSpace(touch.position))) return false;
        stir(touch);
        return true;
    };
    return true;
}

void RippleSprite::tesselate() {
    const Size size = getContentSize();
    for (int row = 0; row <= kRows; ++row)
        for (int column = 0; column <= kColumns; ++column) {
            const Vec2 place{size.width * static_cast<float>(column) / kColumns,
                             size.height * static_cast<float>(row) / kRows};
            // With 61 points to a row, the one above is 61 further on. The 61 * 41 = 2501 points
            // fit the 16-bit indices; a much finer grid would not.
            const int here = static_cast<int>(mGrid.size()), above = here + kColumns + 1;
            mGrid.push_back({place, toTexture(place), column % kColumns == 0 || row % kRows == 0});
            if (row == kRows || column == kColumns) continue;
            for (int corner : {here, above, here + 1, here + 1, above, above + 1})
                mTriangles.push_back(static_cast<uint16_t>(corner));
        }
}

Vec2 RippleSprite::toTexture(Vec2 point) const {
    return {point.x / getContentSize().width, 1 - point.y / getContentSize().height};
}

bool RippleSprite::isPointInsideSprite(Vec2 point) const {
    return point.x >= 0 && point.x <= getContentSize().width && point.y >= 0 &&
           point.y <= getContentSize().height;
}

_rippleData* RippleSprite::addRipple(Vec2 point, RIPPLE_TYPE type, float strength) {
    return &mRipples.emplace_back(_rippleData{.type = type, .center = point, .strength = strength});
}

void RippleSprite::addRippleChild(_rippleData* parent, RIPPLE_CHILD side) {
    const auto [x, y] = parent->center;
    const auto [width, height] = getContentSize();
    // The order must match RIPPLE_CHILD. In a picture of 300 by 200, the centre (50, 60) is
    // mirrored to (-50, 60), (50, 340), (550, 60) and (50, -60).
    const Vec2 mirrored[] = {{-x, y}, {x, 2 * height - y}, {2 * width - x, y}, {x, -y}};
    _rippleData child = *parent;
    child.parent = false;
    child.center = mirrored[side];
    child.strength *= 2;
    // This must come before push_back, which may move the list and leave parent dangling.
    parent->childCreated[side] = true;
    mRipples.push_back(child);
}

void RippleSprite::update(float seconds) {
    if (mRipples.empty()) return;
    calm();
    for (auto ripple = mRipples.rbegin(); ripple != mRipples.rend(); ++ripple) {
        // displace divides by the radius, so a ripple that hasn't spread yet is passed over.
        if (ripple->currentRadius > 0) displace(*ripple);
        ripple->currentRadius = ripple->radius * ripple->runTime / ripple->lifespan;
        ripple->runTime += seconds;
    }
    std::erase_if(mRipples, [](const _rippleData& ripple) { return ripple.runTime >= ripple.lifespan; });
    // With no ripple left, the next update returns at once, so the last shift has to be cleared
    // here.
    if (mRipples.empty()) calm();
}

void RippleSprite::calm() {
    for (GridPoint& point : mGrid)
        point.shows = toTexture(point.place);
}

void RippleSprite::displace(const _rippleData& ripple) {
    const Vec2 center = toTexture(ripple.center);
    const float force = ripple.strength * (1 - ripple.runTime / ripple.lifespan) * 0.1f;
    for (GridPoint& point : mGrid) {
        const float behind = ripple.currentRadius - (point.place - ripple.center).length();
        const Vec2 outward = point.shows - center;
        // Edge points stay put, which keeps the picture's border still. A point right at the
        // centre has no direction to move in, and its length of 0 would be a divisor below.
        if (point.onEdge || behind < 0 || outward.length() == 0) continue;
        // The shift grows from 0 at the front to its full size at the centre: with a radius of 50,
        // a point 40 from the centre is 10 behind and gets a fifth.
        const float way = force * wave(ripple, behind) * behind / ripple.currentRadius;
        const Vec2 moved = point.shows + outward * (way / outward.length());
        point.shows = {std::clamp(moved.x, 0.0f, 1.0f), std::clamp(moved.y, 0.0f, 1.0f)};
    }
}

void RippleSprite::draw(Renderer& renderer, const Transform& world, Tint tint) {
    std::vector<Vertex> vertices;
    vertices.reserve(mGrid.size());
    for (const GridPoint& point : mGrid) {
        const Vec2 at = world.apply(point.place);
        vertices.push_back({at.x, at.y, 0, point.shows.x, point.shows.y, tint});
    }
    renderer.drawTriangles({.texture = getTexture()}, vertices.data(), static_cast<int>(vertices.size()),
                           mTriangles.data(), static_cast<int>(mTriangles.size()));
}
