// The orders of the backpack's window.
#include <algorithm>
#include <tuple>

#include "item/backpack/ToolModel.h"

namespace {

/// Puts the lowest rank first.
template <class Rank>
void sortBy(std::vector<tagTOOL_INFO*>& tools, Rank rank) {
    // Stable, so that tools of equal rank keep the order they came in; listToolCells() hands them
    // over by rising id.
    std::stable_sort(tools.begin(), tools.end(),
                     [rank](const tagTOOL_INFO* a, const tagTOOL_INFO* b) { return rank(*a) < rank(*b); });
}

/// High numbers first.
int64_t falling(int number) {
    // Widened before the sign turns, since the negative of the lowest int doesn't fit an int.
    return -int64_t{number};
}

}  // namespace

void ToolModel::sortAllTools(std::vector<tagTOOL_INFO*>& tools) {
    // Tuples compare from left to right: first the tab, then the tab's own order. The cases must
    // all return one tuple type, hence the int64_t{0} where no third key is needed. Consumables of
    // quality 4 with stacks of 5 and 9 rank as (1, -4, -5) and (1, -4, -9), so the 9 comes first.
    sortBy(tools, [](const tagTOOL_INFO& tool) {
        switch (tool.locat) {
            case TOOL_CONSUMABLES:
                return std::tuple(tool.locat, falling(tool.itemQua), falling(tool.stack));
            case TOOL_CHIPS:
                return std::tuple(tool.locat, falling(tool.stack), int64_t{0});
            case TOOL_MATERIALS:
                return std::tuple(tool.locat, falling(tool.itemQua), int64_t{0});
            default:
                return std::tuple(tool.locat, falling(tool.id), int64_t{0});
        }
    });
}

void ToolModel::sortConsumeTools(std::vector<tagTOOL_INFO*>& tools) {
    sortBy(tools,
           [](const tagTOOL_INFO& tool) { return std::tuple(falling(tool.itemQua), falling(tool.stack)); });
}

void ToolModel::sortHeroToolsChip(std::vector<tagTOOL_INFO*>& tools) {
    sortBy(tools, [](const tagTOOL_INFO& tool) { return falling(tool.stack); });
}

void ToolModel::sortEquipTools(std::vector<tagTOOL_INFO*>& tools) {
    sortBy(tools, [](const tagTOOL_INFO& tool) { return getEquipPRI(tool.partTyp); });
}

int ToolModel::getEquipPRI(int partTyp) {
    switch (partTyp) {
        case EQUIP_WEAPON:
            return 1;
        case EQUIP_HEAD:
            return 2;
        case EQUIP_BODY:
            return 3;
        case EQUIP_EARRING:
        case EQUIP_HORSE:
        case EQUIP_BOOK:
            // Their own numbers, 4 to 6, already follow the 1 to 3 given above.
            return partTyp;
        default:
            return 999;
    }
}
