/// What differs between the kinds of exchange shop: their money, who may buy, and the price of fresh goods.
#pragma once

#include <memory>

#include "shop/exchange/ShopType.h"
#include "shop/exchange/tagShopexcItemParam.h"

struct tagTradingStatus;

class ShopAttr {
public:
    /// Pays for a refresh of a refinery's shop in place of gold.
    static constexpr int kRefreshToken = 10005;
    static int countRefreshTokens();

    /// Null for a kind that there isn't.
    static std::unique_ptr<ShopAttr> create(ShopType kind);
    virtual ~ShopAttr() = default;

    virtual void setMoney(int money) = 0;
    virtual int getMoney() const = 0;
    /// May tell the player why not.
    virtual bool isItemValid(const tagShopexcItemParam&) const { return true; }

    // Paid refreshes, by the day.
    const char* getMaxRefreshTimesFieldByVip() const { return mVipColumn; }
    int getRefreshTimes() const;
    void updateRefreshTimes();
    /// Without a price in the tables it is 0, and the check fails.
    virtual int getRefreshCost() const;
    virtual bool checkRefreshCost() const;

protected:
    /// `sysId` is the row of SYSTEM.d with the refreshes' prices.
    ShopAttr(const char* vipColumn, int tagTradingStatus::*counter, int sysId)
        : mVipColumn(vipColumn), mCounter(counter), mSysId(sysId) {}
    int getSysId() const { return mSysId; }

private:
    const char* mVipColumn;
    int tagTradingStatus::*mCounter;
    int mSysId;
};
