/// The market's state: the shop that is open with its goods, and the box with its prices, tickets and results.
#pragma once

#include <memory>
#include <vector>

#include "Utils/ItemCount.h"
#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "shop/market/tagShopItemParam.h"

class ShopBase;

enum CHOU_TYPE : int { CHOU_ONE = 0, CHOU_TEN = 1 };

enum SHOP_EVENT_TYEP : int {
    SHOP_EVENT_PUBLIC_INFO = 0,  ///< the money or the refreshes left have changed
    SHOP_EVENT_ALL_ITEMS = 1,
    SHOP_EVENT_ITEM_SOLD = 2,   ///< data: the tagShopItemParam
    SHOP_EVENT_COUNT_DOWN = 3,  ///< data: the seconds until the shop restocks, an int
    SHOP_EVENT_BOX_STATE = 4,
    SHOP_EVENT_CHOU_ONE = 5,
    SHOP_EVENT_CHOU_TEN = 6,
    SHOP_EVENT_CUILIAN_ITEMS = 7,
    SHOP_EVENT_CUILIAN_CHANGED = 8,
    SHOP_EVENT_CAN_CHOU = 10087,  ///< a draw is waiting, free or by ticket
};

class ShopModel : public Singleton<ShopModel>, public TimeStampListener, public Observable {
public:
    using Items = std::vector<tagShopItemParam>;
    /// Why an entry can't be bought.
    enum Refusal { kNoSuchItem = -1, kShortOfMoney = -3, kShortOfGold = -5, kShortOfCoin = -6 };
    enum class ChouPayment { Free, Tickets, Gold };

    virtual ~ShopModel();

    // The open shop. Before the first one, all of its numbers are 0.
    void setShopType(SHOP_TYPE kind);
    SHOP_TYPE getShopType() const { return mShopType; }
    int getMoney() const;
    int getMaxRefreshCount() const;
    int getLeftRefreshCount() const;
    int getRefreshCost() const;
    bool checkRefreshCost() const;
    void updateRefreshCount();
    void updatePublicInfo() { notify(SHOP_EVENT_PUBLIC_INFO); }
    void onCountDown(int seconds) { notify(SHOP_EVENT_COUNT_DOWN, &seconds); }

    // Its goods.
    void updateAllItems(Items items);
    const Items& getShopItems() const { return mShopItems; }
    /// The first entry in the slot of the one at this index, or null.
    const tagShopItemParam* getItem(int index) const;
    /// The entry's `pos`, or a Refusal. Whether it is sold out is not asked.
    int isItemValid(int index) const;
    /// True when the player is short of the entry's price.
    bool checkPrice(int index) const;
    void onItemSold(int pos, int flag);

    // The quench exchange, whose goods come from a table.
    void setCuilianItems(Items items) { mCuilianItems = std::move(items); }
    const Items& getCuilianItems() const { return mCuilianItems; }
    void initCuiLian();
    void updateCuilian() { notify(SHOP_EVENT_CUILIAN_CHANGED); }

    // The box.
    /// Tickets that the player has.
    int getFreshCount() const { return mFreshCount; }
    void setFreshCount(int count) { mFreshCount = count; }
    bool getIsFree() const { return mIsFree; }
    void setIsFree(bool free) { mIsFree = free; }
    /// Seconds until the next free draw, as last reported.
    int getFreeChouTime() const { return mFreeChouTime; }
    void setFreeChouTime(int seconds) { mFreeChouTime = seconds; }
    int getOneChouPrice() const { return mOneChouPrice; }
    void setOneChouPrice(int gold) { mOneChouPrice = gold; }
    int getTenChouPrice() const { return mTenChouPrice; }
    void setTenChouPrice(int gold) { mTenChouPrice = gold; }
    int getChouPrice(CHOU_TYPE kind) const { return kind == CHOU_TEN ? mTenChouPrice : mOneChouPrice; }
    static int getChouTimes(CHOU_TYPE kind) { return kind == CHOU_TEN ? 10 : 1; }
    ChouPayment getChouPayment(CHOU_TYPE kind) const;
    bool canPayChou(CHOU_TYPE kind) const;
    const std::vector<int>& getChouPreviewItems() const { return mChouPreviewItems; }
    void setChouPreviewItems(std::vector<int> ids) { mChouPreviewItems = std::move(ids); }
    /// Of the last draw, in the order in which they are shown.
    const ItemCounts& getChouResultItems() const { return mChouResultItems; }
    void setChouResultItems(ItemCounts items) { mChouResultItems = std::move(items); }
    /// Waits for the next free draw, and tells of the one that is there.
    void setLocalTime();
    void timeOut() override;
    void updateFirstShopInfo() { notify(SHOP_EVENT_BOX_STATE); }
    void updateChouInfo(CHOU_TYPE kind) {
        notify(kind == CHOU_TEN ? SHOP_EVENT_CHOU_TEN : SHOP_EVENT_CHOU_ONE);
    }

    // For the screens.
    /// A purchase has succeeded, and the player hasn't been told yet.
    bool getChouSuccessful() const { return mChouSuccessful; }
    void setChouSuccessful(bool untold) { mChouSuccessful = untold; }
    /// The same for a paid refresh.
    bool getFreshSuccessful() const { return mFreshSuccessful; }
    void setFreshSuccessful(bool untold) { mFreshSuccessful = untold; }
    /// Whether the screen of the box's results is up.
    bool getFirstChou() const { return mFirstChou; }
    void setFirstChou(bool up) { mFirstChou = up; }
    /// Whether the market's building in the city has a red dot.
    bool getIsShowFlag() const { return mIsShowFlag; }
    void setIsShowFlag(bool show) { mIsShowFlag = show; }

private:
    friend class Singleton<ShopModel>;
    ShopModel();

    SHOP_TYPE mShopType = SHOP_BOX;
    std::unique_ptr<ShopBase> mShopBase;
    Items mShopItems;
    Items mCuilianItems;

    int mFreshCount = 5;
    bool mIsFree = false;
    int mFreeChouTime = 0;
    int mOneChouPrice = 0;
    int mTenChouPrice = 0;
    std::vector<int> mChouPreviewItems;
    ItemCounts mChouResultItems;

    bool mChouSuccessful = false;
    bool mFreshSuccessful = false;
    bool mFirstChou = false;
    bool mIsShowFlag = false;
};
