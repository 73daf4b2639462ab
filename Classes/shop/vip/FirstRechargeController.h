/// Claims the reward of the first recharge. It lives as long as the offer's popup.
#pragma once

#include "core/net/GameServerListener.h"

class FirstRechargeController : public GameServerListener {
public:
    FirstRechargeController();
    void sendGetRewardMsg();

private:
    void parseGetRewardMsg(const Json::Value& data);
};
