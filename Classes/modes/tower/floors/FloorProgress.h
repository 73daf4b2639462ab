/// The upright bar beside both modes' floors: five marks, and a cursor at the current floor.
#pragma once

#include <array>

#include "modes/tower/TowerRecords.h"

namespace engine {
class Widget;
}

using ProgressMarks = std::array<int, 5>;

/// The first floor, about 20, 50 and 80 per cent of them in fives, and the last.
ProgressMarks calcProgressNode(int floorCount);
/// How far the cursor is from the first mark, in steps from one mark to the next: 0 to 4.
float calcCursorPosition(int floorCount, int floor);

/// Fills the bar of a page's layout. The tower's rises, the trial's descends.
void showFloorProgress(engine::Widget* page, TOWER_TYPE mode, int floorCount, int floor);
