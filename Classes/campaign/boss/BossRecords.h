/// What the server tells of the world boss event.
#pragma once

#include <array>
#include <string>
#include <vector>

enum BOSS_STAT : int {
    BOSS_WAITING = 0,  ///< for the one before it to fall
    BOSS_ALIVE = 1,
    BOSS_KILLED = 2,
};

struct bossInfoFromSvr {
    int id = 0;  ///< in MONSTER.d
    int hp = 0;  ///< that is left
    int rewardCoin = 0;
    int prop = 0;  ///< its attribute, 1 to 3
    int needLvl = 0;
    int stat = BOSS_WAITING;
    std::string name;
    std::string killer;
};

struct bossTopRank {
    int rank = 0;          ///< 0: nobody
    std::string totalDam;  ///< empty between two events
    std::string name;
};

/// A row of the last event's ranking.
struct lastDamRank {
    int resID = 0;
    std::string name;
    int level = 0;
    int atk = 0;
    int orderNum = 0;
    std::string totalDam;
};

struct rewardIDInfo {
    int id = 0;           ///< in BOSS_REWARD.d
    bool canGet = false;  ///< reached, and not yet claimed
};

struct BossState {
    int openFlag = 0;
    int remainSeconds = 0;  ///< until the event ends, or the next one opens
    std::array<bossTopRank, 3> top3;
    std::vector<bossInfoFromSvr> bossList;

    // The player's own part in it.
    int cdSeconds = 0;
    float atkInc = 0;    ///< 0.1 is a tenth more damage
    int guwuTimes = 0;   ///< how often he has inspired
    int myOrderNum = 0;  ///< 0: not ranked
    std::string myTotalDam;
    int totalDam = 0;
};

struct BossRanking {
    std::vector<lastDamRank> damRankList;  ///< the first place first
    int rankMyOrderNum = 0;
    std::string rankMyTotalDam;
};
