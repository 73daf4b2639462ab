/*
 * Sends what is to be melted as one list of item ids and amounts, and hands the reply to
 * RefineryModel. Request and route share kMelt, so that the reply finds its way back.
 */
#include "item/refinery/RefineryController.h"

#include "item/refinery/RefineryModel.h"

namespace {

constexpr int kMelt = 12010;

}  // namespace

RefineryController::RefineryController() {
    route(kMelt, &RefineryController::processRefineryData);
}

void RefineryController::refiney(const std::vector<REFINERY_NODE>& nodes) {
    Json::Value items(Json::arrayValue);
    for (const REFINERY_NODE& node : nodes)
        items.append(jsonObject({{"itemId", node.itemId}, {"amount", node.amount}}));
    sendRequest(kMelt, {{"itemList", items}});
}

void RefineryController::processRefineryData(const Json::Value& data) {
    RefineryModel::getInstance()->parseRefineryData(data);
}
