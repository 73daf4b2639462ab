/// A switch that is tapped or pushed from off (its thumb at the left) to on. Set by code it raises nothing.
#pragma once

#include "engine/ui/Artwork.h"
#include "engine/ui/Widget.h"

namespace engine {

class Switch : public Widget {
public:
    using Handler = std::function<void(Switch* sender, bool on)>;

    Switch() { setTouchEnabled(true); }
    static Switch* create() { return engine::create<Switch>(); }
    /// The mask gives the switch its size and shape; without one it has those of the "on" picture.
    static Switch* create(const std::string& mask, const std::string& on, const std::string& off,
                          const std::string& thumb);
    void loadTextures(const std::string& mask, const std::string& on, const std::string& off,
                      const std::string& thumb);
    void setTextures(Texture* mask, Texture* on, Texture* off, Texture* thumb);

    void setOn(bool on, bool slides = false);
    bool isOn() const { return mOn; }
    void addEventListener(Handler handler) { mHandler = std::move(handler); }

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
    const char* getKind() const override { return "switch"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;
    void onTouch(TouchEventType type) override;
    bool watchTouch(TouchEventType type, const Touch& touch) override;

private:
    float thumbWay() const;

    struct Look {
        Artwork mask, on, off, thumb;
    };
    Look mLook;
    Handler mHandler;
    float mPlace = 0;  // of the thumb: 0 off, 1 on
    float mPushedFrom = 0;
    bool mOn = false;
    bool mPushed = false;
};

}  // namespace engine
