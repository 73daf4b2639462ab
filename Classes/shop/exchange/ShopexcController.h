/// An exchange shop's link to the server, and its countdown to fresh goods. The model ends with it.
#pragma once

#include "core/net/GameServerListener.h"
#include "shop/goods/RestockTimer.h"

class ShopexcController : public GameServerListener {
public:
    enum RefreshResult { kRefreshSent = 0, kNoRefreshLeft = -1, kRefreshTooDear = -2 };

    ShopexcController();
    ~ShopexcController() override;

    /// Asks for the goods of the model's kind.
    void handleShopInfo() { requestGoods(kOpen); }
    RefreshResult handleRefresh();
    /// Gives what `ShopexcModel::isItemValid` says; nothing is sent when that is a refusal.
    int handleBuy(int index);

    void onRecvMessage(int command, const char* json) override;

private:
    enum RefreshFlag { kOpen = 1, kPaid = 2, kPaidWithToken = 3 };

    void requestGoods(RefreshFlag flag);
    void procRefresh(const Json::Value& data);
    void procRefineRefresh(const Json::Value& data);
    void takeGoods(const Json::Value& data);
    void procBuy(const Json::Value& data);
    void procRefineBuy(const Json::Value& data);

    RestockTimer mCountDown;
    RefreshFlag mRefreshFlag = kOpen;  ///< of the list that is awaited
};
