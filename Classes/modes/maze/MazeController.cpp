#include "modes/maze/MazeController.h"

#include "core/tables/DataManager.h"
#include "modes/maze/IMazeView.h"
#include "modes/maze/MazeModel.h"

namespace {

constexpr int kRefused = 0, kSuccess = 1;

}  // namespace

MazeController::MazeController() {
    route(kAllMazes, &MazeController::parseAllMazes);
    route(kRandomRoad, &MazeController::parseRandomRoad, [this](const Json::Value&) {
        if (mView) mView->onRandomRoadResult(kRefused);
    });
    route(kEventThing, &MazeController::parseEventThing);
    // The pieces may have opened the box already, by a request whose reply was lost: this reply names it.
    route(kOpenBox, &MazeController::parseOpenBox, [this](const Json::Value&) { onGetAllMazes(); });
    route(kOpenMapBox, &MazeController::parseOpenMapBox);
    // The card panel covers every other control, so a refusal closes it too.
    auto closeBox = [this](const Json::Value&) {
        if (mView) mView->onOpenBoxEndResult();
    };
    route(kOpenBoxEnd, closeBox, closeBox);
    neverRepeat({kRandomRoad, kOpenBox});
}

void MazeController::onRemoveView(IMazeView* view) {
    if (mView == view) mView = nullptr;
}

void MazeController::onGetAllMazes() {
    sendRequest(kAllMazes);
}

void MazeController::onRandomRoad() {
    sendRequest(kRandomRoad);
}

void MazeController::onGetEventThingInfo(const int& eventId) {
    sendRequest(kEventThing, {{"eventId", eventId}});
}

void MazeController::onOpenBox(const int& mapId) {
    sendRequest(kOpenBox, {{"mapId", mapId}});
}

void MazeController::onOpenMapBox(const int& boxId, const int& pos) {
    sendRequest(kOpenMapBox, {{"boxId", boxId}, {"pos", pos}});
}

void MazeController::onOpenBoxEnd() {
    sendRequest(kOpenBoxEnd);
}

void MazeController::onFightOver(bool won) {
    const int eventId = MazeModel::getInstance()->getCurEventId();
    if (eventId < 1) return;
    if (won) {
        MazeModel::getInstance()->setEventId(eventId);
        onGetEventThingInfo(eventId);
    } else if (mView) {
        mView->gotoFirst();
    }
}

void MazeController::parseAllMazes(const Json::Value& data) {
    mNowDate = json::getInt(data, "nowdate");
    MazeModel::getInstance()->processAllMazesData(data);
    if (mView) mView->onGetAllMazesResult(kSuccess);
}

void MazeController::parseRandomRoad(const Json::Value& data) {
    mNowDate = json::getInt(data, "nowdate");
    MazeModel::getInstance()->processRoadData(data);
    if (mView) mView->onRandomRoadResult(kSuccess);
}

// What the player has won is his also when he has left meanwhile.
void MazeController::parseEventThing(const Json::Value& data) {
    MazeModel* model = MazeModel::getInstance();
    const _Maze_ReWard_Show reward = model->processMazesData(data);
    if (!mView) return model->clearMazEvent();
    if (DataManager::getInstance()->searchMazeThingById(model->getEventId()))
        mView->onRewardResult(reward);
    else
        mView->gotoFirst();
}

void MazeController::parseOpenBox(const Json::Value& data) {
    MazeModel::getInstance()->processMapList(data);
    if (mView) mView->onOpenBoxResult(json::getInt(data, "boxId"));
}

void MazeController::parseOpenMapBox(const Json::Value& data) {
    const ChoosedItemReward card = MazeModel::getInstance()->processMazesOpenCardData(data);
    if (mView) mView->onRewardOpenCardResult(card);
}
