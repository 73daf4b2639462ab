/// The welfare hall's activities, their tasks, and the records of a player's progress in them.
#pragma once

#include <string>
#include <vector>

#include "Utils/ItemCount.h"

/// Any other number has neither a panel nor progress.
enum OPERATE_ACT_TYPE : int {
    OPERATE_ACT_NONE = 0,
    OPERATE_ACT_SEVEN = 1,  ///< rewards for days logged in
    OPERATE_ACT_CARDS = 2,  ///< the month card and the extreme card
    OPERATE_ACT_FIGHT_RANK = 3,
    OPERATE_ACT_SUPER_FRIEND = 4,
    OPERATE_ACT_FINANCIAL = 5,       ///< bought once, it pays at several levels
    OPERATE_ACT_NATION_WELFARE = 6,  ///< rewards for all, by the number of the plan's buyers
    OPERATE_ACT_COMMON_A_DAILY = 7,  ///< A: a level to reach, or a hero to own
    OPERATE_ACT_COMMON_A = 8,
    OPERATE_ACT_COMMON_B_DAILY = 9,  ///< B: a counter that the server keeps
    OPERATE_ACT_COMMON_B = 10,
    OPERATE_ACT_COMMON_C = 11,  ///< C: ids to reach
    OPERATE_ACT_VIP_GIFT = 14,
};

inline bool isCommonActivity(int type) {
    return type >= OPERATE_ACT_COMMON_A_DAILY && type <= OPERATE_ACT_COMMON_C;
}

using OPERATEA_PRIZE_ITEM = ItemCount;

/// A task. What its amounts mean depends on its activity's type.
struct OPERATE_ACT_INFO_ITEM {
    int id = 0;
    std::string tips;
    int actTyp = 0;  ///< its activity's id, not a type
    int refTyp = 0;  ///< the kind of its condition
    int amount1 = 0;
    int amount2 = 0;
    std::string price;  ///< of a gift: "usual|charged"
    std::string actInfo;
    std::vector<OPERATEA_PRIZE_ITEM> reward;
};

/// An activity.
struct OPERATE_ACT_SORT_ITEM {
    enum TimeType { kSinceOpening = 1, kSinceCreation = 2, kAbsolute = 3 };

    int id = 0;
    std::string tips;  ///< its name
    int actTyp = OPERATE_ACT_NONE;
    int tag = 0;  ///< the list's order
    int timeTyp = 0;
    int serverTime = 0;  ///< days that the server must be old at its start
    int roleTime = 0;    ///< the same for the role
    int openTime = 0;    ///< absolute: a time; else days
    int endTime = 0;     ///< absolute: a time; else seconds from its start, below 0 for no end
    int sign = 0;
    int res = 0;        ///< the number of its title's picture
    int disappear = 0;  ///< -1: it leaves the list when everything is claimed
    std::string tips2;  ///< its description
    int remainTime = 0;
    bool panelBuilt = false;
    std::vector<OPERATE_ACT_INFO_ITEM> tasks;
};

struct OPERATE_PLAYER_RANK {
    int totalAtk = 0;
    std::string nickname;
    int vipLevel = 0;
    int petResId = 0;
};

// Progress in one common activity: `doneIds` are its claimed tasks, `actTyp` is its id.
struct COMMONA {
    std::vector<int> doneIds;
    int actTyp = 0;
};
struct COMMONB : COMMONA {
    int condition = 0;
};
struct COMMONC : COMMONA {
    std::vector<int> condition;
};
