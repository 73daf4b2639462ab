/// Sends the purchases of one buy-more dialog and books what the server answers.
#pragma once

#include "core/net/GameServerListener.h"
#include "ui/popups/CommonBuyModel.h"

class CommonBuyController : public GameServerListener {
public:
    CommonBuyController();
    /// The last one takes the model along.
    ~CommonBuyController() override;

    /// Has the model tell the numbers of this kind of goods.
    void handleInitData(COMMON_BUY_TYPE type);
    /// Stamina, energy or action points, once.
    void handleBuy();
    /// One prayer, or as many as go at once.
    void handleMultiBuy(bool multi);

private:
    void procBuyResult(const Json::Value& reply);

    /// Several dialogs may live, in scenes that lie over one another; they share the model.
    static inline int mAlive = 0;

    COMMON_BUY_TYPE mType = COMMON_BUY_COIN;
    int mTimes = 0;  ///< purchases in the request that awaits its reply
};
