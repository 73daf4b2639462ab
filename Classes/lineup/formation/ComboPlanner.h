/// Predicts, from the line-up alone, the longest chain of follow-up attacks that one opening attack sets off.
///
/// Each step goes to the first hero in the order of the cells who can follow; the chain isn't searched for a
/// longer way. The server counts in the same way.
#pragma once

#include <set>
#include <vector>

#include "lineup/formation/FormationTypes.h"

class ComboPlanner {
public:
    /// Heroes by cell, −1 for an empty one.
    explicit ComboPlanner(const std::vector<int>& formation);

    /// Gives the best chain and its length.
    int calcMaxCombo(tagCombo_Skill_Param& best);

private:
    tagCombo_Skill_Param plan(int opener, AbstractSkill::SKILL_TYPE kind);
    void startAtk(int heroId, AbstractSkill::SKILL_TYPE kind, tagCombo_Skill_Param& chain);
    void startRush(int last, int state, tagCombo_Skill_Param& chain);
    bool isHeroCanRush(int heroId, int state, int& postState) const;
    int getNextHeroCanRush(int state, int& postState) const;
    void countHits(int heroId, int skillId, tagCombo_Skill_Param& chain);
    int calcHitCount(int skillId) const;
    int getTriggerHero();

    std::vector<int> mHeroes;  // on the field, in the order of their cells
    // Of the chain that is planned.
    std::set<int> mRushed;
    std::set<int> mTriggered;
    int mHits = 0;
};
