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

void MazeLimitController::onRemoveView(IMazeLimitView* view) {
    if (mView == view) mView = nullptr;
}

void MazeLimitController::onLimitBuy() {
    sendRequest(kLimitBuy);
}

bool MazeLimitController::isBuying() {
    return isRequestPending(kLimitBuy);
}

void MazeLimitController::parseLimitBuy(const Json::Value& data) {
    Gains merged;
    mergeChanges(data, {Change::Items, Change::Heroes}, &merged);
    std::vector<tagTOOL_New_INFO> gains;
    for (const Json::Value& hero : json::getArray(data, "petList"))
        gains.push_back({json::getInt(hero, "id"), json::getInt(hero, "resID"), 1});
    if (gains.empty()) gains = merged.newItems;

    MazeModel* model = MazeModel::getInstance();
    const int price = model->getMazeInfos().goldPrice;
    if (price > 0) reportPurchase(gains, price);  // else it's the same answer again
    model->clearOffer();
    mergeChanges(data, {Change::Player});
    if (mView) mView->onLimitBuyResult(1, gains);
}
