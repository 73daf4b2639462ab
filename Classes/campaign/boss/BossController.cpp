/*
 * Sends the boss screen's requests and feeds each reply to BossModel. The constructor ties every
 * message to its parser; replies that change the player's belongings are merged into the general
 * models first, then BossModel is updated.
 */
#include "campaign/boss/BossController.h"

#include "campaign/boss/BossModel.h"
#include "core/JsonRead.h"
#include "core/sdk/TalkingData.h"
#include "item/Changes.h"
#include "ui/boxes/LayerWaiting.h"

BossController::BossController() {
    route(BOSS_MAIN_INFO, &BossController::parseBossMainMsg);
    route(BOSS_INSPIRE, &BossController::parseInspireMsg);
    route(BOSS_CLEAR_COOL_TIME, &BossController::parseClearCoolTimeMsg);
    route(BOSS_GET_REWARD, &BossController::parseGetRewardMsg);
    route(BOSS_DAMAGE_RANK, &BossController::parseGetDamageRankMsg);
}

// The indicator is hidden after sending, so that the request does not leave it on the screen.
void BossController::sendGetBossMainMsg() {
    sendRequest(BOSS_MAIN_INFO);
    LayerWaiting::hideWaiting();
}

// The price is kept until parseInspireMsg reports it, so a second call before the reply would
// replace it. sendClearCoolTimeMsg works the same way.
void BossController::sendInspireMsg(int price) {
    mInspirePrice = price;
    sendRequest(BOSS_INSPIRE);
}

void BossController::sendClearCoolTimeMsg(int price) {
    mClearCdPrice = price;
    sendRequest(BOSS_CLEAR_COOL_TIME);
}

void BossController::sendGetRewardMsg(int rewardId) {
    sendRequest(BOSS_GET_REWARD, {{"rewardId", rewardId}});
}

void BossController::sendGetDamageRankMsg() {
    sendRequest(BOSS_DAMAGE_RANK);
}

void BossController::parseBossMainMsg(const Json::Value& data) {
    BossModel::getInstance()->updateMainInfo(data);
}

void BossController::parseInspireMsg(const Json::Value& data) {
    TalkingData::onPurchase("BOSS额外伤害", 1, mInspirePrice);
    mergeChanges(data, {Change::Player});
    BossModel::getInstance()->updateInspiration(data);
}

void BossController::parseClearCoolTimeMsg(const Json::Value& data) {
    TalkingData::onPurchase("BOSS挑战冷却", 1, mClearCdPrice);
    mergeChanges(data, {Change::Player});
    BossModel::getInstance()->clearCoolTime();
}

// The hero changes are read from the top of the reply, those of the player and the items from its
// changeInfo.
void BossController::parseGetRewardMsg(const Json::Value& data) {
    const Json::Value& changes = json::get(data, "changeInfo");
    mergeChanges(data, {Change::Heroes});  // first: a new level notes the stamina before its gift
    mergeChanges(changes, {Change::Player, Change::Items});
    BossModel::getInstance()->updateGotRewards(data);
}

void BossController::parseGetDamageRankMsg(const Json::Value& data) {
    BossModel::getInstance()->updateRanking(data);
}
