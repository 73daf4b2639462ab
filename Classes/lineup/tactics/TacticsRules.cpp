/*
 * Works out what the player owns, what feeding a row would bring and why a tactics cannot be used
 * or refined. Stacks come from ToolModel, prices and row checks from ModelTactics, and level data
 * from the tables. Nothing here changes the models or sends a request; the results are for the
 * screen to show or to pass on.
 */
#include "lineup/tactics/TacticsRules.h"

#include <algorithm>

#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "item/backpack/ToolModel.h"
#include "lineup/tactics/ModelTactics.h"

// --- rows

int getOwnedMaterial(int itemId) {
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfoBytemplateId(itemId);
    // An item that is not in the backpack and a stack below zero both count as none.
    return item ? std::max(item->stack, 0) : 0;
}

std::vector<rowUpMaterial> getOwnedRowMaterials() {
    std::vector<rowUpMaterial> owned;
    for (auto [id, price] : ModelTactics::getInstance()->getRowUpMaterials())
        if (const int amount = getOwnedMaterial(id)) owned.push_back({amount, id});
    return owned;
}

// Fills the slots stack by stack in the order of the price list. With stacks of 3 and 5 it takes
// three of the first and one of the second; once four are picked, later stacks add zero pieces.
RowMaterials pickRowMaterials() {
    RowMaterials picked;
    for (auto [amount, id] : getOwnedRowMaterials())
        picked.insert(picked.end(), std::min<size_t>(amount, kMaterialSlots - picked.size()), id);
    return picked;
}

// The reverse of pickRowMaterials: the pieces 7, 7, 9, 7 become three of 7 and one of 9. Ids that
// are not in the price list are left out.
std::vector<rowUpMaterial> countRowMaterials(const RowMaterials& materials) {
    std::vector<rowUpMaterial> counted;
    for (auto [id, price] : ModelTactics::getInstance()->getRowUpMaterials())
        if (const auto amount = static_cast<int>(std::ranges::count(materials, id)))
            counted.push_back({amount, id});
    return counted;
}

int getMaterialExp(const RowMaterials& materials) {
    int exp = 0;
    for (int id : materials)
        if (const RowData* row = DataManager::getInstance()->searchToolById(id))
            exp += row->getIntData("value");
    return exp;
}

int getMaterialPrice(const RowMaterials& materials) {
    int price = 0;
    for (int id : materials)
        price += ModelTactics::getInstance()->getRowUpMaterialPrice(id);
    return price;
}

RowValues getRowValues(const curRowData& row) {
    return {row.hp, row.atk, row.pdd, row.mdd};
}

RowForecast forecastRow(const curRowData& row, int addedExp) {
    DataManager* tables = DataManager::getInstance();
    RowForecast forecast;
    // Spends the experience level by level, in 64 bits so that the sum cannot overflow. With 30 in
    // the row, 250 added and levels that cost 100, 150 and 200, 280 falls to 180 and then to 30,
    // which gives 2 levels. It stops at the top level, at a missing table row or when the rest is
    // too small.
    for (int64_t exp = int64_t{row.exp} + addedExp; row.level + forecast.levels < kTopRowLevel;
         ++forecast.levels) {
        const RowData* level = tables->searchTacticsById(row.id + forecast.levels);
        if (!level || exp < level->getIntData("exp")) break;
        exp -= level->getIntData("exp");
    }
    // Gains are projected from the first step alone: if the next level has 10 more health, 3
    // levels are forecast as 30. Without a level gained, or without a row for the next level, they
    // stay 0.
    if (const RowData* next = forecast.levels > 0 ? tables->searchTacticsById(row.id + 1) : nullptr) {
        constexpr const char* kColumns[] = {"hp", "atk", "pdd", "mdd"};
        for (size_t i = 0; i < forecast.gains.size(); ++i)
            forecast.gains[i] = forecast.levels * (next->getIntData(kColumns[i]) - getRowValues(row)[i]);
    }
    return forecast;
}

// --- tactics

int getRefineMaterial(const tacticsData& tactics) {
    return getOwnedMaterial(tactics.mat1Id) + getOwnedMaterial(tactics.commonMatId);
}

const char* whyNotUse(const tacticsData& tactics) {
    if (!tactics.actived) return "阵法未激活";
    return tactics.inUse ? "该阵法已经在使用中" : nullptr;
}

// The first obstacle found is the one the player reads, so the order of the checks matters:
// activation, top level, material, coins and last the levels of the rows.
const char* whyNotRefine(const tacticsData& tactics) {
    if (!tactics.actived) return "阵法未激活";
    if (tactics.level >= kTopTacticsLevel) return "已经达到最高级";
    if (getRefineMaterial(tactics) < tactics.amount1) return "精炼材料不足";
    if (MainModel::getInstance()->getMainParam().coin < tactics.costCoin) return "银币不够";
    return ModelTactics::getInstance()->areRowsHighEnough(tactics) ? nullptr : "排等级不够";
}

std::string writePercent(float share) {
    return StringFormat::floatToStr(share * 100);
}

std::string writeBonus(const tacticsData& tactics, float share) {
    return writePercent(share) + "% " + tactics.attrName.text;
}

std::string writeGrade(const tacticsData& tactics) {
    return StringFormat::intNumChangeToCh(tactics.level) + "阶";
}
