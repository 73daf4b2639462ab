/// Counts down the truce, in which nobody may plunder the player, also while he is elsewhere in the game.
#pragma once

#include "core/Singleton.h"

class RobController : public Singleton<RobController> {
public:
    /// Starts the countdown anew; the plunder model reports every second of it, the last one too.
    void startRestTimer(int seconds);

private:
    RobController() = default;
    ~RobController();
    friend class Singleton<RobController>;
    void refreshCountDown();

    int mRestSeconds = 0;
};
