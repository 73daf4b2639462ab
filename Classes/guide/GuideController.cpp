#include "guide/GuideController.h"

#include "core/JsonRead.h"
#include "core/net/SocketCommunicator.h"

GuideController::GuideController() {
    SocketCommunicator::getInstance()->addListener(this);
}

GuideController::~GuideController() {
    SocketCommunicator::getInstance()->removeListener(this);
}

void GuideController::sendGuideProcess(int chainId, int groupId) {
    Json::Value body;
    body["chainId"] = chainId;
    body["groupId"] = groupId;
    SocketCommunicator::getInstance()->sendMessage(10100, body);
}
