/// Hears from the server that the world boss has woken or gone, for as long as the player is logged in.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class BossActStateListener : public Singleton<BossActStateListener>, public GameServerListener {
public:
    void onRecvMessage(int command, const char* json) override;

private:
    friend class Singleton<BossActStateListener>;
    BossActStateListener() = default;
    ~BossActStateListener() override = default;
    void parseBossActStatePushMsg(const char* json);
};
