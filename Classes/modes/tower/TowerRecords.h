/// What the model of the tower and the trial holds, and what it hands to their screens.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Utils/ItemCount.h"
#include "modes/arena/PVP_PLAYER_DATA.h"

enum TOWER_TYPE : int {
    TOWER_CHOOSER = 0,  ///< the page with both entries
    TOWER_TOWER = 1,
    TOWER_TRAIL = 2,
};

/// What stands on a floor.
enum TOWER_FIGHT_TYPE : int { TOWER_FIGHT_BATTLE = 0, TOWER_FIGHT_REWARD = 1 };

/// Beside each: its data, always const.
enum OBS_PARAM_TYPE_TOWER : int {
    OBS_TOWER_TRAIL_INFO = 0,         ///< tagTrailMainInfo
    OBS_TOWER_TOWER_INFO = 1,         ///< tagTowerMainInfo
    OBS_TOWER_TRAIL_FLOOR = 2,        ///< int
    OBS_TOWER_TOWER_FLOOR = 3,        ///< int
    OBS_TOWER_BUFF_LIST = 4,          ///< vector of tagUI_BUFF_PARAM
    OBS_TOWER_BUFF_STATE = 5,         ///< BuffStates
    OBS_TOWER_TREASURE = 6,           ///< TreasureContents
    OBS_TOWER_OP_LIST = 7,            ///< vector of tagUI_TOWER_OP_PARAM
    OBS_TOWER_OP_STATE = 8,           ///< int: the difficulty already taken on this floor
    OBS_TOWER_TRAIL_REWARD = 9,       ///< map from item id to the amount gained
    OBS_TOWER_TOWER_RESET = 11,       ///< none
    OBS_TOWER_TRAIL_RANKING = 12,     ///< tagUI_TRAIL_RANKING_PARAM
    OBS_TOWER_TOWER_RANKING = 13,     ///< tagUI_TRAIL_RANKING_PARAM
    OBS_TOWER_SCORE = 15,             ///< int
    OBS_TOWER_REWARD_PREVIEW = 16,    ///< vector of tagRewardPreviewParam
    OBS_TOWER_SWEEP_COUNTDOWN = 17,   ///< int: seconds left
    OBS_TOWER_SWEEP_SETTLEMENT = 18,  ///< tagTowerSweepSettlement
    OBS_TOWER_SWEEP_SHOWN = 19,       ///< int 1
    OBS_TOWER_TREASURE_REFUSED = 20,  ///< none: an opening or a refresh has failed
};

using BuffStates = std::map<int, bool>;            ///< bought or not, by buff id
using TreasureContents = std::multimap<int, int>;  ///< amounts by item id

struct tagTrailMainInfo {
    int floorCount = 1;
    int curFloor = 1;
    int topFloor = 0;
    std::map<std::string, float> buffList;  ///< the bonuses bought, by name; 0.1 is ten per cent
    int score = 0;
    int starNum = 0;  ///< seals, which buy buffs
    int gold = 0;
    bool topFlag = false;  ///< the last floor is behind the player
};

struct tagTowerMainInfo {
    int floorCount = 1;
    int curFloor = 1;
    int topFloor = 0;
    bool sweeping = false;
    int needSeconds = 0;
    bool cleanUpFlag = false;  ///< a sweep has ended, and its result waits on the server
    int resetcount = 0;        ///< free resets left today
    bool topFlag = false;      ///< the last floor is beaten
};

struct tagTowerSweepSettlement {
    int getExp = 0;
    int getCoin = 0;
    std::map<int, int> getItemList;
};

/// An opponent of the trial, as received.
struct tagTrailOp {
    int id = 0;  ///< a player from 1 on; negative: monsters
    std::string name;
    int level = 0;
    int totalAtk = 0;
    std::vector<matrixData> matrixIds;
};

/// The same, as shown.
struct tagUI_TOWER_OP_PARAM : tagTrailOp {
    int index = 1;             ///< the difficulty, 1 to 3
    std::vector<int> quaList;  ///< one for each of `matrixIds`
    int score = 0;
    int star = 0;
};

struct tagUI_BUFF_PARAM {
    int index = 0;  ///< its place in the offer
    int buffId = -1;
    std::string name;
    std::string capTxt;
    int cost = 0;
};

struct tagRankingData {
    int index = 0;
    int petResId = 0;
    std::string nickname;
    int totalAtk = 0;
    int topId = 0;  ///< his best floor
    std::vector<matrixData> matrixIds;
    bool isTopThree = false;
    int vipLevel = 0;
    std::string group;
};

struct tagUI_TRAIL_RANKING_PARAM {
    int orderNum = 0;  ///< the player's own rank
    int topId = 0;
    std::vector<tagRankingData> list;
};

struct tagRewardPreviewParam {
    int floor = 0;
    std::map<int, int> rewardShow;
};

inline ItemCounts toItemCounts(const std::map<int, int>& amounts) {
    ItemCounts items;
    for (auto [id, count] : amounts)
        items.push_back({id, count});
    return items;
}
