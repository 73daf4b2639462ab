#include "maincity/tasks/MainTaskController.h"

#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/net/SocketCommunicator.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/tasks/MainTaskModel.h"

namespace {

constexpr int kPush = 11005;
constexpr int kReceive = 11006;
constexpr int kList = 11007;

}  // namespace

void MainTaskController::sendGetTaskListMsg() {
    SocketCommunicator::getInstance()->sendMessage(kList, "");
}

void MainTaskController::sendTaskReceiveMsg(int taskId) {
    Json::Value body;
    body["taskId"] = taskId;
    SocketCommunicator::getInstance()->sendMessage(kReceive, body);
}

void MainTaskController::onRecvMessage(int command, const char* json) {
    if (command != kPush && command != kReceive && command != kList) return;
    Json::Value root;
    if (!json || !json::parse(json, root) || throwException(root)) return;
    const Json::Value& data = json::get(root, "data");
    if (command == kReceive)
        parseTaskReceiveMsg(data);
    else if (command == kList)
        MainTaskModel::getInstance()->initFromSvr(data);
    else
        MainTaskModel::getInstance()->updateFromSvr(json::get(data, "taskList"));
}

void MainTaskController::parseTaskReceiveMsg(const Json::Value& data) {
    const Json::Value& changes = json::get(data, "changeInfo");
    HeroModel::getInstance()->updateData(json::get(changes, "petList"));
    ToolModel::getInstance()->updateToolJsonData(json::get(changes, "itemList"));
    MainModel::getInstance()->updateData(changes);
    MainModel::getInstance()->notify(kReceive);
    MainTaskModel::getInstance()->doneTask(json::getInt(data, "taskId"));
}
