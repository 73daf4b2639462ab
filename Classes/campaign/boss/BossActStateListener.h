/// Hears from the server that the world boss has woken or gone, for as long as the player is logged in.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class BossActStateListener : public Singleton<BossActStateListener>, public GameServerListener {
private:
    friend class Singleton<BossActStateListener>;
    BossActStateListener();
    ~BossActStateListener() override = default;
    void parseBossActStatePushMsg(const Json::Value& data);
};
