#include "shop/draw/TakeCardController.h"

#include "core/JsonRead.h"
#include "core/net/SocketCommunicator.h"
#include "shop/draw/TakeCardModel.h"

namespace {

constexpr int kDrawState = 10010;

}  // namespace

void TakeCardController::onGetCardInfo() {
    SocketCommunicator::getInstance()->sendMessage(kDrawState, "");
}

void TakeCardController::onRecvMessage(int command, const char* json) {
    if (command == kDrawState) processGetTakeCardInfoData(json);
}

void TakeCardController::processGetTakeCardInfoData(const char* json) {
    Json::Value root;
    if (!json || !json::parse(json, root) || throwException(root)) return;
    TakeCardModel::getInstance()->parseGetTakeCardInfoData(json::get(root, "data"));
}
