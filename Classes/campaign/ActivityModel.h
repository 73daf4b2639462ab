/// The daily activity dungeons: their barriers, and the one that the player has chosen.
#pragma once

#include "campaign/CampaignEvents.h"
#include "core/Observer.h"

/// Events: CM_ACTIVITY_LIST to CM_ACTIVITY_SWEPT.
class ActivityModel : public Observable {
public:
    static ActivityModel* getInstance();
    static void destroyInstance();
    static bool exists() { return mInstance != nullptr; }

    /// The last of one id stays.
    void updateActivityBarrierInfo(tagBarrierInfo barrier);
    void clearActivityBarrierInfo() { mBarriers.clear(); }
    /// The stamina that a battle costs; 0 when there is no such barrier.
    int getPowerCost(int barrierId) const;

    void setCurActivityBarrierId(int activityId, int barrierId);
    int getCurActivityId() const { return mCurActivity; }
    int getCurBarrierId() const { return mCurBarrier; }
    /// The monsters of the chosen activity, with their names. Without one the list stays as it is.
    void getActivityHeroList(std::vector<std::pair<int, std::string>>& heroes) const;

private:
    ActivityModel() = default;

    static ActivityModel* mInstance;

    std::map<int, tagBarrierInfo> mBarriers;
    int mCurActivity = -1;
    int mCurBarrier = -1;
};
