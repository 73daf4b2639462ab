// A monkey at the keyboard: screens that change at random from within every kind of handler. What it asks for
// is that the tree stays whole; the sanitizers see to the rest.
#include <random>

#include "engine/anim/Armature.h"
#include "engine/base/Log.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/ClippingNode.h"
#include "engine/scene/Actions.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/SliderControl.h"
#include "engine/ui/Switch.h"
#include "engine/ui/TextBox.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

// play() seeds the generator and runs rounds of random acts, touches and typing, then checks the
// tree after each frame. The handlers that makeNode() and act() plant call act() again, so the
// tree changes from inside touch callbacks, timers, actions and posted calls as well as from the
// loop. mActsLeft is the budget that all of these share; it keeps the mutual recursion finite.
// Which act comes next is drawn from mRandom alone, so a seed gives the same row of numbers again.
class MonkeyTest : public WidgetFixture {
protected:
    MonkeyTest() {
        setLogSink([](const std::string&) {});
    }
    ~MonkeyTest() override {
        // With the budget at zero, a posted call that the last frame runs returns from act() at
        // once. The handlers hold this fixture's pointer, so they have to run before it is gone,
        // and they must not plant new ones.
        mActsLeft = 0;
        frame();  // runs what still waits for the main thread
        setLogSink({});
    }

    /// A number from 0 up to, not including, this one.
    int any(int count) { return static_cast<int>(mRandom() % static_cast<unsigned>(count)); }
    Vec2 anyPlace() { return {static_cast<float>(any(1280)), static_cast<float>(any(720))}; }

    // Goes down from the running scene by up to five levels and stops early at a node without
    // children. A depth of 0 gives the scene itself, which is why act() has to ask for isScene.
    Node* anyNode() {
        Node* node = director.getRunningScene();
        for (int depth = any(6); depth > 0 && !node->getChildren().empty(); --depth)
            node = node->getChildren()[any(static_cast<int>(node->getChildren().size()))];
        return node;
    }

    template <class T>
    Widget* widget() {
        T* widget = T::create();
        // Only kinds whose addEventListener can be called get this second listener. The lambda
        // takes whatever arguments the kind passes and drops them.
        if constexpr (requires { widget->addEventListener({}); })
            widget->addEventListener([this](auto&&...) { act(); });
        return widget;
    }

    Node* makeNode() {
        Widget* (MonkeyTest::*const kinds[])() = {
            &MonkeyTest::widget<Button>,        &MonkeyTest::widget<ScrollView>,
            &MonkeyTest::widget<ListView>,      &MonkeyTest::widget<PageView>,
            &MonkeyTest::widget<CheckBox>,      &MonkeyTest::widget<Switch>,
            &MonkeyTest::widget<SliderControl>, &MonkeyTest::widget<TextBox>};
        // Two numbers more than the table has: 0 and 1 are the kinds that aren't widgets, the rest
        // is shifted by two. A 5, for example, becomes kinds[3], a PageView.
        int kind = any(static_cast<int>(std::size(kinds)) + 2);
        if (kind == 0) return ClippingNode::create(Node::create());
        if (kind == 1) {
            auto* armature = Armature::create("none");
            armature->onMovement = [this](auto&&...) { act(); };
            armature->play("any");
            return armature;
        }
        auto create = kinds[kind - 2];
        Widget* widget = (this->*create)();
        widget->setContentSize({300, 200});
        widget->setPosition(anyPlace());
        widget->setTouchEnabled(true);
        widget->setSwallowTouches(any(2));
        widget->addTouchEventListener([this](Widget*, TouchEventType) { act(); });
        return widget;
    }

    void act() {
        if (mActsLeft <= 0) return;
        // Counted before the act, so that a handler called from within it already sees the smaller
        // budget.
        --mActsLeft;
        // Owned for the length of the act, because several cases take the node out of the tree or
        // change the scene while it is still in use.
        Own<Node> node = anyNode();
        bool isScene = node->getParent() == nullptr;
        auto goOn = [this](auto&&...) { act(); };
        switch (any(16)) {
            case 0:
            case 1:
            case 2:
                return node->addChild(makeNode(), any(5) - 2);
            case 3:
                return isScene ? void() : node->removeFromParent(any(2));
            case 4:
                // The node still has its old parent here. The new one is the root of the same
                // tree, so the node can't end up beneath itself.
                return isScene ? void() : director.getRunningScene()->addChild(node);
            case 5:
                // Clears only when the draw is 0, one time in nine; otherwise the tree would
                // seldom grow deep.
                return any(9) ? void() : node->removeAllChildren();
            case 6:
                return node->scheduleOnce("once", goOn);
            case 7:
                return node->schedule("often", goOn, {.interval = 0.03f, .times = 9});
            case 8:
                // The last call stands behind removeSelf(), so the sequence has to cope with its
                // own node leaving the tree halfway.
                node->runAction(sequence({moveBy(0.05f, {3, 3}), call(goOn), removeSelf(), call(goOn)}));
                return;
            case 9:
                node->runAction(repeatForever(sequence({delay(0.03f), call(goOn)})));
                return;
            case 10:
                return node->stopAllActions();
            case 11:
                return node->setVisible(any(4));
            case 12:
                return node->setZOrder(any(9) - 4);
            case 13:
                return director.getScheduler().post(goOn);
            case 14:
                if (auto* widget = dynamic_cast<Widget*>(node.get())) node->addChild(widget->clone());
                return;
            case 15:
                return any(10) ? void() : changeScene();
        }
    }

    void changeScene() {
        auto* next = Scene::create();
        next->addChild(makeNode());
        switch (any(4)) {
            case 0:
                return director.replaceScene(next, {.seconds = static_cast<float>(any(2)) / 10});
            case 1:
                return director.pushScene(next);
            case 2:
                return director.popScene();
            case 3:
                return director.popToRootScene();
        }
    }

    // Each of the 100 rounds gets 25 acts. Six calls come from the loop; what is left over is
    // spent by the handlers that the touches, the typing and the frame set off.
    void play(unsigned seed) {
        mRandom.seed(seed);
        director.replaceScene(Scene::create());
        frame();
        for (int i = 0; i < 100; ++i) {
            mActsLeft = 25;
            for (int k = 0; k < 6; ++k)
                act();
            // The phases follow no order: a finger may move or end without having begun, or begin
            // twice.
            for (int finger : {0, 1, 2})
                director.getTouches().add(static_cast<Phase>(any(4)), finger, anyPlace());
            TextInput::type("x");
            frame();
            expectWhole(*director.getRunningScene());
        }
        Batcher batcher;
        batcher.begin({{0, 0, 1280, 720}, {1280, 720}, {0, 0, 1280, 720}, {640, 360}, 600});
        director.getRunningScene()->visit(batcher, {}, {});
    }

    // Recursive. A ScrollView is let off the parent check because its getChildren() lists what
    // lies in its inner container, and that container is their parent. ASSERT_TRUE leaves only the
    // current call, and needs it to return void.
    static void expectWhole(const Node& node) {
        for (auto& child : node.getChildren()) {
            ASSERT_TRUE(child->isOnStage());
            ASSERT_TRUE(child->getParent() == &node || dynamic_cast<const ScrollView*>(&node));
            expectWhole(*child);
        }
    }

private:
    std::mt19937 mRandom;
    int mActsLeft = 0;
};

TEST_F(MonkeyTest, LeavesTheTreeWhole) {
    for (unsigned seed = 1; seed <= 40; ++seed)
        play(seed);
}

}  // namespace
