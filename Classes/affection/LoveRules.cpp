/*
 * Answers questions about affection rules from the configuration tables and keeps no state of its
 * own. Level questions go through getLevelCell, where a missing row reads as 0; functions that
 * must tell the two apart look for the row themselves. Bonus values stay exact in getExactBonus
 * and are cut to whole numbers only for the result. Prizes and talks come from cells that hold
 * lists.
 */
#include "affection/LoveRules.h"

#include <algorithm>
#include <cstdlib>

#include "Utils/Format.h"
#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"

namespace love {

namespace {

constexpr int kGuessingLevelRow = 10088;
constexpr int kTreasureLevelRow = 10089;
constexpr int kResetPriceRow = 10112;

constexpr const char* kBonusColumns[kLoveBonuses] = {"atk", "hp", "pddCoe", "mddCoe"};

DataManager& tables() {
    return *DataManager::getInstance();
}

int getLevelCell(int level, const char* column) {
    const RowData* row = tables().searchLoveLevelById(level);
    return row ? row->getIntData(column) : 0;
}

std::vector<int> getNumbers(const RowData& row, const std::string& column) {
    std::vector<int> numbers;
    StringFormat::parseCsvStringVec(row.getStringData(column), numbers);
    return numbers;
}

// Bonuses 2 and 3, the last two of kBonusColumns, are stored as fractions.
bool isPercentage(int bonus) {
    return bonus >= 2;
}

// The bonus must be from 0 to kLoveBonuses - 1, because it indexes the columns unchecked. A
// fraction such as 0.5 comes back as 50.
std::optional<double> getExactBonus(int bonus, int rowId) {
    const RowData* row = tables().searchLoveAtrributeById(rowId);
    if (!row) return {};
    const char* column = kBonusColumns[bonus];
    return isPercentage(bonus) ? row->getFloatData(column) * 100.0 : row->getIntData(column);
}

/// 0.53 is a little less than 53 percent in binary.
int cut(double value) {
    // The cast drops the decimals, so 52.999 becomes 53.009 and then 53, while 52.5 still gives
    // 52.
    return static_cast<int>(value + 0.01);
}

}  // namespace

int getLoveType(int level) {
    return getLevelCell(level, "loveType");
}

bool isTopLevel(int level) {
    // The row is checked first, because a missing one also reads as 0 and would pass for the top
    // level.
    return tables().searchLoveLevelById(level) && getLevelCell(level, "exp") < 1;
}

int getGoodwillNeeded(int level) {
    // A level without a row borrows the need of level 1.
    return getLevelCell(tables().searchLoveLevelById(level) ? level : 1, "exp");
}

int getShownLevel(int level) {
    return getLevelCell(level, "level");
}

int getFriendshipEarned(const LOVE_HERO_INFO& hero) {
    constexpr int kBeyondAllLevels = 1000;  // both ends are the server's
    int points = 0;
    // Adds up the levels that were left behind: from 3 to 5 it counts rows 3 and 4. The bounds
    // keep the loop short whatever numbers arrive, and a negative cell counts as 0.
    for (int level = std::max(hero.lastLevel, 0); level < std::min(hero.level, kBeyondAllLevels); ++level)
        points += std::max(getLevelCell(level, "friendShip"), 0);
    return points;
}

int getFriendshipItem() {
    return tables().getSystemNumber(kFriendshipItemRow, -1);
}

void addFriendship(ItemCounts& rewards, int points) {
    // Appends a separate entry even if the item is listed already; without a configured item,
    // nothing is added.
    if (const int item = getFriendshipItem(); item != -1) rewards.push_back({item, points});
}

std::optional<int> getLevelFor(Game game) {
    const int id = game == Game::Guessing ? kGuessingLevelRow : kTreasureLevelRow;
    // No row gives no value, which callers can tell from a configured level.
    if (!tables().searchToolSystemById(id)) return {};
    return tables().getSystemNumber(id);
}

std::vector<GuessPrize> getGuessPrizes(int petId) {
    const RowData* row = tables().searchLoveFingerById(petId);
    if (!row) return {};
    const std::vector<int> friendship = getNumbers(*row, "friendShip");
    std::vector<std::string> groups;
    // Split keeps empty groups, so a box without items doesn't shift the rewards of those after
    // it.
    StringFormat::split(groups, row->getStringData("reward"), "|");
    std::vector<GuessPrize> prizes;
    // The "win" column decides how many boxes there are; a shorter reward or friendship list
    // leaves the rest with no items or 0 points.
    for (int wins : getNumbers(*row, "win")) {
        const size_t box = prizes.size();
        std::string items = box < groups.size() ? groups[box] : "";
        // Within a group the items are parted by ";", which parseItemCounts is given as "|". So
        // "10,2;20,4|30,1" gives box 0 "10,2|20,4" and box 1 "30,1".
        std::ranges::replace(items, ';', '|');
        prizes.push_back({wins, parseItemCounts(items), box < friendship.size() ? friendship[box] : 0});
    }
    return prizes;
}

FINGER_ENTER_TYPE getHeroHand(FINGER_ENTER_TYPE own, int outcome) {
    // Each hand beats the next one, and the last the first.
    const int ahead = outcome == FINGER_WIN ? 1 : outcome == FINGER_LOSS ? 2 : 0;
    // Hands count from 1 to 3. Hand 3 with a win gives (2 + 1) % 3 + 1 = 1; hand 1 with a loss
    // gives (0 + 2) % 3 + 1 = 3.
    return static_cast<FINGER_ENTER_TYPE>((own - 1 + ahead) % 3 + 1);
}

std::optional<int> getBonusValue(int bonus, int rowId) {
    const auto value = getExactBonus(bonus, rowId);
    return value ? std::optional(cut(*value)) : std::nullopt;
}

int getBonusStep(int bonus, int rowId) {
    const auto now = getExactBonus(bonus, rowId);
    const auto before = now ? getExactBonus(bonus, rowId - 1) : std::nullopt;
    // Subtracts before cutting: from 5.5 to 7 the step is 1.5 and gives 1, where cutting both
    // first would give 2. If either row is missing, the step is 0.
    return before ? cut(*now - *before) : 0;
}

std::string formatBonus(int bonus, int value) {
    return format("+%d", value) + (isPercentage(bonus) ? "%" : "");
}

int getBonusLimit(int level) {
    return getLevelCell(level, "attrLimit");
}

bool hasBonuses(const LOVE_HERO_INFO& hero) {
    for (int bonus = 0; bonus < kLoveBonuses; ++bonus)
        if (getExactBonus(bonus, hero.types[bonus]) > 0) return true;
    return false;
}

int getResetPrice() {
    return tables().getSystemNumber(kResetPriceRow);
}

std::string getAttackName(int petId) {
    const RowData* row = tables().searchCharacterById(petId);
    const int kind = row ? row->getIntData("atkTyp") : 0;
    return kind == 1 ? "物理攻击" : kind == 2 ? "法术攻击" : "";
}

std::string getTalk(int id) {
    const RowData* row = tables().searchLoveTalkById(id);
    return row ? row->getStringData("answer") : "";
}

std::optional<std::string> pickTalk(const RowData* row, const std::string& column) {
    const std::vector<int> ids = row ? getNumbers(*row, column) : std::vector<int>();
    if (ids.empty()) return {};
    // lrand48 is never negative, so the cast keeps its value, and the remainder is a valid index
    // because the list isn't empty. An id without a row still gives a value, the empty text.
    return getTalk(ids[static_cast<size_t>(lrand48()) % ids.size()]);
}

}  // namespace love
