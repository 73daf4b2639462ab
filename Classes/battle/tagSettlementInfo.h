/// The settled outcome of one battle: filled by the server's reply and the battle scene, shown by the
/// settlement screen.
#pragma once

#include <array>
#include <map>
#include <string>

#include "battle/rules/FightTypes.h"

struct tagSettlementInfo {
    FIGHT_TYPE fightType = FIGHT_NONE;
    int id = -1;  ///< the stage, floor or dungeon
    bool win = false;
    int stars = 0;

    // What the player has after the battle.
    int power = 0;
    int energy = 0;
    int gold = 0;
    int coin = 0;

    // What the battle brought.
    int getCoin = 0;
    int getExp = 0;
    int getScore = 0;  ///< trial points
    int pkgsize = 0;
    int pkgUsesize = 0;
    std::map<int, int> itemList;  ///< amounts by item id
    std::array<int, 5> rewards{};

    // What it cost.
    int powerCost = 0;
    int energyCost = 0;

    bool robbed = false;      ///< the plunder brought something
    float completion = 0;     ///< in percent, where an activity dungeon is scored by it
    std::string failureText;  ///< why a tower battle was lost
};
