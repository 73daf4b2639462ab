/// Hears from the server that the world boss has woken or gone, for as long as the player is logged in.
#pragma once

#include "core/ICommListener.h"

class BossActStateListener : public ICommListener {
public:
    static BossActStateListener* getInstance();
    static void destroyInstance();

    void onRecvMessage(int command, const char* json) override;

private:
    BossActStateListener();
    ~BossActStateListener() override;
    void parseBossActStatePushMsg(const char* json);

    static BossActStateListener* mInstance;
};
