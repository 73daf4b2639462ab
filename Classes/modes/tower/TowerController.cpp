/*
 * Sends the requests of the tower and the trial and turns the replies into calls on TowerModel,
 * which keeps the state and tells the screens. The constructor ties message numbers to their
 * readers; a reply may come after its window has closed, so some readers first check that their
 * subject still exists. Gold, items and backpack counts are stored before the event that shows
 * them. The controller itself holds what spans a request and its reply: the buff being bought, the
 * floor of the last chest, an unanswered treasure request, and the sweep's countdown and result.
 */
#include "modes/tower/TowerController.h"

#include <algorithm>
#include <charconv>

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/net/LoginCommand.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"
#include "maincity/LevelUpController.h"
#include "modes/tower/TowerModel.h"
#include "ui/boxes/CustomTips.h"

namespace {

constexpr int kTowerInfo = 14014;
constexpr int kSweep = 14017;
constexpr int kSweepSettlement = 14018;
constexpr int kTowerRanking = 14019;
constexpr int kResetTower = 14020;
constexpr int kTrailInfo = 14031;
constexpr int kBuyBuff = 14037;
constexpr int kTrailRanking = 14038;
constexpr int kTrailReward = 14039;
constexpr int kTrailOpponents = 14050;
constexpr int kOpenTreasure = 14051;
constexpr int kRefreshTreasure = 14052;

TowerModel& model() {
    return *TowerModel::getInstance();
}

int gold() {
    return MainModel::getInstance()->getMainParam().gold;
}

/// 0 for a text that is no number.
int toNumber(const std::string& text) {
    // from_chars() leaves the 0 in place when it fails, also for a number too large for an int. It
    // stops at the first other character, so "12a" gives 12.
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// Keeps the order of the list, since the model takes the next price from the front. An unreadable
// price stays in as 0, because the length counts too: it tells how many refreshes or openings are
// left.
std::deque<int> readPrices(const Json::Value& data, const char* name) {
    std::deque<int> prices;
    for (const Json::Value& price : json::getArray(data, name))
        prices.push_back(toNumber(json::toString(price)));
    return prices;
}

std::map<std::string, float> readBonuses(const Json::Value& data) {
    std::map<std::string, float> bonuses;
    // Member names can be asked of an object only; a missing or differently shaped list gives no
    // bonuses.
    if (const Json::Value& list = json::get(data, "buffList"); list.isObject())
        for (const std::string& name : list.getMemberNames())
            bonuses[name] = static_cast<float>(json::toDouble(list[name]));
    return bonuses;
}

tagUI_TRAIL_RANKING_PARAM readRanking(const Json::Value& data) {
    tagUI_TRAIL_RANKING_PARAM ranking;
    ranking.orderNum = std::max(json::getInt(data, "orderNum"), 0);
    ranking.topId = std::max(json::getInt(data, "topId"), 0);
    for (const Json::Value& entry : json::getArray(data, "orderList")) {
        // The size before the insertion is the zero-based place, so the entries 0, 1 and 2 are the
        // top three.
        const int index = static_cast<int>(ranking.list.size());
        ranking.list.push_back({.index = index,
                                .petResId = json::getInt(entry, "petResId"),
                                .nickname = json::getString(entry, "nickname"),
                                .totalAtk = json::getInt(entry, "totalAtk"),
                                .topId = std::max(json::getInt(entry, "topId"), 0),
                                .matrixIds = readMatrixIds(entry),
                                .isTopThree = index < 3,
                                .vipLevel = json::getInt(entry, "vipLevel"),
                                .group = json::getString(entry, "group")});
    }
    return ranking;
}

void takeGold(const Json::Value& data) {
    // A reply without the field leaves the gold as it is, instead of setting it to 0.
    if (json::has(data, "gold")) MainModel::getInstance()->setGold(json::getInt(data, "gold"), false);
}

void takeBackpackCounts(const Json::Value& data) {
    // "pkgsize" decides for both counts; without it neither is touched.
    if (json::has(data, "pkgsize"))
        ToolModel::getInstance()->updateBackpackUsedCount(json::getInt(data, "pkgUsesize"),
                                                          json::getInt(data, "pkgsize"));
}

void takeLoot(const Json::Value& data) {
    if (json::has(data, "coin")) MainModel::getInstance()->setSilver(json::getInt(data, "coin"));
    takeGold(data);
    mergeChanges(data, {Change::Items});
    takeBackpackCounts(data);
}

void parseReset(const Json::Value& data) {
    takeGold(data);
    MainModel::getInstance()->notifyObservers(nullptr);
    // The price has to be read before resetTower(), which may count one more paid reset and so
    // move on to the next price.
    TalkingData::onPurchase("重置千层塔", 1, model().getTowerResetCost());
    model().resetTower();
}

void parseTrailInfo(const Json::Value& data) {
    // A floor that the table doesn't know becomes floor 1, which checkCurFloor() below takes for a
    // fresh start.
    const int floor = json::getInt(data, "curId");
    model().updateTrailMainInfo({.curFloor = model().checkTrailFloorIsValid(floor) ? floor : 1,
                                 .topFloor = json::getInt(data, "topId"),
                                 .buffList = readBonuses(data),
                                 .score = json::getInt(data, "score"),
                                 .starNum = json::getInt(data, "starNum"),
                                 .gold = json::getInt(data, "gold"),
                                 .topFlag = json::getInt(data, "topFlag") == 1});
    // Must follow the update: it may step the floor just stored back by one, and it announces the
    // result.
    TowerController::getInstance()->checkCurFloor(TOWER_TRAIL);
}

void parseOpponents(const Json::Value& data) {
    std::map<int, tagTrailOp> opponents;
    // The reply has the opponents under the keys "1" to "3", one for each difficulty.
    for (int level = 1; level <= 3; ++level) {
        const Json::Value& enemy = json::get(json::get(data, "enemyInfo"), std::to_string(level).c_str());
        opponents[level] = {json::getInt(enemy, "id"), json::getString(enemy, "name"),
                            json::getInt(enemy, "level"), json::getInt(enemy, "totalAtk"),
                            readMatrixIds(enemy)};
    }
    model().updateTrailOp(opponents);
    // Announced after the cards, and only for a difficulty from 1 to 3; any other number means
    // there is nothing to mark.
    if (const int taken = json::getInt(data, "hardLevel"); opponents.contains(taken))
        model().updateTrailOpState(taken);
}

void parseTrailReward(const Json::Value& data) {
    // The reply has only the new totals.
    std::map<int, int> gains;
    // The gain is the new total less what the backpack holds now, so this has to run before
    // takeLoot() merges the totals. With 5 held and a total of 8 the gain is 3; after the merge it
    // would be 0. The 64-bit difference can't overflow before it is clamped.
    for (auto [id, total] : readItemCounts(json::get(data, "itemList"), "templateId", "stack"))
        gains.try_emplace(id,
                          clampToInt(int64_t{total} - ToolModel::getInstance()->searchNumByTemplateId(id)));
    takeLoot(data);
    model().resetTreasureData();  // an earlier one may have come too late for its window
    // An "eventTyp" that is absent or -1 means no box, and hasTreasure() stays false.
    if (json::has(data, "eventTyp") && json::getInt(data, "eventTyp") != -1)
        model().setTreasure(json::getInt(data, "boxId"), readPrices(data, "refreshCostList"),
                            readPrices(data, "costList"));
    // Comes last, so that whoever hears of the reward already finds the box in the model.
    model().updateTrailReward(gains);
}

void parseOpenTreasure(const Json::Value& data) {
    // The loot is taken even if the window is gone, since the opening has been paid for.
    takeLoot(data);
    if (!model().hasTreasure()) return;  // its window was closed meanwhile
    // Read before onTreasureOpend() drops this price from the front of the list.
    TalkingData::onPurchase("开启宝藏", 1, model().getNextTreasureCost());
    const ItemCounts shown = readItemCounts(json::get(data, "showItem"), "id", "amount");
    // Of the items in the reply the one with the lowest id counts as won. An empty list records no
    // opening, and the price stays in front.
    if (const auto won = std::ranges::min_element(shown, {}, &ItemCount::id); won != shown.end())
        model().onTreasureOpend(won->id, won->count);
    // Copies the new gold from MainModel into the trial's record, which announces that record
    // again.
    model().updateGold(gold());
}

void parseRefreshTreasure(const Json::Value& data) {
    takeGold(data);
    if (!model().hasTreasure()) return;
    // As with an opening, the price is read before refreshTreasure() removes it.
    TalkingData::onPurchase("刷新宝藏", 1, model().getRefreshTreasureCost());
    model().refreshTreasure(json::getInt(data, "boxId"), false);
    model().updateGold(gold());
}

void tellTreasureRefused(const Json::Value&) {
    model().notify(OBS_TOWER_TREASURE_REFUSED);
}

}  // namespace

TowerController::TowerController() {
    using Data = const Json::Value&;
    route(kTowerInfo, &TowerController::parseTowerMainInfo);
    route(kSweep, [this](Data data) { mSweep.start(json::getInt(data, "needSeconds")); });
    route(kSweepSettlement, &TowerController::parseSweepSettlement);
    route(kResetTower, &parseReset);
    route(kTowerRanking, [](Data data) { model().updateRanking(TOWER_TOWER, readRanking(data)); });
    route(kTrailRanking, [](Data data) { model().updateRanking(TOWER_TRAIL, readRanking(data)); });
    // The seals are noted before the parser overwrites them. If there are fewer afterwards, a
    // purchase still in doubt has gone through: from 12 seals to 9 means bought, 12 and 12 means
    // not. Without such a purchase settleBuff() does nothing.
    route(kTrailInfo, [this](Data data) {
        const int seals = model().trailInfo.starNum;
        parseTrailInfo(data);
        settleBuff(model().trailInfo.starNum < seals);
    });
    route(kTrailOpponents, &parseOpponents);
    route(kTrailReward, &parseTrailReward);
    // The first handler takes a success, the second a refusal, which puts the buff back to
    // unbought.
    route(
        kBuyBuff,
        [this](Data data) {
            settleBuff(true);
            model().updateStarCount(json::getInt(data, "starNum"), readBonuses(data));
        },
        [this](Data) { settleBuff(false); });
    // Wraps a reader so that success and refusal alike mark the treasure request as answered,
    // before the reader tells any observer.
    auto answered = [this](void (*read)(Data)) {
        return [=, this](Data data) {
            mTreasureAsked = false;
            read(data);
        };
    };
    route(kOpenTreasure, answered(parseOpenTreasure), answered(tellTreasureRefused));
    route(kRefreshTreasure, answered(parseRefreshTreasure), answered(tellTreasureRefused));
    routeUnchecked(kAccountRenewed, [this](Data news) {
        // exchange() gives the old flag, true if an opening or refresh was without an answer until
        // now. The flag stays set only while such a request is still pending.
        const bool isLost = std::exchange(mTreasureAsked, isTreasureAwaited());
        // It was done, and nobody can tell what the wheel holds now.
        if (isLost && json::getBool(news, "changed")) model().resetTreasureData();
    });
    // Each of these uses something up, so sending it a second time could cost the player twice.
    neverRepeat({kResetTower, kBuyBuff, kRefreshTreasure});
}

void TowerController::handleRanking(TOWER_TYPE mode) {
    sendRequest(mode == TOWER_TOWER ? kTowerRanking : kTrailRanking);
}

// For the trial this counts on a floor fresh from the server: a second call during the same offer
// would step back once more. If the server says 8 and the offer was won on 7, the current floor
// becomes 7 until endBuffOffer() moves it on.
void TowerController::checkCurFloor(TOWER_TYPE mode) {
    if (mode == TOWER_TOWER) return model().updateTowerFloor();
    if (model().getTrailCurFloor() == 1) {
        // It is another day.
        model().setBuffTriggered(false);
        model().resetTreasureData();
    }
    // The server is a floor ahead of an open offer, unless that was won on the last one.
    if (model().isBuffTriggered() && !model().trailInfo.topFlag) model().updateTrailCurFloorNum(-1);
    model().updateTrailFloor();
}

// --- the tower

void TowerController::handleTowerMainInfo() {
    // The floors are loaded once, and before the request, because the reply's ids are looked up
    // among them. Without them each id would turn into floor 0.
    if (!model().hasTowerFloors()) parseTowerLocalInfo();
    sendRequest(kTowerInfo);
}

void TowerController::parseTowerLocalInfo() {
    std::map<int, tagBarrierInfo> floors;
    for (const auto& [id, row] : DataManager::getInstance()->getDTBarrier()->getTableData()) {
        // The table holds other kinds of barriers too; only those of the tower become floors.
        if (row.getIntData("type") != BARRIER_TOWER) continue;
        tagBarrierInfo& floor = floors[id];
        floor.id = id;
        floor.name = row.getStringData("name");
        floor.enterLv = row.getIntData("enterLv");
        floor.des = row.getStringData("des");
        StringFormat::parseCsvStringMap(row.getStringData("rewardShow"), floor.towerRewardShow);
        floor.bossShow = row.getIntData("bossShow");
        floor.coin = row.getIntData("coin");
        floor.exp = row.getIntData("exp");
    }
    model().updateTowerFloorInfo(std::move(floors));
}

void TowerController::parseTowerMainInfo(const Json::Value& data) {
    const int seconds = json::getInt(data, "needSeconds");
    // An id such as 200007 becomes floor 7. An unknown id gives 0, which is raised to 1 for the
    // current floor but kept for the top floor.
    model().updateTowerMainInfo({.curFloor = std::max(model().towerId2Floor(json::getInt(data, "curId")), 1),
                                 .topFloor = model().towerId2Floor(json::getInt(data, "topId")),
                                 .sweeping = seconds > 0,
                                 .needSeconds = seconds,
                                 .cleanUpFlag = json::getInt(data, "cleanUpFlag") != 0,
                                 .resetcount = json::getInt(data, "resetcount"),
                                 .topFlag = json::getInt(data, "topFlag") == 1});
    checkCurFloor(TOWER_TOWER);
    // Starts after the model has the new state, so the first tick finds the sweep already
    // recorded.
    if (seconds > 0) mSweep.start(seconds);
}

void TowerController::handleTowerReward() {
    model().updateTowerRewardPreview();
}

bool TowerController::handlePreResetTower() const {
    return model().towerInfo.resetcount > 0;
}

bool TowerController::handlePreResetTower2() const {
    const int price = model().getTowerResetCost();
    // A negative price means that the tables name none; without the first test any amount of gold
    // would cover it.
    return price >= 0 && gold() >= price;
}

void TowerController::handleResetTower() {
    sendRequest(kResetTower);
}

// --- its sweep

void TowerController::handleTowerSweep() {
    sendRequest(kSweep);
}

void TowerController::handleTowerSweepSettlement() {
    // The end of the countdown and a caller from outside may both ask for the result; a second
    // request isn't sent while the first is under way.
    if (!isRequestPending(kSweepSettlement)) sendRequest(kSweepSettlement);
}

// The screens get the 0 too, before the result is asked for.
void TowerController::refreshCountDown(int seconds) {
    model().onCountDown(seconds);
    if (seconds == 0) handleTowerSweepSettlement();
}

void TowerController::parseSweepSettlement(const Json::Value& data) {
    mSettlement.getExp = json::getInt(data, "getExp");
    mSettlement.getCoin = json::getInt(data, "getCoin");
    // The items come as an object with the item id as the key and the count as the value.
    if (const Json::Value& items = json::get(data, "getItemList"); items.isObject())
        for (const std::string& id : items.getMemberNames())
            mSettlement.getItemList.try_emplace(toNumber(id), json::toInt(items[id]));

    // The changes are applied before the result is announced, so that observers find the new
    // heroes, items and player values. The check for a new level comes last, as it needs the
    // merged player.
    const Json::Value& changes = json::get(data, "changeInfo");
    takeBackpackCounts(changes);
    mergeChanges(changes, {Change::Heroes, Change::Items, Change::Player});
    model().updateSweepSettlement(mSettlement);
    LevelUpController::getInstance()->checkLevelUp(nullptr);
}

// The held result is emptied before observers hear that it was shown. Without `clear`, a result
// with no experience, coins or items counts as none and isn't announced.
void TowerController::checkUISweepSettlement(bool clear) {
    if (clear) {
        mSettlement = {};
        model().checkUISweepSettlement();
    } else if (mSettlement.getExp || mSettlement.getCoin || !mSettlement.getItemList.empty()) {
        model().updateSweepSettlement(mSettlement);
    }
}

// --- the trial

void TowerController::handleTailMainInfo() {
    sendRequest(kTrailInfo);
}

void TowerController::handleGetTrailOp() {
    sendRequest(kTrailOpponents);
}

void TowerController::handleTrailReward() {
    // Remembered for handleRewardClose(), which has to know whether the floor has changed since.
    mRewardFloor = model().getTrailCurFloor();
    sendRequest(kTrailReward);
}

bool TowerController::isRewardAwaited() const {
    return isRequestPending(kTrailReward);
}

bool TowerController::handleRewardClose() {
    // Unless the server has told the next floor meanwhile.
    if (model().getTrailCurFloor() == mRewardFloor) model().updateTrailCurFloorNum(1);
    return model().hasTreasure();
}

// Needs no request, as the offer is already in the model.
void TowerController::handleBuffContent() {
    model().updateBuff();
}

void TowerController::handleBuyBuff(int buffId, int petId) {
    // A refusal doesn't say which buff it means: one at a time.
    if (buffId == kNoBuff || isRequestPending(kBuyBuff)) return;
    if (model().trailInfo.starNum < model().getBuffPrice(buffId)) return CustomTips::show("印章数量不足");
    // Lasts until settleBuff() clears it, so a later reply with the trial's state can still decide
    // the purchase.
    mBuffBeingBought = buffId;
    sendRequest(kBuyBuff, {{"buffId", buffId}, {"petId", petId}});
    // Shown as bought at once; a refusal takes it back through settleBuff(false).
    model().updateBuffState(buffId, true);
}

bool TowerController::isBuffAwaited() const {
    return isRequestPending(kBuyBuff);
}

// The reply with the trial's state carries the seals, and its handler compares them with the
// earlier count to settle the purchase.
void TowerController::checkBuff() {
    if (mBuffBeingBought != kNoBuff) handleTailMainInfo();
}

// The pending id is cleared as it is read, so each purchase is settled once, whichever reply comes
// first. A call with nothing pending does nothing.
void TowerController::settleBuff(bool bought) {
    if (mBuffBeingBought != kNoBuff)
        model().updateBuffState(std::exchange(mBuffBeingBought, kNoBuff), bought);
}

bool TowerController::handleCloseBuff() {
    // False keeps the offer open while an unbought buff is still within the player's seals.
    if (!model().isBuffAllApplied()) return false;
    endBuffOffer();
    return true;
}

// During the offer the current floor is the one just won, so ending it takes the step: from 7 to
// 8, or to a finished trial after the last floor.
void TowerController::endBuffOffer() {
    model().setBuffTriggered(false);
    model().updateTrailCurFloorNum(1);
}

bool TowerController::handleOpenTreasure() {
    if (gold() < model().getNextTreasureCost()) return false;
    // Set before sending, so that the answer is what clears it.
    mTreasureAsked = true;
    sendRequest(kOpenTreasure);
    return true;
}

TowerController::RefreshResult TowerController::handleRefreshTreasure() {
    // Has to come before the price, which is -1 when no refresh is left and would look affordable.
    if (model().getRefreshesLeft() == 0) return kNoRefreshLeft;
    if (gold() < model().getRefreshTreasureCost()) return kRefreshTooDear;
    mTreasureAsked = true;
    sendRequest(kRefreshTreasure);
    return kRefreshSent;
}

bool TowerController::isTreasureAwaited() const {
    return isRequestPending(kOpenTreasure) || isRequestPending(kRefreshTreasure);
}

void TowerController::handleTreasureClose() {
    // Replies that arrive later find no box and leave its state alone.
    model().resetTreasureData();
}
