#include "campaign/dungeon/ActivityModel.h"

#include <utility>

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "shop/DailyPrice.h"

namespace {

constexpr int kBuyPricesRow = 10070;  // of SYSTEM.d
constexpr const char* kVipColumn = "activity";

std::vector<int> readList(const RowData* row, const char* column) {
    std::vector<int> list;
    if (row) StringFormat::parseCsvStringVec(row->getStringData(column), list);
    return list;
}

RowData* findRow(int activityId) {
    return DataManager::getInstance()->searchActivityShowById(activityId);
}

}  // namespace

void ActivityModel::updateUI(OBS_PARAM_TYPE_CM event, EventData data) {
    notify(event, data);
}

// --- the barriers

void ActivityModel::updateActivityBarrierInfo(tagBarrierInfo barrier) {
    const int id = barrier.id;
    mBarriers.insert_or_assign(id, std::move(barrier));
}

void ActivityModel::getActivityBarrierByActivityId(int activityId, std::vector<tagBarrierInfo*>& barriers) {
    barriers.clear();
    for (int id : readList(findRow(activityId), "fightId"))
        if (auto barrier = mBarriers.find(id); barrier != mBarriers.end())
            barriers.push_back(&barrier->second);
}

int ActivityModel::getPowerCost(int barrierId) const {
    auto barrier = mBarriers.find(barrierId);
    return barrier != mBarriers.end() ? barrier->second.cost : 0;
}

// --- what the server says

void ActivityModel::updateActivityList(std::map<int, tagActivityState> states) {
    mStates = std::move(states);
    std::vector<tagUI_ACTIVITY_NODE_PARAM> cards;
    for (auto& [id, state] : mStates) {
        const RowData* row = findRow(id);
        if (!row) continue;
        cards.push_back({id, row->getIntData("type"), readList(row, "monsterShow"),
                         readList(row, "rewardShow"), state.usable, state.total});
    }
    updateUI(CM_ACTIVITY_LIST, &cards);
}

void ActivityModel::updateActivityState(const tagActivityState& state) {
    auto known = mStates.find(state.id);
    if (known == mStates.end()) return;
    known->second = state;
    tagActivityState changed = state;
    updateUI(CM_ACTIVITY_STATE, &changed);
}

void ActivityModel::getActivityState(int activityId, tagActivityState& state) const {
    if (auto known = mStates.find(activityId); known != mStates.end()) state = known->second;
}

bool ActivityModel::isActivityBarrierPassed(int activityId, int barrierId) const {
    tagActivityState state;
    getActivityState(activityId, state);
    auto stars = state.stars.find(barrierId);
    return stars != state.stars.end() && stars->second > 0;
}

int ActivityModel::isActivityBarrierValid(int activityId, int barrierId) const {
    auto barrier = mBarriers.find(barrierId);
    return barrier != mBarriers.end() ? isActivityBarrierValid(activityId, barrier->second)
                                      : ACTIVITY_NO_BARRIER;
}

int ActivityModel::isActivityBarrierValid(int activityId, const tagBarrierInfo& barrier) const {
    if (MainModel::getInstance()->getMainParam().power < barrier.cost) return ACTIVITY_NO_POWER;
    auto state = mStates.find(activityId);
    return state == mStates.end() || state->second.usable > 0 ? 0 : ACTIVITY_NO_TIMES;
}

// --- more battles

int ActivityModel::getCurMaxTimes() const {
    return DailyPrice::limit(kVipColumn);
}

int ActivityModel::getNextValidVip(int& count) const {
    return DailyPrice::nextVip(kVipColumn, count);
}

int ActivityModel::getCurVipLeftTimes(int activityId) const {
    tagActivityState state;
    getActivityState(activityId, state);
    return clampToInt(int64_t{getCurMaxTimes()} - state.bought);
}

int ActivityModel::getBuyActivityCost(int activityId) const {
    tagActivityState state;
    getActivityState(activityId, state);
    return DailyPrice::next(kBuyPricesRow, state.bought);
}

void ActivityModel::onBuySuccess() {
    std::string nothing;
    updateUI(CM_ACTIVITY_BOUGHT, &nothing);
}

void ActivityModel::updateSweepResult(ItemAmounts* items) {
    updateUI(CM_ACTIVITY_SWEPT, items);
}

// --- the chosen one

void ActivityModel::setCurActivityBarrierId(int activityId, int barrierId) {
    mCurActivity = activityId;
    mCurBarrier = barrierId;
}

void ActivityModel::getActivityHeroList(std::vector<std::pair<int, std::string>>& heroes) const {
    if (mCurActivity == -1 || mCurBarrier == -1) return;
    const std::vector<int> monsters = readList(findRow(mCurActivity), "monsterShow");
    if (monsters.empty()) return;
    heroes.clear();
    for (int monster : monsters)
        if (RowData* row = DataManager::getInstance()->searchToolById(monster))
            heroes.emplace_back(monster, row->getStringData("itemName"));
}
