/// A ribbon along the way that something took, fading from its tail. The picture's top is at the tail.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class MotionStreak : public Node {
public:
    /// A piece lasts `fade` seconds, is at least `shortestPiece` long and `stroke` wide.
    static MotionStreak* create(float fade, float shortestPiece, float stroke, Rgb color,
                                const std::string& path);

    void setTexture(Texture* texture) { mTexture = texture; }
    void setBlend(Blend blend) { mBlend = blend; }
    /// Leads the ribbon on. The node itself stays at its parent's origin, so this is a place in the parent.
    void moveHead(Vec2 place);
    void reset() { mPoints.clear(); }

    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& world, Tint tint) override;

private:
    struct Point {
        Vec2 place;
        float life;  ///< from 1 down to 0
    };

    std::vector<Point> mPoints;  // the oldest first
    Own<Texture> mTexture;
    Blend mBlend;
    float mFade = 0, mShortestPiece = 0, mStroke = 0;
};

}  // namespace engine
