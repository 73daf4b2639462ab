/// What the plunder's replies bring.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "modes/arena/PVP_PLAYER_DATA.h"

struct tagRob_Main_Info {
    int avoidtime = 0;    ///< seconds that the truce still lasts
    int avoidamount = 0;  ///< truce tokens held
};

/// Somebody who has the chip that the player wants.
struct tagROB_PLAYER_INFO {
    int enemyId = -1;
    std::string name;
    int petResId = -1;
    std::vector<matrixData> matrixIds;
    int level = 1;
    int atk = 0;
    int pro = 0;  ///< the chance of getting the chip, from 1 to 4

    /// Only the others can be plundered ten times at once.
    bool isPlayer() const { return enemyId >= 1; }
};

enum ROB_SIDE : int { ROB_SUFFERED = 0, ROB_MADE = 1 };

struct tagROB_RECORDS_INFO {
    std::string nickname;
    int petResId = -1;
    int level = 0;
    int id = -1;
    int itemId = -1;
    std::string itemName;
    int amount = 0;
    int succflag = 0;
    int flag = 0;  ///< a ROB_SIDE
    std::string datetime;
};

/// One plunder of ten.
struct tagROB_RESULT_INFO {
    int ordinal = 0;  ///< from 1
    int getCoin = 0;
    int getExp = 0;
    int costEnergy = 0;
    std::map<int, int> items;
};

struct tagROB_TEN_RESULT {
    int robflag = 0;
    int fragId = 0;
    int fragAmount = 0;
    std::string fragName;
    int costEnergy = 0;  ///< of each plunder
    std::vector<tagROB_RESULT_INFO> results;

    bool hasWonChip() const { return robflag >= 1 && fragId >= 1; }
};

struct tagRob_Tool_Detail_Info {
    int toolId = -1;
    int count = 0;
    std::string itemName;
    std::string itemInfo;
};
