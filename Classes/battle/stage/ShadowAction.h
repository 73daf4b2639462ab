/// Leaves afterimages behind the node that runs it: one a frame, fading where it was made.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Action.h"

class ShadowAction : public engine::Action {
public:
    struct Look {
        float fade = 0;  ///< seconds
        float scale = 1;
        bool mirror = false;
        engine::Vec2 anchor;
        engine::Rgb color;
        std::string image;
    };

    static ShadowAction* create(float duration, Look look);
    Action* clone() const override { return create(static_cast<float>(getDuration()), mLook); }
    void at(double time, bool ends) override;

private:
    struct Afterimage {
        engine::Weak<engine::Node> sprite;
        engine::Vec2 place;  ///< of the moving node, when it was made
    };

    ShadowAction(float duration, Look look) : Action(duration), mLook(std::move(look)) {}
    void begin() override { mAfterimages.clear(); }

    Look mLook;
    std::vector<Afterimage> mAfterimages;
};
