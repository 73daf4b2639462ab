/// One achievement or daily task: its row of TASK.d, and how far the player is.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"

class RowData;

enum TASK_TYPE : int {
    TASK_ANY = 0,
    TASK_ACHIEVEMENT = 1,
    TASK_DAILY = 2,
};

enum TASK_STATE : int {
    TASK_UNDER_WAY = 0,
    TASK_CLAIMABLE = 1,
    TASK_CLAIMED = 2,
};

/// Kinds of task with rules of their own.
enum TASK_KIND : int {
    TASK_POWER = 22,  ///< stamina for coming at certain hours
    TASK_VIP = 24,    ///< gives what the player's VIP level gives
    TASK_MONTH_CARD = 28,
    TASK_MONTH_CARD_2 = 45,
};

struct TaskRewardInfo {
    int toolId;
    int count;
};

class MainTaskParam : public engine::Ref {
public:
    static MainTaskParam* create() { return engine::handOver(new MainTaskParam, true); }

    void initFromLocal(const RowData& row);
    /// "12004,2|10011,5"; what isn't at least one of an item is left out.
    void initTaskRewardData(const std::string& text);

    bool isActivedTask() const { return state == TASK_CLAIMABLE; }
    bool isUndoneTask() const { return state != TASK_CLAIMED; }
    bool hasProgress() const { return finish; }
    bool hasGoto() const { return interface > 0; }
    bool isGetPowerTask() const { return refTyp == TASK_POWER; }
    /// A stamina task shows itself at its hours only.
    bool isReachShowTime() const;

    int id = 0;
    int exId = 0;     ///< the task that must be claimed first
    int avLevel = 0;  ///< the protagonist's level from which it is there
    int missTyp = 0;  ///< a TASK_TYPE
    int refTyp = 0;
    int disPlay = 0;  ///< the order of the list
    int amount1 = 0;  ///< how much is to be done; the hour from which stamina can be claimed
    int amount2 = 0;  ///< the hour at which stamina is gone
    int avTime = 0;   ///< the hour from which stamina is announced
    int progress = 0;
    int state = TASK_UNDER_WAY;
    std::string missName;
    std::string missInfo;
    int resId = 0;
    int coin = 0;
    int gold = 0;
    int exp = 0;
    int strength = 0;
    bool finish = false;  ///< shows its progress
    int interface = 0;    ///< where its button leads; below 1 it has none
    std::vector<TaskRewardInfo> rewards;

private:
    MainTaskParam() = default;
};
