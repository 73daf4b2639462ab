/// Claims the reward of the first recharge.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class FirstRechargeController : public Singleton<FirstRechargeController>, public GameServerListener {
public:
    FirstRechargeController();
    void sendGetRewardMsg();

private:
    void parseGetRewardMsg(const Json::Value& data);
};
