/*
 * Sends the welfare hall's requests and routes each reply to its parser in `OperateActModel`.
 * Purchases go to the analytics when their reply arrives, not when they are asked for, and before
 * the model takes the reply in.
 */
#include "events/welfare/OperateActController.h"

#include "core/sdk/TalkingData.h"
#include "events/welfare/OperateActModel.h"
#include "events/welfare/OperateActRules.h"

namespace {

constexpr int kProgress = 11011;
constexpr int kClaim = 11012;
constexpr int kBuyPlan = 11013;
constexpr int kSupplement = 11015;
constexpr int kBuyGift = 11016;

OperateActModel* model() {
    return OperateActModel::getInstance();
}

}  // namespace

OperateActController::OperateActController() {
    route(kSupplement, [](const Json::Value& data) { model()->parseOprateSuppleMentTable(data); });
    route(kProgress, [](const Json::Value& data) { model()->parseOprateActInfo(data); });
    route(kClaim, [](const Json::Value& data) { model()->parseOprateActPrize(data); });
    route(kBuyPlan, [](const Json::Value& data) {
        TalkingData::onPurchase("购买理财通", 1, OperateActRules::getPlanPrice());
        model()->parseOprateActFinancial(data);
    });
    // The only handler that captures `this`: it needs the price noted when the purchase was sent.
    route(kBuyGift, [this](const Json::Value& data) {
        TalkingData::onPurchase("购买超值礼包", 1, giftPrice);
        model()->parseVipGift(data);
    });
}

void OperateActController::getOprateSuppleMentTable() {
    sendRequest(kSupplement);
}

void OperateActController::getOprateActInfo() {
    sendRequest(kProgress);
}

void OperateActController::getOprateActtask(int taskId) {
    sendRequest(kClaim, {{"taskId", taskId}});
}

void OperateActController::BuyOprateFinancial() {
    sendRequest(kBuyPlan);
}

void OperateActController::BuyVipGift(int taskId, int price) {
    // Has to be stored before sending, since the reply's handler reads it.
    giftPrice = price;
    sendRequest(kBuyGift, {{"taskId", taskId}});
}
