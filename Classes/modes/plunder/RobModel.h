/// Plundering other players, as the game server last reported it.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"
#include "modes/plunder/RobRecords.h"

/// Beside each: its data.
enum OBS_PARAM_TYPE_ROB : int {
    ROB_MAIN_INFO = 0,  ///< a tagRob_Main_Info
    ROB_ENEMIES = 1,
    ROB_RECORDS = 2,     ///< a vector of tagROB_RECORDS_INFO
    ROB_COUNT_DOWN = 3,  ///< the seconds that the truce still lasts: an int
    ROB_COMPOSED = 4,
    ROB_TEN_RESULT = 5,  ///< a tagROB_TEN_RESULT
    ROB_CHIPS_CHANGED = 6,
};

/// Events: OBS_PARAM_TYPE_ROB.
class RobModel : public Singleton<RobModel>, public Observable {
public:
    using Chips = std::map<int, int>;  ///< how many of each are held

    /// The energy that one plunder costs.
    static int getRobCostEnergy();
    /// The gold that a truce is said to cost.
    static int getRestCost() { return 20; }
    static tagRob_Tool_Detail_Info getToolInfo(int toolId);

    /// Counts anew: the tools that are always listed, and those of which a chip is held.
    const std::map<int, Chips>& getTools();
    /// As they were counted last; none for a tool that isn't listed.
    Chips getChips(int toolId) const;
    bool checkComposeValid(int toolId) const;
    const std::vector<tagROB_PLAYER_INFO>& getRobEnemyInfo() const { return mEnemyList; }

    void updateMainInfo(const tagRob_Main_Info& info);
    void updateEnemy(std::vector<tagROB_PLAYER_INFO> enemies);
    void updateRobRecord(std::vector<tagROB_RECORDS_INFO> records);
    void updateRobTenResult(tagROB_TEN_RESULT result);
    void onCountDown(int seconds) { notify(ROB_COUNT_DOWN, &seconds); }
    void onComposeResult() { notify(ROB_COMPOSED); }
    void updateRobToolsAndChips() { notify(ROB_CHIPS_CHANGED); }

    int truceTokens = 0;
    int fightId = 0;  ///< names the opponents that the player chooses from; the settlement sends it back

private:
    RobModel() = default;
    friend class Singleton<RobModel>;

    std::map<int, Chips> mToolChips;
    std::vector<tagROB_PLAYER_INFO> mEnemyList;
};
