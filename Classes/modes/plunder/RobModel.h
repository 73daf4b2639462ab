/// Plundering other players, as the game server last reported it.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

enum OBS_PARAM_TYPE_ROB : int {
    ROB_COUNT_DOWN = 3,  ///< the seconds that the truce still lasts: an int
};

/// Events: OBS_PARAM_TYPE_ROB.
class RobModel : public Singleton<RobModel>, public Observable {
public:
    /// The energy that one plunder costs.
    static int getRobCostEnergy();
    void onCountDown(int seconds);

    int fightId = 0;  ///< names the opponents that the player chooses from; the settlement sends it back

private:
    RobModel() = default;
    friend class Singleton<RobModel>;
};
