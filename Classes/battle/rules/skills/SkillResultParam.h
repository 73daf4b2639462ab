/// What one use of a skill did, as the stage shows it.
#pragma once

#include <vector>

#include "battle/rules/FightTypes.h"
#include "engine/base/Ref.h"

class SkillResultParam : public engine::Ref {
public:
    static SkillResultParam* create();
    SkillResultParam() = default;
    ~SkillResultParam() override = default;

    void clear();

    int skillID = -1;
    int sklTyp = -1;
    int cmb = 0;  ///< hits of the use
    E_SIDE attackerSide = SIDE_MINE;
    E_SIDE targetSide = SIDE_MINE;
    int attackerPos = -1;
    std::vector<int> targets;      ///< cells of the target side
    std::vector<HarmParam> harms;  ///< one a target
    HarmParam selfHeal;            ///< what the attacker stole; pos -1 when nothing
    int transformSkin = -1;        ///< the new form of a fighter that changed
    BuffUpdates buffUpdates[2];    ///< by side
};
