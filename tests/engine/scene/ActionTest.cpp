// Actions on a node of a stage whose time is stepped by hand.
#include "engine/scene/Actions.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

class ActionTest : public WidgetFixture {
protected:
    // Actions move on only while their node is on stage, so it is put there before any test
    // begins.
    ActionTest() {
        scene->addChild(node);
        frame(0);
    }

    // Copies the text, as the action calls it long after the caller's string has gone.
    std::function<void()> note(const std::string& text) {
        return [this, text] { log += text; };
    }

    // Owned here too, so that a test can take it off its parent and still look at it.
    Own<Node> node = Node::create();
};

TEST_F(ActionTest, EndsExactlyOnItsTargetWithTheFrameThatReachesIt) {
    node->setPosition(0.1f, -3.7f);
    // From 350 to 10 the shorter way is 20 degrees forward, so halfway it stands at 360. At the
    // end it has to be exactly 10 and not 370.
    node->setRotation(350);
    node->runAction(moveTo(1, {0.3f, 99.9f}));
    node->runAction(scaleTo(1, 0.7f, -1.3f));
    node->runAction(rotateTo(1, 10));
    node->runAction(fadeTo(1, 77));
    node->runAction(tintTo(1, {1, 2, 3}));
    frames(0.5);
    EXPECT_NEAR(node->getPositionX(), 0.2f, 1e-5);
    EXPECT_NEAR(node->getRotation(), 360, 1e-3) << "the shorter way round";
    // Makes 0.98 of 1 second, so all five actions must still be running. The next 0.02 ends them
    // in that same frame.
    frames(0.48);
    EXPECT_EQ(node->getRunningActionCount(), 5);
    frames(0.02);
    EXPECT_EQ(node->getRunningActionCount(), 0);
    // Compared without tolerance: a start plus a difference may miss 0.3f by a rounding error, so
    // the last step has to set the target itself.
    EXPECT_EQ(node->getPosition(), (Vec2{0.3f, 99.9f}));
    EXPECT_EQ(node->getScaleX(), 0.7f);
    EXPECT_EQ(node->getScaleY(), -1.3f);
    EXPECT_EQ(node->getRotation(), 10);
    EXPECT_EQ(node->getOpacity(), 77);
    EXPECT_EQ(node->getColor(), (Rgb{1, 2, 3}));
}

TEST_F(ActionTest, ZeroDurationEndsWithTheFirstStep) {
    // Nothing happens before the next frame. Then a single step of 0 seconds goes through the
    // whole chain: to 5, three times 1 further to 8, and the call.
    node->runAction(sequence({moveTo(0, {5, 5}), repeat(moveBy(0, {1, 0}), 3), call(note("done"))}));
    EXPECT_EQ(log, "");
    frame(0);
    EXPECT_EQ(log, "done");
    EXPECT_EQ(node->getPosition(), (Vec2{8, 5}));
}

TEST_F(ActionTest, RelativeMovesAddUp) {
    node->setPosition(100, 100);
    node->runAction(moveBy(1, {50, 0}));
    node->runAction(jumpBy(1, {0, 30}, 200, 2));
    // Five rounds of 0.2 seconds, each ending where it began, so they add nothing to the sum.
    node->runAction(repeat(sequence({moveBy(0.1f, {-8, 0}), moveBy(0.1f, {8, 0})}), 5));
    frames(0.5);
    // Moves the node by hand halfway. Each action adds only its own progress to the current
    // position, so the shift stays: 100 + 50 + 1000 = 1150. The jump leaves just its 30 in height.
    node->setPositionX(node->getPositionX() + 1000);
    frames(0.5);
    EXPECT_NEAR(node->getPositionX(), 1150, 1e-3);
    EXPECT_NEAR(node->getPositionY(), 130, 1e-3);
}

TEST_F(ActionTest, RepeatsAreExactWhateverTheFrames) {
    // The whole run takes 100 times 0.1, that is 10 seconds. Frames of 0.07 don't divide a round
    // evenly, and one of 40 holds all hundred, so time left over from a round has to pass into the
    // next.
    for (double frameTime : {0.02, 0.07, 0.9, 40.0}) {
        node->setPosition(0, 0);
        int calls = 0;
        node->runAction(repeat(sequence({moveBy(0.1f, {4, 2}), call([&] { ++calls; })}), 100));
        while (node->getRunningActionCount())
            frame(frameTime);
        EXPECT_EQ(node->getPosition(), (Vec2{400, 200})) << frameTime;
        EXPECT_EQ(calls, 100) << frameTime;
    }
    node->runAction(repeatForever(moveBy(0.1f, {1, 0})));
    // From 400 on, 100.05 seconds are 1000.5 rounds of 1 point each, hence 1400.5.
    frame(100.05);
    EXPECT_NEAR(node->getPositionX(), 1400.5, 1e-2);
    EXPECT_EQ(node->getRunningActionCount(), 1);
}

TEST_F(ActionTest, EasesFollowTheirCurves) {
    struct Case {
        const char* name;
        // A plain function pointer. The lambdas in the table capture nothing and so convert to it,
        // which is how the eases with a second argument fit in.
        Action* (*ease)(Action*);
        float quarter, half, threeQuarters;
    };
    const Case cases[] = {
        {"sine in", easeSineIn, 0.07612f, 0.29289f, 0.61732f},
        {"sine out", easeSineOut, 0.38268f, 0.70711f, 0.92388f},
        {"sine in-out", easeSineInOut, 0.14645f, 0.5f, 0.85355f},
        {"back in", easeBackIn, -0.06414f, -0.08770f, 0.18259f},
        {"back out", easeBackOut, 0.81741f, 1.08770f, 1.06414f},
        {"back in-out", easeBackInOut, -0.09968f, 0.5f, 1.09968f},
        {"in 2", [](Action* a) { return easeIn(a, 2); }, 0.0625f, 0.25f, 0.5625f},
        {"out 2", [](Action* a) { return easeOut(a, 2); }, 0.5f, 0.70711f, 0.86603f},
        {"in-out 2", [](Action* a) { return easeInOut(a, 2); }, 0.125f, 0.5f, 0.875f},
    };
    for (auto& [name, ease, quarter, half, threeQuarters] : cases) {
        node->setPosition(0, 0);
        // A sequence bends as one action does.
        node->runAction(ease(sequence({moveBy(0.4f, {40, 0}), moveBy(1.6f, {160, 0})})));
        for (float expected : {quarter, half, threeQuarters, 1.0f}) {
            frames(0.5);
            // Both parts of the sequence run at 100 points a second, so without an ease the 200
            // points would pass evenly in 2 seconds. With "in 2" a quarter of the time gives 0.25
            // squared, 0.0625, and so 12.5 points.
            EXPECT_NEAR(node->getPositionX(), 200 * expected, 0.01) << name;
        }
        EXPECT_EQ(node->getRunningActionCount(), 0);
    }
}

TEST_F(ActionTest, CallsBehindAnEaseThatSwingsOutHappenOnceAndLast) {
    node->runAction(
        easeBackOut(sequence({call(note("a")), moveBy(0.5f, {10, 0}), call(note("b")),
                              together({moveBy(0.5f, {10, 0}), call(note("c"))}), call(note("d"))})));
    // The curve has swung beyond its end here, so the node stands past 20. The last call must wait
    // all the same until the action is really over, and the way back must not repeat the others.
    frames(0.96);
    EXPECT_EQ(log, "abc");
    EXPECT_GT(node->getPositionX(), 20);
    frames(0.1);
    EXPECT_EQ(log, "abcd");
    EXPECT_EQ(node->getPositionX(), 20);
}

TEST_F(ActionTest, CallsMayStopTheirActionRemoveTheNodeAndStartOthers) {
    // Stopping takes effect within the same step: the call right behind it no longer comes.
    node->runAction(sequence({call([this] { node->stopAllActions(); }), call(note("never"))}));
    frame(0.02);
    EXPECT_EQ(log, "");

    node->runAction(sequence({call([this] {
                                  // Stops the very sequence that is making this call, then starts
                                  // another under the same tag. The new one must survive, and the
                                  // old one must not go on to its delay.
                                  node->stopActionByTag(7);
                                  node->runAction(sequence({delay(0.1f), call(note("next"))}))->setTag(7);
                              }),
                              delay(5), call(note("never"))}))
        ->setTag(7);
    frames(0.2);
    EXPECT_EQ(log, "next");
    EXPECT_EQ(node->getRunningActionCount(), 0);

    // A weak pointer doesn't keep the child, so it shows whether the child was destroyed after its
    // own action had removed it.
    Weak<Node> child = Node::create();
    node->addChild(child.get());
    child->runAction(
        repeatForever(sequence({call([&] { child->removeFromParent(); }), call(note("never"))})));
    frame(0.02);
    EXPECT_FALSE(child) << "nobody kept it";

    log.clear();
    // The call right behind the removal still comes, as it belongs to the same step. What stands
    // behind the delay doesn't, because the removal has ended the node's actions.
    node->runAction(sequence({removeSelf(), call(note("gone")), delay(1), call(note("never"))}));
    frames(2);
    EXPECT_EQ(log, "gone");
    EXPECT_EQ(node->getParent(), nullptr);
}

TEST_F(ActionTest, ClonesRunApart) {
    Own<Action> original = easeSineIn(sequence({together({moveBy(0.2f, {10, 0}), fadeOut(0.2f)}), hide(),
                                                repeat(rotateBy(0.1f, 15), 2), tintTo(0.1f, {0, 0, 0})}));
    auto* other = Node::create();
    node->addChild(other);
    node->runAction(original);
    // Cloned after the original was started on another node. Each needs its own progress, or the
    // two would share one run.
    other->runAction(original->clone());
    // The parts take 0.2 + 0 + 2 times 0.1 + 0.1 = 0.5 seconds, so both are through.
    frames(0.6);
    for (Node* each : {node.get(), other}) {
        EXPECT_EQ(each->getPositionX(), 10);
        EXPECT_EQ(each->getOpacity(), 0);
        EXPECT_EQ(each->getRotation(), 30);
        EXPECT_FALSE(each->isVisible());
        EXPECT_EQ(each->getColor(), (Rgb{0, 0, 0}));
    }
}

TEST_F(ActionTest, WaitsOffStage) {
    node->removeFromParent();
    node->runAction(moveBy(1, {10, 0}));
    // Time off stage isn't made up for later: after three seconds the move of one second hasn't
    // begun.
    frames(3);
    EXPECT_EQ(node->getPositionX(), 0);
    director.getRunningScene()->addChild(node);
    frames(0.5);
    // Half of the move, give or take about one frame: 0.02 seconds are 0.2 points.
    EXPECT_NEAR(node->getPositionX(), 5, 0.3);
}

}  // namespace
