#include "lineup/starsign/StarsSuModel.h"

#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "item/Changes.h"

void StarsSuModel::parseGetStarInfoData(const Json::Value& data) {
    applyReply(data);
    mInfo.lastSId = mInfo.sId;
    mInfo.lastCurPoint = mInfo.curPoint;
    notify(STARSSU_INFO);
    mLoaded = true;
}

void StarsSuModel::parseAstrologyAndBreakOut(const Json::Value& data) {
    applyReply(data);
    notify(STARSSU_RESULT);
}

void StarsSuModel::applyReply(const Json::Value& data) {
    mergeChanges(data, {Change::Heroes});
    MainModel* player = MainModel::getInstance();
    player->getMainParam().starNum = json::getInt(data, "starNum");
    player->setSilver(json::getInt(data, "coin"));
    player->notifyObservers(nullptr);

    mInfo = {.lastSId = mInfo.sId,
             .sId = json::getInt(data, "sId"),
             .lastCurPoint = mInfo.curPoint,
             .curPoint = json::getInt(data, "curPoint"),
             .coinCost = json::getInt(data, "coinCost"),
             .freeCount = json::getInt(data, "freeCount"),
             .criPrb = json::getInt(data, "criPrb")};
}
