/// Asks the server for the state of the card draws, and draws.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "shop/draw/TakeCardModel.h"

class TakeCardController : public Singleton<TakeCardController>, public GameServerListener {
public:
    void onGetCardInfo();
    void onTakeCard(TakeCardType buyType, int times);

private:
    friend class Singleton<TakeCardController>;
    TakeCardController();

    void processGetTakeCardInfoData(const Json::Value& data);
    void processTakeCardResultData(const Json::Value& data);
};
