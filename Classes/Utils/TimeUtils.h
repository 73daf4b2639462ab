/// The device's time, and times as texts.
#pragma once

#include <ctime>
#include <string>

/// Milliseconds since the Unix epoch.
double getCurrTime();
int secondNow();
/// The local date and time; unlike the standard's, the year is the calendar's and January is 1.
std::tm getNowTime();
/// "01:02:03" for a separator ":"; the hours go on beyond 23. A negative count gives "".
std::string formatTime(int seconds, char separator);
/// Such as "20240131".
std::string getCurrDate();
/// 1 for Monday to 7 for Sunday.
int getWeekday();
