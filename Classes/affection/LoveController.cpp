/*
 * Sends the affection requests and hands their replies to LoveModel. The constructor walks
 * kReplies and routes each command to a handler that first reports a purchase, where one was made,
 * and then calls the paired parse method. A second handler tells the model's observers of a
 * refusal. The request methods return nothing: results arrive through the model's notifications.
 */
#include "affection/LoveController.h"

#include "affection/LoveModel.h"
#include "core/net/Requests.h"
#include "core/sdk/TalkingData.h"

namespace {

constexpr int kGiftShop = 2;

// Pairs a command with the model's method for its reply. A new command needs a row here, or the
// constructor sets up no handler for it.
constexpr std::pair<int, void (LoveModel::*)(const Json::Value&)> kReplies[] = {
    {LoveController::kHeroList, &LoveModel::parseHeroListInfoData},
    {LoveController::kSendGift, &LoveModel::parseHeroSendGiftData},
    {LoveController::kPlayMap, &LoveModel::parseHeroPlayMapData},
    {LoveController::kChooseMap, &LoveModel::parseHeroChooseMapData},
    {LoveController::kMapEvent, &LoveModel::parseHeroChooseMapEvent},
    {LoveController::kFingerGuess, &LoveModel::parseHeroFingerGuessData},
    {LoveController::kBuyGift, &LoveModel::parseHeroBuyGiftData},
    {LoveController::kGuessCountInfo, &LoveModel::parseGuessCountInfo},
    {LoveController::kBuyGuessCount, &LoveModel::parseGuessCount},
    {LoveController::kChangeGuess, &LoveModel::parseChangeGuess},
    {LoveController::kGuessPrize, &LoveModel::parseGetGuessPrize},
    {LoveController::kAddAttribute, &LoveModel::parseAddAttribute},
    {LoveController::kResetAttribute, &LoveModel::parseResetAttribute},
};

}  // namespace

LoveController::LoveController() {
    neverRepeat({kChooseMap, kMapEvent, kFingerGuess, kAddAttribute});
    for (const auto& reply : kReplies) {
        const int command = reply.first;
        // Both values are captured by copy, because the handler runs long after this loop has
        // ended.
        auto onData = [command, parse = reply.second](const Json::Value& data) {
            // The prices reported below are those that earlier replies left in the model:
            // parseGuessCountInfo sets guessCountPrice, and parseHeroFingerGuessData sets
            // changeGuessPrice.
            LoveModel* model = LoveModel::getInstance();
            if (command == kBuyGuessCount)
                TalkingData::onPurchase("情缘猜拳次数", 1, model->getGuessing().guessCountPrice);
            if (command == kChangeGuess && mPaidForWin)
                TalkingData::onPurchase("情缘猜拳必胜", 1, model->getGuessing().changeGuessPrice);
            (model->*parse)(data);
        };
        route(command, onData, [command](const Json::Value&) {
            // Observers get a pointer to the refused command's number, so one event serves all the
            // commands.
            LoveModel::getInstance()->notify(LOVE_EVENT_REFUSED, &command);
        });
    }
}

void LoveController::getHeroListInfo() {
    sendRequest(kHeroList);
}

void LoveController::sendGift(int petId, int itemId, int count) {
    sendRequest(kSendGift, {{"petId", petId}, {"itemId", itemId}, {"count", count}});
}

void LoveController::buyGift(int itemId, int amount) {
    sendRequest(kBuyGift, {{"itemId", itemId}, {"amount", amount}, {"module", kGiftShop}});
}

void LoveController::playMap(int petId) {
    sendRequest(kPlayMap, {{"petId", petId}});
}

void LoveController::chooseMap(int petId, int mapId) {
    sendRequest(kChooseMap, {{"petId", petId}, {"mapId", mapId}});
}

void LoveController::mapEvent(int petId, int mapId, int curCoords, int tarCoords, int event) {
    sendRequest(kMapEvent, {{"petId", petId},
                            {"mapId", mapId},
                            {"curCoords", curCoords},
                            {"tarCoords", tarCoords},
                            {"event", event}});
}

void LoveController::fingerGuess(int petId, FINGER_ENTER_TYPE hand) {
    // The player's hand travels under "outcome"; the reply has a key of the same name, which the
    // model stores as the outcome of the guess.
    sendRequest(kFingerGuess, {{"petId", petId}, {"outcome", static_cast<int>(hand)}});
}

void LoveController::changeGuess(int petId, int type) {
    // Set before sending, because the reply's handler reads it to tell a bought win from an
    // accepted result. Accepting clears what an earlier payment left.
    mPaidForWin = type == kPayForWin;
    sendRequest(kChangeGuess, {{"petId", petId}, {"type", type}});
}

void LoveController::buyGuessCountInfo(int petId) {
    sendRequest(kGuessCountInfo, {{"petId", petId}});
}

void LoveController::buyGuessCount(int petId) {
    sendRequest(kBuyGuessCount, {{"petId", petId}});
}

void LoveController::getGuseePrize(int petId, int index) {
    sendRequest(kGuessPrize, {{"petId", petId}, {"index", index}});
}

void LoveController::addAttribute(int petId, int type) {
    sendRequest(kAddAttribute, {{"petId", petId}, {"type", type}});
}

void LoveController::resetAttribute(int petId) {
    sendRequest(kResetAttribute, {{"petId", petId}});
}
