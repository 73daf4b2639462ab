/// The tower and the trial: so far, the buffs that a won trial battle offers.
#pragma once

#include <utility>
#include <vector>

#include "core/Singleton.h"

class TowerModel : public Singleton<TowerModel> {
public:
    /// Whether an offer of buffs is open. Closing it forgets what was offered.
    void setBuffTriggered(bool triggered);
    bool isBuffTriggered() const { return mBuffTriggered; }

    std::vector<std::pair<int, int>> offeredBuffs;  ///< buff id, and its cost in seals

private:
    TowerModel() = default;
    friend class Singleton<TowerModel>;

    bool mBuffTriggered = false;
};
