/// Sends the purchases of the buy-more dialogs, and books what the server answers, dialog or not.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "ui/popups/CommonBuyModel.h"

class CommonBuyController : public Singleton<CommonBuyController>, public GameServerListener {
public:
    /// Has the model tell the numbers of this kind of goods, which is on sale from now on.
    void handleInitData(COMMON_BUY_TYPE type);
    /// Stamina, energy or action points, once.
    void handleBuy();
    /// One prayer, or as many as go at once.
    void handleMultiBuy(bool multi);

private:
    friend class Singleton<CommonBuyController>;
    CommonBuyController();

    void procBuyResult(COMMON_BUY_TYPE type, const Json::Value& data);

    int mTimes = 1;  ///< prayers in the last request
};
