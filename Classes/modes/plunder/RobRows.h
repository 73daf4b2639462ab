/// The rows of the plunder's three lists.
#pragma once

#include <functional>

#include "engine/ui/Widget.h"
#include "modes/plunder/RobRecords.h"

inline constexpr float kRobItemHeight = 88, kRobResultHeight = 120, kRecordHeight = 112;

engine::Widget* createRobItem(const tagROB_PLAYER_INFO& enemy, std::function<void()> onRob,
                              std::function<void()> onRobTen);
engine::Widget* createRobResultItem(const tagROB_RESULT_INFO& result);
/// The last row of a result: the chip that was won, or that it is over without one.
engine::Widget* createRobSummary(const tagROB_TEN_RESULT& ten);
engine::Widget* createRecordItem(const tagROB_RECORDS_INFO& record);

/// In the markup of rich texts; empty for a record of neither side.
std::string getRecordText(const tagROB_RECORDS_INFO& record);
