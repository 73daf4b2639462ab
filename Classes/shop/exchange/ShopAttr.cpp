#include "shop/exchange/ShopAttr.h"

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "item/backpack/ToolModel.h"
#include "modes/arena/PvpModel.h"
#include "modes/tower/TowerModel.h"
#include "shop/DailyPrice.h"
#include "ui/boxes/CustomTips.h"

namespace {

// Rows of SYSTEM.d with the prices of a refresh.
constexpr int kPvpPrices = 10059;
constexpr int kTrailPrices = 10060;
constexpr int kHunTiandanTokens = 10100, kHunTiandanGold = 10101;
constexpr int kJiuZhuandanTokens = 10102, kJiuZhuandanGold = 10103;

tagMainParam& role() {
    return MainModel::getInstance()->getMainParam();
}

void setResource(int tagMainParam::*resource, int amount) {
    role().*resource = amount;
    MainModel::getInstance()->notifyObservers(nullptr);
}

class PvpShopAttr : public ShopAttr {
public:
    PvpShopAttr() : ShopAttr("arenashop", &tagTradingStatus::arenashopNum, kPvpPrices) {}

    void setMoney(int money) override { setResource(&tagMainParam::score, money); }
    int getMoney() const override { return role().score; }
    bool isItemValid(const tagShopexcItemParam& item) const override {
        if (item.costRank == -1 || item.costRank >= PvpModel::getInstance()->pvporder) return true;
        CustomTips::show("未达到排名条件");
        return false;
    }
};

class TrailShopAttr : public ShopAttr {
public:
    TrailShopAttr() : ShopAttr("trialshop", &tagTradingStatus::trailshopNum, kTrailPrices) {}

    void setMoney(int money) override { TowerModel::getInstance()->setScore(money); }
    int getMoney() const override { return TowerModel::getInstance()->trailInfo.score; }
};

/// Sells for pills, and is refreshed for a token or for gold.
class RefineShopAttr : public ShopAttr {
public:
    RefineShopAttr(int tagMainParam::*pills, const char* vipColumn, int tagTradingStatus::*counter,
                   int tokenRow, int goldRow)
        : ShopAttr(vipColumn, counter, goldRow), mPills(pills), mTokenRow(tokenRow) {}

    void setMoney(int money) override { setResource(mPills, money); }
    int getMoney() const override { return role().*mPills; }
    int getRefreshCost() const override { return DataManager::getInstance()->getSystemNumber(getPriceRow()); }
    bool checkRefreshCost() const override {
        if (DailyPrice::list(getPriceRow()).empty()) return false;
        return countRefreshTokens() > 0 || role().gold >= getRefreshCost();
    }

private:
    int getPriceRow() const { return countRefreshTokens() > 0 ? mTokenRow : getSysId(); }

    int tagMainParam::*mPills;
    int mTokenRow;
};

}  // namespace

int ShopAttr::countRefreshTokens() {
    return ToolModel::getInstance()->searchNumByTemplateId(kRefreshToken);
}

std::unique_ptr<ShopAttr> ShopAttr::create(ShopType kind) {
    switch (kind) {
        case EXCHANGE_PVP:
            return std::make_unique<PvpShopAttr>();
        case EXCHANGE_TRAIL:
            return std::make_unique<TrailShopAttr>();
        case EXCHANGE_GUILD:
            break;
        case EXCHANGE_HUNTIANDAN:
            return std::make_unique<RefineShopAttr>(&tagMainParam::hunTiandan, "hunTiandan",
                                                    &tagTradingStatus::hunTiandanNum, kHunTiandanTokens,
                                                    kHunTiandanGold);
        case EXCHANGE_JIUZHUANDAN:
            return std::make_unique<RefineShopAttr>(&tagMainParam::jiuZhuandan, "jiuZhuandan",
                                                    &tagTradingStatus::jiuZhuandanNum, kJiuZhuandanTokens,
                                                    kJiuZhuandanGold);
    }
    return nullptr;
}

int ShopAttr::getRefreshTimes() const {
    return MainModel::getInstance()->getTradingStatus().*mCounter;
}

void ShopAttr::updateRefreshTimes() {
    ++(MainModel::getInstance()->getTradingStatus().*mCounter);
    MainModel::getInstance()->notifyObservers(nullptr);
}

int ShopAttr::getRefreshCost() const {
    return DailyPrice::next(mSysId, getRefreshTimes());
}

bool ShopAttr::checkRefreshCost() const {
    return !DailyPrice::list(mSysId).empty() && getMoney() >= getRefreshCost();
}
