/*
 * Turns touches into a value and the value back into pictures. A touch becomes a share of the
 * width and goes through setValue, where values are clamped and the listener is told; setRange and
 * setAllowedRange end there too, so narrowing the limits can raise the event. getThumbPosition
 * makes the way back, and drawing takes both the thumb and the filled part from it.
 */
#include "engine/ui/SliderControl.h"

namespace engine {

SliderControl* SliderControl::create(const std::string& track, const std::string& progress,
                                     const std::string& thumb, const std::string& thumbPressed) {
    SliderControl* slider = create();
    slider->loadTextures(track, progress, thumb, thumbPressed);
    return slider;
}

void SliderControl::loadTextures(const std::string& track, const std::string& progress,
                                 const std::string& thumb, const std::string& thumbPressed) {
    mLook.track.load(track);
    mLook.progress.load(progress);
    mLook.thumb.load(thumb);
    mLook.thumbPressed.load(thumbPressed);
    // The track alone gives the width. The height is that of the taller of track and thumb, so a
    // thumb higher than its track still lies within the slider.
    Size size = mLook.track.getSize();
    setNaturalSize({size.width, std::max(size.height, mLook.thumb.getSize().height)});
}

void SliderControl::setRange(float minimum, float maximum) {
    // A new range also resets the allowed part, so setAllowedRange has to come after setRange.
    mLook.from = mLook.allowedFrom = minimum;
    mLook.to = mLook.allowedTo = std::max(minimum, maximum);
    setValue(mLook.value);
}

void SliderControl::setAllowedRange(float minimum, float maximum) {
    // The upper limit is clamped against the lower one just set, so the two can't cross. In a
    // range of 0 to 10, asking for 2 to 20 gives 2 to 10, and asking for 5 to 3 gives 5 to 5.
    mLook.allowedFrom = std::clamp(minimum, mLook.from, mLook.to);
    mLook.allowedTo = std::clamp(maximum, mLook.allowedFrom, mLook.to);
    setValue(mLook.value);
}

void SliderControl::setValue(float value) {
    value = std::clamp(value, mLook.allowedFrom, mLook.allowedTo);
    if (value == mLook.value) return;
    mLook.value = value;
    // The handler may let go of the slider or set another listener. The extra hold and the copied
    // function keep both alive until the call returns.
    Own<SliderControl> keep(this);
    auto handler = mHandler;
    if (handler) handler(this, value);
}

Vec2 SliderControl::getThumbPosition() const {
    float range = mLook.to - mLook.from;
    // An empty range would divide by zero; the thumb then stands at the left.
    float part = range > 0 ? (mLook.value - mLook.from) / range : 0;
    return {getContentSize().width * part, getContentSize().height / 2};
}

bool SliderControl::watchTouch(TouchEventType type, const Touch& touch) {
    if (type == TouchEventType::Began || type == TouchEventType::Moved) {
        // A width below 1 counts as 1, to keep the division defined. At x = 150 of 200 with a
        // range of 0 to 10, the value is 7.5; a finger beyond the ends is left to the clamp in
        // setValue.
        float part = convertToNodeSpace(touch.position).x / std::max(1.0f, getContentSize().width);
        setValue(mLook.from + part * (mLook.to - mLook.from));
    }
    return true;  // a list around it stays where it is
}

void SliderControl::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    bool grey = isGrey() || !isBright();
    float trackHeight = mLook.track.getSize().height;
    Rect track{0, (height - trackHeight) / 2, width, trackHeight};
    mLook.track.draw(renderer, world, track, tint, grey);
    Vec2 thumb = getThumbPosition();
    Size progress = mLook.progress.getSize();
    // The progress picture is centred at its own size and may be narrower than the slider, so its
    // share is measured from its own left edge. With widths 200 and 180 it begins at 10, and a
    // thumb at 100 shows 90 / 180, or half.
    Rect filled{(width - progress.width) / 2, (height - progress.height) / 2, progress.width,
                progress.height};
    if (progress.width > 0)
        mLook.progress.drawPart(renderer, world, filled, 0,
                                std::clamp((thumb.x - filled.x) / progress.width, 0.0f, 1.0f), tint, grey);
    const Artwork& art =
        isHighlighted() && mLook.thumbPressed.getTexture() ? mLook.thumbPressed : mLook.thumb;
    Size size = art.getSize();
    art.draw(renderer, world, {thumb.x - size.width / 2, thumb.y - size.height / 2, size.width, size.height},
             tint, grey);
}

void SliderControl::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& slider = static_cast<const SliderControl&>(other);
    // The value comes along with the look and skips setValue, so copying raises no event.
    mLook = slider.mLook;
    mHandler = slider.mHandler;
}

}  // namespace engine
