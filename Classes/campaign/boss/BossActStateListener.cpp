/*
 * Stores the pushed openFlag in MainModel before notifying its observers, so that they find the
 * new state when they are told.
 */
#include "campaign/boss/BossActStateListener.h"

#include "core/JsonRead.h"
#include "core/MainModel.h"

BossActStateListener::BossActStateListener() {
    route(kBossOpensOrCloses, &BossActStateListener::parseBossActStatePushMsg);
}

void BossActStateListener::parseBossActStatePushMsg(const Json::Value& data) {
    MainModel* player = MainModel::getInstance();
    player->bossOpenFlag = json::getInt(data, "openFlag") != 0;
    player->notify(kBossOpensOrCloses);
}
