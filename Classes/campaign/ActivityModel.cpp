/*
 * Keeps the barriers by id, along with the chosen activity and barrier, for the screens to read.
 * Monster names aren't stored: each request looks them up in the tables by the chosen activity.
 */
#include "campaign/ActivityModel.h"

#include <utility>

#include "Utils/StringFormat.h"
#include "core/DataManager.h"

ActivityModel* ActivityModel::mInstance = nullptr;

ActivityModel* ActivityModel::getInstance() {
    if (!mInstance) mInstance = new ActivityModel;
    return mInstance;
}

void ActivityModel::destroyInstance() {
    // The pointer is cleared before the destructor runs; a later getInstance() builds a new, empty
    // model.
    delete std::exchange(mInstance, nullptr);
}

void ActivityModel::updateActivityBarrierInfo(tagBarrierInfo barrier) {
    const int id = barrier.id;
    mBarriers.insert_or_assign(id, std::move(barrier));
}

int ActivityModel::getPowerCost(int barrierId) const {
    auto barrier = mBarriers.find(barrierId);
    return barrier != mBarriers.end() ? barrier->second.cost : 0;
}

void ActivityModel::setCurActivityBarrierId(int activityId, int barrierId) {
    mCurActivity = activityId;
    mCurBarrier = barrierId;
}

void ActivityModel::getActivityHeroList(std::vector<std::pair<int, std::string>>& heroes) const {
    if (mCurActivity == -1 || mCurBarrier == -1) return;
    DataManager* tables = DataManager::getInstance();
    std::vector<int> monsters;
    if (RowData* row = tables->searchActivityShowById(mCurActivity))
        StringFormat::parseCsvStringVec(row->getStringData("monsterShow"), monsters);
    // Up to here the caller's list is untouched. After it, monsters without a row in the tool
    // table are left out, so the list can even end up empty.
    if (monsters.empty()) return;
    heroes.clear();
    for (int monster : monsters)
        if (RowData* row = tables->searchToolById(monster))
            heroes.emplace_back(monster, row->getStringData("itemName"));
}
