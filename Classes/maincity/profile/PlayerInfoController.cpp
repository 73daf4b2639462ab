/*
 * Sends the profile's requests and turns the replies into changes of the player's data, then
 * announces them through PlayerInfoModel, which the profile window observes. Two things are kept
 * between request and reply: the random names not offered yet, and the name asked for, since the
 * rename reply isn't read for one.
 */
#include "maincity/profile/PlayerInfoController.h"

#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"
#include "maincity/profile/PlayerInfoModel.h"

namespace {

constexpr int kRenameCostRow = 10090;

}  // namespace

PlayerInfoController::PlayerInfoController() {
    // The login's controller hears this one too, and shows its refusal.
    routeUnchecked(PlayerInfoModel::kRandomNames, &PlayerInfoController::parseRandomNames);
    route(PlayerInfoModel::kRename, &PlayerInfoController::parseRename);
    route(PlayerInfoModel::kExchange, &PlayerInfoController::parseExchange);
}

int PlayerInfoController::getRenameCost() {
    return DataManager::getInstance()->getSystemNumber(kRenameCostRow);
}

void PlayerInfoController::sendGetRandomNameMsg(int sex) {
    sendRequest(PlayerInfoModel::kRandomNames, {{"sex", sex}});
}

// The player's present name is dropped first, and then every copy of the name handed out: from A,
// B, A the first call gives A and leaves just B. The name is copied out before erasing, because a
// reference to the front element would change under the erase.
std::string PlayerInfoController::takeRandomName() {
    std::erase(mRandomNames, MainModel::getInstance()->getMainParam().name);
    if (mRandomNames.empty()) return "";
    std::string name = mRandomNames.front();
    std::erase(mRandomNames, name);
    return name;
}

void PlayerInfoController::sendModifyNickNameMsg(const std::string& name) {
    mAskedName = name;
    sendRequest(PlayerInfoModel::kRename, {{"nickname", name}});
}

void PlayerInfoController::sendExchangeMsg(const std::string& code) {
    sendRequest(PlayerInfoModel::kExchange, {{"id", code}});
}

void PlayerInfoController::parseRandomNames(const Json::Value& reply) {
    if (json::getInt(reply, "result") != 1) return;
    // Names left from an earlier request are dropped; they may have been asked for another sex.
    mRandomNames.clear();
    for (const Json::Value& name : json::getArray(json::get(reply, "data"), "nameList"))
        mRandomNames.push_back(json::toString(name));
    PlayerInfoModel::getInstance()->notify(PlayerInfoModel::kRandomNames);
}

void PlayerInfoController::parseRename(const Json::Value& data) {
    if (mAskedName.empty()) return;  // nobody here has asked: there is no new name
    MainModel* player = MainModel::getInstance();
    // The balance is touched only when the reply brings one; the price itself is not subtracted
    // here.
    if (json::has(data, "getGold")) player->setGold(json::getInt(data, "getGold"), false);
    TalkingData::onPurchase("修改昵称", 1, getRenameCost());
    player->getMainParam().name = mAskedName;
    // The name is held twice, by the player and by his main hero, so both are changed before any
    // observer is told.
    if (HeroParam* hero = HeroModel::getInstance()->getMainHero()) hero->name = mAskedName;
    player->notifyObservers(nullptr);
    PlayerInfoModel::getInstance()->notify(PlayerInfoModel::kRename);
}

void PlayerInfoController::parseExchange(const Json::Value& data) {
    Gains gains;
    mergeChanges(json::get(data, "changeInfo"), {Change::Player, Change::Heroes, Change::Items}, &gains);
    // This is the model's own list, which the window shows on kExchange; it is cleared so that the
    // gifts of an earlier code don't come up again.
    ItemCounts& gifts = PlayerInfoModel::getInstance()->getNewTools();
    gifts.clear();
    // Going through the wanted ids outside and the gains inside fixes the order as gold, coins,
    // then items: gains of 500 coins and 20 gold are listed as 20 gold, 500 coins. Other
    // currencies are merged into the player's data but not listed.
    for (int money : {kGoldId, kCoinId})
        for (const auto& [id, amount] : gains.currencies)
            if (id == money) gifts.push_back({id, amount});
    for (const tagTOOL_New_INFO& item : gains.newItems)
        gifts.push_back({item.templateId, item.amount});
    PlayerInfoModel::getInstance()->notify(PlayerInfoModel::kExchange);
}
