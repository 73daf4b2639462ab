/// What a battle tells its stage, step by step. Whoever shows a step makes the state machine wait and resumes
/// it later.
#pragma once

#include <vector>

#include "battle/rules/FightTypes.h"

class SkillResultParam;
struct tagSKILL_EFFECT;

class IFightUI {
public:
    virtual void onFightStart() = 0;
    virtual void onRoundStart(std::vector<AssistFighterInfo>& joined) = 0;
    virtual void onAttack(SkillResultParam* result, tagSKILL_EFFECT* effect) = 0;
    /// `alternating`: the sides change after every turn, not once a round.
    virtual void onChangeSide(E_SIDE side, bool alternating) = 0;
    virtual void onRoundEnd(RoundParam param) = 0;
    /// Once a battle. A lost one has 0 stars, a won one 1 to 3.
    virtual void onFightEnd(bool win, int stars) = 0;

protected:
    ~IFightUI() = default;
};
