/*
 * Shows an Artwork over the whole content size of the widget, mirrored if asked. Both ways to
 * change the picture report its size with setNaturalSize() afterwards, so the order of those two
 * calls matters.
 */
#include "engine/ui/Picture.h"

#include "engine/draw/Renderer.h"

namespace engine {

Picture* Picture::create(const std::string& path) {
    Picture* picture = create();
    picture->loadTexture(path);
    return picture;
}

void Picture::loadTexture(const std::string& path) {
    mLook.art.load(path);
    setNaturalSize(mLook.art.getSize());
}

void Picture::setTexture(Texture* texture) {
    mLook.art.setTexture(texture);
    setNaturalSize(mLook.art.getSize());
}

void Picture::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    Transform mirrored = world;
    if (mLook.flippedX || mLook.flippedY) {
        Transform mirror;
        // Turns x into width - x: the factor alone would throw the picture out of its box to the
        // left.
        if (mLook.flippedX) mirror.xx = -1, mirror.tx = width;
        if (mLook.flippedY) mirror.yy = -1, mirror.ty = height;
        // The mirror comes first and the world after it, so the picture flips within its own box
        // however the widget is turned.
        mirrored = world * mirror;
    }
    mLook.art.draw(renderer, mirrored, {0, 0, width, height}, tint, isGrey());
}

void Picture::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    mLook = static_cast<const Picture&>(other).mLook;
}

}  // namespace engine
