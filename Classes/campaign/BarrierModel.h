/// The stages of the story, and what sweeping and resetting them costs.
#pragma once

#include "campaign/CampaignEvents.h"
#include "core/Observer.h"
#include "core/Singleton.h"

/// Event: CM_BARRIER_INFO.
class BarrierModel : public Singleton<BarrierModel>, public Observable {
public:
    /// The first of one id stays.
    void updateBarrierStoryInfo(tagBarrierInfo barrier);
    void clearBarrierStoryInfo() { mBarriers.clear(); }
    /// Null when there is none.
    tagBarrierInfo* getBarrierStoryById(int barrierId);
    bool isTableLoaded() const { return mTableLoaded; }
    void setTableLoaded() { mTableLoaded = true; }

    /// Shows the barrier to the player. Without a record it isn't open yet.
    void updateBarrierStoryShow(int barrierId, const tagFightRecordBarrier* record);
    void updateUI(OBS_PARAM_TYPE_CM event, EventData data);

    /// The seconds that one sweep takes.
    float getSweepTime();
    /// The gold for one sweep without a ticket.
    int getSweepPrice();
    /// The gold for the next reset of the barrier's day count.
    int getBarrierResetCost(int barrierId);
    /// How many resets the player's VIP level leaves him today.
    int getCurVipLeftTimes(int barrierId);

private:
    friend class Singleton<BarrierModel>;
    BarrierModel() = default;

    std::map<int, std::map<int, tagBarrierInfo>> mBarriers;  // by chapter
    bool mTableLoaded = false;
};
