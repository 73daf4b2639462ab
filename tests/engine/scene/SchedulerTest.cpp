/*
 * Drives a Scheduler with frames of a given length and counts callbacks to pin down when timers
 * fire. A test sets up timers, lets frames() pass time through the scheduler and then checks the
 * shared calls counter. Timers go by a target pointer and a name, so scheduling the same pair
 * again takes the place of the earlier timer. No clock is read: time is what the ticks are given.
 */
#include "engine/scene/Scheduler.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class SchedulerTest : public testing::Test {
protected:
    // A timer is served by one of the two ticks, not both: one without an interval fires 3 times
    // in 3 frames, not 6.
    void frames(int count, float frameTime = 0.02f) {
        for (int i = 0; i < count; ++i) {
            scheduler.beginFrame();
            scheduler.tick(frameTime, true);
            scheduler.tick(frameTime, false);
            scheduler.runPosted();
            releaseLeftovers();
        }
    }

    Scheduler scheduler;
    int calls = 0;
    Scheduler::Callback count = [this](float) { ++calls; };
};

TEST_F(SchedulerTest, FiresByTheTiming) {
    struct Case {
        Timing timing;
        int frames;
        int calls;
    } cases[] = {
        {{}, 3, 3},
        {{.times = 1}, 3, 1},
        {{.interval = 1}, 49, 0},
        {{.interval = 1}, 50, 1},
        {{.interval = 1}, 500, 10},
        {{.interval = 1, .times = 2}, 500, 2},
        {{.times = 1, .delay = 2}, 99, 0},
        {{.times = 1, .delay = 2}, 101, 1},
        {{.interval = 0.1f, .delay = 1}, 55, 2},
    };
    // At 0.02 a frame, interval 1 is due in frame 50, so 49 frames give nothing. With delay 1 and
    // interval 0.1, 55 frames make 1.1 seconds and two calls, at 1.0 and 1.1.
    for (auto& c : cases) {
        calls = 0;
        scheduler.schedule(this, "timer", count, c.timing);
        frames(c.frames);
        EXPECT_EQ(calls, c.calls) << c.timing.interval << " " << c.timing.times << " " << c.timing.delay;
    }
}

TEST_F(SchedulerTest, LongFrameFiresOnceAndDelaysNothingAfterIt) {
    scheduler.schedule(this, "timer", count, {.interval = 1});
    // Three intervals fit into 3.5 seconds but give one call. The 0.5 left over still counts, so
    // half a second more completes the next interval.
    frames(1, 3.5f);
    EXPECT_EQ(calls, 1);
    frames(1, 0.5f);
    EXPECT_EQ(calls, 2);
}

TEST_F(SchedulerTest, PaceGovernsAllButRealTime) {
    int real = 0;
    scheduler.setTimeScale(3);
    scheduler.schedule(this, "paced", count, {.interval = 1});
    scheduler.schedule(this, "real", [&](float) { ++real; }, {.interval = 1, .realTime = true});
    // 50 frames are 1 second of real time and 3 seconds at the scale of 3.
    frames(50);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(real, 1);
}

TEST_F(SchedulerTest, TimerMayRescheduleItselfAndNeverFiresInTheSameTick) {
    std::function<void(float)> again = [&](float) {
        ++calls;
        scheduler.schedule(this, "again", again, {.times = 1});
    };
    scheduler.schedule(this, "again", again, {.times = 1});
    frames(3);
    EXPECT_EQ(calls, 3);
}

class Mortal : public Ref {
public:
    Mortal(Scheduler& scheduler, bool& gone) : mScheduler(scheduler), mGone(gone) {}
    ~Mortal() override {
        mScheduler.unscheduleAll(this);
        mGone = true;
    }
    int value = 7;

private:
    Scheduler& mScheduler;
    bool& mGone;
};

TEST_F(SchedulerTest, TimerMayDestroyItsTarget) {
    bool gone = false;
    auto* mortal = new Mortal(scheduler, gone);
    // The callback gives up the reference that came from new, yet the target has to last until the
    // callback returns, because value is read after the release.
    scheduler.schedule(mortal, "end", [&, mortal](float) {
        mortal->release();
        EXPECT_FALSE(gone);
        calls = mortal->value;
    });
    // Due in the same frame as "end", but its target has been released by then; if it ran, calls
    // would be -1.
    scheduler.schedule(mortal, "never", [&](float) { calls = -1; });
    frames(2);
    EXPECT_TRUE(gone);
    EXPECT_EQ(calls, 7);
}

TEST_F(SchedulerTest, PauseStopsWhatIsThereAndResumeSkipsTheDead) {
    bool gone = false;
    auto* mortal = new Mortal(scheduler, gone);
    int later = 0;
    scheduler.schedule(this, "timer", count);
    scheduler.schedule(mortal, "timer", count);
    auto stopped = scheduler.pauseAllTargets();
    EXPECT_EQ(stopped.size(), 2u);
    // Released while the list in stopped still names it, so resuming meets a target that is gone.
    mortal->release();
    // Scheduled after the pause, so it runs on. A plain int's address will do as the target.
    scheduler.schedule(&later, "timer", [&](float) { ++later; });
    frames(2);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(later, 2);
    scheduler.resumeTargets(stopped);
    frames(2);
    EXPECT_EQ(calls, 2);
}

TEST_F(SchedulerTest, WhatIsPostedWhileRunningWaitsForTheNextFrame) {
    scheduler.post([this] {
        ++calls;
        scheduler.post([this] { ++calls; });
    });
    frames(1);
    EXPECT_EQ(calls, 1);
    frames(1);
    EXPECT_EQ(calls, 2);
}

}  // namespace
