// Nodes in their tree: entering and leaving, clean-up, places, order and look.
#include <climits>

#include "engine/draw/Batcher.h"
#include "engine/draw/ClippingNode.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ColorLayer.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextBox.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

class NodeTest : public WidgetFixture {
protected:
    /// Writes its name when something happens to it.
    class Named : public Node {
    public:
        Named(std::string& log, const std::string& name) : mLog(log) { setName(name); }
        void onEnter() override {
            mLog += "+" + getName();
            if (whenEntering) whenEntering();
        }
        void onEnterTransitionDidFinish() override { mLog += "!" + getName(); }
        void onExit() override { mLog += "-" + getName(); }
        void draw(Renderer&, const Transform&, Tint tint) override {
            mLog += getName();
            seen = tint;
        }
        // Runs inside onEnter(), while the node's children haven't entered yet.
        std::function<void()> whenEntering;
        // The tint of the last drawing, with what came down from the parents already in it.
        Tint seen;

    private:
        std::string& mLog;
    };

    Named* addNamed(const std::string& name, Node* parent, int zOrder = 0) {
        auto* node = handOver(new Named(log, name), true);
        parent->addChild(node, zOrder);
        return node;
    }

    std::string draw(Node& node) {
        log.clear();
        Batcher batcher;
        // A view of 1280 by 720 set up by hand, so a tree can be drawn without being on stage.
        batcher.begin({{0, 0, 1280, 720}, {1280, 720}, {0, 0, 1280, 720}, {640, 360}, 600});
        node.visit(batcher, {}, {});
        return takeLog();
    }
};

TEST_F(NodeTest, EntersParentsFirst) {
    Own<Named> a = handOver(new Named(log, "a"), true);
    Named* b = addNamed("b", a);
    addNamed("c", b);
    addNamed("d", a);
    // What is added while the parent enters is there once, too.
    a->whenEntering = [&] { addNamed("e", a); };
    scene->addChild(a);
    EXPECT_EQ(takeLog(), "+a+e+b+c+d!a!b!c!d!e");
    a->removeFromParent();
    EXPECT_EQ(takeLog(), "-a-b-c-d-e");
}

TEST_F(NodeTest, ANodeMayRemoveItselfWhileItEnters) {
    Named* parent = addNamed("p", scene);
    log.clear();
    Own<Named> a = handOver(new Named(log, "a"), true);
    addNamed("b", a);
    // Stops the entering halfway: "b" below it never enters, so it doesn't leave either, and no
    // "!" follows.
    a->whenEntering = [&] { a->removeFromParent(); };
    parent->addChild(a);
    EXPECT_EQ(takeLog(), "+a-a");
    EXPECT_EQ(a->getParent(), nullptr);
    EXPECT_FALSE(a->isOnStage());
}

TEST_F(NodeTest, CleanUpEndsTimersAndActionsButNotTouches) {
    auto* widget = add<Widget>("w", {100, 100});
    Own<Node> parent = Node::create();
    parent->addChild(widget);
    scene->addChild(parent);
    int ticks = 0, steps = 0;
    widget->schedule("tick", [&](float) { ++ticks; });
    widget->runAction(repeatForever(call([&] { ++steps; })));
    frames(0.1);
    // The product is above zero only if both have run. The sums further down are zero only if
    // neither has.
    EXPECT_GT(ticks * steps, 0);

    // Without clean-up, timers and actions are only suspended and go on once the node is back: 0.1
    // seconds are five frames of 0.02.
    parent->removeFromParent(false);
    ticks = steps = 0;
    frames(0.1);
    EXPECT_EQ(ticks + steps, 0) << "moved away, it waits";
    scene->addChild(parent);
    frames(0.1);
    EXPECT_EQ(ticks, 5);
    EXPECT_EQ(steps, 5);

    // With clean-up they end for good throughout the subtree. The touch listener stays, as the tap
    // at the end shows.
    parent->removeFromParent();
    scene->addChild(parent);
    ticks = steps = 0;
    frames(0.1);
    EXPECT_EQ(ticks + steps, 0) << "those of all below it have ended";
    EXPECT_EQ(widget->getRunningActionCount(), 0);
    tap({100, 100});
    EXPECT_EQ(takeLog(), "w+w-");
}

TEST_F(NodeTest, DrawsByZOrderThenByAdding) {
    Own<Named> root = handOver(new Named(log, "."), true);
    // INT_MAX and INT_MIN in one list: a comparison that subtracts one z-order from the other
    // would overflow.
    addNamed("a", root, INT_MAX);
    addNamed("b", root, 0);
    Named* c = addNamed("c", root, 0);
    addNamed("d", root, INT_MIN);
    addNamed("e", root, -1);
    addNamed("f", root, 999);
    // Children with a negative z-order are drawn before the parent's own ".", the others after it.
    EXPECT_EQ(draw(*root), "de.bcfa");
    addNamed("g", root, INT_MAX);
    c->setZOrder(-1);
    EXPECT_EQ(draw(*root), "dec.bfag") << "a new z-order puts it behind those who have it";
    c->setZOrder(0);
    EXPECT_EQ(draw(*root), "de.bcfag");
}

TEST_F(NodeTest, LayersArePlacedByTheirCornerAndTurnAboutTheirMiddle) {
    auto* layer = ColorLayer::create({0, 0, 0}, 85);
    EXPECT_EQ(layer->getContentSize(), (Size{1280, 720})) << "covers the window";
    layer->setPosition(10, 20);
    scene->addChild(layer);
    EXPECT_EQ(layer->convertToWorldSpace({0, 0}), (Vec2{10, 20}));
    layer->setScale(1.1f);
    EXPECT_EQ(layer->convertToWorldSpace({640, 360}), (Vec2{650, 380}));
    // Scaling by 1.1 adds 128 to the width, 64 on each side of the middle, which stays at 650. The
    // corner thus goes from 10 to -54.
    EXPECT_NEAR(layer->convertToWorldSpace({0, 0}).x, 10 - 64, 1e-3);
    layer->setRotation(180);
    // Half a turn takes the corner to the other side of the middle: 650 + 704 = 1354.
    EXPECT_NEAR(layer->convertToWorldSpace({0, 0}).x, 10 + 1280 + 64, 1e-3);
}

TEST_F(NodeTest, OpacityAndColourReachTheChildrenUnlessSwitchedOff) {
    Own<Node> root = Node::create();
    root->setOpacity(128);
    root->setColor({255, 0, 0});
    auto* layer = ColorLayer::create({0, 0, 0}, 0);
    root->addChild(layer);
    Named* child = addNamed("a", layer);
    child->setOpacity(128);
    draw(*root);
    // 128 of 255 applied twice: 128 * 128 / 255 is about 64. The layer's own 0 would have made it
    // 0.
    EXPECT_EQ(child->seen.a, 64) << "through the colour layer, whose own opacity is 0";
    EXPECT_EQ(child->seen.r, 255);
    EXPECT_EQ(child->seen.g, 0);
    // Switched off at the top, so the child below the layer is left with its own opacity and
    // colour.
    root->setCascades(false);
    draw(*root);
    EXPECT_EQ(child->seen.a, 128);
    EXPECT_EQ(child->seen.g, 255);
}

// Screens derive from the engine's nodes and hear of the stage without a thought for what these do with it.
template <class T>
class Deaf : public T {
public:
    // Doesn't call T's version, so whatever T needs on entering or leaving must not depend on this
    // being passed on.
    void onEnter() override {}
    void onExit() override {}
};

TEST_F(NodeTest, OnEnterAndOnExitNeedNoCallOfTheBase) {
    auto* clip = engine::create<Deaf<ClippingNode>>();
    Own<Node> stencil = Node::create();
    // The stencil isn't added as a child, yet it has to enter and leave the stage together with
    // the clipping node.
    clip->setStencil(stencil);
    scene->addChild(clip);
    EXPECT_TRUE(stencil->isOnStage());
    clip->removeFromParent();
    EXPECT_FALSE(stencil->isOnStage());

    auto* box = engine::create<Deaf<TextBox>>();
    scene->addChild(box);
    box->openKeyboard();
    box->removeFromParent();
    EXPECT_FALSE(TextInput::isOpen());

    // Owned here because it is looked at after it was removed.
    Own<ScrollView> view = engine::create<Deaf<ScrollView>>();
    view->setContentSize({200, 200});
    view->setInnerContainerSize({200, 600});
    scene->addChild(view);
    finger(Phase::Began, {100, 100});
    finger(Phase::Moved, {100, 50});
    EXPECT_TRUE(view->isScrolling());
    // Leaving must end the scrolling even when no clean-up is asked for.
    view->removeFromParent(false);
    EXPECT_FALSE(view->isScrolling());
}

TEST_F(NodeTest, ADestructorMayHandItsObjectAround) {
    struct Talkative : Node {
        ~Talkative() override {
            // Takes and drops an owner while the object is being destroyed. Dropping it must not
            // start the destruction a second time.
            Own<Node> keep(this);
            removeAllChildren();
        }
    };
    scene->addChild(handOver(new Talkative, true));
    scene->removeAllChildren();
    frame();  // the address sanitizer has an eye on it
}

}  // namespace
