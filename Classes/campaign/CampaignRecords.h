/// The campaign as the tables have it, and how far the player has come in it.
#pragma once

#include <bitset>
#include <map>
#include <string>
#include <utility>
#include <vector>

/// A barrier's difficulty. Only a barrier of a later one counts as harder.
using BARRIER_LEVEL = int;
constexpr BARRIER_LEVEL BARRIER_NORMAL = 0;
constexpr BARRIER_LEVEL BARRIER_HARD = 1;

enum BARRIER_TYPE : int {
    BARRIER_STORY = 0,
    BARRIER_TOWER = 1,
    BARRIER_ACTIVITY = 2,
    BARRIER_NONE = 99,
};

/// Amounts by item id.
using ItemAmounts = std::map<int, int>;

/// A row of CHAPTER.d.
struct tagChapterInfo {
    int id = -1;
    std::string name;
    std::vector<std::pair<int, ItemAmounts>>
        starBoxes;  ///< the stars that each of the three asks for, and its gifts
    int highRaid = 0;
    int maze = 0;
    int level = 0;
    std::string res;
    std::string des;
    int rollReward = 0;
    std::vector<int> raids;  ///< the barriers, in the order of play
};

/// Where a chapter stands on the map.
struct tagChapterPos {
    int page = 0;
    int chapterId = 0;
    int kind = 0;
    float x = 0;
    float y = 0;
};

/// A row of BARRIER.d. The last ones are read for some types only.
struct tagBarrierInfo {
    int id = -1;
    std::string name;
    int type = BARRIER_NONE;
    BARRIER_LEVEL level = BARRIER_NORMAL;
    int enterLv = 0;  ///< the protagonist's level that it asks for
    int cost = 0;     ///< stamina
    std::vector<int> monsterId;
    std::vector<int> reward;
    int exp = 0;
    int coin = 0;
    int time = 0;  ///< battles a day
    int resId = 0;
    std::string des;
    std::vector<int> rewardShow;  ///< what it may drop
    // Of those that the item table knows.
    std::vector<int> rewardShowIcon;
    std::vector<int> rewardShowQua;
    ItemAmounts rewardFirst;  ///< for the first victory
    int bossShow = 0;         ///< −1: no boss
    int maxRound = 0;

    int startdate = 0;
    int enddate = 0;
    std::bitset<7> openday;
    int orderNum = 0;
    int titleId = 0;

    ItemAmounts towerRewardShow;
};

/// What the player has done at one barrier. It exists from the barrier's opening on.
struct tagFightRecordBarrier {
    int id = -1;
    int daycount = 0;  ///< battles and sweeps today
    int buycount = 0;  ///< resets of that count bought today
    int star = 0;      ///< his best; above 0 it is passed

    bool operator==(const tagFightRecordBarrier&) const = default;
};

struct tagFightRecordChapterStory {
    bool finished = false;  ///< the last chapter of all is won
    // The latest that are open.
    int curChapter = -1;
    int curBarrier = -1;
    std::map<int, std::map<int, bool>> starBoxes;                  ///< claimed, by chapter and box 1 to 3
    std::map<int, std::map<int, tagFightRecordBarrier>> barriers;  ///< the open ones, by chapter and barrier

    bool operator==(const tagFightRecordChapterStory&) const = default;
};

/// Kinds of activity dungeon.
enum ACTIVITY_TYPE : int {
    ACTIVITY_HEROES = 1,  ///< easier with the heroes who also stand among the enemies
    // Always won, with stars by the damage done.
    ACTIVITY_EXP = 2,
    ACTIVITY_COIN = 3,
};

/// Why an activity can't be fought.
enum ACTIVITY_REFUSAL : int {
    ACTIVITY_NO_POWER = -1,
    ACTIVITY_NO_TIMES = -2,
    ACTIVITY_NO_BARRIER = -9,
};

/// What the player has done in an activity and has left of it.
struct tagActivityState {
    int id = -1;
    int bought = 0;            ///< battles bought today
    int usable = 0;            ///< battles left today
    int total = 0;             ///< battles that a day has
    std::map<int, int> stars;  ///< his best, by barrier
};

/// A sweep of several battles at once, its results shown one after the other.
struct tagSweepState {
    bool sweeping = false;
    int chapterId = -1;
    int barrierId = -1;
    BARRIER_LEVEL level = BARRIER_NORMAL;
    int times = 0;
    int cost = 0;
    float seconds = 0;  ///< that one takes
    float totalSeconds = 0;
    int counted = 0;  ///< already in the barrier's day count
};

struct tagSweepSettlement {
    int barrierId = 0;
    int number = 0;  ///< from 1 on
    int coin = 0;
    int exp = 0;
    int power = 0;  ///< change of the stamina
    std::vector<std::pair<int, int>> items;
};
