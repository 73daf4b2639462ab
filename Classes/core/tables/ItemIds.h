/// The kinds of things in "ALLITEM.d", and those of its rows that the game knows by heart.
#pragma once

/// The column "itemTyp".
enum ItemType : int {
    kItemConsumable = 1,
    kItemEquipment = 2,
    kItemHeroChip = 3,
    kItemHero = 4,
    kItemMaterial = 6,
    kItemChest = 7,
    kItemTreasureChip = 8,
};

// The currencies.
inline constexpr int kGoldId = 11001;
inline constexpr int kCoinId = 11002;
inline constexpr int kArenaScoreId = 11003;
inline constexpr int kTrialPointsId = 11004;
inline constexpr int kGuildCreditId = 11005;
inline constexpr int kHunTiandanId = 11006;
inline constexpr int kJiuZhuandanId = 11007;
inline constexpr int kVipExperienceId = 11008;
inline constexpr int kTemperShardsId = 11009;
inline constexpr int kExperienceId = 11010;

// The two protagonists; these are the numbers of their figures and cards, too.
inline constexpr int kFemaleProtagonist = 41098;
inline constexpr int kMaleProtagonist = 41099;

// The rows of "SYSTEM.d" that name an item.
inline constexpr int kGoldTicketRow = 10062;
inline constexpr int kCoinTicketRow = 10063;
inline constexpr int kFriendshipItemRow = 10111;
