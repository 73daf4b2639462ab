/*
 * Sends the tactics requests and passes each reply on to ModelTactics. The constructor ties every
 * command to its parser. A reply that also changes heroes, items or the player goes through
 * mergeChanges first, and the model is updated after that.
 */
#include "lineup/tactics/TacticsController.h"

#include "item/Changes.h"
#include "lineup/tactics/ModelTactics.h"

TacticsController::TacticsController() {
    route(TACTICS_LIST, &TacticsController::parseTacticsMsg);
    route(TACTICS_USE, &TacticsController::parseUseTacticsMsg);
    route(TACTICS_UPGRADE_ROW, &TacticsController::parseUpgradeRowMsg);
    route(TACTICS_UPGRADE, &TacticsController::parseUpgradeTacticsMsg);
}

void TacticsController::sendGetTacticsListMsg() {
    if (!isRequestPending(TACTICS_LIST)) sendRequest(TACTICS_LIST);
}

void TacticsController::sendUseTacticsMsg(int matrixId) {
    sendRequest(TACTICS_USE, {{"matrixId", matrixId}});
}

void TacticsController::sendUpgradeRowMsg(const std::vector<rowUpMaterial>& materials, int rowIndex) {
    Json::Value body;
    for (auto [amount, id] : materials)
        body["itemList"].append(jsonObject({{"amount", amount}, {"id", id}}));
    // Rows count from 0 here and from 1 in the request: ROW_BACK, which is 2, goes out as rowId 3.
    body["rowId"] = rowIndex + 1;
    sendRequest(TACTICS_UPGRADE_ROW, body);
}

void TacticsController::sendUpgradeTacticsMsg(int matrixId) {
    sendRequest(TACTICS_UPGRADE, {{"matrixId", matrixId}});
}

void TacticsController::parseTacticsMsg(const Json::Value& data) {
    ModelTactics::getInstance()->initFromSvr(data);
}

void TacticsController::parseUseTacticsMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Heroes});
    ModelTactics::getInstance()->updateUsedTactics(data);
}

void TacticsController::parseUpgradeRowMsg(const Json::Value& data) {
    mergeChanges(json::get(data, "retData"), {Change::Player, Change::Heroes, Change::Items});
    ModelTactics::getInstance()->updateRowData(data);
}

void TacticsController::parseUpgradeTacticsMsg(const Json::Value& data) {
    ModelTactics* model = ModelTactics::getInstance();
    const Json::Value& changes = json::get(data, "retData");
    // Ids that share their hundreds are levels of one tactics: 304 and 305 both give 3. Heroes are
    // merged only when the refined tactics is the one in use. The question is asked before
    // updateTacticsList, while the model still holds its state from before the reply.
    if (json::getInt(data, "matrixId") / 100 == model->getCurUsingTacticsData()->id / 100)
        mergeChanges(changes, {Change::Player, Change::Heroes, Change::Items});
    else
        mergeChanges(changes, {Change::Player, Change::Items});
    model->updateTacticsList(json::get(data, "matrixList"));
    model->reflushUIAfterUpTactics();
}
