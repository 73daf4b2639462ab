/// What the line-up tells the screens that show it.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "battle/rules/skills/AbstractSkill.h"

/// From where the line-up was opened.
enum Formation_Mode : int {
    FORMATION_CITY = 0,
    FORMATION_TOWER = 1,
    FORMATION_TRAIL = 2,  ///< the trial has a line-up of its own, of heroes who stay wounded
    FORMATION_BARRIER = 3,
    FORMATION_ACTIVITY = 4,
    FORMATION_PVP = 5,
};

/// A cell, column × 3 + lane; column 0 stands in front.
using HERO_POS = int;
constexpr int kFormationCells = 9;
constexpr HERO_POS kNoCell = 9;

/// The events of the line-up model, each with its data.
enum OBS_PARAM_TYPE_FM : int {
    FM_FORMATION = 0,   ///< tagUI_FORMATION_PARAM, all heroes filled in
    FM_HERO_LIST = 1,   ///< std::vector<tagUI_HERO_LIST_PARAM>, in the order of the list
    FM_ON_FIELD = 2,    ///< tagUI_FORMATION_PARAM, only the hero who came filled in
    FM_OFF_FIELD = 3,   ///< tagUI_FORMATION_PARAM, only the hero who left, in the cell that he left
    FM_SWAP = 4,        ///< tagUI_SWAP_FORMATION_PARAM
    FM_SELECTED = 5,    ///< std::vector<int>: the nine cells, the selected hero, the selected cell
    FM_SKILL_INFO = 6,  ///< std::vector<tagFORMATION_SKILL_PARAM>, five
    FM_COMBO = 7,       ///< tagCombo_Skill_Param
    FM_UPLOADED = 9,    ///< bool: the server has taken the line-up
};

/// A hero's card or figure.
struct tagUI_HERO_LIST_PARAM {
    int mode = 0;  ///< a Formation_Mode, set by the screen
    int heroId = -1;
    int resId = -1;
    int stars = 0;
    int level = 0;
    float hpPercent = 0;  ///< in the trial only
    bool onField = false;
    HERO_POS pos = kNoCell;
    // The control state that his rush skill needs and the one that it leaves, 1 to 3; 0 is none.
    int preState = 0;
    int postState = 0;
};

struct tagUI_FORMATION_PARAM {
    int fightPower = 0;
    std::vector<int> formation;
    std::vector<tagUI_HERO_LIST_PARAM> heroes;  ///< by cell
};

struct tagUI_SWAP_FORMATION_PARAM {
    int fightPower = 0;
    // Who stood in the first cell and in the second; each stands in the other now.
    tagUI_HERO_LIST_PARAM first;
    tagUI_HERO_LIST_PARAM second;
};

struct tagFORMATION_SKILL_PARAM {
    int skillId = -1;
    int resId = -1;
    int sklTyp = 0;
    std::string name;
    std::string capTxt;
    bool learned = false;
};

/// How strong a hero is in the trial.
struct tagTrail_Formation_Attr {
    int petId = 0;
    float battlePower = 0;
};

/// A chain of attacks: one hero opens it, and each that follows finds the enemy in the state that he needs.
struct tagCombo_Skill_Param {
    using States = std::pair<AbstractSkill::RESULT_STATE, AbstractSkill::RESULT_STATE>;

    void addHero(int heroId, AbstractSkill::SKILL_TYPE kind, AbstractSkill::RESULT_STATE pre,
                 AbstractSkill::RESULT_STATE post);

    int opener = 0;  ///< among the heroes on the field, in the order of their cells
    int comboCount = 0;
    AbstractSkill::SKILL_TYPE openedBy = AbstractSkill::SKILL_NORMAL;
    std::vector<int> heroes;                    ///< in the order of the chain, the opener first
    std::vector<int> resIds;                    ///< theirs
    std::vector<int> triggers;                  ///< who acted when a skill that counts hits fired
    std::vector<std::pair<int, States>> steps;  ///< each hero's states before and after
};
