#include "hero/HeroController.h"

#include "core/JsonRead.h"
#include "core/net/Requests.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

HeroController::HeroController() {
    route(kAdvance, &HeroController::parseHeroAdvanceMsg);
    route(kStarUp, &HeroController::parseHeroStarUpMsg);
    route(kExchangeChips, &HeroController::parseExchangeChipsMsg);
    route(kUseExpItem, &HeroController::parseUseExpItemMsg);
    route(kEquipPutOn, &HeroController::parseEquipPutOnMsg);
}

void HeroController::sendHeroAdvanceMsg(int petId) {
    sendRequest(kAdvance, {{"petId", petId}});
}

void HeroController::sendHeroStarUpMsg(int petId) {
    sendRequest(kStarUp, {{"petId", petId}});
}

void HeroController::sendExchangeChipsMsg(int petId, int count) {
    sendRequest(kExchangeChips, {{"petId", petId}, {"count", count}});
}

void HeroController::sendUseExpItemMsg(int petId, int itemId, int amount) {
    sendRequest(kUseExpItem,
                {{"petId", petId}, {"itemList", jsonObject({{"id", itemId}, {"amount", amount}})}});
}

void HeroController::sendEquipPutOnMsg(int petId, int itemId) {
    sendRequest(kEquipPutOn, {{"petId", petId}, {"itemId", itemId}});
}

void HeroController::parseHeroAdvanceMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Items, Change::Heroes});
    HeroModel::getInstance()->notify(kAdvance);
}

void HeroController::parseHeroStarUpMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Items, Change::Heroes});
    HeroModel::getInstance()->notify(kStarUp);
}

void HeroController::parseExchangeChipsMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Items});
    HeroModel::getInstance()->notify(kExchangeChips);
}

void HeroController::parseUseExpItemMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Heroes, Change::Items});
    HeroModel::getInstance()->notify(kUseExpItem);
}

void HeroController::parseEquipPutOnMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Items, Change::Heroes});
    const Json::Value& items = json::getArray(data, "itemList");
    int itemId = items.empty() ? -1 : json::getInt(items[0], "id");
    HeroModel::getInstance()->notify(kEquipPutOn, &itemId);
}
