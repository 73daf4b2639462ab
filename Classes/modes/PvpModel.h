/// The arena, as the game server last reported it.
#pragma once

#include <string>

#include "core/Singleton.h"

/// Another player, as the arena and the rankings see him.
struct PVP_PLAYER_DATA {
    int resID = 0;  ///< his picture
    std::string name;
    int atk = 0;  ///< fighting power
};

class PvpModel : public Singleton<PvpModel> {
public:
    PVP_PLAYER_DATA curEnemy;  ///< of the battle under way

private:
    PvpModel() = default;

    friend class Singleton<PvpModel>;
};
