/// The tower and the trial: so far, the floors to fight and the buffs that a won trial battle offers.
#pragma once

#include <utility>
#include <vector>

#include "core/Singleton.h"

struct tagTowerMainInfo {
    int curFloor = 1;
};

struct tagTrailMainInfo {
    int curFloor = 1;
};

class TowerModel : public Singleton<TowerModel> {
public:
    /// A floor's row in "BARRIER.d", and its id on the server.
    static int towerFloor2Id(int floor) { return floor + 200000; }
    int getTrailCurFloor() const { return trailInfo.curFloor; }

    /// Whether an offer of buffs is open. Closing it forgets what was offered.
    void setBuffTriggered(bool triggered);
    bool isBuffTriggered() const { return mBuffTriggered; }

    tagTowerMainInfo towerInfo;
    tagTrailMainInfo trailInfo;
    int selectedHardLevel = 1;                      ///< of the trial's next battle, 1 to 3
    std::vector<std::pair<int, int>> offeredBuffs;  ///< buff id, and its cost in seals

private:
    TowerModel() = default;
    friend class Singleton<TowerModel>;

    bool mBuffTriggered = false;
};
