/// The arena, as the game server last reported it.
#pragma once

#include <string>

/// Another player, as the arena and the rankings see him.
struct PVP_PLAYER_DATA {
    int resID = 0;  ///< his picture
    std::string name;
    int atk = 0;  ///< fighting power
};

class PvpModel {
public:
    static PvpModel* getInstance();
    static void destroyInstance();

    PVP_PLAYER_DATA curEnemy;  ///< of the battle under way

private:
    PvpModel() = default;

    static PvpModel* mInstance;
};
