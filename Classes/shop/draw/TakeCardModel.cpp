#include "shop/draw/TakeCardModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"

namespace {

constexpr int kFreeDrawsADay = 5;

}  // namespace

void TakeCardModel::parseGetTakeCardInfoData(const Json::Value& data) {
    const Json::Value &coin = json::get(data, "coindraw"), &gold = json::get(data, "golddraw");
    mLoaded = 1;
    mInfo = {};
    mCoinCardSeconds = json::getInt(coin, "seconds");
    mInfo.coinOneCost = json::getInt(coin, "onecost");
    mInfo.coinTenCost = json::getInt(coin, "tencost");
    mInfo.coinTimes = json::getInt(coin, "times");
    mInfo.coinMaxFree = kFreeDrawsADay;
    mInfo.coinFreeCount = json::getInt(coin, "freecount");
    mInfo.coinFirstFlag = json::getInt(coin, "firstflag");
    mInfo.coinTenFlag = json::getBool(coin, "tenflag");
    mGoldCardSeconds = json::getInt(gold, "seconds");
    mInfo.goldOneCost = json::getInt(gold, "onecost");
    mInfo.goldTenCost = json::getInt(gold, "tencost");
    mInfo.goldTimes = json::getInt(gold, "times");
    mInfo.goldTenFlag = json::getBool(gold, "tenflag");
    setLocalTime();
    notify(0);
}

void TakeCardModel::setLocalTime() {
    if (int longer = std::max(mCoinCardSeconds, mGoldCardSeconds); longer > 0) {
        LocalTimer* clock = LocalTimer::getInstance();
        endTime = clampToInt(int64_t{clock->getCurServerTime()} + longer);
        clock->addLocalTimerListener(this);
    }
    setIsHaveFreeCard();
}

void TakeCardModel::setIsHaveFreeCard() {
    const bool coinIsFree = mCoinCardSeconds <= 0 && mInfo.coinFreeCount > 0;
    mHaveFreeTakeCard = coinIsFree || mGoldCardSeconds <= 0;
    if (mHaveFreeTakeCard) notify(3);
}

void TakeCardModel::timeTick(int seconds) {
    if (mCoinCardSeconds < 1 || mGoldCardSeconds < 1) {
        setIsHaveFreeCard();
        if (mCoinCardSeconds < 1 && mGoldCardSeconds < 1) mCoinCardSeconds = mGoldCardSeconds = endTime = 0;
    }
    // A longer step than what is left changes nothing: the clock's last call ends the countdown.
    if (mCoinCardSeconds >= seconds) mCoinCardSeconds -= seconds;
    if (mGoldCardSeconds >= seconds) mGoldCardSeconds -= seconds;
    notify(2);
}
