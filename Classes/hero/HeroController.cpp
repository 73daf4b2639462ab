/*
 * Sends the hero requests and handles their replies, which `route` assigns by command. A handler
 * first merges the reply's changes into the models and then notifies through HeroModel, so
 * observers already read the new numbers. Advancing and starring up share one path, `raise` and
 * `onRaised`, linked by `mRaised`.
 */
#include "hero/HeroController.h"

#include <utility>

#include "core/JsonRead.h"
#include "core/net/Requests.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

HeroController::HeroController() {
    for (Command command : {kAdvance, kStarUp})
        route(command, [this, command](const Json::Value& data) { onRaised(command, data); });
    route(kExchangeChips, &HeroController::parseExchangeChipsMsg);
    route(kUseExpItem, &HeroController::parseUseExpItemMsg);
    route(kEquipPutOn, &HeroController::parseEquipPutOnMsg);
}

void HeroController::sendHeroAdvanceMsg(int petId) {
    getInstance()->raise(kAdvance, petId);
}

void HeroController::sendHeroStarUpMsg(int petId) {
    getInstance()->raise(kStarUp, petId);
}

void HeroController::raise(Command command, int heroId) {
    // A second request before the answer would overwrite the noted hero, and the first reply would
    // then be credited to the wrong one.
    if (isRequestPending(command)) return;
    mRaised[command] = heroId;
    sendRequest(command, {{"petId", heroId}});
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

void HeroController::onRaised(Command command, const Json::Value& data) {
    HeroModel* heroes = HeroModel::getInstance();
    int heroId = std::exchange(mRaised[command], 0);
    // Must come before the merge, which may update this same hero in place and so lose his old
    // numbers.
    if (const HeroParam* hero = heroes->searchHeroById(heroId))
        heroes->setBaseAttriParam(HeroBaseAttriParam::of(*hero));
    mergeChanges(data, {Change::Player, Change::Items, Change::Heroes});
    // The event carries a pointer to a local variable: observers must copy the id and not keep the
    // pointer.
    if (heroId != 0) heroes->notify(command, &heroId);  // else it's the same answer again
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
    // Only the first item counts: a list with ids 7 and 9 gives 7, an empty one gives −1.
    int itemId = items.empty() ? -1 : json::getInt(items[0], "id");
    HeroModel::getInstance()->notify(kEquipPutOn, &itemId);
}
