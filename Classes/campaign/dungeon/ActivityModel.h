/// The daily activity dungeons: their barriers, what the player has left of them today, and the one that he has
/// chosen.
#pragma once

#include <string>

#include "campaign/CampaignEvents.h"
#include "core/Observer.h"
#include "core/Singleton.h"

/// Events: CM_ACTIVITY_LIST to CM_ACTIVITY_SWEPT.
class ActivityModel : public Singleton<ActivityModel>, public Observable {
public:
    // The barriers, from the tables.
    /// The last of one id stays.
    void updateActivityBarrierInfo(tagBarrierInfo barrier);
    void clearActivityBarrierInfo() { mBarriers.clear(); }
    /// In the order of the activity's own list.
    void getActivityBarrierByActivityId(int activityId, std::vector<tagBarrierInfo*>& barriers);
    /// The stamina that a battle costs; 0 when there is no such barrier.
    int getPowerCost(int barrierId) const;

    // What the server says of the activities.
    void updateActivityList(std::map<int, tagActivityState> states);
    /// Changes one that is known already.
    void updateActivityState(const tagActivityState& state);
    /// Leaves the state as it is when the activity isn't known.
    void getActivityState(int activityId, tagActivityState& state) const;
    bool isActivityBarrierPassed(int activityId, int barrierId) const;
    /// 0 when the player may fight there, else an ACTIVITY_REFUSAL.
    int isActivityBarrierValid(int activityId, int barrierId) const;
    int isActivityBarrierValid(int activityId, const tagBarrierInfo& barrier) const;

    // More battles can be bought for gold; the VIP level says how many a day.
    int getCurMaxTimes() const;
    int getNextValidVip(int& count) const;
    int getCurVipLeftTimes(int activityId) const;
    int getBuyActivityCost(int activityId) const;

    // The activity that the player has opened, and the barrier where he is about to fight.
    void setCurActivityBarrierId(int activityId, int barrierId);
    int getCurActivityId() const { return mCurActivity; }
    int getCurBarrierId() const { return mCurBarrier; }
    void setCurActivityType(ACTIVITY_TYPE type) { mCurType = type; }
    ACTIVITY_TYPE getCurActivityType() const { return mCurType; }
    /// The monsters of the chosen activity, with their names. Without one the list stays as it is.
    void getActivityHeroList(std::vector<std::pair<int, std::string>>& heroes) const;

    void onBuySuccess();
    void updateSweepResult(ItemAmounts* items);
    void updateUI(OBS_PARAM_TYPE_CM event, EventData data);

private:
    friend class Singleton<ActivityModel>;
    ActivityModel() = default;

    std::map<int, tagBarrierInfo> mBarriers;
    std::map<int, tagActivityState> mStates;
    int mCurActivity = -1;
    int mCurBarrier = -1;
    ACTIVITY_TYPE mCurType = ACTIVITY_HEROES;
};
