/// What a reply changed of the player's possessions, merged into their models with one call.
#pragma once

#include <initializer_list>
#include <vector>

#include "core/MainModel.h"
#include "item/backpack/tagTOOL_INFO.h"

enum class Change {
    Player,  ///< the currencies, stamina and the like: members of the object itself
    Heroes,  ///< its "petList"
    Items,   ///< its "itemList"
};

/// What a merge brought, for the screens that show it.
struct Gains {
    std::vector<CHABGE_PRIZE_ITEM> currencies;
    std::vector<tagTOOL_Change_INFO> changedItems;
    std::vector<tagTOOL_New_INFO> newItems;
};

/// Merges only what is named, in that order: each model tells its observers at once, and they read the others.
void mergeChanges(const Json::Value& changes, std::initializer_list<Change> order, Gains* gains = nullptr);
