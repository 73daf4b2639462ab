/// The city's buildings that lead somewhere, by their numbers in its layout.
#pragma once

enum Building : int {
    BUILDING_MAZE = 5,
    BUILDING_CARD_DRAW = 6,
    BUILDING_CAMPAIGN = 7,
    BUILDING_TOWER = 11,
    BUILDING_DUNGEONS = 12,
    BUILDING_REFINERY = 13,
    BUILDING_GUILD = 17,
    BUILDING_AFFECTION = 18,
    BUILDING_MARKET = 19,
    BUILDING_WORLD_BOSS = 20,
    BUILDING_ARENA = 23,
};
