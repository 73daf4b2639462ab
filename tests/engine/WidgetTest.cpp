// Widgets under real fingers, on a stage whose time is stepped by hand.
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"

using namespace engine;
using Phase = TouchDispatcher::Phase;

namespace {

// Plays fingers on widgets and reads back what their touch listeners report. Time moves only when
// frame() steps the clock, and finger() queues one phase and then runs a frame, so a tap takes two
// frames. The director is shared by the whole process, which is why the destructor ends it before
// the next test sets it up again.
class WidgetTest : public testing::Test {
protected:
    WidgetTest() {
        Clock::takeByHand(1000000000);
        director.setView(View::createInMemory({1280, 720}));
        scene = Scene::create();
        director.runScene(scene);
        frame(0);
    }
    ~WidgetTest() override { director.end(); }

    void frame(double seconds = 0.02) {
        // The clock goes first, so that the director's frame already sees the new time.
        Clock::step(seconds);
        director.frame(false);
    }

    void finger(Phase phase, Vec2 place, int id = 0) {
        director.getTouches().add(phase, id, place);
        frame();
    }

    void tap(Vec2 place) {
        finger(Phase::Began, place);
        finger(Phase::Ended, place);
    }

    /// Adds a widget of 100 × 100 and logs its touches as "name+", ".", "-" (released) and "x" (cancelled).
    template <class T>
    T* add(const std::string& name, Vec2 place, Widget* parent = nullptr) {
        T* widget = T::create();
        widget->setContentSize({100, 100});
        widget->setPosition(place);
        widget->setTouchEnabled(true);
        widget->addTouchEventListener([this, name](Widget*, TouchEventType type) {
            // The enum value is the index into the four signs, so its order has to stay began,
            // moved, ended, cancelled.
            log += name + "+.-x"[static_cast<int>(type)];
        });
        (parent ? static_cast<Node*>(parent) : scene)->addChild(widget, 0, name);
        return widget;
    }

    Director& director = Director::getInstance();
    Scene* scene;
    std::string log;
};

TEST_F(WidgetTest, SaysWhereTheFingerWasLifted) {
    auto* button = add<Button>("a", {200, 200});
    finger(Phase::Began, {160, 160});
    EXPECT_TRUE(button->isHighlighted());
    // The button is centred on its position and covers 150 to 250, so 300 is outside: the
    // highlight goes, moves still arrive, and lifting there counts as "x".
    finger(Phase::Moved, {300, 300});
    EXPECT_FALSE(button->isHighlighted());
    finger(Phase::Ended, {300, 300});
    EXPECT_EQ(log, "a+a.ax");
    log.clear();
    tap({240, 240});
    tap({260, 240});
    EXPECT_EQ(log, "a+a-");
}

}  // namespace
