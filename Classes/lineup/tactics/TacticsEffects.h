/// What the tactics screen plays when something has grown. Each sequence runs on nodes of its own, so that any
/// number of them can play at once, and ends with the screen.
#pragma once

#include <functional>

#include "lineup/tactics/TacticsTypes.h"

namespace engine {
class Node;
}

/// A flash over the experience bar.
void playRowProgressBarAni(engine::Node* bar, std::function<void()> done);
/// The levels gained rise, then the four gains. `done` comes with the end of the first gain, and at once when
/// no level was gained.
void playUpgradeRowAni(engine::Node* panel, const curRowData& before, const curRowData& after,
                       std::function<void()> done);
/// Words on the list's title, then a burst on the tactics' icon.
void startNewTacActiviedAni(engine::Node* title, engine::Node* icon, std::function<void()> done);
/// The refine's label rises, then the bonus as it is now, in place of what is left of the refine before.
void playUpgradeTacAni(engine::Node* panel, const tacticsData& tactics);
