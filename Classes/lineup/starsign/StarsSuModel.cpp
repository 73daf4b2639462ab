#include "lineup/starsign/StarsSuModel.h"

#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "item/Changes.h"

void StarsSuModel::parseGetStarInfoData(const Json::Value& data) {
    mergeChanges(data, {Change::Heroes});
    MainModel* player = MainModel::getInstance();
    player->getMainParam().starNum = json::getInt(data, "starNum");
    player->setSilver(json::getInt(data, "coin"));
    player->notifyObservers(nullptr);

    mInfo.lastSId = mInfo.sId = json::getInt(data, "sId");
    mInfo.lastCurPoint = mInfo.curPoint = json::getInt(data, "curPoint");
    mInfo.coinCost = json::getInt(data, "coinCost");
    mInfo.freeCount = json::getInt(data, "freeCount");
    mInfo.criPrb = json::getInt(data, "criPrb");
    notify(STARSSU_INFO);
    ++mInfoCount;
}
