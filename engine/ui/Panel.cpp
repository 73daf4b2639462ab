/*
 * Draws what lies behind a panel's children and can clip them to its rectangle. visit() puts the
 * clip around the whole visit of the base class; draw() lays the colour down first and the picture
 * over it.
 */
#include "engine/ui/Panel.h"

#include "engine/draw/Renderer.h"

namespace engine {

void Panel::setBackgroundColor(Rgb color, int opacity) {
    mBack.color = color;
    mBack.opacity = std::clamp(opacity, 0, 255);
}

void Panel::visit(Renderer& renderer, const Transform& parent, Tint tint) {
    if (!isVisible()) return;
    if (!mClips) return Widget::visit(renderer, parent, tint);
    auto [width, height] = getContentSize();
    // The rectangle is in the panel's own coordinates, hence the local transform. Begin and end
    // must stay paired, so no return may come between them.
    renderer.beginClipRect({0, 0, width, height}, parent * getLocalTransform());
    Widget::visit(renderer, parent, tint);
    renderer.endClipRect();
}

void Panel::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    if (mBack.opacity > 0)
        renderer.drawPicture({.texture = nullptr, .blend = {}, .grey = isGrey()}, {0, 0, width, height},
                             world, tint.times(mBack.color, mBack.opacity));
    Rect place{0, 0, width, height};
    if (!mBack.art.isNineSlice()) {
        Size size = mBack.art.getSize();
        // A picture 40 wide in a panel of 100 starts at 30; one of 140 starts at -20 and sticks
        // out on both sides.
        place = {(width - size.width) / 2, (height - size.height) / 2, size.width, size.height};
    }
    mBack.art.draw(renderer, world, place, tint, isGrey());
}

void Panel::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& panel = static_cast<const Panel&>(other);
    mBack = panel.mBack;
    mClips = panel.mClips;
}

}  // namespace engine
