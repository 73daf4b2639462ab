/*
 * Holds the month's days and the outcome of the last signing. A list reply replaces all the days;
 * a signing reply changes the state of up to two of them and fills `mResult` with what was gained.
 * Observers are notified last in both cases, so they read finished data.
 */
#include "maincity/sign/LayerSignModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "item/Changes.h"

// Starting from the present makes the first `look` on the same day return false.
LayerSignModel::LayerSignModel() : mLookTime(LocalTimer::getInstance()->getCurServerTime()) {}

// Stores the present time and tests the one it replaces: true if the previous look was not today.
bool LayerSignModel::look() {
    const LocalTimer* clock = LocalTimer::getInstance();
    return !clock->isToday(std::exchange(mLookTime, clock->getCurServerTime()));
}

// Null for -1 or a position past the end. The pointer holds only until the next list reply
// rebuilds the vector.
const LayerSignParam* LayerSignModel::getDay(int position) const {
    return position >= 0 && position < std::ssize(mDayList) ? &mDayList[position] : nullptr;
}

bool LayerSignModel::canSign() const {
    return std::ranges::count(mDayList, LayerSignParam::kSignable, &LayerSignParam::stat) > 0;
}

void LayerSignModel::parseSignData(const Json::Value& data) {
    mListLoaded = true;
    mShowHeroId = json::getInt(data, "showHeroId");
    mShowHeroAmount = json::getInt(data, "showHeroAmount");
    mPrice = json::getInt(data, "price");
    mDayList.clear();
    // The order of the reply sets the day: position 0 becomes day 1.
    for (const Json::Value& entry : json::getArray(data, "rewardItem"))
        mDayList.push_back({.day = static_cast<int>(mDayList.size()) + 1,
                            .templateId = json::getInt(entry, "templateId"),
                            .amount = json::getInt(entry, "amount"),
                            .vipDouble = json::getInt(entry, "vipDouble"),
                            .vipLevel = json::getInt(entry, "vipLevel"),
                            .rewardBet = json::getInt(entry, "rewardBet"),
                            .stat = json::getInt(entry, "stat")});
    readRewardList(data);
    notify(SIGN_LIST_LOADED);
}

void LayerSignModel::parseSignGetData(const Json::Value& data) {
    const Json::Value& changes = json::get(data, "changeInfo");
    mResult = {};
    const LayerSignParam* day = json::has(data, "num") ? getDay(json::getInt(data, "num")) : nullptr;
    // Has to come before `mPrice` is replaced and `updateDay` overwrites the state, or the price
    // paid and the fact that the day was missed would be lost.
    if (day && day->stat == LayerSignParam::kMissed) mResult.makeUpPrice = mPrice;
    mPrice = json::getInt(data, "price");
    mResult.petId = json::getInt(data, "petId");
    mResult.addgold = json::getInt(data, "addgold");
    // The reply gives the new total, so the gain is taken against the old one before the changes
    // are merged: 1500 after 1200 gives 300. The 64-bit subtraction cannot overflow, and the clamp
    // brings it back to an int.
    mResult.coinGain =
        clampToInt(int64_t{json::getInt(changes, "coin")} - MainModel::getInstance()->getMainParam().coin);

    Gains gains;
    mergeChanges(changes, {Change::Items, Change::Player, Change::Heroes}, &gains);
    for (const tagTOOL_New_INFO& item : gains.newItems)
        mResult.gains.push_back({item.templateId, item.amount});

    readRewardList(data);
    mResult.signedPos = updateDay(data, "num", "signInfo");
    mResult.signedPos2 = updateDay(data, "num2", "signInfo2");
    notify(SIGN_SIGNED);
}

void LayerSignModel::readRewardList(const Json::Value& data) {
    const Json::Value& month = json::get(data, "rewardList");
    mStep = json::getInt(month, "step");
    mMoon = json::getInt(month, "moon");
}

// Returns the position changed, or -1 when the key is absent or names no day; the window uses it
// to find the cell.
int LayerSignModel::updateDay(const Json::Value& data, const char* positionKey, const char* infoKey) {
    const int position = json::getInt(data, positionKey);
    if (!json::has(data, positionKey) || !getDay(position)) return -1;
    mDayList[position].stat = json::getInt(json::get(data, infoKey), "stat");
    return position;
}
