/// Points at the widget that the player is to touch: darkens all else, and lets only a finger on it through.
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
    void follow(const engine::Touch& touch);
    void onTouchEnded(const engine::Touch& touch);

    bool mTapInsideOnly = true;
    engine::Widget* mArea = nullptr;
    engine::TouchListener* mTouchListener = nullptr;
    bool mStrayed = false;  // the finger was outside the area at some time: the widget doesn't have it
};
