/// Hears from the server that the world boss has woken or gone, for as long as the player is logged in.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class BossActStateListener : public Singleton<BossActStateListener>, public GameServerListener {
public:
    /// Pushed; MainModel tells its observers of it.
    static constexpr int kBossOpensOrCloses = 99004;

private:
    friend class Singleton<BossActStateListener>;
    BossActStateListener();
    ~BossActStateListener() override = default;
    void parseBossActStatePushMsg(const Json::Value& data);
};
