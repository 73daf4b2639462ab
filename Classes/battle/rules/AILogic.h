/// Chooses which active skills a side launches. The enemies always use it, the player's side in auto mode.
#pragma once

#include "battle/rules/FightTypes.h"
#include "engine/base/Ref.h"

class AILogic : public engine::Ref {
public:
    static AILogic* create(E_SIDE side);

    /// Runs from now on, and at once.
    void start();
    void pause() { mRunning = false; }
    /// Launches every skill that is ready, from the lowest cell on, while the rage lasts.
    void execute();

private:
    explicit AILogic(E_SIDE side) : mSide(side) {}

    E_SIDE mSide;
    bool mRunning = true;
};
