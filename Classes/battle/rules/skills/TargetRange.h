/// Whom a skill reaches: the ranges 0 to 24 of the skill table.
#pragma once

#include <vector>

#include "battle/rules/FightTypes.h"

class Fighter;

/// Cells of the living fighters of that side. `owner` is the fighter whose skill it is; a few ranges need
/// one.
std::vector<int> selectTargets(int range, E_SIDE side, const Fighter* owner);
