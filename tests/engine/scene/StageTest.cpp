// Nodes, scenes, actions and touches on a stage whose time is stepped by hand.
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"

using namespace engine;
using Phase = TouchDispatcher::Phase;

namespace {

class StageTest : public testing::Test {
protected:
    StageTest() {
        // The clock is taken over before anything asks for the time, so frames depend on step()
        // alone and not on how fast the test runs.
        Clock::takeByHand(1000000000);
        director.setView(View::createInMemory({1280, 720}));
        frame(0);
    }
    // The director is shared by all tests in the process, so each one ends it. This runs before
    // the members go, so a LoggedScene that dies in end() can still write to log.
    ~StageTest() override { director.end(); }

    // Time moves first, so the frame that follows already sees the new time.
    void frame(double seconds = 0.02) {
        Clock::step(seconds);
        director.frame(false);
    }

    void tap(Vec2 place, int finger = 0) {
        director.getTouches().add(Phase::Began, finger, place);
        director.getTouches().add(Phase::Ended, finger, place);
        frame();
    }

    Director& director = Director::getInstance();
    std::string log;
};

// Writes its life into a log: + for entering, ! for the end of the transition, - for leaving and ~
// for destruction, each followed by its name. The log is held by reference and has to outlive the
// scene.
class LoggedScene : public Scene {
public:
    static LoggedScene* create(const std::string& name, std::string& log) {
        auto* scene = new LoggedScene(name, log);
        return handOver(scene, scene->init());
    }
    void onEnter() override { mLog += "+" + mName; }
    void onEnterTransitionDidFinish() override { mLog += "!" + mName; }
    void onExit() override { mLog += "-" + mName; }

private:
    LoggedScene(const std::string& name, std::string& log) : mName(name), mLog(log) {}
    ~LoggedScene() override { mLog += "~" + mName; }
    std::string mName;
    std::string& mLog;
};

TEST_F(StageTest, SceneChangesOfOneFrameCombine) {
    auto scene = [this](const char* name) { return LoggedScene::create(name, log); };
    director.runScene(scene("A"));
    // A scene change is only noted here and carried out by the next frame.
    EXPECT_EQ(director.getRunningScene(), nullptr);
    frame();
    EXPECT_EQ(log, "+A!A");

    log.clear();
    director.pushScene(scene("B"));
    // C takes the place of B, which has not entered yet, so B dies without a + or a -. A stays on
    // the stack below and gets no ~.
    director.replaceScene(scene("C"));
    frame();
    EXPECT_EQ(log, "-A+C!C~B") << "only the scene on top at the end enters";

    log.clear();
    director.popScene();
    frame();
    EXPECT_EQ(log, "-C~C+A!A") << "the old scene is gone before the next one enters";

    log.clear();
    director.popScene();
    frame();
    EXPECT_EQ(log, "") << "the last scene stays";

    director.pushScene(scene("D"));
    director.pushScene(scene("E"));
    // The stack is A, D, E; this cuts it back to A, which F then replaces. D and E were never on
    // stage, so they show up in the log by their destruction alone.
    director.popToRootScene();
    director.replaceScene(scene("F"));
    frame();
    EXPECT_EQ(log, "-A~A+F!F~D~E");
}

TEST_F(StageTest, ThereIsARunningSceneThroughoutAChange) {
    // Notes the running scene whenever it enters, leaves or is destroyed. Code in these calls may
    // ask the director for it, so it must not be null at any of the three moments.
    struct Asking : Scene {
        explicit Asking(std::vector<Scene*>& seen) : seen(seen) {}
        ~Asking() override { ask(); }
        void ask() { seen.push_back(Director::getInstance().getRunningScene()); }
        void onEnter() override { ask(); }
        void onExit() override { ask(); }
        std::vector<Scene*>& seen;
    };
    std::vector<Scene*> seen;
    Scene* first = handOver(new Asking(seen), true);
    director.runScene(first);
    frame();
    Scene* second = Scene::create();
    director.replaceScene(second);
    frame();
    // While first is leaving it still counts as the running scene; by the time it is destroyed,
    // second has taken over.
    EXPECT_EQ(seen, (std::vector{first, first, second})) << "entering, leaving, gone";
}

TEST_F(StageTest, FadeChangesTheStageInItsMiddle) {
    director.runScene(LoggedScene::create("A", log));
    frame();
    log.clear();
    director.replaceScene(LoggedScene::create("B", log), {.seconds = 1});
    frame();
    // With the frame above this makes 25 frames, or 0.5 seconds: the middle of the fade, but not
    // past it. Two more frames cross it, and A goes and B enters. The ! of B waits for the end,
    // which the last 26 frames pass at 1.06 seconds.
    for (int i = 0; i < 24; ++i)
        frame();
    EXPECT_EQ(log, "");
    for (int i = 0; i < 2; ++i)
        frame();
    EXPECT_EQ(log, "-A~A+B");
    for (int i = 0; i < 26; ++i)
        frame();
    EXPECT_EQ(log, "-A~A+B!B");
}

TEST_F(StageTest, PushedOverSceneStandsStill) {
    // Own keeps the scene alive through the frame that runs before the director takes it.
    Own<Scene> scene = Scene::create();
    int ticks = 0;
    scene->schedule("tick", [&](float) { ++ticks; });
    frame();
    EXPECT_EQ(ticks, 0) << "off stage";
    director.runScene(scene);
    frame();
    frame();
    // Of the two frames since runScene, one ticks the timer.
    EXPECT_EQ(ticks, 1);
    director.pushScene(Scene::create());
    frame();
    // Read after the frame that carries out the push, so a tick within that frame would not
    // matter.
    int before = ticks;
    frame();
    EXPECT_EQ(ticks, before);
    director.popScene();
    frame();
    frame();
    EXPECT_EQ(ticks, before + 1);
}

TEST_F(StageTest, PlacesUnderScaleRotationAndTilt) {
    auto* scene = Scene::create();
    director.runScene(scene);
    auto* parent = Node::create();
    parent->setPosition(100, 100);
    parent->setRotation(90);
    parent->setScale(2);
    scene->addChild(parent);
    auto* child = Node::create();
    child->setPosition(10, 0);
    parent->addChild(child);
    frame();
    // The child's offset (10, 0) doubles to (20, 0), turns to (0, -20) and is added to (100, 100),
    // which gives (100, 80).
    Vec2 place = child->convertToWorldSpace({0, 0});
    EXPECT_NEAR(place.x, 100, 1e-3);
    EXPECT_NEAR(place.y, 80, 1e-3) << "a quarter turn clockwise points down";

    // No place is worked out by hand for a tilt. Going to the world and back has to return the
    // point instead, for points on several sides of the origin.
    child->setTilt({30, 50});
    for (Vec2 p : {Vec2{0, 0}, Vec2{30, -12}, Vec2{-7, 25}}) {
        Vec2 back = child->convertToNodeSpace(child->convertToWorldSpace(p));
        EXPECT_NEAR(back.x, p.x, 0.01);
        EXPECT_NEAR(back.y, p.y, 0.01);
    }
}

}  // namespace
