/// Asks the server for the VIP state, a level's gift box, and the order that a payment needs.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class VipController : public Singleton<VipController>, public GameServerListener {
public:
    void sendGetVipListMsg();
    void sendGetVipBuyMsg(int vipId);
    void sendGetOrderId(int productId);
    bool isOrderPending() const;

private:
    friend class Singleton<VipController>;
    VipController();

    void parseVipGetListMsg(const Json::Value& data);
    void parseVipBuyMsg(const Json::Value& data);
    void parseOrderIdMsg(const Json::Value& data);
};
