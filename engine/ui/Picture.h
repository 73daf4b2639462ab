/// A picture among widgets. It has its file's size until it is given another, which it then keeps whatever
/// file it shows.
#pragma once

#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class Picture : public Widget {
public:
    static Picture* create() { return engine::create<Picture>(); }
    static Picture* create(const std::string& path);

    void loadTexture(const std::string& path);  ///< "" shows nothing
    void setTexture(Texture* texture);
    Texture* getTexture() const { return mLook.art.getTexture(); }
    /// Stretched, the corners keep their size. Caps of 0 stand for a third of the picture each.
    void setNineSlice(bool nineSlice, Caps caps = {}) { mLook.art.setNineSlice(nineSlice, caps); }
    void setBlend(Blend blend) { mLook.art.setBlend(blend); }
    void setFlippedX(bool flipped) { mLook.flippedX = flipped; }
    void setFlippedY(bool flipped) { mLook.flippedY = flipped; }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "picture"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;

private:
    struct Look {
        Artwork art;
        bool flippedX = false;
        bool flippedY = false;
    };
    Look mLook;
};

}  // namespace engine
