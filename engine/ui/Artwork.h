/// A widget's picture: whole, or cut in nine so that its corners keep their size when it is stretched.
#pragma once

#include <string>

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"

namespace engine {

/// The unstretched rims of a nine-slice picture, in its pixels.
struct Caps {
    float left = 0, top = 0, right = 0, bottom = 0;
};

class Artwork {
public:
    void load(const std::string& path) { mTexture = path.empty() ? nullptr : TextureCache::load(path); }
    void setTexture(Texture* texture) { mTexture = texture; }
    Texture* getTexture() const { return mTexture; }
    Size getSize() const { return mTexture ? mTexture->getSize() : Size{}; }

    /// Caps of 0 stand for a third of the picture each.
    void setNineSlice(bool nineSlice, Caps caps) {
        mNineSlice = nineSlice;
        mCaps = caps;
    }
    bool isNineSlice() const { return mNineSlice; }
    void setBlend(Blend blend) { mBlend = blend; }

    void draw(Renderer& renderer, const Transform& world, Rect place, Tint tint, bool grey = false) const;
    /// Only a part of the picture, from 0 to 1 across its width.
    void drawPart(Renderer& renderer, const Transform& world, Rect place, float from, float to, Tint tint,
                  bool grey = false) const;

private:
    void drawNine(Renderer& renderer, const Transform& world, Rect place, Tint tint, bool grey) const;

    Own<Texture> mTexture;
    Caps mCaps;
    Blend mBlend;
    bool mNineSlice = false;
};

}  // namespace engine
