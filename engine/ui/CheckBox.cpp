/*
 * Flips a two-state widget by touch and draws it as a box, with a mark on top while selected.
 * onTouch changes the state before it tells the handler, and draw only reads the state and the
 * loaded pictures. The box picture alone gives the natural size.
 */
#include "engine/ui/CheckBox.h"

#include "engine/draw/Renderer.h"

namespace engine {

CheckBox* CheckBox::create(const std::string& box, const std::string& mark) {
    CheckBox* widget = create();
    widget->loadTextureBox(box);
    widget->loadTextureMark(mark);
    return widget;
}

void CheckBox::loadTextureBox(const std::string& path) {
    mLook.box.load(path);
    setNaturalSize(mLook.box.getSize());
}

void CheckBox::onTouch(TouchEventType type) {
    if (type != TouchEventType::Ended) return;
    mSelected = !mSelected;
    // Called through a copy, because the handler may call addEventListener and so replace mHandler
    // while it still runs.
    auto handler = mHandler;
    if (handler) handler(this, mSelected);
}

void CheckBox::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    bool grey = isGrey() || !isBright();
    const Artwork& box = isHighlighted() && mLook.pressed.getTexture() ? mLook.pressed : mLook.box;
    box.draw(renderer, world, {0, 0, width, height}, tint, grey);
    if (!mSelected) return;
    Size mark = mLook.mark.getSize();
    // A mark 40 wide in a box 60 wide starts at 10.
    Rect middle{(width - mark.width) / 2, (height - mark.height) / 2, mark.width, mark.height};
    mLook.mark.draw(renderer, world, middle, tint, grey);
}

void CheckBox::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& box = static_cast<const CheckBox&>(other);
    mLook = box.mLook;
    mHandler = box.mHandler;
    mSelected = box.mSelected;
}

}  // namespace engine
