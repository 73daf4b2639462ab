/// The exchange shop that is open: its kind, its goods, and what may be bought. It ends with the shop's window.
#pragma once

#include <memory>
#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "shop/exchange/ShopAttr.h"

/// Besides these, -1 tells that a refinery's purchase has reached the backpack.
enum OBS_PARAM_TYPE_SHOPESC : int {
    SHOPEXC_EVENT_PUBLIC_INFO = 0,  ///< the money, or the refreshes left
    SHOPEXC_EVENT_ALL_ITEMS = 1,
    SHOPEXC_EVENT_ITEM_SOLD = 2,   ///< data: the entry
    SHOPEXC_EVENT_COUNT_DOWN = 3,  ///< data: the seconds until fresh goods
};

class ShopexcModel : public Singleton<ShopexcModel>, public Observable {
public:
    using Items = std::vector<tagShopexcItemParam>;
    enum Refusal {
        kNoSuchItem = -1,
        kSoldOut = -2,
        kShortOfMoney = -3,
        kRefusedByKind = -4,
        kShortOfGold = -5,
        kShortOfCoin = -6,
    };

    void setShopType(ShopType kind);
    ShopType getShopType() const { return mShopType; }
    bool isRefineryShop() const {
        return mShopType == EXCHANGE_HUNTIANDAN || mShopType == EXCHANGE_JIUZHUANDAN;
    }

    int getMoney() const { return mShopAttr ? mShopAttr->getMoney() : 0; }
    void setMoney(int money);

    // Paid refreshes, by the day.
    int getMaxRefreshCount() const;
    int getLeftRefreshCount() const;
    int getRefreshCost() const { return mShopAttr ? mShopAttr->getRefreshCost() : 0; }
    bool checkRefreshCost() const { return mShopAttr && mShopAttr->checkRefreshCost(); }
    void updateRefreshCount();

    const Items& getShopItems() const { return mShopItems; }
    void updateAllItems(Items items);
    /// By the server's slot; null when there is none.
    const tagShopexcItemParam* getItem(int pos) const;
    /// The entry's `pos`, or a `Refusal`.
    int isItemValid(int index) const;
    /// True when the player is short of the entry's price.
    bool checkPrice(int index) const;
    void onItemSold(int pos, int money);

    void updatePublicInfo() { notify(SHOPEXC_EVENT_PUBLIC_INFO); }
    void onCountDown(const int seconds) { notify(SHOPEXC_EVENT_COUNT_DOWN, &seconds); }

    /// A purchase has succeeded, and the player hasn't been told yet.
    bool getChouSuccessful() const { return mChouSuccessful; }
    void setChouSuccessful(bool successful) { mChouSuccessful = successful; }

private:
    friend class Singleton<ShopexcModel>;
    ShopexcModel() = default;

    ShopType mShopType{};
    std::unique_ptr<ShopAttr> mShopAttr;
    Items mShopItems;
    bool mChouSuccessful = false;
};
