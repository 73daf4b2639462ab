/// One place that yields an item.
#pragma once

#include <string>

/// The numbers in the cell "dropMethod" of ALLITEM.d.
enum ITEM_SOURCE_KIND : int {
    SOURCE_CARD_DRAW = 1,
    SOURCE_PLUNDER = 2,
    SOURCE_DUNGEON = 3,
    SOURCE_TOWER = 4,
    SOURCE_TRIAL_SHOP = 5,
    SOURCE_CAMPAIGN = 6,
    SOURCE_BARRIER = 7,
    SOURCE_AFFECTION = 8,
    SOURCE_STAR_CAMP = 9,
    SOURCE_MAZE = 10,
    SOURCE_HONOUR_SHOP = 11,
    SOURCE_MALL = 12,
    SOURCE_REFINERY = 13,
    SOURCE_GUILD_SHOP = 14,
    SOURCE_BOX_DRAW = 15,
    SOURCE_FIRST_RECHARGE = 16,
    SOURCE_VIP_GIFT = 17,
    SOURCE_EVENTS = 18,
    SOURCE_GROCERY = 19,
    SOURCE_TRIAL_TREASURE = 20,
    SOURCE_SECRET_SHOP = 21,
};

struct EquipSourceItem {
    int kind = 0;  ///< an ITEM_SOURCE_KIND
    // Of a barrier only.
    int chapterId = -1;
    int barrierId = -1;
    std::string barrierName = {};
};
