/// Points at the widget that the player is to touch, and darkens all else. A tap anywhere in the light presses that
/// widget; no finger moves anything below.
#pragma once

#include <string>

#include "engine/input/TouchListener.h"
#include "engine/scene/Layer.h"

namespace engine {
class Widget;
}

class GuideLayer : public engine::Layer {
public:
    /// With `tapInsideOnly` no other tap ends the step. Null without the layout.
    static GuideLayer* create(const std::string& layoutName, bool tapInsideOnly) {
        return engine::create<GuideLayer>(layoutName, tapInsideOnly);
    }
    bool init(const std::string& layoutName, bool tapInsideOnly);

private:
    using Layer::init;

    void darkenAround(const engine::Widget& ring);
    bool isLit(const engine::Touch& touch) const;
    bool onTouchBegan(const engine::Touch& touch);
    void onTouchEnded(const engine::Touch& touch);
    void pressWidget();

    bool mTapInsideOnly = true;
    engine::Widget* mArea = nullptr;
    engine::TouchListener* mTouchListener = nullptr;
    bool mStrayed = false;   // the finger was out of the light at some time
    bool mPressing = false;  // the widget gets its tap
};
