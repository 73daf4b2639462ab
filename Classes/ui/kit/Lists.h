/// Filling a scroll view with rows or a grid, all at once. For lists of hundreds there is `LazyList`.
#pragma once

#include <functional>

#include "engine/ui/ScrollView.h"

/// Takes a sample row out of the layout, to be kept as the pattern of a list.
engine::Own<engine::Widget> takePattern(engine::Widget* root, const std::string& name);

struct Grid {
    engine::Size cell;  ///< with its share of the gaps: each thing lies in the middle of its cell
    int columns = 1;    ///< 0: all side by side, for a view that scrolls sideways
};

/// How many points of an upright list the player has scrolled away, and back there: for `HasPlaces`.
int getScrolledAway(const engine::ScrollView* list);
void scrollAway(engine::ScrollView* list, int points);

/// Replaces what the view holds, from the top left, and stays scrolled as far as it can. A null from `make`
/// is left out without a hole. Not for a `ListView`, which lines its items up itself.
void fillGrid(engine::ScrollView* view, Grid grid, size_t count,
              const std::function<engine::Node*(int index)>& make);

/// The same with visible clones of `pattern`: one below the other, or side by side in a horizontal view.
void fillRows(engine::ScrollView* view, engine::Widget* pattern, size_t count,
              const std::function<void(engine::Widget* row, int index)>& fill, float gap = 0);
