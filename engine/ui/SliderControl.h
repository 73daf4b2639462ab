/// A slider: a thumb on a track that the player drags to a value, or taps to.
#pragma once

#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class SliderControl : public Widget {
public:
    using Handler = std::function<void(SliderControl* sender, float value)>;

    SliderControl() { setTouchEnabled(true); }
    static SliderControl* create() { return engine::create<SliderControl>(); }
    static SliderControl* create(const std::string& track, const std::string& progress,
                                 const std::string& thumb, const std::string& thumbPressed = "");
    void loadTextures(const std::string& track, const std::string& progress, const std::string& thumb,
                      const std::string& thumbPressed = "");

    void setRange(float minimum, float maximum);
    /// The part of the range that the thumb can reach.
    void setAllowedRange(float minimum, float maximum);
    float getMinimumAllowedValue() const { return mLook.allowedFrom; }
    /// Raises the event when it changes the value, as a drag does.
    void setValue(float value);
    float getValue() const { return mLook.value; }
    /// The middle of the thumb and its size, in the slider's space.
    Vec2 getThumbPosition() const;
    Size getThumbSize() const { return mLook.thumb.getSize(); }
    void addEventListener(Handler handler) { mHandler = std::move(handler); }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "slider"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    bool watchTouch(TouchEventType type, const Touch& touch) override;

private:
    struct Look {
        Artwork track, progress, thumb, thumbPressed;
        float from = 0, to = 1, allowedFrom = 0, allowedTo = 1, value = 0;
    };
    Look mLook;
    Handler mHandler;
};

}  // namespace engine
