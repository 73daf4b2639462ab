/// The server's time. Its days and hours are the machine's local ones, as the game's are.
#pragma once

#include <cstdint>
#include <ctime>

namespace calendar {

constexpr int kDay = 86400;

/// In Unix seconds.
int64_t now();
/// Date and hour.
std::tm local();
/// Counted on the local clock: the same at ten in the morning, whatever the time zone.
int64_t localSecond();
/// A number that rises by one at every midnight.
int today();
/// The Unix second at which today began.
int64_t midnight();

}  // namespace calendar
