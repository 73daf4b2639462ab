#include "shop/draw/TakeCardController.h"

namespace {

constexpr int kDrawState = 10010;
constexpr int kDraw = 10011;

}  // namespace

void TakeCardController::onGetCardInfo() {
    sendRequest(kDrawState);
}

void TakeCardController::onTakeCard(TakeCardType buyType, int times) {
    sendRequest(kDraw, {{"buyType", static_cast<int>(buyType)}, {"times", times}});
    mLastBuyType = buyType;
}

void TakeCardController::onTakeCardAgain(int times) {
    if (mLastBuyType) onTakeCard(*mLastBuyType, times);
}

TakeCardController::TakeCardController() {
    route(kDrawState, &TakeCardController::processGetTakeCardInfoData);
    route(kDraw, &TakeCardController::processTakeCardResultData);
}

void TakeCardController::processGetTakeCardInfoData(const Json::Value& data) {
    TakeCardModel::getInstance()->parseGetTakeCardInfoData(data);
}

void TakeCardController::processTakeCardResultData(const Json::Value& data) {
    TakeCardModel::getInstance()->parseTakeCardResultData(data);
}
