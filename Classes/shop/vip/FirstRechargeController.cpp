/*
 * Sends the claim for the first recharge's reward and, when the answer comes, merges the gains
 * into the player's data before marking the offer as claimed and telling the model's observers.
 */
#include "shop/vip/FirstRechargeController.h"

#include "item/Changes.h"
#include "shop/vip/FirstRechargeModel.h"

namespace {

constexpr int kClaim = 11014;

}  // namespace

FirstRechargeController::FirstRechargeController() {
    route(kClaim, &FirstRechargeController::parseGetRewardMsg);
}

void FirstRechargeController::sendGetRewardMsg() {
    sendRequest(kClaim);
}

void FirstRechargeController::parseGetRewardMsg(const Json::Value& data) {
    FirstRechargeModel* offer = FirstRechargeModel::getInstance();
    if (offer->state == FirstRechargeModel::kClaimed) return;  // the same reply once more
    mergeChanges(json::get(data, "changeInfo"), {Change::Player, Change::Heroes, Change::Items});
    // Set before the notice, because the popup reads it to choose its buttons.
    offer->state = FirstRechargeModel::kClaimed;
    offer->notify(FirstRechargeModel::kRewardClaimed);
}
