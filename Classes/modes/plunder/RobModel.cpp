/*
 * Keeps the plunder's last reported state and announces each update to the observers by its event
 * number. Item names and texts are looked up in the tables, and chip counts in ToolModel. getTools
 * has to run before getChips and checkComposeValid, which only read the map that it leaves behind.
 */
#include "modes/plunder/RobModel.h"

#include <algorithm>

#include "Utils/StringFormat.h"
#include "core/tables/SystemNumbers.h"
#include "item/backpack/ToolModel.h"

namespace {

// Rows of "SYSTEM.d".
constexpr int kEnergyCostRow = 10038, kListedToolsRow = 10095, kCountedToolsRow = 10104;
constexpr int kTruceToken = 10006;

// An id that the table doesn't know gives an empty text.
std::string getItemCell(int itemId, const char* column) {
    const RowData* row = DataManager::getInstance()->searchToolById(itemId);
    return row ? row->getStringData(column) : "";
}

bool isHeld(const std::pair<const int, int>& chip) {
    return chip.second > 0;
}

}  // namespace

int RobModel::getRobCostEnergy() {
    return DataManager::getInstance()->getSystemNumber(kEnergyCostRow);
}

tagRob_Tool_Detail_Info RobModel::getToolInfo(int toolId) {
    return {toolId, ToolModel::getInstance()->searchNumByTemplateId(toolId), getItemCell(toolId, "itemName"),
            getItemCell(toolId, "itemInfo")};
}

// The result refers to the member itself, so the next call empties and refills what an earlier
// caller still holds.
const std::map<int, RobModel::Chips>& RobModel::getTools() {
    mToolChips.clear();
    for (int tool : getSystemNumbers(kListedToolsRow))
        mToolChips.try_emplace(tool);
    for (int tool : getSystemNumbers(kCountedToolsRow)) {
        std::vector<int> ids;
        StringFormat::parseCsvStringVec(getItemCell(tool, "transNeed"), ids);
        Chips chips;
        for (int id : ids)
            chips[id] = ToolModel::getInstance()->searchNumByTemplateId(id);
        // A tool of the second row gets in if the first row lists it or if one of its chips is
        // held. Counts of 0 and 2 are enough; with 0 and 0 it needs the first row.
        if (mToolChips.contains(tool) || std::ranges::any_of(chips, isHeld)) mToolChips[tool] = chips;
    }
    return mToolChips;
}

RobModel::Chips RobModel::getChips(int toolId) const {
    auto tool = mToolChips.find(toolId);
    return tool != mToolChips.end() ? tool->second : Chips{};
}

// The contains test must come first, since at throws for a tool that isn't in the map. A single
// chip with the count 0 is enough to refuse.
bool RobModel::checkComposeValid(int toolId) const {
    return mToolChips.contains(toolId) && std::ranges::all_of(mToolChips.at(toolId), isHeld);
}

void RobModel::updateMainInfo(const tagRob_Main_Info& info) {
    truceTokens = info.avoidamount;
    notify(ROB_MAIN_INFO, &info);
}

void RobModel::updateEnemy(std::vector<tagROB_PLAYER_INFO> enemies) {
    mEnemyList = std::move(enemies);
    notify(ROB_ENEMIES);
}

void RobModel::updateRobRecord(std::vector<tagROB_RECORDS_INFO> records) {
    for (tagROB_RECORDS_INFO& record : records)
        record.itemName = getItemCell(record.itemId, "itemName");
    // Observers get a pointer to this call's own vector, which is gone after the return. Whoever
    // needs the records later must copy them.
    notify(ROB_RECORDS, &records);
}

void RobModel::updateRobTenResult(tagROB_TEN_RESULT result) {
    if (int tokens = ToolModel::getInstance()->searchNumByTemplateId(kTruceToken)) truceTokens = tokens;
    result.fragName = getItemCell(result.fragId, "itemName");
    notify(ROB_TEN_RESULT, &result);
}
