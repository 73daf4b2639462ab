/// What the task rows of all events have: a progress, and rewards.
#pragma once

#include <string>

#include "Utils/ItemCount.h"

namespace engine {
class Text;
class Widget;
}  // namespace engine

/// "(2/3)", green once the target is reached.
void showEventProgress(engine::Text* label, int current, int target);
/// Fills the places called `name` and 1 to `places`; rewards beyond them are not shown.
void putEventRewards(engine::Widget* row, const std::string& name, int places, const ItemCounts& rewards);
