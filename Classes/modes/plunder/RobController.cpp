/*
 * Sends the plunder's requests by message number and passes the replies on to RobModel, which
 * notifies its observers. The constructor binds each number to its handler: replies that touch the
 * countdown or the remembered truce flag go to members, the others to free functions. Where a
 * reply carries changes to the player's goods, they are merged before the model is told, so that
 * observers read the new state. The truce's countdown is kept here and reports its seconds through
 * the model as well.
 */
#include "modes/plunder/RobController.h"

#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"
#include "maincity/LevelUpController.h"
#include "modes/plunder/RobModel.h"
#include "ui/boxes/CustomGoldTips.h"

namespace {

constexpr int kMainInfo = 14021, kRest = 14022, kCompose = 14023;
constexpr int kEnemies = 14042, kRecord = 14046, kRobTen = 14047, kRobTenAgain = 14048;
constexpr int kPlundered = 99005;

constexpr int kTrucePriceRow = 10099;

// The items are merged first, so that an observer of ROB_COMPOSED who counts tools and chips anew
// gets the numbers after the composition.
void procCompose(const Json::Value& data) {
    mergeChanges(data, {Change::Items});
    RobModel::getInstance()->onComposeResult();
}

void procRefreshEnemy(const Json::Value& data) {
    std::vector<tagROB_PLAYER_INFO> enemies;
    for (auto& enemy : json::getArray(data, "playerList"))
        enemies.push_back({.enemyId = json::getInt(enemy, "enemyId"),
                           .name = json::getString(enemy, "name"),
                           .petResId = json::getInt(enemy, "petResId"),
                           .matrixIds = readMatrixIds(enemy),
                           .level = json::getInt(enemy, "level"),
                           .atk = json::getInt(enemy, "atk"),
                           .pro = json::getInt(enemy, "pro")});
    // Set before updateEnemy notifies, so that an observer of the new list already finds the
    // fightId that came with it.
    RobModel::getInstance()->fightId = json::getInt(data, "fightId");
    RobModel::getInstance()->updateEnemy(std::move(enemies));
}

void procRobRecord(const Json::Value& data) {
    std::vector<tagROB_RECORDS_INFO> records;
    for (auto& record : json::getArray(data, "recordList"))
        records.push_back({.nickname = json::getString(record, "nickname"),
                           .petResId = json::getInt(record, "petResId"),
                           .level = json::getInt(record, "level"),
                           .id = json::getInt(record, "id"),
                           .itemId = json::getInt(record, "itemId"),
                           .amount = json::getInt(record, "amount"),
                           .succflag = json::getInt(record, "succflag"),
                           .flag = json::getInt(record, "flag"),
                           .datetime = json::getString(record, "datetime")});
    RobModel::getInstance()->updateRobRecord(std::move(records));
}

void procRobTenResult(const Json::Value& data) {
    mergeChanges(data, {Change::Heroes, Change::Player, Change::Items});
    tagROB_TEN_RESULT ten{.robflag = json::getInt(data, "robflag"),
                          .fragId = json::getInt(data, "fragId"),
                          .fragAmount = json::getInt(data, "fragAmount"),
                          .costEnergy = json::getInt(data, "costEnergy")};
    for (auto& items : json::getArray(data, "getItemList")) {
        // The reference holds only until the next emplace_back, which may move the vector's
        // elements.
        tagROB_RESULT_INFO& result = ten.results.emplace_back();
        // Read after emplace_back, so the first entry gets 1 and the tenth 10. createRobResultItem
        // puts this number into a picture's file name.
        result.ordinal = static_cast<int>(ten.results.size());
        for (auto& item : json::toArray(items))
            result.items.emplace(json::getInt(item, "id"), json::getInt(item, "amount"));
        // An entry without items keeps its place and ordinal, but its coin, exp and energy stay at
        // 0.
        if (result.items.empty()) continue;
        // Coin and exp are read from the reply as a whole, not from the entry, so all entries with
        // items carry the same figures.
        result.getCoin = json::getInt(data, "getCoin");
        result.getExp = json::getInt(data, "getExp");
        result.costEnergy = ten.costEnergy;
    }
    RobModel::getInstance()->updateRobTenResult(std::move(ten));
    LevelUpController::getInstance()->checkLevelUp(nullptr);
}

// No method here sends this number, so it comes without a request of this class. Observers are
// only told that the chips changed and have to count them anew.
void procRobPushUpdate(const Json::Value& data) {
    mergeChanges(data, {Change::Items});
    RobModel::getInstance()->updateRobToolsAndChips();
}

}  // namespace

// The callback looks the model up at each report and captures nothing, so no pointer to it is kept
// here.
RobController::RobController() : mTruce([](int seconds) { RobModel::getInstance()->onCountDown(seconds); }) {
    route(kMainInfo, &RobController::procRobMainInfo);
    route(kRest, &RobController::procRest);
    route(kCompose, procCompose);
    route(kEnemies, procRefreshEnemy);
    route(kRecord, procRobRecord);
    route(kRobTen, procRobTenResult);
    route(kRobTenAgain, procRobTenResult);
    route(kPlundered, procRobPushUpdate);
}

void RobController::handleRobMainInfo() {
    sendRequest(kMainInfo);
}

// With avoidtime 0 and no countdown running, the timer is left alone. The energy is optional:
// without that field the player keeps his value.
void RobController::procRobMainInfo(const Json::Value& data) {
    const tagRob_Main_Info info{json::getInt(data, "avoidtime"), json::getInt(data, "avoidamount")};
    // A countdown that still runs is ended by a 0.
    if (info.avoidtime >= 1 || mTruce.isRunning()) startRestTimer(info.avoidtime);
    MainModel* player = MainModel::getInstance();
    if (json::has(data, "energy")) player->setEnergy(json::getInt(data, "energy"));
    player->notifyObservers(nullptr);
    RobModel::getInstance()->updateMainInfo(info);
}

void RobController::handleCompose(int toolId, ROB_COMPOSE_FLAG flag) {
    sendRequest(kCompose, {{"id", toolId}, {"flag", flag}});
}

void RobController::handleRefreshEnemy(int fragId) {
    sendRequest(kEnemies, {{"fragId", fragId}});
}

void RobController::handleRobRecord() {
    sendRequest(kRecord);
}

void RobController::handleRobTen() {
    sendRequest(kRobTen);
}

// --- the truce

void RobController::handleRest(ROB_REST_FLAG flag) {
    // A truce paid with a token has the price 0; only the gold one takes its price from the table.
    const int price = flag == ROB_REST_GOLD ? DataManager::getInstance()->getSystemNumber(kTrucePriceRow) : 0;
    if (!checkGold(price)) return;
    // Remembered because procRest doesn't read the flag from the reply. It is set only after the
    // gold check, so a refused attempt leaves the former value.
    mRestFlag = flag;
    sendRequest(kRest, {{"flag", flag}});
}

void RobController::procRest(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    if (mRestFlag == ROB_REST_GOLD) TalkingData::onPurchase("金币免战", 1, RobModel::getRestCost());
    // The token count is stored before the countdown starts, so that observers of its seconds find
    // the new count.
    RobModel::getInstance()->truceTokens = json::getInt(data, "avoidamount");
    startRestTimer(json::getInt(data, "avoidtime"));
}

void RobController::startRestTimer(int seconds) {
    // A negative number is ignored and leaves a running countdown as it is. 0 is let through,
    // since procRobMainInfo ends a countdown with it.
    if (seconds >= 0) mTruce.start(seconds);
}
