#include "shop/draw/TakeCardController.h"

#include "core/JsonRead.h"
#include "shop/draw/TakeCardModel.h"

namespace {

constexpr int kDrawState = 10010;

}  // namespace

void TakeCardController::onGetCardInfo() {
    sendRequest(kDrawState);
}

TakeCardController::TakeCardController() {
    route(kDrawState, &TakeCardController::processGetTakeCardInfoData);
}

void TakeCardController::processGetTakeCardInfoData(const Json::Value& data) {
    TakeCardModel::getInstance()->parseGetTakeCardInfoData(data);
}
