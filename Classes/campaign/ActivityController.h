/// Asks the game server about the daily activity dungeons: what is left of them, more battles, a sweep.
#pragma once

#include <json/value.h>

#include "core/ICommListener.h"

class ActivityController : public ICommListener {
public:
    static ActivityController* getInstance();
    static void destroyInstance();

    void handleActivityState();
    /// 0 when the player may fight there, else an ACTIVITY_REFUSAL.
    int handleActivityChallenge(int activityId, int barrierId);
    /// One battle more; the server knows no other amount.
    void handleBuyActivityTimes(int activityId, int times);
    /// The server picks the barrier.
    void handleActivityBarrierSweep(int activityId, int barrierId);

    void onRecvMessage(int command, const char* json) override;

private:
    ActivityController();
    ~ActivityController() override;

    void procActivityState(const Json::Value& data);
    void procBuy(const Json::Value& data);
    void procSweep(const Json::Value& data);

    static ActivityController* mInstance;
};
