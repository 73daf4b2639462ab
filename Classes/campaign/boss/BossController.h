/// The world boss screen's link to the game server.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class BossController : public Singleton<BossController>, public GameServerListener {
public:
    static constexpr int kAllRewards = -1;

    BossController();
    /// Without the busy indicator: it is repeated every few seconds.
    void sendGetBossMainMsg();
    // The prices are for the report of the purchase.
    void sendInspireMsg(int price);
    void sendClearCoolTimeMsg(int price);
    void sendGetRewardMsg(int rewardId);
    void sendGetDamageRankMsg();

private:
    void parseBossMainMsg(const Json::Value& data);
    void parseInspireMsg(const Json::Value& data);
    void parseClearCoolTimeMsg(const Json::Value& data);
    void parseGetRewardMsg(const Json::Value& data);
    void parseGetDamageRankMsg(const Json::Value& data);

    int mInspirePrice = 0;
    int mClearCdPrice = 0;
};
