/// Tells the profile window what changes in it while it is open.
#pragma once

#include "Utils/ItemCount.h"
#include "core/Observer.h"
#include "core/Singleton.h"

class PlayerInfoModel : public Singleton<PlayerInfoModel>, public Observable, private Observer {
public:
    enum Event {
        // A second passed while it refills; a point of it came back.
        kPowerTicked = 101,
        kEnergyTicked = 102,
        kPowerGained = 103,
        kEnergyGained = 104,
        // The commands whose replies have come.
        kExchange = 5721,
        kRandomNames = 10101,
        kRename = 12029,
    };

    ~PlayerInfoModel() override = default;

    /// What the last gift code gave, gold and silver among it.
    ItemCounts& getNewTools() { return mNewTools; }

private:
    friend class Singleton<PlayerInfoModel>;
    PlayerInfoModel();
    void updateSelf(void* param) override { notify(eventOf(param).id); }

    ItemCounts mNewTools;
};
