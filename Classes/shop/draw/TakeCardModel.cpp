#include "shop/draw/TakeCardModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"

namespace {

constexpr int kFreeDrawsADay = 5;

}  // namespace

void TakeCardModel::parseGetTakeCardInfoData(const Json::Value& data) {
    const Json::Value &coin = json::get(data, "coindraw"), &gold = json::get(data, "golddraw");
    mLoaded = true;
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
    notify(kStateCame);
}

void TakeCardModel::parseTakeCardResultData(const Json::Value& data) {
    mResults = readDrawResults(data);
    mergeChanges(json::get(data, "changeInfo"), {Change::Player, Change::Heroes, Change::Items});
    mCoinCardSeconds = json::getInt(data, "coinSeconds");
    mInfo.coinTimes = json::getInt(data, "coinleftTimes");
    mInfo.coinFreeCount = json::getInt(data, "freecount");
    mInfo.coinFirstFlag = json::getInt(data, "firstflag");
    mInfo.coinTenFlag = false;
    mGoldCardSeconds = json::getInt(data, "goldSeconds");
    mInfo.goldTimes = json::getInt(data, "goldleftTimes");
    mInfo.goldTenFlag = json::getBool(data, "goldtenflag");
    setLocalTime();
    notify(kDrawn);
}

TakeCardModel::Payment TakeCardModel::getPayment(TakeCardType kind, int times) const {
    if (times == 1 && mLoaded && isFree(kind)) return Payment::Free;
    return getTickets(kind) >= times ? Payment::Tickets : Payment::Money;
}

bool TakeCardModel::canPay(TakeCardType kind, int times) const {
    const tagMainParam& purse = MainModel::getInstance()->getMainParam();
    return getPayment(kind, times) != Payment::Money ||
           (kind == TAKE_CARD_GOLD ? purse.gold : purse.coin) >= getCost(kind, times);
}

int TakeCardModel::getCost(TakeCardType kind, int times) const {
    if (kind == TAKE_CARD_GOLD) return times == 1 ? mInfo.goldOneCost : mInfo.goldTenCost;
    return times == 1 ? mInfo.coinOneCost : mInfo.coinTenCost;
}

int TakeCardModel::getTickets(TakeCardType kind) {
    const int item =
        DataManager::getInstance()->getSystemNumber(kind == TAKE_CARD_GOLD ? kGoldTicketRow : kCoinTicketRow);
    const tagTOOL_INFO* tickets = ToolModel::getInstance()->GetToolInfoBytemplateId(item);
    return tickets ? tickets->stack : 0;
}

bool TakeCardModel::isFree(TakeCardType kind) const {
    return kind == TAKE_CARD_GOLD ? mGoldCardSeconds <= 0 : mCoinCardSeconds <= 0 && mInfo.coinFreeCount > 0;
}

void TakeCardModel::setLocalTime() {
    if (int longer = std::max(mCoinCardSeconds, mGoldCardSeconds); longer > 0) {
        LocalTimer* clock = LocalTimer::getInstance();
        // One more, for the tick that finds the countdown over.
        endTime = clampToInt(int64_t{clock->getCurServerTime()} + longer + 1);
        clock->addLocalTimerListener(this);
    }
    setIsHaveFreeCard();
}

void TakeCardModel::setIsHaveFreeCard() {
    mHaveFreeTakeCard = isFree(TAKE_CARD_COIN) || isFree(TAKE_CARD_GOLD);
    if (mHaveFreeTakeCard) notify(kDrawIsFree);
}

void TakeCardModel::timeTick(int seconds) {
    // After a pause, the step over the end is the last one.
    const bool isLast = LocalTimer::getInstance()->getCurServerTime() >= endTime;
    const bool oneWasOver = mCoinCardSeconds < 1 || mGoldCardSeconds < 1;
    for (int* left : {&mCoinCardSeconds, &mGoldCardSeconds})
        *left = *left > std::max(seconds, 0) ? clampToInt(int64_t{*left} - seconds) : 0;
    if (oneWasOver || isLast) setIsHaveFreeCard();
    notify(kSecondPassed);
}
