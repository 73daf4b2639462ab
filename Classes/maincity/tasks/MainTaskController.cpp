#include "maincity/tasks/MainTaskController.h"

#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "item/Changes.h"
#include "maincity/tasks/MainTaskModel.h"

void MainTaskController::sendGetTaskListMsg() {
    sendRequest(kList);
}

void MainTaskController::sendTaskReceiveMsg(int taskId) {
    sendRequest(kReceive, {{"taskId", taskId}});
}

MainTaskController::MainTaskController() {
    route(kList, [](const Json::Value& data) { MainTaskModel::getInstance()->initFromSvr(data); });
    route(kPush, [](const Json::Value& data) {
        MainTaskModel::getInstance()->updateFromSvr(json::get(data, "taskList"));
    });
    route(kReceive, &MainTaskController::parseTaskReceiveMsg);
}

void MainTaskController::parseTaskReceiveMsg(const Json::Value& data) {
    const Json::Value& changes = json::get(data, "changeInfo");
    mergeChanges(changes, {Change::Heroes, Change::Items, Change::Player});
    MainModel::getInstance()->notify(kReceive);
    MainTaskModel::getInstance()->doneTask(json::getInt(data, "taskId"));
}
