#include "modes/maze/MazeModel.h"

#include "Utils/StringFormat.h"
#include "Utils/TimeUtils.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"

namespace {

void mergeChangeInfo(const Json::Value& data) {
    // Heroes first: a new level notes the stamina that the player had before its gift.
    mergeChanges(json::get(data, "changeInfo"), {Change::Heroes, Change::Player, Change::Items});
}

}  // namespace

int MazeModel::getOfferSecondsLeft() const {
    return mInfos.buyTime < 1 ? 0 : clampToInt(int64_t{mInfos.recvTime} + mInfos.buyTime - secondNow());
}

void MazeModel::clearOffer() {
    mInfos.buyTime = mInfos.drawItemId = mInfos.goldPrice = mInfos.drawCount = 0;
}

int MazeModel::findCompleteMap() const {
    for (const MazeMapItem& map : mInfos.maplist) {
        const RowData* row = DataManager::getInstance()->searchMazeBaotuById(map.id);
        if (row && map.count >= row->getIntData("num")) return map.id;
    }
    return 0;
}

void MazeModel::setMovePower(const Json::Value& data) {
    mInfos.movePower = json::getInt(data, "movePower");
    MainModel::getInstance()->getMainParam().mazeMovePower = mInfos.movePower;
    MainModel::getInstance()->notifyObservers(nullptr);
}

void MazeModel::processAllMazesData(const Json::Value& data) {
    mInfos.id = json::getInt(data, "id");
    mInfos.needTime = json::getInt(data, "needTime");
    mInfos.recvTime = secondNow();
    mInfos.buyTime = json::getInt(data, "buyTime");
    mInfos.drawItemId = json::getInt(data, "drawItemId");
    mInfos.drawCount = json::getInt(data, "drawCount");
    mInfos.goldPrice = json::getInt(data, "goldPrice");
    processMapList(data);
    mInfos.openBoxId = json::getInt(data, "openBoxId");
    mInfos.boxItemList.clear();
    for (const Json::Value& card : json::getArray(data, "boxItemList"))
        mInfos.boxItemList.push_back(
            {json::getInt(card, "id"), json::getInt(card, "count"), json::getInt(card, "pos")});

    MainModel* player = MainModel::getInstance();
    player->getMainParam().mazeId = mInfos.id;
    if (json::has(data, "gold")) player->setGold(json::getInt(data, "gold"), false);
    setMovePower(data);
}

void MazeModel::processRoadData(const Json::Value& data) {
    mEventId = json::getInt(data, "eventId");
    mInfos.needTime = json::getInt(data, "needTime");
    setMovePower(data);

    const RowData* event = DataManager::getInstance()->searchMazeThingById(mEventId);
    if (!event || event->getIntData("type") != MAZE_EVENT_OFFER) return;
    std::vector<int> offer;
    StringFormat::parseCsvStringVecByDu(event->getStringData("goldItem"), offer);
    if (offer.size() < 3) return clearOffer();
    mInfos.recvTime = secondNow();
    mInfos.buyTime = json::getInt(data, "buyTime");
    mInfos.drawItemId = offer[0];
    mInfos.drawCount = offer[1];
    mInfos.goldPrice = offer[2];
}

_Maze_ReWard_Show MazeModel::processMazesData(const Json::Value& data) {
    _Maze_ReWard_Show reward;
    reward.gold = json::getInt(data, "getGold");
    reward.coin = json::getInt(data, "getCoin");
    reward.exp = json::getInt(data, "getExp");
    for (const Json::Value& item : json::getArray(data, "getItemList"))
        reward.items.push_back({json::getInt(item, "id"), json::getInt(item, "amount")});
    mergeChangeInfo(data);
    setMovePower(data);

    // The reply has the totals: what was gained is their difference.
    for (MazeMapItem& held : mInfos.maplist)
        for (const Json::Value& map : json::getArray(data, "maplist")) {
            if (json::getInt(map, "id") != held.id) continue;
            const int count = json::getInt(map, "count");
            if (count > held.count) reward.maps.push_back({held.id, clampToInt(int64_t{count} - held.count)});
            held.count = count;
            break;
        }
    return reward;
}

void MazeModel::processMapList(const Json::Value& data) {
    mInfos.maplist.clear();
    for (const Json::Value& map : json::getArray(data, "maplist"))
        mInfos.maplist.push_back({json::getInt(map, "id"), json::getInt(map, "count")});
}

ChoosedItemReward MazeModel::processMazesOpenCardData(const Json::Value& data) {
    mergeChangeInfo(data);
    return {json::getInt(data, "openCount"), json::getInt(data, "drawItemId"),
            json::getInt(data, "drawItemCount"), json::getInt(data, "pos")};
}
