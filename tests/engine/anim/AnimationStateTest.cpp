// What plays when, and who hears of it.
#include "engine/anim/AnimationState.h"

#include <gtest/gtest.h>

#include <random>

#include "support/TestFigure.h"

using namespace engine;

namespace {

// Steps an animation state by chosen times and checks two things: the reports that entries give
// through their callbacks, and the pose that comes out on a skeleton. update() moves time on and
// then drains the reports into the log; upperRotation() applies the state and reads one bone. Each
// report is written as a name with a mark: "!" for an end, ":" before an event, "?" for an entry
// that was replaced.
class AnimationStateTest : public testing::Test {
protected:
    /// Writes down what the entry reports.
    AnimationEntry& follow(AnimationEntry& entry, const std::string& name) {
        entry.onComplete = [this, name] { log += name + "! "; };
        entry.onEvent = [this, name](const SkeletonEvent& event) { log += name + ":" + event.name + " "; };
        return entry;
    }
    void update(float seconds) {
        state.update(seconds);
        // Handlers may start other animations, so reports are fetched one at a time until none is
        // left, including those that a handler has caused.
        while (state.reportNext()) {
        }
    }
    float upperRotation() {
        state.apply(skeleton);
        return skeleton.getPose().bones[1].rotation;
    }
    std::string takeLog() { return std::exchange(log, ""); }

    TestFigure figure;
    // Members are initialised in the order of their declaration: the figure has to come before the
    // data read from it, and the data before the state and the skeleton.
    std::shared_ptr<const SkeletonData> data = figure.read();
    AnimationState state{data};
    Skeleton skeleton{data};
    std::string log;
};

TEST_F(AnimationStateTest, ReportsEventsAndTheEndOnce) {
    follow(state.setAnimation(0, "move", false), "m");
    update(0);
    EXPECT_EQ(takeLog(), "m:cb_atk ");
    update(0.5f);
    EXPECT_EQ(takeLog(), "m:cb_舞 ");
    update(0.5f);
    EXPECT_EQ(takeLog(), "m! ");
    update(5);
    EXPECT_EQ(takeLog(), "");
    EXPECT_FLOAT_EQ(upperRotation(), -170);  // it stays as it ended
}

TEST_F(AnimationStateTest, ALoopReportsEveryPass) {
    follow(state.setAnimation(0, "half", true), "h");
    for (int i = 0; i < 9; ++i)
        update(0.125f);
    EXPECT_EQ(takeLog(), "h:cb_atk h! h:cb_atk h! ");
    // The 100 s cover 200 passes of half a second, yet the event and the end are told once.
    update(100);  // one report a frame, however long it took
    EXPECT_EQ(takeLog(), "h:cb_atk h! ");
}

TEST_F(AnimationStateTest, TheTimeScaleStretchesTime) {
    state.setTimeScale(10);
    follow(state.setAnimation(0, "half", false), "h");
    update(0.04f);
    EXPECT_EQ(takeLog(), "");
    update(0.01f);
    EXPECT_EQ(takeLog(), "h:cb_atk h! ");
}

TEST_F(AnimationStateTest, AQueuedAnimationFollowsAtTheEnd) {
    follow(state.setAnimation(0, "half", false), "a");
    follow(state.addAnimation(0, "half", true), "b");
    // The first ends at 0.5 s and 0.25 s go to the second, which is then half way to its 90
    // degrees, at 45.
    update(0.5f + 0.25f);  // the time left over belongs to the next
    EXPECT_EQ(takeLog(), "a:cb_atk a! ");
    EXPECT_NEAR(upperRotation(), 45, 1e-3);

    // A loop is left at the end of its pass; a missing one is passed over.
    update(2 * 0.5f);
    takeLog();
    follow(state.addAnimation(0, "missing", false), "x");
    follow(state.addAnimation(0, "move", false), "c");
    // The loop stood at 0.25 s of its pass, so this brings it to 0.375 and nothing is due. The
    // next step reaches 0.5: the pass ends, the missing one reports its end at once, and "move"
    // starts with its event at time 0.
    update(0.125f);
    EXPECT_EQ(takeLog(), "");
    update(0.125f);
    EXPECT_EQ(takeLog(), "b:cb_atk b! x! c:cb_atk ");
}

TEST_F(AnimationStateTest, NoEndIsLostHoweverTheFrameTimesAddUp) {
    // The fixed seed makes a failing run repeatable.
    std::mt19937 random(1);
    auto microseconds = [&random](int from, int to) { return (from + random() % (to - from)) * 1e-6f; };
    for (int run = 0; run < 300; ++run) {
        float duration = microseconds(9000000, 12000000);
        figure.data.animations = {{"long", duration, {}}, {"still", 0, {}}};
        AnimationState longState(std::make_shared<SkeletonData>(figure.data));
        int ends = 0;
        longState.setAnimation(0, "long", false).onComplete = [&ends] { ++ends; };
        // With an animation of no length waiting, the long one is left as soon as it is over. Its
        // end has to be told exactly once, even where rounding in the summed steps puts the change
        // slightly before or after the duration.
        longState.addAnimation(0, "still", false);
        for (float time = 0, step; time < duration + 0.1f; time += step) {
            longState.update(step = microseconds(5000, 25000));
            while (longState.reportNext()) {
            }
        }
        ASSERT_EQ(ends, 1) << duration << " s, run " << run;
    }
}

TEST_F(AnimationStateTest, ADelayCountsFromTheStartOfTheOneBefore) {
    follow(state.setAnimation(0, "move", false), "a");
    follow(state.addAnimation(0, "half", false, 0.25f), "b");
    // The second starts at 0.25 s and has run for 0.125 of its 0.5 s, a quarter of 90 degrees. The
    // first is cut off and never reports an end.
    update(0.25f + 0.125f);
    EXPECT_NEAR(upperRotation(), 22.5f, 1e-3);
    update(10);
    EXPECT_EQ(takeLog(), "a:cb_atk b:cb_atk b! ");
}

TEST_F(AnimationStateTest, ACompletionStartsTheNextAnimation) {
    state.setAnimation(0, "half", false).onComplete = [this] {
        // Setting an animation from the handler also throws out the queued one. The new one's
        // event at time 0 waits for the next update, even one of 0 s.
        follow(state.setAnimation(0, "move", false), "next");
    };
    follow(state.addAnimation(0, "half", true), "queued");
    update(0.5f);
    EXPECT_EQ(takeLog(), "");
    update(0);
    EXPECT_EQ(takeLog(), "next:cb_atk ");
    update(1);
    EXPECT_EQ(takeLog(), "next:cb_舞 next! ");  // and nothing from the one that it replaced
}

TEST_F(AnimationStateTest, WhoWaitsForAnEndHearsWhenItWillNotCome) {
    auto start = [this](AnimationEntry& entry, const std::string& name) {
        follow(entry, name).onReplaced = [this, name] { log += name + "? "; };
    };
    start(state.setAnimation(0, "half", false), "a");
    start(state.addAnimation(0, "half", true), "b");
    update(0.25f);
    // This replaces the one that plays and the one that waits. Both hear of it, but only with the
    // next update, not from inside this call.
    start(state.setAnimation(0, "half", false), "c");
    EXPECT_EQ(takeLog(), "");
    update(0.5f);
    EXPECT_EQ(takeLog(), "a? b? c:cb_atk c! ");
    start(state.setAnimation(0, "half", false), "d");  // c has told its end
    start(state.addAnimation(0, "still", false, 0.25f), "e");
    update(0.25f);
    EXPECT_EQ(takeLog(), "d? e! ");

    // Its end was near enough to fall into the same frame as the event that replaces it.
    auto& last = state.setAnimation(0, "half", false);
    start(last, "f");
    // Event and end are both due in this update. The event is told first and its handler replaces
    // the entry, so "f?" has to come instead of "f!".
    last.onEvent = [this](const SkeletonEvent&) { state.setAnimation(0, "still", false); };
    update(0.5f);
    EXPECT_EQ(takeLog(), "f? ");
}

TEST_F(AnimationStateTest, WhatIsMissingChangesNothingAndReportsItsEndOnTheNextUpdate) {
    state.setAnimation(0, "half", false);
    update(0.25f);
    follow(state.setAnimation(0, "missing", true), "x");
    EXPECT_EQ(takeLog(), "");
    update(0.125f);
    EXPECT_EQ(takeLog(), "x! ");
    // The animation that was playing went on from 0.25 to 0.375 s, three quarters of 90 degrees.
    EXPECT_NEAR(upperRotation(), 67.5f, 1e-3);

    AnimationState empty;
    follow(empty.setAnimation(0, "half", false), "a");
    follow(empty.addAnimation(0, "half", true), "b");
    empty.update(0);
    while (empty.reportNext()) {
    }
    EXPECT_EQ(takeLog(), "a! b! ");
}

TEST_F(AnimationStateTest, MovementsFlowIntoEachOther) {
    state.setAnimation(0, "half", false);
    update(0.5f);
    EXPECT_NEAR(upperRotation(), 90, 1e-3);
    state.setAnimation(0, "still", true).mixTime = 0.2f;
    EXPECT_NEAR(upperRotation(), 90, 1e-3);
    update(0.05f);
    // A quarter of the mix time has passed, so three quarters of the old 90 degrees are left.
    EXPECT_NEAR(upperRotation(), 67.5f, 1e-3);
    update(0.15f);
    EXPECT_NEAR(upperRotation(), 0, 1e-3);
}

TEST_F(AnimationStateTest, ABentMeshFlowsBackToItsShape) {
    SkeletonAnimation bent{"bent", 0, {}};
    bent.timelines.push_back(Timeline<AttachmentKey>{1, {{0, {}, {"cloth"}}}});
    DeformTimeline line;
    line.target = 1;
    line.attachmentName = "cloth";
    line.keys = {{0, {}, {0, {8}}}};
    bent.timelines.push_back(line);
    figure.data.animations.push_back(bent);
    // The fixture's own state and skeleton were built before "bent" was added, so this test reads
    // the figure again and uses its own.
    auto bentData = figure.read();
    AnimationState bentState(bentData);
    Skeleton bentSkeleton(bentData);
    bentState.setAnimation(0, "bent", false);
    bentState.update(0);
    bentState.setAnimation(0, "still", false).mixTime = 0.2f;
    bentState.update(0.05f);
    bentState.apply(bentSkeleton);
    const std::vector<float>& deform = bentSkeleton.getPose().slots[1].deform;
    ASSERT_FALSE(deform.empty());
    // A quarter of the mix is over: the offset of 8 has gone a quarter of the way back to 0.
    EXPECT_NEAR(deform[0], 6, 1e-3);
}

TEST_F(AnimationStateTest, AHigherTrackChangesOnlyWhatItHasKeysFor) {
    // Track 1 is set first, so the result can't hang on the order of the calls. The rotation comes
    // from "half" on track 1, while the emptied slot comes from "move" on track 0, as "half" has
    // no key for it.
    state.setAnimation(1, "half", false);
    state.setAnimation(0, "move", false);
    update(0.5f);
    EXPECT_NEAR(upperRotation(), 90, 1e-3);
    EXPECT_TRUE(skeleton.getPose().slots[0].attachment->empty());
}

}  // namespace
