/// One artifact: what it takes to wake it, and how far its attributes are refined.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

struct Condition {
    int need = 0;
    int cur = 0;
    int order = 0;             ///< from 1; picks its description and its gem
    bool showProgress = true;  ///< not for a stage, whose id means nothing to the player
    bool fromServer = false;   ///< `cur` comes with the list of artifacts
    std::string des = {};

    bool done() const { return cur >= need; }
};

enum AttriType : int {
    ATTRI_ATK = 1,
    ATTRI_HP,
    ATTRI_PDD,
    ATTRI_MDD,
    // From here on they are rates: 0.05 is 5 %.
    ATTRI_CRI_PRB,
    ATTRI_CRI_RES,
    ATTRI_CRI_COE,
    ATTRI_COE_RES,
    ATTRI_MISS,
    ATTRI_HIT,
    ATTRI_CTR_PRB,
};

struct FightAttri {
    float value = 0;
    float maxValue = 0;
    float refineValue = 0;  ///< the last refine's change, until it is saved or cancelled
    std::string name;
    std::string key;  ///< in ARTIFACT.d and in replies
    AttriType type = ATTRI_ATK;

    bool isRate() const { return type >= ATTRI_CRI_PRB; }
    /// Rates that were summed up can end a rounding error short of their cap.
    bool isFull() const { return value >= maxValue - 1e-6f; }
};

struct ArtifactParam {
    int id = 0;  ///< its place in ARTIFACT.d, from 1
    bool actived = false;
    bool refined = false;  ///< the last refine waits to be saved or cancelled
    std::vector<Condition> activeCondition;
    std::vector<FightAttri> fightAttribute;  ///< by type

    bool isCanActive() const { return std::ranges::all_of(activeCondition, &Condition::done); }
    bool isRefineAll() const { return std::ranges::all_of(fightAttribute, &FightAttri::isFull); }
};
