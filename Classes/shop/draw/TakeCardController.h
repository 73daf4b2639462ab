/// Asks the server for the state of the card draws, and draws.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "shop/draw/TakeCardModel.h"

class TakeCardController : public Singleton<TakeCardController>, public GameServerListener {
public:
    void onGetCardInfo();
    void onTakeCard(TakeCardType buyType, int times);
    /// Of the kind that was drawn last; nothing before the first draw.
    void onTakeCardAgain(int times);

private:
    friend class Singleton<TakeCardController>;
    TakeCardController();

    void processGetTakeCardInfoData(const Json::Value& data);
    void processTakeCardResultData(const Json::Value& data);

    std::optional<TakeCardType> mLastBuyType;
};
