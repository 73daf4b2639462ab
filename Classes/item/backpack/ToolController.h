/// Uses and sells what lies in the backpack.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class ToolController : public Singleton<ToolController>, public GameServerListener {
public:
    /// Also the events that `ToolModel` tells of them.
    enum Command { kUse = 12008, kSell = 12016, kOpenChest = 12018 };

    ToolController();

    void sendUseToolsMsg(int itemId, int amount);
    void sendSellToolsMsg(int itemId, int amount);
    void sendOpenChestMsg(int itemId);

private:
    void parseUse(const Json::Value& data);
};
