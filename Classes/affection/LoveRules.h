/// What the affection tables say, and what can be decided from them without a screen.
#pragma once

#include <optional>
#include <string>

#include "affection/LoveTypes.h"

class RowData;

namespace love {

// --- Goodwill levels.

/// 0 for a level without a row: the hero is a stranger yet.
int getLoveType(int level);
bool isTopLevel(int level);
/// To leave the level; a stranger needs what the first level needs.
int getGoodwillNeeded(int level);
/// The number that the player reads.
int getShownLevel(int level);
/// The points for the levels that the hero has just left.
int getFriendshipEarned(const LOVE_HERO_INFO& hero);
/// The item that stands for friendship points among rewards; -1 without one.
int getFriendshipItem();
void addFriendship(ItemCounts& rewards, int points);

// --- The two games.

enum class Game { Guessing, Treasure };
/// The goodwill level from which it is played; none when the tables have no such game.
std::optional<int> getLevelFor(Game game);

struct GuessPrize {
    int wins = 0;
    ItemCounts items;
    int friendShip = 0;
};
std::vector<GuessPrize> getGuessPrizes(int petId);
/// What the hero must have shown for the player's hand to come to this.
FINGER_ENTER_TYPE getHeroHand(FINGER_ENTER_TYPE own, int outcome);

// --- Bonuses, counted from 0.

/// In points or whole percent; none without the row.
std::optional<int> getBonusValue(int bonus, int rowId);
/// What the step onto this row has added.
int getBonusStep(int bonus, int rowId);
std::string formatBonus(int bonus, int value);
/// The highest level of a bonus at this goodwill level; 0 without its row.
int getBonusLimit(int level);
bool hasBonuses(const LOVE_HERO_INFO& hero);
int getResetPrice();
/// Empty for a hero of neither kind.
std::string getAttackName(int petId);

// --- Talk.

/// Empty without its row.
std::string getTalk(int id);
/// One of the lines that the cell lists; none when it lists none, or the row is null.
std::optional<std::string> pickTalk(const RowData* row, const std::string& column);

}  // namespace love
