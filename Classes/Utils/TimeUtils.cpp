/*
 * Reads the device's clock and turns local time into numbers and texts; getCurrDate and getWeekday
 * both build on getNowTime.
 */
#include "Utils/TimeUtils.h"

#include <cstdio>

#include "engine/base/Clock.h"

double getCurrTime() {
    return engine::Clock::wallMicroseconds() / 1000.0;
}

int secondNow() {
    return static_cast<int>(engine::Clock::wallSeconds());
}

std::tm getNowTime() {
    std::time_t now = engine::Clock::wallSeconds();
    std::tm time{};
    localtime_r(&now, &time);
    // Shifts the standard's bases for year and month, so the result no longer suits mktime.
    time.tm_year += 1900;
    time.tm_mon += 1;
    return time;
}

std::string formatTime(int seconds, char separator) {
    if (seconds < 0) return "";
    char text[32];
    // 3723 gives 1, then 123 / 60 = 2, then 3.
    std::snprintf(text, sizeof text, "%02d%c%02d%c%02d", seconds / 3600, separator, seconds % 3600 / 60,
                  separator, seconds % 60);
    return text;
}

std::string getCurrDate() {
    std::tm now = getNowTime();
    char text[48];
    std::snprintf(text, sizeof text, "%d%02d%02d", now.tm_year, now.tm_mon, now.tm_mday);
    return text;
}

int getWeekday() {
    int day = getNowTime().tm_wday;
    // The standard counts Sunday as 0; the other days already fit.
    return day == 0 ? 7 : day;
}
