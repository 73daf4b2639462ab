/// The arena, as the game server last reported it.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "Utils/ItemCount.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "modes/arena/PVP_PLAYER_DATA.h"

enum PVP_EVENT_TYPE : int { PVP_INFO = 0, PVP_RANK_LIST = 3, PVP_PRIZE = 4, PVP_COUNT_BOUGHT = 5 };

enum PVP_REWARD_STATE : int { PVP_NOT_EARNED = 0, PVP_CLAIMABLE = 1, PVP_CLAIMED = 2 };

/// A row of "ARENA_REWARD.d": for the ranks from `top` to `bot`, or the reward for wins that `bot` numbers from 1.
struct PVP_REWARD_ITEM {
    int top = 0;
    int bot = 0;
    ItemCounts itemList;
};

/// Events: PVP_EVENT_TYPE.
class PvpModel : public Singleton<PvpModel>, public Observable {
public:
    void parsePvpInfoData(const Json::Value& data);
    void parsepvpRankData(const Json::Value& players);
    void parsePvpPrizeData(const Json::Value& data);
    void parsePvpCount(const Json::Value& data);
    /// What a battle in the arena has changed. Tells nobody: the screen is built anew after it.
    void parsepvpSetMentAccountsData(const Json::Value& data);

    /// What his rank brings a day.
    int getDailyHonor() const;
    PVP_REWARD_STATE getState(const PVP_REWARD_ITEM& victoryReward) const;
    bool hasClaimableReward() const;
    void markClaimed(int index);
    /// What can be claimed first, what has been claimed last.
    std::vector<PVP_REWARD_ITEM> getSortedVictoryRewards() const;

    /// His own place in `pvpList`, or −1.
    int findOwnRow() const;
    /// Writes the line-up that he has now into that record.
    void updateOwnLineUp();

    std::vector<PVP_REWARD_ITEM> rankRewards;
    std::vector<PVP_REWARD_ITEM> victoryRewards;
    std::vector<PVP_PLAYER_DATA> pvpList;  ///< whom he may challenge, and perhaps he himself
    std::vector<PVP_PLAYER_DATA> rankList;

    PVP_PLAYER_DATA curEnemy;     ///< of the battle under way
    bool isFightWin = false;      ///< of the battle just ended, until the screen has read it
    int lessCount = 0;            ///< challenges left today
    int buyCount = 0;             ///< challenges bought today
    int pvpdaycount = 0;          ///< wins today
    std::vector<int> rewardflag;  ///< a PVP_REWARD_STATE for each reward for wins
    int pvpscore = 0;
    int changeFlag = 0;

    // The player's rank; 1 is the best.
    int pvporder = 0;
    int bestorder = 0;
    int curOrderInc = 0;   ///< places that the last battle gained, and that he has kept
    int bestOrderInc = 0;  ///< places by which it beat his best rank
    int rewardGold = 0;    ///< what that brought him

    // What the last claim paid.
    ItemCounts prizeList;
    int prizeGold = 0;
    int prizeCoin = 0;

private:
    PvpModel() { parsePvpTable(); }
    void parsePvpTable();
    void parseWins(const Json::Value& data);

    friend class Singleton<PvpModel>;
};
