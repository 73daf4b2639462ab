/*
 * Runs the purchases of four kinds of goods through one table of commands, reply fields and
 * setters. The handle methods send a request unless the same command is still pending; the reply
 * reaches procBuyResult by its route, which stores the new totals and has CommonBuyModel publish
 * its numbers.
 */
#include "ui/popups/CommonBuyController.h"

#include "core/MainModel.h"
#include "core/sdk/TalkingData.h"

namespace {

// The entries of the table must stand in the order of the enum, whose values serve as indices.
struct Purchase {
    int command;
    const char* field;  ///< of the reply: how much the player has now
    int tagMainParam::*owned;
    void (*store)(MainModel& player, int amount);
    const char* reportedAs;
};

/// By COMMON_BUY_TYPE.
constexpr Purchase kPurchases[] = {
    {12023, "power", &tagMainParam::power, [](MainModel& player, int amount) { player.setPower(amount); },
     "购买体力"},
    {12024, "energy", &tagMainParam::energy, [](MainModel& player, int amount) { player.setEnergy(amount); },
     "购买精力"},
    {14030, "movePower", &tagMainParam::mazeMovePower,
     [](MainModel& player, int amount) { player.getMainParam().mazeMovePower = amount; }, "购买行动力"},
    {12025, "coin", &tagMainParam::coin, [](MainModel& player, int amount) { player.setSilver(amount); },
     "金币-银币(祈福)"},
};

}  // namespace

CommonBuyController::CommonBuyController() {
    // Each route keeps its own type, so an answer is booked for the right goods even if the model
    // has moved on to others.
    for (auto type : {COMMON_BUY_POWER, COMMON_BUY_ENERGY, COMMON_BUY_ACTION, COMMON_BUY_COIN})
        route(kPurchases[type].command, [this, type](const Json::Value& data) { procBuyResult(type, data); });
}

void CommonBuyController::handleInitData(COMMON_BUY_TYPE type) {
    CommonBuyModel::getInstance()->updateData(type);
}

void CommonBuyController::handleBuy() {
    const int command = kPurchases[CommonBuyModel::getInstance()->getType()].command;
    if (!isRequestPending(command)) sendRequest(command);
}

void CommonBuyController::handleMultiBuy(bool multi) {
    const int command = kPurchases[COMMON_BUY_COIN].command;
    if (isRequestPending(command)) return;
    // Set only once no request is pending, because the answer to an earlier one is still booked
    // with the old number.
    mTimes = multi ? CommonBuyModel::getInstance()->getMultiTimes() : 1;
    sendRequest(command, {{"times", mTimes}});
}

void CommonBuyController::procBuyResult(COMMON_BUY_TYPE type, const Json::Value& data) {
    const Purchase& purchase = kPurchases[type];
    // Read as zeros, a reply without its numbers would empty the purse.
    if (!json::has(data, "gold") || !json::has(data, purchase.field)) return;
    MainModel* player = MainModel::getInstance();
    const int gold = json::getInt(data, "gold"), amount = json::getInt(data, purchase.field);
    const tagMainParam& owned = player->getMainParam();
    // Booking a repeated answer would report a second purchase and raise today's count again.
    if (gold == owned.gold && amount == owned.*purchase.owned) return;  // the same answer again

    CommonBuyModel* model = CommonBuyModel::getInstance();
    // The price and the count below depend on the model's type, so it must be set first.
    model->setType(type);
    const int times = type == COMMON_BUY_COIN ? mTimes : 1;
    purchase.store(*player, amount);
    // Reported before the count rises, since getPrice would then name the price of the next
    // purchase.
    TalkingData::onPurchase(purchase.reportedAs, times, model->getPrice());
    player->setGold(gold, false);
    model->setTimes(model->getTimes() + times);  // tells the player's observers of all this
    model->updateData(type);
}
