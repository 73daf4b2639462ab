/*
 * Applies a melt's reply to the player: the item changes first, then the two dan totals, and only
 * after that the observers are told.
 */
#include "item/refinery/RefineryModel.h"

#include "core/JsonRead.h"
#include "item/Changes.h"

void RefineryModel::parseRefineryData(const Json::Value& data) {
    mergeChanges(data, {Change::Items});
    MainModel* player = MainModel::getInstance();
    player->setHunTiandan(json::getInt(data, "hunTiandan"));
    player->setJiuZhuandan(json::getInt(data, "jiuZhuandan"));
    player->notifyObservers(nullptr);
    notify(REFINERY_EVENT_MELTED);
}
