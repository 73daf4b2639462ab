/// The state of both climbing modes, the tower and the trial; its events are `OBS_PARAM_TYPE_TOWER`.
#pragma once

#include <deque>
#include <optional>
#include <utility>

#include "campaign/CampaignRecords.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "modes/tower/TowerRecords.h"

class HeroParam;

class TowerModel : public Singleton<TowerModel>, public Observable {
public:
    // Floors of either mode.
    int getCurFloor(TOWER_TYPE mode) const;
    bool isLogicCurFloor(TOWER_TYPE mode, int floor) const;
    bool hasFloor(TOWER_TYPE mode, int floor) const;
    bool isFinished(TOWER_TYPE mode) const;
    TOWER_FIGHT_TYPE getFightType(TOWER_TYPE mode, int floor) const;
    /// The figure on a floor: the tower's boss; in the trial any one of the player's heroes.
    int getOpResId(TOWER_TYPE mode, int floor) const;
    void updateRanking(TOWER_TYPE mode, const tagUI_TRAIL_RANKING_PARAM& ranking);

    // The tower.
    /// A floor's row in "BARRIER.d", and its id on the server.
    static int towerFloor2Id(int floor) { return floor + kTowerIdBase; }
    /// 0 for an id that is no floor.
    int towerId2Floor(int id) const;
    bool checkTowerFloorIsValid(int floor) const { return findTowerFloor(floor); }
    const tagBarrierInfo* findTowerFloor(int floor) const;
    bool hasTowerFloors() const { return !mTowerFloors.empty(); }
    std::string getClearCondition(int floor) const;
    void updateTowerFloorInfo(std::map<int, tagBarrierInfo> floors) { mTowerFloors = std::move(floors); }
    void updateTowerMainInfo(const tagTowerMainInfo& info);
    void updateTowerFloor();
    void updateTowerRewardPreview();

    // Its resets: free ones first, then as many paid ones as the VIP level allows.
    void resetTower();
    /// Negative when the tables name no price.
    int getTowerResetCost() const;
    int getCurMaxTimes() const;
    int getCurVipLeftTimes() const;
    int getNextValidVip(int& count) const;

    // Its sweep.
    static int getSweepSingleTime() { return 30; }  ///< seconds a floor
    void onCountDown(int seconds);
    void updateSweepSettlement(const tagTowerSweepSettlement& settlement);
    void checkUISweepSettlement();

    // The trial.
    void updateTrailMainInfo(tagTrailMainInfo info);
    void updateStarCount(int starNum, std::map<std::string, float> buffList);
    void updateGold(int gold);
    void setScore(int score);
    int getTrailCurFloor() const { return trailInfo.curFloor; }
    bool checkTrailFloorIsValid(int floor) const;
    /// Moves to that floor and gives it; where there is none it stays and gives 1. A step beyond the last floor
    /// finishes the trial.
    int updateTrailCurFloorNum(int delta);
    void updateTrailFloor();
    /// By difficulty, 1 to 3.
    void updateTrailOp(const std::map<int, tagTrailOp>& opponents);
    void updateTrailOpState(int hardLevel);
    void updateTrailReward(const std::map<int, int>& gains);

    // The buffs that a won battle of the trial offers. Until the offer ends, the floor won is the current one.
    /// Ending an offer forgets what was offered.
    void setBuffTriggered(bool triggered);
    bool isBuffTriggered() const { return mBuffTriggered; }
    void updateBuff();
    void updateBuffState(int buffId, bool bought);
    int getBuffPrice(int buffId) const;
    /// Whether it is given to a single hero.
    static bool getBuffRange(int buffId) { return buffId == 9055; }
    /// Appends the wounded.
    void getBuffDstHeros(std::vector<HeroParam*>& heroes) const;
    /// Every buff is bought or too dear.
    bool isBuffAllApplied() const;

    // The treasure box that some reward floors give.
    void setTreasure(int boxId, std::deque<int> refreshCosts, const std::deque<int>& openCosts);
    bool hasTreasure() const { return mTreasure.boxId != -1; }
    void resetTreasureData() { mTreasure = {}; }
    void firstUpdateTreasure() { refreshTreasure(mTreasure.boxId, true); }
    void refreshTreasure(int boxId, bool first);
    static void constructTreasureParam(int boxId, TreasureContents& contents);
    void onTreasureOpend(int id, int amount);
    /// The item of the last opening, once.
    std::optional<ItemCount> isTreasureOpend() { return std::exchange(mTreasure.lastOpened, {}); }
    /// Since it was filled.
    const ItemCounts& getOpenedTreasures() const { return mTreasure.opened; }
    int getTreasureOpendTimes() const;
    int getRefreshesLeft() const { return static_cast<int>(mTreasure.refreshCosts.size()); }
    // Each is -1 when none is left.
    int getNextTreasureCost() const;
    int getRefreshTreasureCost() const;

    static constexpr int kTreasureSlots = 6;

    tagTowerMainInfo towerInfo;
    tagTrailMainInfo trailInfo;
    int selectedHardLevel = 0;                      ///< of the trial's next battle, 1 to 3
    std::vector<std::pair<int, int>> offeredBuffs;  ///< buff id, and its cost in seals

private:
    static constexpr int kTowerIdBase = 200000;

    /// The prices are in gold, the next one first.
    struct Treasure {
        int boxId = -1;
        std::deque<int> refreshCosts;
        std::deque<int> openCosts;
        std::deque<int> allOpenCosts;  ///< what a refresh brings back
        std::optional<ItemCount> lastOpened;
        ItemCounts opened;
    };

    TowerModel() = default;
    friend class Singleton<TowerModel>;

    template <class Data>
    void tell(OBS_PARAM_TYPE_TOWER event, const Data& data) {
        notify(event, &data);
    }

    std::map<int, tagBarrierInfo> mTowerFloors;  ///< by id
    bool mBuffTriggered = false;
    BuffStates mBuffStates;
    Treasure mTreasure;
};
