/// Asks the server for the state of the card draws.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class TakeCardController : public Singleton<TakeCardController>, public GameServerListener {
public:
    void onGetCardInfo();

    void onRecvMessage(int command, const char* json) override;

private:
    friend class Singleton<TakeCardController>;
    TakeCardController() = default;

    void processGetTakeCardInfoData(const char* json);
};
