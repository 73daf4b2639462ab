#include "engine/base/Clock.h"

#include <gtest/gtest.h>

using engine::Clock;

// A frame of negative length would hold every timer back.
TEST(ClockTest, NeverRunsBackwardsWhenItChangesHands) {
    Clock::takeByHand(1000000000);
    Clock::step(500);
    const double stepped = Clock::seconds();
    Clock::takeByHand(1000000000);
    EXPECT_GE(Clock::seconds(), stepped);
    Clock::letRun();
    EXPECT_GE(Clock::seconds(), stepped);
    Clock::takeByHand(1000000000);
    EXPECT_GE(Clock::seconds(), stepped);
    Clock::letRun();
}
