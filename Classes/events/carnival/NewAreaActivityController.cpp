#include "events/carnival/NewAreaActivityController.h"

#include "Utils/Format.h"
#include "core/sdk/TalkingData.h"
#include "events/carnival/NewAreaActivityModel.h"
#include "item/Changes.h"

using Model = NewAreaActivityModel;

NewAreaActivityController::NewAreaActivityController() {
    route(Model::kMainInfo, &NewAreaActivityController::parseGetMainInfoMsg);
    route(Model::kReward, &NewAreaActivityController::parseGetRewardMsg,
          [](const Json::Value&) { Model::getInstance()->clearCurBuyBox(); });
    route(Model::kPush, &NewAreaActivityController::parseNewAreaActPushMsg);
}

void NewAreaActivityController::sendGetMainInfoMsg() {
    sendRequest(Model::kMainInfo);
}

void NewAreaActivityController::sendGetRewardMsg(int taskId) {
    sendRequest(Model::kReward, {{"taskId", taskId}});
}

void NewAreaActivityController::parseGetMainInfoMsg(const Json::Value& data) {
    Model::getInstance()->initFromSvr(data);
    Model::getInstance()->notify(Model::kMainInfo);
}

void NewAreaActivityController::parseGetRewardMsg(const Json::Value& data) {
    Model* model = Model::getInstance();
    const TeJiaBox box = model->getCurBuyBox();
    if (box.valid) {
        TalkingData::onPurchase(format("开服%d天限购礼包", box.day), 1, box.price);
        model->clearCurBuyBox();
    }
    mergeChanges(json::get(data, "changeInfo"), {Change::Player, Change::Heroes, Change::Items});
    model->setClaimed(json::getInt(data, "taskId"), json::getInt(data, "buycount"));
    if (box.valid) sendGetMainInfoMsg();  // only that tells whether the pack is still for sale
}

void NewAreaActivityController::parseNewAreaActPushMsg(const Json::Value& data) {
    Model::getInstance()->updateFromSvr(json::get(data, "taskList"));
}
