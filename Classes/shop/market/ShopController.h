/// The market's link to the server, and the countdown to the open shop's next goods, which goes on when the
/// market is left. What the market knows ends with it.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "shop/goods/RestockTimer.h"
#include "shop/market/ShopModel.h"

class ShopController : public Singleton<ShopController>, public GameServerListener {
public:
    enum RefreshResult { kRefreshSent = 0, kNoRefreshLeft = -1, kRefreshTooDear = -2 };

    /// Asks for the state of the box.
    void handleFirstShopLayerInfo();
    void handleChouOneOrTen(CHOU_TYPE kind);
    /// Opens a shop and asks for its goods.
    void handleShopInfo(SHOP_TYPE kind);
    RefreshResult handleRefresh();
    /// Gives what `ShopModel::isItemValid` says; nothing is sent when that is a refusal.
    int handleBuy(int index);

    /// What the tables tell: the box's preview and prices, and the goods of the quench exchange.
    void loadLocalCuilianInfo();
    void uadataCuiLianShopInfo();
    /// Whether a draw waits for the player decides on the red dot of the market's building.
    void IsShowRedFlag();

private:
    enum RefreshFlag { kOpen = 1, kPaidRefresh = 2 };

    friend class Singleton<ShopController>;
    ShopController();
    ~ShopController() override;

    void requestGoods(RefreshFlag flag);
    void proFirtShop(const Json::Value& data);
    void procChouBack(const Json::Value& data);
    void procRefresh(const Json::Value& data);
    void procBuy(const Json::Value& data);

    RestockTimer mCountDown;
    // Of the last request of each kind.
    RefreshFlag mRefreshFlag = kOpen;
    CHOU_TYPE mChouType = CHOU_ONE;
    int mBuyIndex = -1;
};
