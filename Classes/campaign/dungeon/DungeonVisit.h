/// What the player has chosen in one dungeon screen. Such a screen can lie over another (through an item's
/// source), and there is one model: a scene that is pushed over it keeps this, and puts it back whenever it
/// enters.
#pragma once

#include "campaign/CampaignRecords.h"

struct DungeonVisit {
    /// That of the screen which was on the stage last.
    static DungeonVisit current();
    void restore() const;

    int activityId = -1;
    int barrierId = -1;
    ACTIVITY_TYPE type = ACTIVITY_HEROES;
    bool pushed = false;
};
