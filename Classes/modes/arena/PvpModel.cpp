/*
 * Turns the server's replies about the arena into public fields, and tells observers by a
 * PVP_EVENT_TYPE once an info, ranking, prize or purchase reply is in place. The reward tables are
 * read once, on construction, and the reward getters set them against the rank and the flags that
 * the replies brought. A battle's result and the next info reply work together on curOrderInc: the
 * first sets it, the second corrects it.
 */
#include "modes/arena/PvpModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

namespace {

constexpr int kRankReward = 1, kVictoryReward = 2;  // "rewardType"

// The two lists name the rank differently, "pvporder" in the info reply and "orderNum" in the
// ranking, hence `rankKey`. Either way it lands in pvporder.
std::vector<PVP_PLAYER_DATA> readPlayers(const Json::Value& list, const char* rankKey) {
    std::vector<PVP_PLAYER_DATA> players;
    for (auto& player : json::toArray(list))
        players.push_back({.resID = json::getInt(player, "resID"),
                           .name = json::getString(player, "name"),
                           .group = json::getString(player, "group"),
                           .level = json::getInt(player, "level"),
                           .atk = json::getInt(player, "atk"),
                           .pvporder = json::getInt(player, rankKey),
                           .vipLevel = json::getInt(player, "vipLevel"),
                           .matrixIds = readMatrixIds(player),
                           .id = json::getInt(player, "id")});
    return players;
}

/// Replies bring totals.
int getGain(const Json::Value& changes, const char* key, int held) {
    // A total of 1500 against 1200 held is a gain of 300. A key that wasn't sent means no change,
    // so 0, and not a loss of all that is held. The subtraction is done in 64 bits so that it
    // can't overflow.
    return json::has(changes, key) ? clampToInt(int64_t{json::getInt(changes, key)} - held) : 0;
}

}  // namespace

void PvpModel::parsePvpTable() {
    // Ids run from 1 without a gap: the first one missing ends the loop, and rows beyond it would
    // not be read.
    for (int id = 1; const RowData* row = DataManager::getInstance()->searchArenaRewordById(id); ++id) {
        const PVP_REWARD_ITEM reward{row->getIntData("top"), row->getIntData("bot"),
                                     parseItemCounts(row->getStringData("itemList"))};
        if (row->getIntData("rewardType") == kRankReward) rankRewards.push_back(reward);
        if (row->getIntData("rewardType") == kVictoryReward) victoryRewards.push_back(reward);
    }
}

// --- replies

void PvpModel::parsePvpInfoData(const Json::Value& data) {
    pvpscore = json::getInt(data, "pvpscore");
    const int order = json::getInt(data, "pvporder");
    // Has to come before pvporder is overwritten. With a gain of 8 up to rank 50 and a new rank of
    // 53, 8 - (53 - 50) leaves 5. Once the gain is down to 0 or below it is no longer adjusted.
    if (curOrderInc > 0) curOrderInc -= order - pvporder;  // others may have passed him since the battle
    pvporder = order;
    bestorder = json::getInt(data, "bestorder");
    changeFlag = json::getInt(data, "changeFlag");
    lessCount = json::getInt(data, "lessCount");
    buyCount = json::getInt(data, "buyCount");
    pvpList = readPlayers(json::get(data, "pvpList"), "pvporder");
    parseWins(data);

    MainModel* player = MainModel::getInstance();
    // Energy and score go to the player's record only if they were sent, so that a reply without
    // them doesn't wipe what he has.
    if (json::has(data, "energy")) player->setEnergy(json::getInt(data, "energy"));
    if (json::has(data, "pvpscore")) player->getMainParam().score = pvpscore;
    player->notifyObservers(nullptr);
    notify(PVP_INFO);
}

// Shared by the info reply and the battle's result. The old flags are cleared first, since the new
// ones are appended.
void PvpModel::parseWins(const Json::Value& data) {
    pvpdaycount = json::getInt(data, "pvpdaycount");
    rewardflag.clear();
    for (auto& state : json::getArray(data, "rewardflag"))
        rewardflag.push_back(json::toInt(state));
}

void PvpModel::parsepvpRankData(const Json::Value& players) {
    rankList = readPlayers(players, "orderNum");
    notify(PVP_RANK_LIST);
}

void PvpModel::parsePvpPrizeData(const Json::Value& data) {
    const Json::Value& changes = json::get(data, "changeInfo");
    const tagMainParam& held = MainModel::getInstance()->getMainParam();
    // The gains must be worked out before mergeChanges() runs: `held` refers to the player's live
    // record, and after the merge the new totals would be compared with themselves.
    prizeCoin = getGain(changes, "coin", held.coin);
    prizeGold = getGain(changes, "gold", held.gold);
    const int honor = getGain(changes, "score", held.score);

    Gains gains;
    mergeChanges(changes, {Change::Items, Change::Player, Change::Heroes}, &gains);
    prizeList.clear();
    for (auto& item : gains.newItems)
        prizeList.push_back({item.templateId, item.amount});
    // Honor comes as a total under "score" and not among the new items, so it is added here as an
    // item of its own, in the last place.
    prizeList.push_back({kArenaScoreId, honor});
    notify(PVP_PRIZE);
}

void PvpModel::parsePvpCount(const Json::Value& data) {
    lessCount = json::getInt(data, "lessCount");
    buyCount = json::getInt(data, "buyCount");
    // Merged before observers hear of the purchase, so that they find the new counts and the
    // player's changes together.
    mergeChanges(data, {Change::Player});
    notify(PVP_COUNT_BOUGHT);
}

// Sets the rank along with the gain, because parsePvpInfoData() later measures against this rank
// how many places have been lost.
void PvpModel::parsepvpSetMentAccountsData(const Json::Value& data) {
    pvporder = json::getInt(data, "curOrderNum");
    bestorder = json::getInt(data, "histOrderNum");
    curOrderInc = json::getInt(data, "curOrderInc");
    bestOrderInc = json::getInt(data, "bestOrderInc");
    rewardGold = json::getInt(data, "rewardGold");
    parseWins(data);
}

// --- rewards

int PvpModel::getDailyHonor() const {
    if (rankRewards.empty()) return 0;
    // Both ends of a row count: rank 10 belongs to a row from 4 to 10.
    auto found = std::ranges::find_if(
        rankRewards, [this](auto& reward) { return reward.top <= pvporder && pvporder <= reward.bot; });
    // A rank that no row covers gets the last row. The honor is taken from the last entry of the
    // row's items, so the order within itemList matters.
    const ItemCounts& items = (found != rankRewards.end() ? *found : rankRewards.back()).itemList;
    return items.empty() ? 0 : items.back().count;
}

// Reward 1 has its flag at index 0. A reward without a flag, or with a value other than the two
// known ones, counts as not earned.
PVP_REWARD_STATE PvpModel::getState(const PVP_REWARD_ITEM& victoryReward) const {
    if (victoryReward.bot < 1 || victoryReward.bot > std::ssize(rewardflag)) return PVP_NOT_EARNED;
    const int state = rewardflag[victoryReward.bot - 1];
    return state == PVP_CLAIMABLE || state == PVP_CLAIMED ? PVP_REWARD_STATE(state) : PVP_NOT_EARNED;
}

bool PvpModel::hasClaimableReward() const {
    return std::ranges::count(rewardflag, PVP_CLAIMABLE) > 0;
}

// `index` counts from 0, as in claim(). One out of range, such as the -1 that PvpLayer starts
// with, changes nothing. Nobody is notified, so the caller has to refresh the screen.
void PvpModel::markClaimed(int index) {
    if (index >= 0 && index < std::ssize(rewardflag)) rewardflag[index] = PVP_CLAIMED;
}

std::vector<PVP_REWARD_ITEM> PvpModel::getSortedVictoryRewards() const {
    std::vector<PVP_REWARD_ITEM> rewards = victoryRewards;
    std::ranges::sort(rewards, {}, [this](const PVP_REWARD_ITEM& reward) {
        const PVP_REWARD_STATE state = getState(reward);
        // False sorts before true: claimable gives (false, false), not earned (true, false),
        // claimed (true, true). Within each group the lower `bot` comes first.
        return std::tuple(state != PVP_CLAIMABLE, state == PVP_CLAIMED, reward.bot);
    });
    return rewards;
}

// --- his own record

int PvpModel::findOwnRow() const {
    auto own = std::ranges::find(pvpList, MainModel::getInstance()->getMainParam().id, &PVP_PLAYER_DATA::id);
    return own != pvpList.end() ? static_cast<int>(own - pvpList.begin()) : -1;
}

// Does nothing if he isn't in pvpList. The cells are emptied first, so that a hero who has left
// the line-up doesn't linger, and their number stays as it was.
void PvpModel::updateOwnLineUp() {
    const int row = findOwnRow();
    if (row < 0) return;
    pvpList[row].atk = HeroModel::getInstance()->getTotalFighting();
    std::vector<matrixData>& cells = pvpList[row].matrixIds;
    std::ranges::fill(cells, matrixData{});
    for (const HeroParam* hero : HeroModel::getInstance()->getOnBattleHero())
        if (hero->battleflag >= 1 && hero->battleflag <= std::ssize(cells))
            cells[hero->battleflag - 1] = {hero->templateId * 100 + hero->advLvl, hero->stars};
}
