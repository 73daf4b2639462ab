/*
 * Shows a texture, or a part of it, as one rectangle handed to the renderer. Setting a texture
 * resets the part and the content size, so a part has to be chosen after the texture, as
 * createWithFrame does.
 */
#include "engine/draw/Sprite.h"

#include "engine/draw/SpriteFrames.h"

namespace engine {

Sprite::Sprite() {
    setAnchorPoint({0.5f, 0.5f});
}

Sprite* Sprite::create(const std::string& path) {
    Sprite* sprite = create();
    sprite->setTexture(path);
    return sprite;
}

Sprite* Sprite::create(Texture* texture) {
    Sprite* sprite = create();
    sprite->setTexture(texture);
    return sprite;
}

Sprite* Sprite::createWithFrame(const std::string& name) {
    auto [texture, part] = SpriteFrames::find(name);
    Sprite* sprite = create(texture);
    sprite->setTextureRect(part);
    return sprite;
}

void Sprite::setTexture(const std::string& path) {
    setTexture(path.empty() ? nullptr : TextureCache::load(path));
}

void Sprite::setTexture(Texture* texture) {
    mTexture = texture;
    // An empty part stands for the whole texture; the old one was measured in another picture.
    mPart = {};
    setContentSize(texture ? texture->getSize() : Size{});
}

void Sprite::setTextureRect(Rect part) {
    mPart = part;
    setContentSize({part.width, part.height});
}

void Sprite::draw(Renderer& renderer, const Transform& world, Tint tint) {
    if (!mTexture) return;
    auto [width, height] = getContentSize();
    Rect place{0, 0, width, height};
    // Starts at the far edge with a negative width: 100 wide becomes 100 and -100, the same ground
    // run through backwards.
    if (mFlippedX) place = {width, place.y, -width, place.height};
    if (mFlippedY) place = {place.x, height, place.width, -height};
    renderer.drawPicture({mTexture, mBlend, isGrey(), mShader}, place, world, tint, mPart);
}

}  // namespace engine
