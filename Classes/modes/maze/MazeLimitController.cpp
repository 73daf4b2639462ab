#include "modes/maze/MazeLimitController.h"

#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"
#include "modes/maze/MazeModel.h"

namespace {

constexpr int kLimitBuy = 14041;

void reportPurchase(const std::vector<tagTOOL_New_INFO>& gains, int price) {
    for (const tagTOOL_New_INFO& gain : gains)
        if (const RowData* item = DataManager::getInstance()->searchToolById(gain.templateId))
            return TalkingData::onPurchase("限时购买" + item->getStringData("itemName"), 1, price);
}

}  // namespace

MazeLimitController::MazeLimitController() {
    route(kLimitBuy, &MazeLimitController::parseLimitBuy);
}

void MazeLimitController::onLimitBuy() {
    sendRequest(kLimitBuy);
}

bool MazeLimitController::isBuying() {
    return isRequestPending(kLimitBuy);
}

void MazeLimitController::parseLimitBuy(const Json::Value& data) {
    if (!mView) return;
    Gains merged;
    mergeChanges(data, {Change::Items, Change::Heroes}, &merged);
    std::vector<tagTOOL_New_INFO> gains;
    for (const Json::Value& hero : json::getArray(data, "petList"))
        gains.push_back({json::getInt(hero, "id"), json::getInt(hero, "resID"), 1});
    if (gains.empty()) gains = merged.newItems;

    MazeModel* model = MazeModel::getInstance();
    reportPurchase(gains, model->getMazeInfos().goldPrice);
    model->clearOffer();
    mergeChanges(data, {Change::Player});
    mView->onLimitBuyResult(1, gains);
}
