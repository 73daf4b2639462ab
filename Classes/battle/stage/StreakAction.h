/// Draws a streak of light behind the node that runs it. The streak goes when its tail has faded.
#pragma once

#include <string>

#include "engine/draw/MotionStreak.h"
#include "engine/scene/Action.h"

class StreakAction : public engine::Action {
public:
    struct Look {
        float fade = 0;  ///< seconds
        float stroke = 0;
        engine::Vec2 offset;
        engine::Rgb color;
        std::string texture;
    };

    static StreakAction* create(float duration, Look look);
    Action* clone() const override { return create(static_cast<float>(getDuration()), mLook); }
    void at(double time, bool ends) override;

private:
    StreakAction(float duration, Look look) : Action(duration), mLook(std::move(look)) {}
    void begin() override;

    Look mLook;
    engine::Weak<engine::MotionStreak> mStreak;
};
