/// What the smithy's operations cost and bring, one record for each.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "item/backpack/tagTOOL_INFO.h"

/// Temper marks that an equipment can have.
constexpr int kHighestTemper = 5;

/// These two are fed instead of paid for, and advance for points.
inline bool isHorseOrBook(int part) {
    return part == EQUIP_HORSE || part == EQUIP_BOOK;
}

/// An attribute that an equipment raises. The first four are amounts, the others are rates.
enum SMITHY_EQU_ATTR_TYPE : int {
    EQU_ATTR_HP = 0,
    EQU_ATTR_ATK = 1,
    EQU_ATTR_PDD = 2,
    EQU_ATTR_MDD = 3,
    EQU_ATTR_HP_COE = 4,
    EQU_ATTR_ATK_COE = 5,
    EQU_ATTR_PDD_COE = 6,
    EQU_ATTR_MDD_COE = 7,
    EQU_ATTR_CRI_PRB = 8,
    EQU_ATTR_CRI_RES = 9,
    EQU_ATTR_HIT = 10,
    EQU_ATTR_MISS = 11,
};

struct tagAttrParam {
    SMITHY_EQU_ATTR_TYPE attrType = EQU_ATTR_HP;
    std::string name;
    double value = 0;  ///< now
    double gain = 0;   ///< what the operation adds
};

/// Materials by their templates.
struct SmithyMaterial {
    int held = 0;
    int needed = 0;
};
using SmithyMaterials = std::map<int, SmithyMaterial>;

/// One unit of what a war horse or a war book is fed with.
struct tagSelectedMaterialParam {
    int toolId = 0;  ///< the backpack's item that it is part of
    int templateId = 0;
    int exp = 0;
    int index = 0;  ///< among all units held

    bool isEmpty() const { return *this == tagSelectedMaterialParam{}; }
    bool operator==(const tagSelectedMaterialParam&) const = default;
};
/// So many are fed at once.
constexpr int kFoodSlots = 4;

inline int sumExp(const std::vector<tagSelectedMaterialParam>& units) {
    int sum = 0;
    for (const tagSelectedMaterialParam& unit : units)
        sum += unit.exp;
    return sum;
}

/// Strengthening: a level more, for silver.
struct tagQH_Param {
    int equipId = -1;
    std::string name;
    int quality = 0;
    int level = 1;
    int nextLevel = 1;
    int maxLevel = 1;
    int quenchId = -1;  ///< the row of EQUIP_QUENCH.d
    int icon = -1;
    std::vector<tagAttrParam> attrs;
    int cost = 0;
    int exp = 0;
    int needExp = 0;
    bool hasAdvance = true;
    bool isMax = false;  ///< neither a level nor a better equipment is left
};

/// Advancing: the equipment turns into the next better one.
struct tagJJ_Param {
    int equipId = -1;
    int level = 1;
    int quality = 0;
    std::string name;
    int quenchId = -1;
    int icon = -1;
    int newTemplateId = -1;
    int newLevel = 1;
    int newQuality = 0;
    std::vector<tagAttrParam> attrs;
    SmithyMaterials materials;
    int needScore = 0;   ///< the arena's, for a war book
    int needTrials = 0;  ///< the trial's points, for a war horse
    int cost = 0;
    bool isMax = false;
    int needLevel = 1;  ///< the protagonist's
    int gold = 0;       ///< instead of the materials or points that are missing
};

/// Tempering: a mark more, for materials.
struct tagCL_Param {
    int equipId = -1;
    int templateId = -1;
    int quality = 0;
    int icon = -1;
    std::string name;
    int temperLevel = 0;
    int quenchId = -1;
    bool fate = false;
    std::string fateText;
    int level = -1;  ///< strengthen level
    int newIcon = -1;
    std::string newName;
    int newTemperLevel = 0;
    int newQuenchId = -1;
    bool newFate = false;
    std::vector<tagAttrParam> attrs;
    SmithyMaterials materials;
    int gold = 0;  ///< for taking a mark back
    bool isMax = false;
};

/// Which worn equipment the smithy changed.
struct SmithyChangeParam {
    int itemId = 0;
    int heroId = 0;
    int part = 0;  ///< an EQUIP_ITEM_TYPE
};
