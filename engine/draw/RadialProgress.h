/// A picture that is uncovered like a clock's face, from twelve o'clock on. It stands on its middle.
#pragma once

#include <string>

#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class RadialProgress : public Node {
public:
    static RadialProgress* create(const std::string& path);
    static RadialProgress* create(Texture* texture);

    void setPercent(float percent);  ///< 0 to 100; other values are brought into this range
    float getPercent() const { return mPercent; }
    /// What the hand turns about: (0, 0) is the picture's lower left, (1, 1) its upper right.
    void setMidpoint(Vec2 midpoint);
    void setReverse(bool anticlockwise) { mReverse = anticlockwise; }
    /// For `runAction`: from the percent that it shows now to another.
    Action* progressTo(float duration, float percent);

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;

private:
    Own<Texture> mTexture;
    Vec2 mMidpoint{0.5f, 0.5f};
    float mPercent = 0;
    bool mReverse = false;
};

}  // namespace engine
