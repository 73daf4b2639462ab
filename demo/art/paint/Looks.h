/// What the pictures of the lists can look like.
#pragma once

#include "Order.h"

namespace paint {

/// Nothing for an unknown look.
using Painter = void (*)(Picture&, const Order&);
Painter findLook(const std::string& name);
std::vector<std::string> lookNames();

// The looks, by kind. Each of these adds its own to the table.
struct Look {
    const char* name;
    Painter paint;
};
extern const std::vector<Look> FURNITURE;  ///< panels, buttons, frames, bars, marks, captions
extern const std::vector<Look> FITTINGS;   ///< what a window holds: sheets, rows, tabs, medals, stamps
extern const std::vector<Look> SCENERY;    ///< backgrounds
extern const std::vector<Look> CITY;       ///< the main city's ground and sky, and what moves there
extern const std::vector<Look> BUILDINGS;  ///< what stands in it

}  // namespace paint
