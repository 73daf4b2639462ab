/// One limited-time event as the server announces it: its times, its score boxes and its rewards by rank.
#pragma once

#include <json/forwards.h>

#include <string>
#include <vector>

#include "Utils/ItemCount.h"

enum ActType : int { ACT_HERO_DRAW = 1, ACT_BOX_DRAW = 2 };

struct RewardBox {
    int index = 0;  ///< its place among the boxes, by which the server knows it
    bool canGet = false;
    bool gotten = false;
    int point = 0;  ///< the score that opens it
    ItemCounts items;
};

struct RankRewardData {
    int rankFrom = 0;
    int rankTo = 0;
    ItemCounts items;
};

struct ActData {
    enum State { NOT_YET_OPEN = 0, OPEN = 1, OVER = 2, GONE = 3 };  ///< one that is over is still shown

    /// From an element of "ActiveInfoList"; its state is left to `setActState`.
    static ActData read(const Json::Value& entry);

    void setActState(int now);
    bool isShown() const { return state == OPEN || state == OVER; }

    int id = 0;
    int state = NOT_YET_OPEN;
    ActType type{};
    int leftTime = 0;  ///< seconds; the whole duration while it isn't open yet
    int openTime = 0;
    int overTime = 0;
    int showEndTime = 0;
    std::vector<RewardBox> boxes;
    std::vector<RankRewardData> rankRewards;
    int heroId = 0;
};
