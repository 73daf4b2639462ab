/// What the maze's model, controller and window hand to each other.
#pragma once

#include <vector>

/// The "type" of a row of "MAZ_THING.d".
enum MAZE_EVENT_TYPE { MAZE_EVENT_ENEMY = 1, MAZE_EVENT_TALK = 2, MAZE_EVENT_BOSS = 3, MAZE_EVENT_OFFER = 4 };

/// So many pieces of a treasure map of "MAZ_MAP.d".
struct MazeMapItem {
    int id = 0;
    int count = 0;
};

/// A card of an unfinished box that has been turned already.
struct ChoosedItem {
    int id = 0;
    int count = 0;
    int pos = 0;
};

struct MazeRewardInfo {
    int id = 0;
    int count = 0;
    bool operator==(const MazeRewardInfo&) const = default;
};

/// What an event paid.
struct _Maze_ReWard_Show {
    std::vector<MazeRewardInfo> items;
    std::vector<MazeRewardInfo> maps;
    int gold = 0;
    int coin = 0;
    int exp = 0;
};

/// The card that has just been turned.
struct ChoosedItemReward {
    int openCount = 0;  ///< how many are turned now
    int drawItemId = 0;
    int drawItemCount = 0;
    int pos = 0;
};
