/*
 * Pins the formatting of time spans and the calendar helpers, which are read against an engine
 * clock held by hand in UTC.
 */
#include "Utils/TimeUtils.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"

namespace {

TEST(TimeUtils, formatsSpans) {
    EXPECT_EQ(formatTime(3661, ':'), "01:01:01");
    EXPECT_EQ(formatTime(100 * 3600, '-'), "100-00-00");
    EXPECT_EQ(formatTime(-1, ':'), "");
}

TEST(TimeUtils, readsTheCalendar) {
    setenv("TZ", "UTC0", 1);
    tzset();
    engine::Clock::takeByHand(1706486400);  // Monday, 29 January 2024
    EXPECT_EQ(getWeekday(), 1);
    EXPECT_EQ(getCurrDate(), "20240129");
    // One day back is Sunday, which must read as 7, not as the 0 of tm_wday.
    engine::Clock::shiftWall(-86400);
    EXPECT_EQ(getWeekday(), 7);
    EXPECT_EQ(getNowTime().tm_year, 2024);
    EXPECT_EQ(getNowTime().tm_mon, 1);
    EXPECT_EQ(secondNow(), 1706400000);
    EXPECT_EQ(getCurrTime(), 1706400000000.0);
    engine::Clock::letRun();
}

}  // namespace
