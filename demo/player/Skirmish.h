/// A battle between any of the demo's heroes and monsters, set up without a server: for looking at the stage,
/// and for trying it with line-ups that no stage of the campaign has.
#pragma once

#include <vector>

#include "battle/rules/FightTypes.h"

class SceneFight;

struct Skirmish {
    /// By cell: a hero's template, a monster, or 0 for nobody.
    using Side = std::vector<int>;

    Side ours;
    Side theirs;
    Side assists = {};
    E_SIDE assistSide = SIDE_MINE;
    int assistRound = 2;
    int field = 1;
    float ourStrength = 1;  ///< multiplies the attack of the player's side
    float toughness = 1;    ///< and everybody's health
    float control = 0.4f;   ///< the chance that a normal attack opens a combo

    /// Up to `most` on each side. Doesn't touch the battle's own random numbers.
    static Skirmish random(unsigned seed, int most = 5);

    /// Into a fresh battle model.
    void setUp() const;
    /// The same, and its scene replaces the running one. The dice fall the same way every time, until a choice
    /// of the player is stored.
    SceneFight* enter(FIGHT_TYPE type, int id = 0) const;
};
