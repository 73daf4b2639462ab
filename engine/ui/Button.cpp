/*
 * Draws the picture for the button's state with a centred title over it. The press-state hooks
 * point `mShown` at one of the artworks in `mLook`; `visit` and `draw` read it and make up for a
 * missing picture. `mTitle` is set from `mLook`, so a change of text, font or size has to set it
 * again.
 */
#include "engine/ui/Button.h"

#include "engine/draw/Renderer.h"

namespace engine {

Button::Button() {
    mLook.titleStyle.size = 24;
    setTouchEnabled(true);
}

Button* Button::create(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    Button* button = create();
    button->loadTextures(normal, pressed, disabled);
    return button;
}

void Button::loadTextures(const std::string& normal, const std::string& pressed,
                          const std::string& disabled) {
    loadTextureNormal(normal);
    loadTexturePressed(pressed);
    loadTextureDisabled(disabled);
}

void Button::loadTextureNormal(const std::string& path) {
    mLook.normal.load(path);
    // Only the normal picture decides the natural size; the other two are drawn into the same
    // area.
    setNaturalSize(mLook.normal.getSize());
}

void Button::setNineSlice(bool nineSlice, Caps caps) {
    for (Artwork* art : {&mLook.normal, &mLook.pressed, &mLook.disabled})
        art->setNineSlice(nineSlice, caps);
}

void Button::setTitleText(const std::string& text) {
    mLook.title = text;
    mTitle.set(mLook.title, mLook.titleStyle);
}

void Button::setTitleFontName(const std::string& font) {
    mLook.titleStyle.font = font;
    mTitle.set(mLook.title, mLook.titleStyle);
}

void Button::setTitleFontSize(float size) {
    mLook.titleStyle.size = size;
    mTitle.set(mLook.title, mLook.titleStyle);
}

void Button::visit(Renderer& renderer, const Transform& parent, Tint tint) {
    // The dimming goes into the tint that is passed on, not into `mLook`, so nothing has to be
    // undone on release.
    if (mShown == &mLook.pressed && !mLook.pressed.getTexture()) tint = tint.times({190, 190, 190}, 255);
    Widget::visit(renderer, parent, tint);
}

void Button::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    bool grey = isGrey() || (mShown == &mLook.disabled && !mLook.disabled.getTexture());
    const Artwork& art = mShown->getTexture() ? *mShown : mLook.normal;
    art.draw(renderer, world, {0, 0, width, height}, tint, grey);
    if (mLook.title.empty()) return;
    Size title = mTitle.getSize();
    Transform middle;
    // A title 120 wide in a button 200 wide starts at 40; one wider than the button juts out
    // equally on both sides.
    middle.tx = (width - title.width) / 2;
    middle.ty = (height - title.height) / 2;
    mTitle.draw(renderer, world * middle, tint.times(mLook.titleColor, 255), grey);
}

void Button::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    mLook = static_cast<const Button&>(other).mLook;
    // Never copied from the other button, as the pointer would lead into that one's `mLook`. It is
    // chosen from this button's own state, disabled before pressed.
    mShown = !isBright() ? &mLook.disabled : isHighlighted() ? &mLook.pressed : &mLook.normal;
    mTitle.set(mLook.title, mLook.titleStyle);
}

}  // namespace engine
