/*
 * Links three server messages to their owners: the VIP state goes to VipModel, a bought box to the
 * player's data and then VipModel, an order to Payment. VipModel keeps the level of the ordered
 * box from the request to the answer, so only one such request may be under way.
 */
#include "shop/vip/VipController.h"

#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"
#include "shop/vip/Payment.h"
#include "shop/vip/VipModel.h"

namespace {

constexpr int kVipState = 12026;
constexpr int kBuyBox = 12027;
constexpr int kOrder = 12031;

}  // namespace

VipController::VipController() {
    route(kVipState, &VipController::parseVipGetListMsg);
    route(kBuyBox, &VipController::parseVipBuyMsg);
    // The second handler passes on an empty order, which makes Payment forget the pressed product
    // without opening the store.
    route(kOrder, &VipController::parseOrderIdMsg,
          [](const Json::Value&) { Payment::getInstance()->onOrder({}); });
}

void VipController::sendGetVipListMsg() {
    sendRequest(kVipState);
}

void VipController::parseVipGetListMsg(const Json::Value& data) {
    VipModel::getInstance()->initFromSvr(data);
}

void VipController::sendGetVipBuyMsg(int vipId) {
    if (isRequestPending(kBuyBox)) return;  // the answer doesn't name its box
    // parseVipBuyMsg looks up name and price by this id, and the VIP screen finds by it the box to
    // present.
    VipModel::getInstance()->setCurBuyVipBoxId(vipId);
    sendRequest(kBuyBox, {{"vipId", vipId}});
}

void VipController::parseVipBuyMsg(const Json::Value& data) {
    VipModel* vip = VipModel::getInstance();
    // A level without a row is merely left out of the statistics; its goods are still merged.
    if (const RowData* row = DataManager::getInstance()->searchVipDescriptionById(vip->getCurBuyVipBoxId()))
        TalkingData::onPurchase(row->getStringData("name"), 1, row->getIntData("price"));
    // Merged first, so the gains are in place when the model deals with the purchase.
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    vip->onBoxBought();
}

void VipController::sendGetOrderId(int productId) {
    sendRequest(kOrder, {{"productId", productId}});
}

bool VipController::isOrderPending() const {
    return isRequestPending(kOrder);
}

void VipController::parseOrderIdMsg(const Json::Value& data) {
    Payment::getInstance()->onOrder({json::getString(data, "orderNo"), json::getString(data, "extension")});
}
