// The time windows of the welfare hall's activities.
#include <gtest/gtest.h>

#include <climits>

#include "events/welfare/OperateActRules.h"

namespace {

constexpr int kDay = 86400;
// The role is created ten days after the server opened. Both lie near enough to INT_MAX that
// adding 999'999'999 seconds goes beyond it.
constexpr int kOpened = 1'800'000'000, kCreated = kOpened + 10 * kDay;

// One activity in short form. In kinds 1 and 2 openTime counts days from the server's opening or
// the role's creation, and endTime counts seconds from that start; in kind 3 both are points in
// time. An endTime of -1 means no end. serverTime and roleTime are the least ages in days.
struct Window {
    int timeTyp, openTime, endTime, serverTime = 0, roleTime = 0;

    OPERATE_ACT_SORT_ITEM activity() const {
        OPERATE_ACT_SORT_ITEM item;
        item.timeTyp = timeTyp;
        item.openTime = openTime;
        item.endTime = endTime;
        item.serverTime = serverTime;
        item.roleTime = roleTime;
        return item;
    }
};

OperateActRules::Times at(int now) {
    return {now, kOpened, kCreated};
}

// Both ends belong to the window, so each row is tested at its first and last second and one
// second outside them.
TEST(ActivityWindowTest, IsOpenFromItsFirstToItsLastSecond) {
    const struct {
        const char* what;
        Window window;
        int first, last;
    } cases[] = {
        {"since the opening", {1, 2, 3600}, kOpened + 2 * kDay, kOpened + 2 * kDay + 3600},
        {"one second long", {1, 0, 0}, kOpened, kOpened},
        {"since the creation", {2, 3, kDay}, kCreated + 3 * kDay, kCreated + 4 * kDay},
        {"absolute", {3, kCreated + 5, kCreated + 50}, kCreated + 5, kCreated + 50},
        {"no end", {1, 0, -1}, kOpened, INT_MAX},
        {"an end beyond 32 bits", {2, 0, 999'999'999}, kCreated, INT_MAX},
        {"the server just old enough", {2, 0, 60, 10}, kCreated, kCreated + 60},
        {"the role just old enough", {1, 12, 60, 0, 2}, kOpened + 12 * kDay, kOpened + 12 * kDay + 60},
    };
    for (const auto& [what, window, first, last] : cases) {
        const auto activity = window.activity();
        EXPECT_FALSE(OperateActRules::isOpen(activity, false, at(first - 1))) << what;
        EXPECT_TRUE(OperateActRules::isOpen(activity, false, at(first))) << what;
        EXPECT_TRUE(OperateActRules::isOpen(activity, false, at(last))) << what;
        // One second later would overflow an int, so a window without an end has no "after" to
        // test.
        if (last == INT_MAX) continue;
        EXPECT_FALSE(OperateActRules::isOpen(activity, false, at(last + 1))) << what;
        EXPECT_EQ(OperateActRules::getRemainTime(activity, at(first)), last - first) << what;
    }
}

// Now is 40 days after the opening and 30 after the creation, so ages taken now would be enough.
// Taken at the start they are 5 of 7 days and 1 of 2. The start 49'710 days on, cut to 32 bits,
// would fall just before the opening and wrongly count as past.
TEST(ActivityWindowTest, AgesCountAtTheStartAndOnlyAnEndNeedsTimeLeft) {
    const struct {
        const char* what;
        Window window;
        bool requireRemain, open;
    } cases[] = {
        {"the server too young then", {3, kOpened + 5 * kDay, INT_MAX, 7}, false, false},
        {"the role too young then", {1, 11, -1, 0, 2}, false, false},
        {"a start beyond 32 bits", {1, 49'710, -1}, false, false},
        {"an unknown even kind", {4, 0, -1}, false, false},
        {"an unknown odd kind", {5, 0, 0}, false, true},
        {"counted down to 0", {1, 0, 999 * kDay}, true, false},
        {"nothing to count", {2, 0, -1}, true, true},
    };
    for (const auto& [what, window, requireRemain, open] : cases)
        EXPECT_EQ(OperateActRules::isOpen(window.activity(), requireRemain, at(kCreated + 30 * kDay)), open)
            << what;
}

}  // namespace
