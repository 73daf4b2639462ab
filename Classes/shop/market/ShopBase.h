/// What differs between the market's shops: their money, and how paid refreshes are counted, limited and priced.
#pragma once

#include "core/MainModel.h"

class ShopBase {
public:
    virtual ~ShopBase() = default;

    int getMoney() const;
    /// The column of VIP.d with the paid refreshes a day.
    const char* getMaxRefreshTimesFieldByVip() const { return mVipColumn; }
    /// The row of SYSTEM.d with their prices.
    int getSysId() const { return mSysId; }
    /// Those made today.
    int getRefreshTimes() const;
    void updateRefreshTimes();
    int getRefreshCost() const;
    /// False also when no price is listed.
    bool checkRefreshCost() const;

protected:
    ShopBase(int tagMainParam::*money, int sysId, const char* vipColumn, int tagTradingStatus::*refreshes)
        : mMoney(money), mSysId(sysId), mVipColumn(vipColumn), mRefreshes(refreshes) {}

private:
    int tagMainParam::*mMoney;
    int mSysId;
    const char* mVipColumn;
    int tagTradingStatus::*mRefreshes;  ///< null: they aren't counted
};

struct ZahuoShopBase : ShopBase {
    ZahuoShopBase() : ShopBase(&tagMainParam::gold, 10126, "goldshop", &tagTradingStatus::goldshopNum) {}
};
struct CuilianShopBase : ShopBase {
    CuilianShopBase() : ShopBase(&tagMainParam::quenching, 10059, "arenashop", nullptr) {}
};
struct PvpShopBase : ShopBase {
    PvpShopBase() : ShopBase(&tagMainParam::score, 10059, "arenashop", &tagTradingStatus::arenashopNum) {}
};
struct TrailShopBase : ShopBase {
    TrailShopBase() : ShopBase(&tagMainParam::trials, 10060, "trialshop", &tagTradingStatus::trailshopNum) {}
};
struct GroupShopBase : ShopBase {
    GroupShopBase()
        : ShopBase(&tagMainParam::credit, 10061, "factionshop", &tagTradingStatus::factionshopNum) {}
};
