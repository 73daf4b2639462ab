/*
 * Sends the artifact requests and brings their replies into ArtifactModel. The constructor ties
 * each command to the method that reads its reply. Replies to refining and saving also carry
 * changed possessions, which are merged before the artifact model is updated.
 */
#include "item/artifact/ArtifactController.h"

#include "core/sdk/TalkingData.h"
#include "item/Changes.h"
#include "item/artifact/ArtifactModel.h"

ArtifactController::ArtifactController() {
    route(ARTIFACT_LIST, &ArtifactController::parseArtifactMainMsg);
    route(ARTIFACT_ACTIVE, &ArtifactController::parseActiveMsg);
    route(ARTIFACT_REFINE, &ArtifactController::parseRefineMsg);
    route(ARTIFACT_SAVE, &ArtifactController::parseSaveRefineMsg);
}

void ArtifactController::sendGetArtifactMainMsg() {
    sendRequest(ARTIFACT_LIST);
}

void ArtifactController::sendActiveArtifactMsg(int artId) {
    sendRequest(ARTIFACT_ACTIVE, {{"artId", artId}});
}

void ArtifactController::sendRefineArtifactMsg(int artId, int times, RefType refType) {
    sendRequest(ARTIFACT_REFINE,
                {{"artId", artId}, {"times", times}, {"refType", static_cast<int>(refType)}});
}

void ArtifactController::sendSaveRefineMsg(int artId) {
    sendRequest(ARTIFACT_SAVE, {{"artId", artId}});
}

void ArtifactController::parseArtifactMainMsg(const Json::Value& data) {
    ArtifactModel::getInstance(false)->updateDataFromSvr(data);
}

void ArtifactController::parseActiveMsg(const Json::Value&) {
    ArtifactModel::getInstance(false)->updateActiveData();
}

void ArtifactController::parseRefineMsg(const Json::Value& data) {
    ArtifactModel* model = ArtifactModel::getInstance(false);
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    // ArtifactLayer::refine() stores the number of times for gold and 0 for coin, so refines for
    // coin aren't reported. Ten at a goldCost of 20 are reported as one purchase of 200.
    if (const int times = model->getRefineType(); times > 0)
        TalkingData::onPurchase(times == 1 ? "洗炼一次" : "洗炼十次", 1,
                                model->getRefineCost().goldCost * times);
    model->updateRefineData(data);
    // Comes last, so that observers find both the possessions and the refine result up to date.
    model->notifyObservers(nullptr);
}

void ArtifactController::parseSaveRefineMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    ArtifactModel::getInstance(false)->updateSaveData();
}
