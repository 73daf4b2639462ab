/*
 * Answers for the goods on sale from the row of kGoods that mType picks. Only that type is kept
 * here: today's counts lie in the player's trading status, and limits, prices and amounts come
 * from the tables. The type must therefore be set before a getter is asked about other goods.
 */
#include "ui/popups/CommonBuyModel.h"

#include <algorithm>

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "shop/DailyPrice.h"

namespace {

constexpr int kMostPrayersAtOnce = 5;

struct Goods {
    int tagTradingStatus::*boughtToday;
    const char* vipColumn;
    // Rows of SYSTEM.d.
    int prices;
    int amount;
};

// In the order of COMMON_BUY_TYPE, whose values index this table unchecked.
const Goods kGoods[] = {
    {&tagTradingStatus::powerNum, "power", 10066, 10068},
    {&tagTradingStatus::energyNum, "energy", 10067, 10069},
    {&tagTradingStatus::actionNum, "action", 10072, 10073},
    {&tagTradingStatus::coinNum, "coinNum", 10064, 10065},
};

}  // namespace

void CommonBuyModel::updateData(COMMON_BUY_TYPE type) {
    // Stored first, because the getters that fill the data read it.
    mType = type;
    tagCommonBuyData data{
        type, getCurMaxTimes() - getTimes(), getCurMaxTimes(), getBuyAmount(), getPrice(), getMultiTimes()};
    notify(0, &data);
}

int CommonBuyModel::getTimes() const {
    return MainModel::getInstance()->getTradingStatus().*kGoods[mType].boughtToday;
}

void CommonBuyModel::setTimes(int times) {
    MainModel::getInstance()->getTradingStatus().*kGoods[mType].boughtToday = times;
    MainModel::getInstance()->notifyObservers(nullptr);
}

int CommonBuyModel::getCurMaxTimes() const {
    return DailyPrice::limit(getTypeField());
}

int CommonBuyModel::getNextValidVip(int& maxTimes) const {
    return DailyPrice::nextVip(getTypeField(), maxTimes);
}

int CommonBuyModel::getPrice() const {
    return DailyPrice::next(kGoods[mType].prices, getTimes());
}

bool CommonBuyModel::isForSale() const {
    return !DailyPrice::list(kGoods[mType].prices).empty();
}

int CommonBuyModel::getBuyAmount() const {
    return DataManager::getInstance()->getSystemNumber(kGoods[mType].amount);
}

int CommonBuyModel::getMultiTimes() const {
    // With a limit of 10 and 7 prayers made, 3 go at once; with 2 made it is 5, not 8.
    return mType == COMMON_BUY_COIN ? std::min(getCurMaxTimes() - getTimes(), kMostPrayersAtOnce) : 1;
}

int CommonBuyModel::getMultiPrice() const {
    int sum = 0;
    // Each prayer is priced by its own place in the day: after 7, three at once add up the prices
    // for counts 7, 8 and 9.
    for (int i = 0; i < getMultiTimes(); ++i)
        sum += DailyPrice::next(kGoods[mType].prices, getTimes() + i);
    return sum;
}

const char* CommonBuyModel::getTypeField() const {
    return kGoods[mType].vipColumn;
}

void CommonBuyModel::getSysId(int& priceRow, int& amountRow) const {
    priceRow = kGoods[mType].prices;
    amountRow = kGoods[mType].amount;
}
