/*
 * Holds the state of the tower and the trial and passes news of it to observers. tell() hands out
 * a pointer to the data, often a local variable, so an observer must copy what it wants to keep.
 * The tower's floors have to be loaded before its state arrives, since ids are checked and floors
 * counted against them, while the trial's floors are looked up in the tables directly. A buff
 * offer and a treasure box live beside this as short-lived states that are opened, changed and
 * dropped again.
 */
#include "modes/tower/TowerModel.h"

#include <algorithm>
#include <cstdlib>

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "shop/DailyPrice.h"

namespace {

constexpr int kResetPricesRow = 10075;  // of SYSTEM.d
constexpr char kVipColumn[] = "tower";
constexpr int kDefaultFigure = 41003;
constexpr int kDifficulties = 3;

// A reference, so that resetTower() can raise the count in place.
int& paidResetsToday() {
    return MainModel::getInstance()->getTradingStatus().towerNum;
}

/// A cell with a number for each difficulty.
std::vector<int> readByDifficulty(const RowData& floor, const char* column) {
    std::vector<int> numbers;
    StringFormat::parseCsvStringVec(floor.getStringData(column), numbers);
    // Short cells are filled with 0 and long ones cut, so callers may index all three
    // difficulties.
    numbers.resize(kDifficulties);
    return numbers;
}

// The sign of the opponent's id picks the table: positive for heroes, negative for monsters.
// Without an opponent, or for a cell with id -1, the cell's own stars serve. An id without a row
// gives 0.
int getQuality(int opponentId, matrixData cell) {
    if (cell.id == -1 || opponentId == 0) return cell.stars;
    auto* tables = DataManager::getInstance();
    const RowData* row =
        opponentId > 0 ? tables->searchHeroAdvanceById(cell.id) : tables->searchMonsterById(cell.id);
    return row ? row->getIntData("qua") : 0;
}

// -1 tells an empty list from a price of 0.
int frontOf(const std::deque<int>& prices) {
    return prices.empty() ? -1 : prices.front();
}

void dropFront(std::deque<int>& prices) {
    if (!prices.empty()) prices.pop_front();
}

}  // namespace

// --- floors of either mode

int TowerModel::getCurFloor(TOWER_TYPE mode) const {
    return mode == TOWER_TOWER ? towerInfo.curFloor : trailInfo.curFloor;
}

bool TowerModel::isLogicCurFloor(TOWER_TYPE mode, int floor) const {
    // getCurFloor() answers for the trial whenever the mode isn't the tower, so without the first
    // test the chooser would match the trial's floor.
    return mode != TOWER_CHOOSER && floor == getCurFloor(mode);
}

bool TowerModel::hasFloor(TOWER_TYPE mode, int floor) const {
    return mode == TOWER_TOWER ? checkTowerFloorIsValid(floor) : checkTrailFloorIsValid(floor);
}

bool TowerModel::isFinished(TOWER_TYPE mode) const {
    return mode == TOWER_TOWER ? towerInfo.topFlag : trailInfo.topFlag;
}

TOWER_FIGHT_TYPE TowerModel::getFightType(TOWER_TYPE mode, int floor) const {
    if (mode == TOWER_TOWER) return TOWER_FIGHT_BATTLE;
    const RowData* row = DataManager::getInstance()->searchTrailById(floor);
    // Only type 1 is a battle; a floor without a row counts as a reward.
    return row && row->getIntData("type") == 1 ? TOWER_FIGHT_BATTLE : TOWER_FIGHT_REWARD;
}

int TowerModel::getOpResId(TOWER_TYPE mode, int floor) const {
    if (mode == TOWER_TOWER) {
        if (const tagBarrierInfo* info = findTowerFloor(floor)) return info->bossShow;
    } else if (mode == TOWER_TRAIL) {
        const auto& heroes = HeroModel::getInstance()->getHeroList();
        // Drawn anew at each call, so asking twice for the same floor may give two figures. The
        // test for an empty list also prevents a division by zero.
        if (!heroes.empty()) return heroes[lrand48() % heroes.size()]->resId;
    }
    return kDefaultFigure;
}

void TowerModel::updateRanking(TOWER_TYPE mode, const tagUI_TRAIL_RANKING_PARAM& ranking) {
    tell(mode == TOWER_TRAIL ? OBS_TOWER_TRAIL_RANKING : OBS_TOWER_TOWER_RANKING, ranking);
}

// --- the tower

int TowerModel::towerId2Floor(int id) const {
    // With the base of 200000, id 200012 is floor 12. Floors start at 1, so 0 is free to mean
    // none.
    return mTowerFloors.contains(id) ? id - kTowerIdBase : 0;
}

// The pointer leads into the map and is good until updateTowerFloorInfo() replaces the floors.
const tagBarrierInfo* TowerModel::findTowerFloor(int floor) const {
    const auto found = mTowerFloors.find(towerFloor2Id(floor));
    return found != mTowerFloors.end() ? &found->second : nullptr;
}

std::string TowerModel::getClearCondition(int floor) const {
    const tagBarrierInfo* info = findTowerFloor(floor);
    return info ? info->des : "";
}

void TowerModel::updateTowerMainInfo(const tagTowerMainInfo& info) {
    towerInfo = info;
    // The count comes from the loaded floors, not from the caller, and must be set after the
    // assignment that overwrites it.
    towerInfo.floorCount = static_cast<int>(mTowerFloors.size());
    tell(OBS_TOWER_TOWER_INFO, towerInfo);
}

void TowerModel::updateTowerFloor() {
    tell(OBS_TOWER_TOWER_FLOOR, towerInfo.curFloor);
}

void TowerModel::updateTowerRewardPreview() {
    std::vector<tagRewardPreviewParam> floors;
    // The map is sorted by id, so the preview runs from the lowest floor up; floors without
    // rewards to show are left out.
    for (const auto& [id, info] : mTowerFloors)
        if (!info.towerRewardShow.empty()) floors.push_back({towerId2Floor(id), info.towerRewardShow});
    tell(OBS_TOWER_REWARD_PREVIEW, floors);
}

void TowerModel::resetTower() {
    towerInfo.curFloor = 1;
    towerInfo.topFlag = false;
    // The free resets go first and leave the paid count alone. That count picks the next price, so
    // it rises only for a paid one; the sum is made in 64 bits and clamped, so it can't overflow.
    if (towerInfo.resetcount > 0)
        --towerInfo.resetcount;
    else
        paidResetsToday() = clampToInt(int64_t{paidResetsToday()} + 1);
    notify(OBS_TOWER_TOWER_RESET);
}

int TowerModel::getTowerResetCost() const {
    return DailyPrice::list(kResetPricesRow).empty() ? -1
                                                     : DailyPrice::next(kResetPricesRow, paidResetsToday());
}

int TowerModel::getCurMaxTimes() const {
    return DailyPrice::limit(kVipColumn);
}

int TowerModel::getCurVipLeftTimes() const {
    // With 5 allowed and 2 used, 3 are left; the result is negative if more were used than the
    // present limit.
    return clampToInt(int64_t{getCurMaxTimes()} - paidResetsToday());
}

int TowerModel::getNextValidVip(int& count) const {
    return DailyPrice::nextVip(kVipColumn, count);
}

void TowerModel::onCountDown(int seconds) {
    tell(OBS_TOWER_SWEEP_COUNTDOWN, seconds);
}

void TowerModel::updateSweepSettlement(const tagTowerSweepSettlement& settlement) {
    tell(OBS_TOWER_SWEEP_SETTLEMENT, settlement);
    // Cleared after the event, so observers still find the flag as it was while they are told.
    towerInfo.cleanUpFlag = false;
}

void TowerModel::checkUISweepSettlement() {
    tell(OBS_TOWER_SWEEP_SHOWN, 1);
}

// --- the trial

void TowerModel::updateTrailMainInfo(tagTrailMainInfo info) {
    trailInfo = std::move(info);
    trailInfo.floorCount = static_cast<int>(DataManager::getInstance()->getDTTrail()->getTableData().size());
    MainModel::getInstance()->getMainParam().trials = trailInfo.score;
    tell(OBS_TOWER_TRAIL_INFO, trailInfo);
}

void TowerModel::updateStarCount(int starNum, std::map<std::string, float> buffList) {
    trailInfo.starNum = starNum;
    trailInfo.buffList = std::move(buffList);
    updateTrailMainInfo(trailInfo);
}

void TowerModel::updateGold(int gold) {
    trailInfo.gold = gold;
    updateTrailMainInfo(trailInfo);
}

void TowerModel::setScore(int score) {
    trailInfo.score = score;
    tell(OBS_TOWER_SCORE, score);
}

bool TowerModel::checkTrailFloorIsValid(int floor) const {
    return DataManager::getInstance()->searchTrailById(floor);
}

int TowerModel::updateTrailCurFloorNum(int delta) {
    if (checkTrailFloorIsValid(trailInfo.curFloor + delta)) return trailInfo.curFloor += delta;
    // Only a step upwards can finish the trial; a step down from floor 1 changes nothing.
    if (delta > 0) trailInfo.topFlag = true;
    return 1;
}

void TowerModel::updateTrailFloor() {
    tell(OBS_TOWER_TRAIL_FLOOR, trailInfo.curFloor);
}

void TowerModel::updateTrailOp(const std::map<int, tagTrailOp>& opponents) {
    const RowData* floor = DataManager::getInstance()->searchTrailById(trailInfo.curFloor);
    if (!floor) return;
    const std::vector<int> stars = readByDifficulty(*floor, "star"),
                           scores = readByDifficulty(*floor, "score");
    std::vector<tagUI_TOWER_OP_PARAM> cards(kDifficulties);
    for (int i = 0; i < kDifficulties; ++i) {
        tagUI_TOWER_OP_PARAM& card = cards[i];
        card.index = i + 1;
        card.score = scores[i];
        card.star = stars[i];
        // Only the opponent's part of the card is overwritten; index, score and stars keep the
        // values set above. A difficulty without an opponent still gets its card.
        if (auto found = opponents.find(card.index); found != opponents.end())
            static_cast<tagTrailOp&>(card) = found->second;
        // Adds one quality for each cell, in the same order, so both lists share an index. It
        // needs the cells copied just before.
        for (matrixData cell : card.matrixIds)
            card.quaList.push_back(getQuality(card.id, cell));
    }
    tell(OBS_TOWER_OP_LIST, cards);
}

void TowerModel::updateTrailOpState(int hardLevel) {
    tell(OBS_TOWER_OP_STATE, hardLevel);
}

void TowerModel::updateTrailReward(const std::map<int, int>& gains) {
    tell(OBS_TOWER_TRAIL_REWARD, gains);
}

// --- buffs

void TowerModel::setBuffTriggered(bool triggered) {
    mBuffTriggered = triggered;
    // A new offer starts without purchases. The offered buffs themselves are kept when one begins
    // and dropped only when it ends.
    mBuffStates.clear();
    if (triggered) return;
    offeredBuffs.clear();
}

void TowerModel::updateBuff() {
    std::vector<tagUI_BUFF_PARAM> cards;
    for (auto [id, cost] : offeredBuffs) {
        const RowData* row = DataManager::getInstance()->searchBuffById(id);
        if (!row) continue;
        // Keeps an existing state, so a buff already bought stays so when the list is shown again.
        // Buffs without a row get neither a card nor a state.
        mBuffStates.try_emplace(id, false);
        cards.push_back({static_cast<int>(cards.size()), id, row->getStringData("name"),
                         row->getStringData("capTxt"), cost});
    }
    tell(OBS_TOWER_BUFF_LIST, cards);
    tell(OBS_TOWER_BUFF_STATE, mBuffStates);
}

void TowerModel::updateBuffState(int buffId, bool bought) {
    mBuffStates[buffId] = bought;
    tell(OBS_TOWER_BUFF_STATE, mBuffStates);
}

int TowerModel::getBuffPrice(int buffId) const {
    const auto offer = std::ranges::find(offeredBuffs, buffId, &std::pair<int, int>::first);
    return offer != offeredBuffs.end() ? offer->second : 0;
}

void TowerModel::getBuffDstHeros(std::vector<HeroParam*>& heroes) const {
    // A hero counts as wounded when the health left in the trial is below the full value.
    for (HeroParam* hero : HeroModel::getInstance()->getHeroList())
        if (hero->trialHp < hero->hp) heroes.push_back(hero);
}

// With 5 seals, an unbought buff for 3 gives false; if it is bought and the other costs 6, the
// answer is true. A buff without a state doesn't count, so updateBuff() has to run before the
// answer means anything.
bool TowerModel::isBuffAllApplied() const {
    return std::ranges::none_of(offeredBuffs, [this](const std::pair<int, int>& offer) {
        const auto state = mBuffStates.find(offer.first);
        return state != mBuffStates.end() && !state->second && offer.second <= trailInfo.starNum;
    });
}

// --- the treasure box

void TowerModel::setTreasure(int boxId, std::deque<int> refreshCosts, const std::deque<int>& openCosts) {
    // The opening prices are stored twice: one list is used up, the other stays whole for a
    // refresh.
    mTreasure = {boxId, std::move(refreshCosts), openCosts, openCosts, {}, {}};
}

void TowerModel::refreshTreasure(int boxId, bool first) {
    mTreasure.boxId = boxId;
    mTreasure.lastOpened.reset();
    // The first filling only shows the box that setTreasure() stored. A real refresh forgets the
    // openings, brings back all their prices and uses up one refresh price.
    if (!first) {
        mTreasure.opened.clear();
        mTreasure.openCosts = mTreasure.allOpenCosts;
        dropFront(mTreasure.refreshCosts);
    }
    TreasureContents contents;
    constructTreasureParam(boxId, contents);
    tell(OBS_TOWER_TREASURE, contents);
}

void TowerModel::constructTreasureParam(int boxId, TreasureContents& contents) {
    if (const RowData* box = DataManager::getInstance()->searchTrailTreasureById(boxId))
        for (auto [id, count] : parseItemCounts(box->getStringData("itemBox")))
            contents.emplace(id, count);
}

// Announces nothing itself; the item waits in lastOpened until isTreasureOpend() fetches it, which
// empties it.
void TowerModel::onTreasureOpend(int id, int amount) {
    mTreasure.lastOpened = ItemCount{id, amount};
    mTreasure.opened.push_back({id, amount});
    dropFront(mTreasure.openCosts);
}

int TowerModel::getTreasureOpendTimes() const {
    // Counts the openings by the prices used up: with 4 of 6 left, 2 were made. More prices than
    // slots give 0.
    return std::max(kTreasureSlots - static_cast<int>(mTreasure.openCosts.size()), 0);
}

int TowerModel::getNextTreasureCost() const {
    return frontOf(mTreasure.openCosts);
}

int TowerModel::getRefreshTreasureCost() const {
    return frontOf(mTreasure.refreshCosts);
}
