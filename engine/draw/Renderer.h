/// Takes the pictures of a frame in drawing order and hands them to the graphics chip in as few calls as the
/// order allows: neighbours with the same texture, blending and shading go out together.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

class Shader;
class Texture;

enum class BlendFactor : uint8_t {
    Zero,
    One,
    SourceColor,
    OneMinusSourceColor,
    TargetColor,
    OneMinusTargetColor,
    SourceAlpha,
    OneMinusSourceAlpha,
    TargetAlpha,
    OneMinusTargetAlpha,
};

/// How a picture mixes with what is below it. Textures carry their colours multiplied by their alpha.
struct Blend {
    BlendFactor source = BlendFactor::One;
    BlendFactor target = BlendFactor::OneMinusSourceAlpha;
    bool operator==(const Blend&) const = default;

    static constexpr Blend add() { return {BlendFactor::One, BlendFactor::One}; }
    static constexpr Blend multiply() { return {BlendFactor::TargetColor, BlendFactor::OneMinusSourceAlpha}; }
};

/// What a picture is drawn with. No texture means a plain colour.
struct Paint {
    Texture* texture = nullptr;
    Blend blend;
    bool grey = false;
    Shader* shader = nullptr;  ///< in place of the plain one, which is also the one that makes grey
};

struct Vertex {
    float x, y, z;
    float u, v;  ///< 0 to 1, from the upper left of the texture
    Tint tint;   ///< plain colour and alpha; the renderer multiplies them

    /// For a place within a node, showing a spot of the texture.
    static Vertex at(const Transform& world, Vec2 place, Vec2 spot, Tint tint) {
        auto [x, y] = world.apply(place);
        return {x, y, world.zx * place.x + world.zy * place.y + world.tz, spot.x, spot.y, tint};
    }
};

class Renderer {
public:
    virtual ~Renderer() = default;

    /// A rectangle of the texture, in its pixels from the upper left, or all of it when `part` is empty.
    virtual void drawPicture(const Paint& paint, Rect place, const Transform& world, Tint tint,
                             Rect part = {}) = 0;

    /// Any triangles, their corners on the stage already.
    virtual void drawTriangles(const Paint& paint, const Vertex* vertices, int vertexCount,
                               const uint16_t* indices, int indexCount) = 0;

    /// Until `endClip` only what lies on the shape is drawn, or all but it when inverted. The shape is what
    /// is drawn between `beginClip` and `endClipShape`, where it is more opaque than the threshold (0 to 1; 1
    /// takes its whole rectangles). Clips nest.
    virtual void beginClip(bool inverted, float alphaThreshold) = 0;
    virtual void endClipShape() = 0;
    virtual void endClip() = 0;
    /// The quick clip of panels and lists: a rectangle of a node. Clips nest.
    virtual void beginClipRect(Rect place, const Transform& world) = 0;
    virtual void endClipRect() = 0;

    /// For what wants to be sharp: the nearest place where a pixel starts, and the pixels in a point's
    /// length.
    virtual Vec2 toWholePixel(Vec2 stagePoint) const { return stagePoint; }
    virtual float getPixelsPerPoint() const { return 1; }
};

}  // namespace engine
