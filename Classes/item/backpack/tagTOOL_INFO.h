/// What the backpack holds, and what replies change in it.
#pragma once

#include <string>

/// The part of a hero that an equipment is worn on.
enum EQUIP_ITEM_TYPE : int {
    EQUIP_HEAD = 1,
    EQUIP_BODY = 2,
    EQUIP_WEAPON = 3,
    EQUIP_EARRING = 4,
    EQUIP_HORSE = 5,
    EQUIP_BOOK = 6,
};

/// The backpack's tab that an item lies in.
enum TOOL_LOCATION : int {
    TOOL_CONSUMABLES = 1,
    TOOL_EQUIPMENT = 2,  ///< worn or not, it is listed with the heroes, never in the backpack's window
    TOOL_CHIPS = 4,
    TOOL_MATERIALS = 5,
};

/// One item instance that the player owns.
struct tagTOOL_INFO {
    int advLvl = 0;  ///< strengthen level of an equipment
    int id = 0;
    int warePetId = 0;   ///< the hero who wears it; below 1: nobody
    int templateId = 0;  ///< its row in ALLITEM.d
    int stack = 0;
    std::string itemName;
    int resId = 0;
    int itemTyp = 0;  ///< an ItemType
    int locat = 0;    ///< a TOOL_LOCATION
    int maxSta = 0;   ///< the most that one icon shows
    int itemQua = 0;
    int stars = 0;
    int partTyp = -1;  ///< an EQUIP_ITEM_TYPE
    int exp = 0;       ///< gathered for the next strengthen level
    int level = 0;     ///< temper level of an equipment
};

/// What a reply changed in an item that was held before.
struct tagTOOL_Change_INFO {
    int id = 0;
    int templateId = 0;
    int stack = 0;   ///< new − old
    int advLvl = 0;  ///< new − old
    int flag = 0;    ///< the smithy marks a strengthening with luck
};

/// What a reply brought.
struct tagTOOL_New_INFO {
    int id = 0;
    int templateId = 0;
    int amount = 0;
};

/// A reward out of a chest.
struct BOX_TOOL_INFO {
    int id = 0;  ///< an item of ALLITEM.d, or a currency
    int amount = 0;
};
