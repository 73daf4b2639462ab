// What the smithy's operations cost and bring.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"

namespace {

// Rows of SYSTEM.d: what a war horse and a war book are fed with.
constexpr int kHorseFoodRow = 10109;
constexpr int kBookFoodRow = 10110;

/// Of one food; more can't be shown, and a stack may have any size.
constexpr int kMostUnits = 9999;
// Anything below it counts as zero, both when a column is read and when the attributes are listed.
constexpr float kNothing = 0.000001f;

/// In the order of SMITHY_EQU_ATTR_TYPE.
const struct {
    // The same column names serve an equipment's row and a row of EQUIP_QUENCH.d, so Growth can
    // read either.
    const char* base;
    const char* growth;  // null: it shows, but has no value to be calculated
    const char* name;
} kAttributes[] = {
    {"iniHp", "groHp", "血量"},         {"iniAtk", "groAtk", "攻击"},
    {"iniPdd", "groPdd", "物防"},       {"iniMdd", "groMdd", "法防"},
    {"iniHpCoe", "groHpCoe", "血量"},   {"iniAtkCoe", "groAtkCoe", "攻击"},
    {"iniPddCoe", "groPddCoe", "物防"}, {"iniMddCoe", "groMddCoe", "法防"},
    {"iniCriPrb", nullptr, "暴击"},     {"iniCriRes", nullptr, "抗暴"},
    {"iniHit", nullptr, "命中"},        {"iniMiss", nullptr, "闪避"},
};

const struct {
    const char* id;
    const char* amount;
    const char* gold;
} kMaterials[] = {
    {"mat1Id", "amount1", "gold1"}, {"mat2Id", "amount2", "gold2"}, {"mat3Id", "amount3", "gold3"}};

const tagTOOL_INFO* findTool(int itemId) {
    return ToolModel::getInstance()->GetToolInfo(itemId);
}

RowData* quenchRow(int quenchId) {
    return DataManager::getInstance()->searchEquipmentQuenchById(quenchId);
}

int qualityOf(int templateId) {
    RowData* row = DataManager::getInstance()->searchToolById(templateId);
    return row ? row->getIntData("itemQua") : -1;
}

/// A value's two parts, of an equipment or of a temper step.
struct Growth {
    // Without a row, or for a type that is out of range or has no growth column, both parts stay
    // 0; a missing temper step thus adds nothing.
    Growth(const RowData* row, SMITHY_EQU_ATTR_TYPE type) {
        if (!row || type < 0 || type >= static_cast<int>(std::size(kAttributes)) || !kAttributes[type].growth)
            return;
        base = read(*row, kAttributes[type].base);
        step = read(*row, kAttributes[type].growth);
    }
    /// A cell that isn't there reads as −1.
    static float read(const RowData& row, const char* column) {
        const float value = row.getFloatData(column);
        // Taken as it is, a growth of −1 would lower the value by 1 with each level.
        return value < kNothing ? 0 : value;
    }

    float base = 0;
    float step = 0;
};

/// Adds what the operation needs; gives the gold for what is missing.
int readMaterials(const RowData& row, SmithyMaterials& materials) {
    int gold = 0;
    for (auto& column : kMaterials) {
        const int id = row.getIntData(column.id);
        if (id == -1) continue;
        const SmithyMaterial material{ToolModel::getInstance()->searchNumByTemplateId(id),
                                      row.getIntData(column.amount)};
        // Needing 10 and holding 4 at 5 gold a unit leaves 6 missing and adds 30. The sum runs in
        // 64 bits and is clamped after each material, so a huge price can't wrap round.
        const int64_t missing = std::max<int64_t>(0, int64_t{material.needed} - material.held);
        gold = clampToInt(gold + missing * std::max(0, row.getIntData(column.gold)));
        materials.try_emplace(id, material);
    }
    return gold;
}

/// The records show an equipment's first attribute only: as it is, and as it will be.
template <class Now, class Then>
std::vector<tagAttrParam> firstAttribute(int itemId, Now now, Then then) {
    // The list follows the order of kAttributes, so iniHp is shown rather than iniAtk when both
    // have a value.
    std::vector<SMITHY_EQU_ATTR_TYPE> types;
    SmithyModel::getInstance()->getEquAttrType(itemId, types);
    if (types.empty()) return {};
    const float before = now(types[0]), after = then(types[0]);
    // The gain is 15 for 120 and 135, and 0 rather than a negative number when the value falls.
    return {{types[0], SmithyModel::getUINameByAttrType(types[0]), before,
             after > before ? double{after} - before : 0}};
}

/// The name and icon of a worn equipment come with its temper step; what nobody wears has its own.
template <class Param>
void describe(const tagTOOL_INFO& item, int quenchId, Param& param) {
    param.equipId = item.id;
    param.quality = item.itemQua;
    param.quenchId = quenchId;
    // A worn item whose step has no row matches neither branch and leaves name and icon as the
    // caller passed them.
    if (RowData* row = quenchRow(quenchId)) {
        param.name = row->getStringData("name");
        param.icon = row->getIntData("icon");
    } else if (quenchId == -1) {
        param.name = item.itemName;
        param.icon = item.resId;
    }
}

}  // namespace

// --- attributes

void SmithyModel::getEquAttrType(int itemId, std::vector<SMITHY_EQU_ATTR_TYPE>& types) const {
    types.clear();
    const tagTOOL_INFO* item = findTool(itemId);
    RowData* row = item ? DataManager::getInstance()->searchEquipmentById(item->templateId) : nullptr;
    if (!row) return;
    for (size_t i = 0; i < std::size(kAttributes); ++i)
        if (row->getFloatData(kAttributes[i].base) > kNothing)
            types.push_back(static_cast<SMITHY_EQU_ATTR_TYPE>(i));
}

std::string SmithyModel::getUINameByAttrType(SMITHY_EQU_ATTR_TYPE type) {
    return type >= 0 && type < static_cast<int>(std::size(kAttributes)) ? kAttributes[type].name : "";
}

// Varies the strengthen level and keeps the present temper step; calcBaseAttrValue_CL does the
// reverse. Two calls of one of them thus show the effect of one operation alone.
float SmithyModel::calcBaseAttrValue(int itemId, SMITHY_EQU_ATTR_TYPE type, int level) const {
    const tagTOOL_INFO* item = findTool(itemId);
    return item ? calcBaseAttrValue_JJDstEqu(item->templateId, type, level, calcCLId(itemId)) : 0;
}

float SmithyModel::calcBaseAttrValue_CL(int itemId, SMITHY_EQU_ATTR_TYPE type, int temperLevel) const {
    const tagTOOL_INFO* item = findTool(itemId);
    return item
               ? calcBaseAttrValue_JJDstEqu(item->templateId, type, item->advLvl, calcCLId(item, temperLevel))
               : 0;
}

// Equipment and temper step are added part by part, and growth counts from level 1. Bases of 100
// and 20 with growths of 10 and 2 give 120 + 4 × 12 = 168 at level 5, and just 120 at level 1.
float SmithyModel::calcBaseAttrValue_JJDstEqu(int templateId, SMITHY_EQU_ATTR_TYPE type, int level,
                                              int quenchId) const {
    const Growth equipment(DataManager::getInstance()->searchEquipmentById(templateId), type);
    const Growth temper(quenchRow(quenchId), type);
    return (equipment.base + temper.base) + (static_cast<float>(level) - 1) * (equipment.step + temper.step);
}

// --- costs

int SmithyModel::getQH_X1_Cost(int itemId) const {
    const tagTOOL_INFO* item = findTool(itemId);
    RowData* row = item ? DataManager::getInstance()->searchEquipmentById(item->templateId) : nullptr;
    if (!row) return 0;
    const float level = static_cast<float>(item->advLvl);
    // With bCoe 50, aCoe 10 and quaCoe 2, level 3 costs 50 + 30 + 18 = 98. A fraction is cut off,
    // not rounded.
    const float cost = row->getFloatData("bCoe") +
                       (row->getFloatData("aCoe") * level + row->getFloatData("quaCoe") * level * level);
    return truncateToInt(cost);
}

int SmithyModel::calcJJLevel(int itemId) const {
    const tagTOOL_INFO* item = findTool(itemId);
    RowData* row = item ? DataManager::getInstance()->searchEquipmentAdvancedById(item->templateId) : nullptr;
    // Rounds up: level 41 with a factor of 0.5 keeps 21. Without a row to advance by it is 0.
    return row ? truncateToInt(std::ceil(static_cast<float>(item->advLvl) * row->getFloatData("factor"))) : 0;
}

std::vector<int> SmithyModel::getMaterialTemplates(int itemId) const {
    const int part = getEquType(itemId);
    if (part != EQUIP_HORSE && part != EQUIP_BOOK) return {};
    std::vector<int> food;
    if (RowData* row = DataManager::getInstance()->searchToolSystemById(part == EQUIP_HORSE ? kHorseFoodRow
                                                                                            : kBookFoodRow))
        StringFormat::parseCsvStringVec(row->getStringData("value"), food);
    // Cheapest means the lowest itemQua. Equal qualities keep the order of the table's list, and
    // an unknown template counts as −1.
    std::stable_sort(food.begin(), food.end(), [](int a, int b) { return qualityOf(a) < qualityOf(b); });
    return food;
}

std::vector<const tagTOOL_INFO*> SmithyModel::getQHMaterial_HorseBook(
    int itemId, int count, const std::vector<const tagTOOL_INFO*>* exclude) const {
    std::vector<const tagTOOL_INFO*> units;
    for (int templateId : getMaterialTemplates(itemId)) {
        const int held = ToolModel::getInstance()->searchNumByTemplateId(templateId);
        // A stack becomes one entry for each unit, all with the same pointer. The test keeps
        // negative counts away from insert, where they would turn into a huge size.
        if (held > 0)
            units.insert(units.end(), std::min(held, kMostUnits),
                         ToolModel::getInstance()->GetToolInfoBytemplateId(templateId));
    }
    if (exclude && units.size() <= exclude->size()) return {};
    // Each pointer takes out one unit, not the whole stack: A, A, A, B without A and B leaves A,
    // A. Units are matched by address, so the list must hold pointers that this method gave.
    if (exclude)
        for (const tagTOOL_INFO* used : *exclude)
            if (auto unit = std::find(units.begin(), units.end(), used); unit != units.end())
                units.erase(unit);
    // With 4 units left, a count of 2 keeps the first two, thus the cheapest; 5 or more keeps all,
    // and a negative count none.
    if (count < kAllUnits && count < static_cast<int>(units.size())) units.resize(std::max(0, count));
    return units;
}

std::vector<tagSelectedMaterialParam> SmithyModel::getMaterialUnits(
    int itemId, int count, const std::vector<const tagTOOL_INFO*>* exclude) const {
    std::vector<tagSelectedMaterialParam> units;
    for (const tagTOOL_INFO* tool : getQHMaterial_HorseBook(itemId, count, exclude)) {
        RowData* row = DataManager::getInstance()->searchToolById(tool->templateId);
        // Units of one stack share id and template; the last number, their place in the list,
        // tells them apart.
        units.push_back(
            {tool->id, tool->templateId, row ? row->getIntData("value") : 0, static_cast<int>(units.size())});
    }
    return units;
}

int SmithyModel::calcCLId(const tagTOOL_INFO* info, int temperLevel) const {
    const HeroParam* wearer = info ? HeroModel::getInstance()->searchHeroById(info->warePetId) : nullptr;
    if (!wearer) return -1;
    // Temper level 4, part 3 and wearer 1203 give 4 + 30 + 120300 = 120334. Level and part have
    // one decimal digit each, so ids stay distinct only while both are below 10. The sum is made
    // in 64 bits because 100 times a template could overflow an int.
    return clampToInt(int64_t{temperLevel} + 10 * int64_t{getEquType(info->id)} +
                      100 * int64_t{wearer->templateId});
}

int SmithyModel::calcCLId(int itemId) const {
    const tagTOOL_INFO* item = findTool(itemId);
    return calcCLId(item, item ? item->level : 0);
}

// --- the records

void SmithyModel::getQHParam(int itemId, tagQH_Param& param) const {
    const tagTOOL_INFO* item = findTool(itemId);
    if (!item) return;
    DataManager* tables = DataManager::getInstance();
    describe(*item, calcCLId(itemId), param);
    param.level = item->advLvl;
    param.exp = item->exp;
    if (RowData* row = tables->searchEquipmentById(item->templateId))
        param.maxLevel = row->getIntData("maxLevel");
    // At the highest level the next one is the same, which makes the gain 0.
    param.nextLevel = param.level < param.maxLevel ? param.level + 1 : param.maxLevel;
    if (RowData* row = tables->searchEquipmentExp(param.level)) param.needExp = row->getIntData("exp");
    param.hasAdvance = tables->searchEquipmentAdvancedById(item->templateId);
    // An equipment at its highest level isn't finished while it can still advance.
    param.isMax = !param.hasAdvance && param.level >= param.maxLevel;
    param.cost = getQH_X1_Cost(itemId);
    param.attrs = firstAttribute(
        itemId, [&](auto type) { return calcBaseAttrValue(itemId, type, param.level); },
        [&](auto type) { return calcBaseAttrValue(itemId, type, param.nextLevel); });
}

void SmithyModel::getJJParam(int itemId, tagJJ_Param& param) const {
    const tagTOOL_INFO* item = findTool(itemId);
    if (!item) return;
    describe(*item, calcCLId(itemId), param);
    // The new side starts with the present values, so without a row to advance by the record shows
    // an unchanged equipment.
    param.level = param.newLevel = item->advLvl;
    param.newTemplateId = item->templateId;
    param.newQuality = item->itemQua;
    RowData* row = DataManager::getInstance()->searchEquipmentAdvancedById(item->templateId);
    param.isMax = !row;
    if (row) {
        param.needLevel = row->getIntData("level");
        param.cost = row->getIntData("costCoin");
        param.newTemplateId = row->getIntData("newItemId");
        param.newLevel = calcJJLevel(itemId);
        param.newQuality = std::max(0, qualityOf(param.newTemplateId));
        const int part = getEquType(itemId);
        // These parts are paid for in materials, and gold is the sum for what is missing. A book
        // or a horse needs points instead, and its gold is taken from the row as it stands,
        // however many points the player has.
        if (part >= EQUIP_HEAD && part <= EQUIP_EARRING) {
            param.gold = readMaterials(*row, param.materials);
        } else if (part == EQUIP_BOOK) {
            param.needScore = row->getIntData("pvp");
            param.gold = row->getIntData("pvpGold");
        } else if (part == EQUIP_HORSE) {
            param.needTrials = row->getIntData("trials");
            param.gold = row->getIntData("trialsGold");
        }
    }
    // Both sides use the same quenchId, so the temper step counts before and after, and the gain
    // comes from the new template and level. That is why this has to follow the block above.
    param.attrs = firstAttribute(
        itemId, [&](auto type) { return calcBaseAttrValue(itemId, type, param.level); },
        [&](auto type) {
            return calcBaseAttrValue_JJDstEqu(param.newTemplateId, type, param.newLevel, param.quenchId);
        });
}

void SmithyModel::getCLParam(int itemId, EQUIP_ITEM_TYPE, tagCL_Param& param) const {
    const tagTOOL_INFO* item = findTool(itemId);
    if (!item) return;
    describe(*item, calcCLId(itemId), param);
    param.templateId = item->templateId;
    param.temperLevel = item->level;
    param.level = item->advLvl;
    // Gold and materials stand in the row of the present step, not of the one it leads to;
    // isEquCLValid reads the same row.
    if (RowData* row = quenchRow(param.quenchId)) {
        param.gold = row->getIntData("gold");
        param.fate = row->getIntData("fate") == 1;
        param.fateText = row->getStringData("skillDes");
        readMaterials(*row, param.materials);
    }
    param.isMax = param.temperLevel >= kHighestTemper;
    param.newTemperLevel = param.temperLevel + (param.isMax ? 0 : 1);
    // From temper level 3 to 4 the id of a worn equipment rises by 1 as well, since the level is
    // its last digit.
    param.newQuenchId = calcCLId(item, param.newTemperLevel);
    if (param.isMax) {
        param.newIcon = param.icon;
        param.newName = param.name;
        param.newFate = param.fate;
    } else if (RowData* row = quenchRow(param.newQuenchId)) {
        param.newIcon = row->getIntData("icon");
        param.newName = row->getStringData("name");
        param.newFate = row->getIntData("fate") == 1;
    }
    // When nobody wears it, both steps have the id −1, so the two values are equal and the gain is
    // 0.
    param.attrs = firstAttribute(
        itemId, [&](auto type) { return calcBaseAttrValue_CL(itemId, type, param.temperLevel); },
        [&](auto type) { return calcBaseAttrValue_CL(itemId, type, param.newTemperLevel); });
}
