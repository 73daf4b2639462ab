/// The stage's own copy of one attack: the skill's result is written anew at its next use.
#pragma once

#include <vector>

#include "battle/rules/FightTypes.h"

class UIFighter;

/// The views live as long as their stage, also those of the dead.
struct tagSKILL_PARAM {
    int serial = 0;  ///< counts the attacker's attacks: an effect that outlives its own must not end the next
    int skillID = -1;
    int sklTyp = -1;
    int cmb = 0;
    int hitsShown = 0;
    UIFighter* attacker = nullptr;
    int transformSkin = -1;
    E_SIDE targetSide = SIDE_MINE;
    std::vector<UIFighter*> targets;
    std::vector<HarmParam> harms;  ///< one for each of the targets
    HarmParam selfHeal;
};
