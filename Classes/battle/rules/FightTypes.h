/// The kinds and records that the battle's rules, its stage and the screens that start a battle share.
#pragma once

#include <map>
#include <vector>

/// Cells of one side's line-up. Cell = row × 3 + column; row 0 stands in front.
constexpr int kFightCells = 9;

/// What is fought: it decides on the messages, the stage's buttons and where the battle leads.
enum FIGHT_TYPE : int {
    FIGHT_NONE = 0,
    FIGHT_BARRIER = 1,   ///< a stage of the campaign
    FIGHT_ACTIVITY = 2,  ///< an activity dungeon
    FIGHT_PVP = 3,       ///< the arena
    FIGHT_MAZE = 4,
    FIGHT_ROB = 5,  ///< a plunder
    FIGHT_TOWER = 6,
    FIGHT_TRAIL = 7,  ///< a trial floor
    FIGHT_GUIDE = 8,  ///< the tutorial's battle
    FIGHT_LOVE = 9,   ///< an affection treasure
    FIGHT_BOSS = 10,  ///< the world boss
};

enum E_SIDE : int {
    SIDE_MINE = 0,   ///< the player's heroes
    SIDE_ENEMY = 1,  ///< the monsters or the opponent
};

inline E_SIDE oppositeSide(E_SIDE side) {
    return side == SIDE_MINE ? SIDE_ENEMY : SIDE_MINE;
}

/// What came of a skill, a tick or a heal on one fighter.
///
/// The same type holds a fighter's control state: 0 none, 1 to 3 open to the rush skills that ask for that
/// state, and any other value that a skill's table row leaves.
enum RESULT_STATE : int {
    RESULT_BUFF = 0,
    RESULT_HIT = 1,
    RESULT_DODGE = 2,
    RESULT_CRITICAL = 3,
    RESULT_RESTRAINT = 4,
    RESULT_BLEED = 5,
    RESULT_BLOOD = 6,  ///< life steal
    RESULT_POISON = 7,
    RESULT_HEAL = 8,
    RESULT_IMMUNE = 9,
};

/// The state when rush skills may ask for it, else 0.
constexpr RESULT_STATE controlState(int state) {
    return state >= 1 && state <= 3 ? RESULT_STATE(state) : RESULT_BUFF;
}

struct HarmParam {
    int pos = -1;
    int side = SIDE_MINE;
    RESULT_STATE kind = RESULT_HIT;
    int value = 0;  ///< change of HP: negative for damage, positive for healing
    int hits = 0;   ///< in how many hits it is shown
};

/// A buff that came to a fighter or left it.
struct BuffInfo {
    int buffID = -1;
    int bufTyp = -1;
    int onceEffectResId = -1;
    int constancyEffectResId = -1;
    bool circleFlip = false;
    bool onceFlip = false;
};

struct BuffUpdateParam {
    std::vector<BuffInfo> added;
    std::vector<BuffInfo> removed;
};

/// By the fighter's cell.
using BuffUpdates = std::map<int, BuffUpdateParam>;

/// What the end of a round changed; both by side, then by cell.
struct RoundParam {
    std::map<int, std::vector<HarmParam>> harms[2];
    BuffUpdates buffs[2];
};

/// A fighter that joined in a later round.
struct AssistFighterInfo {
    int side = SIDE_MINE;
    int pos = -1;
};
