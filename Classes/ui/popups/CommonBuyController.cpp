#include "ui/popups/CommonBuyController.h"

#include "core/MainModel.h"
#include "core/sdk/TalkingData.h"

namespace {

struct Purchase {
    int command;
    const char* field;  ///< of the reply: how much the player has now
    void (*store)(MainModel& player, int amount);
    const char* reportedAs;
};

/// By COMMON_BUY_TYPE.
constexpr Purchase kPurchases[] = {
    {12023, "power", [](MainModel& player, int amount) { player.setPower(amount); }, "购买体力"},
    {12024, "energy", [](MainModel& player, int amount) { player.setEnergy(amount); }, "购买精力"},
    {14030, "movePower", [](MainModel& player, int amount) { player.getMainParam().mazeMovePower = amount; },
     "购买行动力"},
    {12025, "coin", [](MainModel& player, int amount) { player.setSilver(amount); }, "金币-银币(祈福)"},
};

}  // namespace

CommonBuyController::CommonBuyController() {
    ++mAlive;
    for (const Purchase& purchase : kPurchases)
        routeUnchecked(purchase.command, [this, &purchase](const Json::Value& reply) {
            if (&purchase == &kPurchases[mType] && mTimes > 0) procBuyResult(reply);
        });
}

CommonBuyController::~CommonBuyController() {
    if (--mAlive == 0) CommonBuyModel::destroyInstance();
}

void CommonBuyController::handleInitData(COMMON_BUY_TYPE type) {
    mType = type;
    CommonBuyModel::getInstance()->updateData(type);
}

void CommonBuyController::handleBuy() {
    if (isRequestPending(kPurchases[mType].command)) return;
    mTimes = 1;
    sendRequest(kPurchases[mType].command);
}

void CommonBuyController::handleMultiBuy(bool multi) {
    if (isRequestPending(kPurchases[mType].command)) return;
    mTimes = multi ? CommonBuyModel::getInstance()->getMultiTimes() : 1;
    sendRequest(kPurchases[mType].command, {{"times", mTimes}});
}

void CommonBuyController::procBuyResult(const Json::Value& reply) {
    const int times = std::exchange(mTimes, 0);
    if (throwException(reply)) return;
    const Json::Value& data = json::get(reply, "data");
    const Purchase& purchase = kPurchases[mType];
    // Read as zeros, a reply without its numbers would empty the purse.
    if (!json::has(data, "gold") || !json::has(data, purchase.field)) return;
    CommonBuyModel* model = CommonBuyModel::getInstance();
    model->setType(mType);

    MainModel* player = MainModel::getInstance();
    purchase.store(*player, json::getInt(data, purchase.field));
    TalkingData::onPurchase(purchase.reportedAs, times, model->getPrice());
    player->setGold(json::getInt(data, "gold"), false);
    model->setTimes(model->getTimes() + times);  // tells the player's observers of all this
    model->updateData(mType);
}
