/*
 * Turns the backpack's stacks into the icons of one tab. listToolCells() picks the tools whose
 * locat fits the tab, has ToolModel put them in order, and cuts their stacks into cells. It sorts
 * pointers into the model's own list, while the cells hold copies of the numbers.
 */
#include "item/backpack/ToolCells.h"

#include <algorithm>

#include "item/backpack/ToolModel.h"

namespace {

/// Of one stack, which may have any size. The rest shows as these are used up.
constexpr int kMostIcons = 1000;

bool belongs(const tagTOOL_INFO& tool, TOOL_TYPE type) {
    if (type != TOOL_TYPE_ALL) return tool.locat == type;
    return tool.locat == TOOL_CONSUMABLES || tool.locat == TOOL_CHIPS || tool.locat == TOOL_MATERIALS;
}

void sort(std::vector<tagTOOL_INFO*>& tools, TOOL_TYPE type) {
    switch (type) {
        case TOOL_TYPE_ALL:
            return ToolModel::sortAllTools(tools);
        case TOOL_TYPE_CHIP:
            return ToolModel::sortHeroToolsChip(tools);
        case TOOL_TYPE_MATERIAL:
            return ToolModel::sortMaterialTools(tools);
        case TOOL_TYPE_CONSUME:
            return ToolModel::sortConsumeTools(tools);
    }
}

}  // namespace

std::vector<ToolCell> listToolCells(TOOL_TYPE type) {
    ToolModel* model = ToolModel::getInstance();
    std::vector<tagTOOL_INFO*> tools;
    for (auto& [id, tool] : model->getToolList())
        if (belongs(tool, type)) tools.push_back(model->GetToolInfo(id));
    sort(tools, type);

    std::vector<ToolCell> cells;
    for (const tagTOOL_INFO* tool : tools) {
        int left = tool->stack, part = 0;
        do {
            // A stack of 250 with a maxSta of 99 gives cells of 99, 99 and 52. A maxSta below 1
            // sets no limit, and an empty stack still gets one cell of 0.
            const int count = tool->maxSta < 1 ? left : std::min(left, tool->maxSta);
            cells.push_back({tool->id, part, count});
            left -= count;
        } while (left > 0 && ++part < kMostIcons);
    }
    return cells;
}
