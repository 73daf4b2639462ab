#include "campaign/boss/BossActStateListener.h"

#include "core/JsonRead.h"
#include "core/MainModel.h"

namespace {

constexpr int kBossOpensOrCloses = 99004;

}  // namespace

void BossActStateListener::onRecvMessage(int command, const char* json) {
    if (command == kBossOpensOrCloses) parseBossActStatePushMsg(json);
}

void BossActStateListener::parseBossActStatePushMsg(const char* json) {
    Json::Value root;
    if (!json || !json::parse(json, root) || throwException(root)) return;
    MainModel* player = MainModel::getInstance();
    player->bossOpenFlag = json::getInt(json::get(root, "data"), "openFlag") != 0;
    player->notify(kBossOpensOrCloses);
}
