/*
 * Sends uses, sales and chest openings to the server, and passes the replies on to whoever
 * observes ToolModel. A reply is merged first and told afterwards. One command number serves as
 * request, route and event.
 */
#include "item/backpack/ToolController.h"

#include "core/tables/ItemIds.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"

namespace {

// Merges before it tells, so that observers find the new state. The amount is a local variable:
// its pointer is dead once this returns.
void mergeAndTell(ToolController::Command command, const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    int amount = json::getInt(data, "amount");
    ToolModel::getInstance()->notify(command, command == ToolController::kOpenChest ? nullptr : &amount);
}

}  // namespace

ToolController::ToolController() {
    route(kUse, &ToolController::parseUse);
    for (Command command : {kSell, kOpenChest})
        route(command, [command](const Json::Value& data) { mergeAndTell(command, data); });
}

void ToolController::sendUseToolsMsg(int itemId, int amount) {
    sendRequest(kUse, {{"itemId", itemId}, {"amount", amount}});
}

void ToolController::sendSellToolsMsg(int itemId, int amount) {
    sendRequest(kSell, {{"itemId", itemId}, {"amount", amount}});
}

void ToolController::sendOpenChestMsg(int itemId) {
    sendRequest(kOpenChest, {{"itemId", itemId}});
}

void ToolController::parseUse(const Json::Value& data) {
    ToolModel* tools = ToolModel::getInstance();
    tools->clearBoxInfo();  // the last chest's, if they came too late for the window
    tools->setIsUsedBox(json::getInt(data, "itemTyp") == kItemChest);
    // Must come before mergeAndTell(), whose observers may ask for the rewards at once.
    if (tools->getIsUsedBox()) tools->setUsedBoxInfo(json::get(data, "showItem"));
    mergeAndTell(kUse, data);
}
