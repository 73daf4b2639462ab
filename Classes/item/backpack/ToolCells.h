/// What the backpack's window lists under each tab: a cell for every icon.
#pragma once

#include <vector>

/// All but the first are a TOOL_LOCATION.
enum TOOL_TYPE : int {
    TOOL_TYPE_ALL = 20,
    TOOL_TYPE_CHIP = 4,
    TOOL_TYPE_MATERIAL = 5,
    TOOL_TYPE_CONSUME = 1,
};

/// A stack, or as much of it as one icon may show.
struct ToolCell {
    int id = 0;
    int part = 0;  ///< which of the stack's icons it is
    int count = 0;

    bool operator==(const ToolCell&) const = default;
};

std::vector<ToolCell> listToolCells(TOOL_TYPE type);
