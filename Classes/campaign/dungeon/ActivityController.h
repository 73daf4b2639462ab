/// Asks the game server about the daily activity dungeons: what is left of them, more battles, a sweep.
#pragma once

#include <json/value.h>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class ActivityController : public Singleton<ActivityController>, public GameServerListener {
public:
    void handleActivityState();
    /// 0 when the player may fight there, else an ACTIVITY_REFUSAL.
    int handleActivityChallenge(int activityId, int barrierId);
    /// One battle more; the server knows no other amount.
    void handleBuyActivityTimes(int activityId, int times);
    /// The server picks the barrier.
    void handleActivityBarrierSweep(int activityId, int barrierId);

private:
    friend class Singleton<ActivityController>;
    ActivityController();
    ~ActivityController() override = default;

    void procActivityState(const Json::Value& data);
    void procBuy(const Json::Value& data);
    void procSweep(const Json::Value& data);
};
