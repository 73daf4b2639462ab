/*
 * Sends the request for the timed activities and passes the reply to the model, which tells its
 * observers; callers get nothing back.
 */
#include "events/timed/MarvellousActiveController.h"

#include "events/timed/MarvellousActiveModel.h"

namespace {

constexpr int kList = 11008;

}  // namespace

MarvellousActiveController::MarvellousActiveController() {
    route(kList,
          [](const Json::Value& data) { MarvellousActiveModel::getInstance()->parseMaInfoData(data); });
}

void MarvellousActiveController::getMaInfo() {
    sendRequest(kList);
}
