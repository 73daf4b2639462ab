/// Asks the server for the state of the card draws.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class TakeCardController : public Singleton<TakeCardController>, public GameServerListener {
public:
    void onGetCardInfo();

private:
    friend class Singleton<TakeCardController>;
    TakeCardController();

    void processGetTakeCardInfoData(const Json::Value& data);
};
