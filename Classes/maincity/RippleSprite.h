/// A picture that ripples like water where a finger moves over it. Its owner schedules its update.
#pragma once

#include <array>
#include <vector>

#include "engine/draw/Sprite.h"

enum RIPPLE_TYPE {
    RIPPLE_TYPE_RUBBER = 0,  ///< the whole disc pulses
    RIPPLE_TYPE_GEL = 1,     ///< a wave runs outwards
    RIPPLE_TYPE_WATER = 2,   ///< the same, strongest just behind its front
};

/// The side at which a ripple is mirrored.
enum RIPPLE_CHILD { RIPPLE_CHILD_LEFT, RIPPLE_CHILD_TOP, RIPPLE_CHILD_RIGHT, RIPPLE_CHILD_BOTTOM };

struct _rippleData {
    bool parent = true;
    std::array<bool, 4> childCreated{};
    RIPPLE_TYPE type = RIPPLE_TYPE_WATER;
    engine::Vec2 center;  ///< in the sprite's points
    float radius = 100;
    float strength = 0;
    float runTime = 0;
    float currentRadius = 0;
    float rippleCycle = 0.25f;
    float lifespan = 1.4f;
};

class RippleSprite : public engine::Sprite {
public:
    /// Null without such a picture.
    static RippleSprite* create(const char* file) { return engine::create<RippleSprite>(file); }
    bool init(const char* file);

    /// What it gives is valid until the next ripple or update.
    _rippleData* addRipple(engine::Vec2 point, RIPPLE_TYPE type, float strength);
    void addRippleChild(_rippleData* parent, RIPPLE_CHILD side);
    bool isPointInsideSprite(engine::Vec2 point) const;

    void update(float seconds) override;
    void draw(engine::Renderer& renderer, const engine::Transform& world, engine::Tint tint) override;

private:
    using Sprite::init;

    struct GridPoint {
        engine::Vec2 place;
        engine::Vec2 shows;  ///< the point of the texture, 0 to 1 from its upper left
        bool onEdge;
    };

    void tesselate();
    engine::Vec2 toTexture(engine::Vec2 point) const;
    void calm();
    void displace(const _rippleData& ripple);

    std::vector<GridPoint> mGrid;
    std::vector<uint16_t> mTriangles;
    std::vector<_rippleData> mRipples;
};
