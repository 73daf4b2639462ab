/// What the server's affection commands share: a hero's goodwill, and his part of their replies.
///
/// A role's state "affection" holds by template {"level", "goodWill", "friendShip", "type1" to "type4"} for the
/// heroes whom he has met. His day's holds "heroes" by template, "gifts" bought, "maps" played, the "guess"
/// that waits for his choice and the "board" of the map that he is on.
#pragma once

#include "world/Module.h"

namespace affection {

inline constexpr int kGuessesADay = 5;
inline constexpr int kPartnersADay = 3;

/// Of a hero whom he has met, and whose level is at least what this row of "SYSTEM" says; else it refuses.
Json::Value& friendOf(Role& role, int petId, int levelRow = 0);
/// False when they have met before.
bool meet(Role& role, int petId);
/// {"guesses", "bought", "wins", "boxes", "hunted"}
Json::Value& dayWith(Role& role, int petId);
int partnersLeft(Role& role);
int guessesLeft(Role& role, int petId);
int mapsLeft(Role& role);

/// With the thanks for every level that it brings. Writes "groGoodwill" and "loveItem".
void gainGoodwill(Request& request, int petId, int amount, Json::Value& data);
/// A success with "qingyuan" and "changeInfo" added.
Json::Value answer(Request& request, int petId, Json::Value data = Json::objectValue);
Json::Value listGoods(const Goods& goods, const char* idKey, const char* amountKey);

/// A battle on a treasure map is settled by the campaign's command.
bool isTreasureFight(Request& request);
Json::Value settleTreasureFight(Request& request);

}  // namespace affection
