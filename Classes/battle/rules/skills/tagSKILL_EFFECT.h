/// How a skill is staged: one row of SKILL_EFFECT.d.
#pragma once

#include <string>

struct tagSKILL_EFFECT {
    enum MOVE_TYPE : int { MOVE_DASH = 1, MOVE_JUMP = 2 };

    /// A missing row leaves everything as it is.
    void read(int effectId);

    int preResId = -1;  ///< skeleton of the projectile or wind-up, -1 when none
    int actResId = -1;  ///< skeleton of the impact on each target, -1 when none
    int disTyp = -1;    ///< where the attacker goes
    int distance = -1;  ///< and how far from there it stops
    int preTyp = -1;
    int preOrdTyp = -1;
    int actTyp = -1;
    int preTagTyp = -1;
    std::string aniId;  ///< the attacker's own animation
    std::string preAni;
    std::string actAni;
    int moveTyp = -1;  ///< MOVE_JUMP, or any other value for a dash
};
