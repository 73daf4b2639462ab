/// A picture on the stage, standing on its middle. A missing file draws nothing and never fails.
#pragma once

#include <string>

#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite : public Node {
public:
    Sprite();
    static Sprite* create() { return engine::create<Sprite>(); }
    static Sprite* create(const std::string& path);
    static Sprite* create(Texture* texture);
    static Sprite* createWithFrame(const std::string& name);  ///< see SpriteFrames.h

    /// Takes the picture's size as content size. "" shows nothing.
    void setTexture(const std::string& path);
    void setTexture(Texture* texture);
    Texture* getTexture() const { return mTexture; }
    /// Shows only a part of the texture: pixels from its upper left.
    void setTextureRect(Rect part);

    void setFlippedX(bool flipped) { mFlippedX = flipped; }
    void setFlippedY(bool flipped) { mFlippedY = flipped; }
    void setBlend(Blend blend) { mBlend = blend; }
    void setShader(Shader* shader) { mShader = shader; }  ///< null: the plain one

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;

private:
    Own<Texture> mTexture;
    Own<Shader> mShader;
    Rect mPart;
    Blend mBlend;
    bool mFlippedX = false;
    bool mFlippedY = false;
};

}  // namespace engine
