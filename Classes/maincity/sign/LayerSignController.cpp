/*
 * Sends the two sign-in commands and hands their replies to `LayerSignModel`, which stores them
 * and notifies the window. Callers get no result directly.
 */
#include "maincity/sign/LayerSignController.h"

#include "maincity/sign/LayerSignModel.h"

namespace {

constexpr int kList = 11003;
constexpr int kSign = 11004;

}  // namespace

LayerSignController::LayerSignController() {
    route(kList, [](const Json::Value& data) { LayerSignModel::getInstance()->parseSignData(data); });
    route(kSign, [](const Json::Value& data) { LayerSignModel::getInstance()->parseSignGetData(data); });
}

void LayerSignController::sendGetSignList() {
    sendRequest(kList);
}

// The reply carries the position under the same key, "num".
void LayerSignController::sendSignRecvice(int position) {
    sendRequest(kSign, {{"num", position}});
}
