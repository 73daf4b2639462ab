#include "social/guild/list/JoinGroupController.h"

#include "core/sdk/TalkingData.h"

JoinGroupController::JoinGroupController() {
    using Data = const Json::Value&;
    route(kGuildMain, [](Data data) { JoinGroupModel::getInstance()->parseGetGroupInfoData(data); });
    route(kGuildFind, [](Data data) { JoinGroupModel::getInstance()->parseGroupFindData(data); });
    route(kGuildApply, [](Data data) { JoinGroupModel::getInstance()->parseApplyJoinGroupData(data); });
    route(kGuildWithdraw, [](Data) { JoinGroupModel::getInstance()->parseCancleApplyGroupData(); });
    route(kGuildFound, [](Data data) {
        JoinGroupModel* model = JoinGroupModel::getInstance();
        TalkingData::onPurchase("创建帮派", 1, model->getCostGold());
        model->parseCreateGroupData(data);
    });
}

void JoinGroupController::getGroupInfo() {
    sendRequest(kGuildMain);
}

void JoinGroupController::groupFind(SEARCH_TYPE flag, int bpId, int pageNum) {
    sendRequest(kGuildFind, {{"flag", flag}, {"bpId", bpId}, {"pageNum", pageNum}});
}

void JoinGroupController::createGroup(const std::string& name, int resId) {
    sendRequest(kGuildFound, {{"name", name}, {"resId", resId}});
}

void JoinGroupController::applyJoinGroup(int id) {
    sendRequest(kGuildApply, {{"id", id}});
}

void JoinGroupController::cancleApplyGroup(int id) {
    sendRequest(kGuildWithdraw, {{"id", id}});
}
