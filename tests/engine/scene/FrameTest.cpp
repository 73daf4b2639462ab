// What happens in a frame, in which order, and what a pause leaves running.
#include "engine/draw/Renderer.h"
#include "engine/scene/Actions.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

class Witness : public Node {
public:
    explicit Witness(std::string& log) : mLog(log) {}
    void update(float) override { mLog += "update "; }
    void draw(Renderer&, const Transform&, Tint) override { mLog += "draw "; }

private:
    // Private, so that only releasing the last owner can destroy it and nobody can delete it
    // directly or put it on the stack.
    ~Witness() override { mLog += "release "; }
    std::string& mLog;
};

class EnteringScene : public Scene {
public:
    explicit EnteringScene(std::string& log) : mLog(log) {}
    void onEnter() override {
        // The director must already name this scene as the running one when it enters.
        mLog += Director::getInstance().getRunningScene() == this ? "enter " : "enter early ";
    }

private:
    std::string& mLog;
};

class FrameTest : public WidgetFixture {};

TEST_F(FrameTest, HasAFixedOrder) {
    auto* node = new Witness(log);
    scene->addChild(handOver(node, true));
    node->scheduleUpdate();
    node->runAction(repeatForever(call([this] { log += "action "; })));
    auto* listener = node->addTouchListener(TouchListener::create());
    listener->onBegan = [&](const Touch&) {
        log += "touch ";
        director.getScheduler().post([this] { log += "posted "; });
        auto* next = new EnteringScene(log);
        handOver(next, true)->addChild(handOver(new Witness(log), true));
        director.replaceScene(next);
        // Nobody takes this one, so it lives until the end of the frame and gives the last
        // "release" in the log.
        handOver(new Witness(log), true);
        return true;
    };
    frame();
    // Drops what the first frame wrote, so that only one complete frame is compared.
    log.clear();
    director.getTouches().add(Phase::Began, 0, {1, 1});
    Clock::step(0.02);
    director.frame();
    EXPECT_EQ(takeLog(), "touch action update posted release enter draw release ")
        << "the old scene's node goes before the new scene enters, the one that nobody kept at the end";
    // The first scene is gone.
    scene = director.getRunningScene();
}

TEST_F(FrameTest, ComesBackFromTheBackgroundWithoutAStepOfTime) {
    std::vector<float> steps;
    scene->schedule("paced", [&](float seconds) { steps.push_back(seconds); });
    // Counts real time, which would show the hour in the background most plainly.
    scene->schedule("real", [&](float seconds) { steps.push_back(seconds); }, {.realTime = true});
    frame();
    director.stopAnimation();
    frame(3600);
    steps.clear();
    director.startAnimation();
    // The first frame after the return reports 0 to both timers, however long it took. The next
    // one is ordinary again, 0.02 for each, which makes four entries and a sum of 0.04.
    frame(60);
    frame();
    ASSERT_EQ(steps.size(), 4u);
    EXPECT_EQ(steps[0] + steps[1], 0);
    EXPECT_NEAR(steps[2] + steps[3], 0.04f, 1e-4);
}

TEST_F(FrameTest, PausedGameTakesTouchesAndChangesScenes) {
    scene->schedule("tick", [this](float) { log += "tick "; });
    scene->runAction(repeatForever(call([this] { log += "action "; })));
    add<Widget>("w", {100, 100});
    frame();
    director.pause();
    log.clear();
    tap({100, 100});
    EXPECT_EQ(takeLog(), "w+w-");

    auto* next = new EnteringScene(log);
    // The change takes a second and runs although the game is paused. The old scene's timer and
    // action stay silent throughout.
    director.replaceScene(handOver(next, true), {.seconds = 1});
    frames(1.1);
    EXPECT_EQ(takeLog(), "enter ");
    director.resume();
    next->schedule("tick", [this](float) { log += "tick "; });
    frame();
    EXPECT_EQ(takeLog(), "tick ");
}

TEST_F(FrameTest, WhatIsMadeBelowAPausedNodeRuns) {
    scene->schedule("tick", [this](float) { log += "old "; });
    frame();
    log.clear();
    // Returns those it has stopped, so that later exactly these are resumed. What is made
    // afterwards isn't among them and runs, even below a paused parent.
    auto stopped = director.getScheduler().pauseAllTargets();
    auto* late = Node::create();
    scene->addChild(late);
    late->runAction(repeatForever(call([this] { log += "new "; })));
    frames(0.04);
    EXPECT_EQ(takeLog(), "new new ");
    director.getScheduler().resumeTargets(stopped);
    // The action comes before the timer, as in any other frame.
    frame();
    EXPECT_EQ(takeLog(), "new old ");
}

}  // namespace
