/// The arena, as the game server last reported it.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "modes/arena/PVP_PLAYER_DATA.h"

class PvpModel : public Singleton<PvpModel> {
public:
    /// What a battle in the arena has changed.
    void parsepvpSetMentAccountsData(const Json::Value& data);

    PVP_PLAYER_DATA curEnemy;     ///< of the battle under way
    int lessCount = 0;            ///< challenges left today
    int pvpdaycount = 0;          ///< wins today
    std::vector<int> rewardflag;  ///< of the rewards for wins: 0 not earned yet, 1 claimable, 2 claimed

    // The player's rank; 1 is the best.
    int pvporder = 0;
    int bestorder = 0;
    int curOrderInc = 0;   ///< places that the last battle gained
    int bestOrderInc = 0;  ///< places by which it beat his best rank
    int rewardGold = 0;    ///< what that brought him

private:
    PvpModel() = default;

    friend class Singleton<PvpModel>;
};
