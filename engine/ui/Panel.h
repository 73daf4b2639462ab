/// A rectangle that holds other widgets, standing on its lower left corner. It can have a colour and a
/// picture behind them, and cut off what reaches beyond it.
#pragma once

#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class Panel : public Widget {
public:
    Panel() { setAnchorPoint({0, 0}); }
    static Panel* create() { return engine::create<Panel>(); }

    /// Lies in the middle of the panel in its own size; a nine-slice picture fills it.
    void setBackgroundImage(const std::string& path) { mBack.art.load(path); }
    void setBackgroundNineSlice(bool nineSlice, Caps caps = {}) { mBack.art.setNineSlice(nineSlice, caps); }
    void setBackgroundColor(Rgb color, int opacity = 255);
    void setClippingEnabled(bool clips) { mClips = clips; }
    bool isClippingEnabled() const { return mClips; }

    void visit(Renderer& renderer, const Transform& parent, Tint tint) override;
    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "panel"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    bool clipsChildren() const override { return mClips; }

private:
    struct Back {
        Artwork art;
        Rgb color;
        int opacity = 0;
    };
    Back mBack;
    bool mClips = false;
};

}  // namespace engine
