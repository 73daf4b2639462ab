#include "campaign/dungeon/ActivityController.h"

#include <utility>

#include "campaign/dungeon/ActivityModel.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/sdk/TalkingData.h"
#include "item/Changes.h"

namespace {

constexpr int kStates = 14007;
constexpr int kBuy = 14060;
constexpr int kSweep = 14063;

tagActivityState readState(const Json::Value& entry) {
    tagActivityState state;
    state.id = json::getInt(entry, "id");
    state.bought = json::getInt(entry, "saleTimes");
    state.usable = json::getInt(entry, "useableTimes");
    state.total = json::getInt(entry, "totalTimes");
    for (auto& barrier : json::getArray(entry, "gkList"))
        state.stars.try_emplace(json::getInt(barrier, "id"), json::getInt(barrier, "star"));
    return state;
}

}  // namespace

void ActivityController::handleActivityState() {
    sendRequest(kStates);
}

int ActivityController::handleActivityChallenge(int activityId, int barrierId) {
    return ActivityModel::getInstance()->isActivityBarrierValid(activityId, barrierId);
}

void ActivityController::handleBuyActivityTimes(int activityId, int) {
    sendRequest(kBuy, {{"guankaId", activityId}});
}

void ActivityController::handleActivityBarrierSweep(int activityId, int) {
    sendRequest(kSweep, {{"guankaId", activityId}});
}

ActivityController::ActivityController() {
    route(kStates, &ActivityController::procActivityState);
    route(kBuy, &ActivityController::procBuy);
    route(kSweep, &ActivityController::procSweep);
}

void ActivityController::procActivityState(const Json::Value& data) {
    std::map<int, tagActivityState> states;
    for (auto& entry : json::getArray(data, "guankaList")) {
        tagActivityState state = readState(entry);
        states.try_emplace(state.id, std::move(state));
    }
    ActivityModel::getInstance()->updateActivityList(std::move(states));
}

void ActivityController::procBuy(const Json::Value& data) {
    ActivityModel* model = ActivityModel::getInstance();
    const int activityId = json::getInt(data, "guankaId");
    MainModel::getInstance()->updateData(data);
    TalkingData::onPurchase("活动关卡购买次数", 1, model->getBuyActivityCost(activityId));
    tagActivityState state;
    model->getActivityState(activityId, state);
    state.bought = clampToInt(int64_t{state.bought} + 1);
    state.usable = clampToInt(int64_t{state.usable} + 1);
    model->updateActivityState(state);
    model->onBuySuccess();
}

void ActivityController::procSweep(const Json::Value& data) {
    ActivityModel* model = ActivityModel::getInstance();
    tagActivityState state;
    model->getActivityState(json::getInt(data, "guankaId"), state);
    state.usable = clampToInt(int64_t{state.usable} - 1);
    model->updateActivityState(state);
    mergeChanges(data, {Change::Items, Change::Heroes, Change::Player});
    ItemAmounts items;
    for (auto& item : json::getArray(data, "getItemList"))
        items.try_emplace(json::getInt(item, "id"), json::getInt(item, "amount"));
    model->updateSweepResult(&items);
}
