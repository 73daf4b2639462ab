/*
 * Replaces the whole list with each reply and notifies only after sorting, so observers never see
 * it half built.
 */
#include "events/timed/MarvellousActiveModel.h"

#include <algorithm>

#include "core/tables/DataManager.h"

void MarvellousActiveModel::parseMaInfoData(const Json::Value& data) {
    DataManager* tables = DataManager::getInstance();
    mList.clear();
    // The sort below and the cards read the row unchecked, so it must exist.
    for (const Json::Value& entry : json::getArray(data, "actList"))
        if (const int id = json::getInt(entry, "id"); tables->searchBestActById(id))
            mList.push_back({id, json::getInt(entry, "time"), json::getInt(entry, "flg")});
    std::ranges::stable_sort(mList, {}, [tables](const MA_INFO& info) {
        return tables->searchBestActById(info.id)->getIntData("actSort");
    });
    notify(MA_EVENT_INFO);
}
