#include "social/guild/MyGroupController.h"

#include "core/MainModel.h"

namespace {

constexpr int kGuildStateChanged = 99006;

}  // namespace

MyGroupController::MyGroupController() {
    route(kGuildStateChanged, &MyGroupController::parseExitGroupMsg);
}

void MyGroupController::parseExitGroupMsg(const Json::Value& data) {
    MainModel::getInstance()->setGroupInfo(json::getInt(data, "bangpaiId"),
                                           json::getString(data, "bangpaiName"));
}
