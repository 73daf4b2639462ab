/// A stage with an empty scene, fingers, and time that is stepped by hand.
#pragma once

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"

class WidgetFixture : public testing::Test {
protected:
    using Phase = engine::TouchDispatcher::Phase;
    using Vec2 = engine::Vec2;

    WidgetFixture() {
        engine::Clock::takeByHand(1000000000);
        director.setView(engine::View::createInMemory({1280, 720}));
        scene = engine::Scene::create();
        director.runScene(scene);
        frame(0);
    }
    ~WidgetFixture() override { director.end(); }

    void frame(double seconds = 0.02) {
        engine::Clock::step(seconds);
        director.frame(false);
    }

    void frames(double seconds) {
        for (double time = 0; time < seconds - 1e-6; time += 0.02)
            frame();
    }

    /// It comes down calmly: everything has been seen, and no double click begins.
    void finger(Phase phase, Vec2 place, int64_t id = 0) {
        if (phase == Phase::Began) frame(0.6);
        touch(phase, place, id);
    }

    void tap(Vec2 place) {
        finger(Phase::Began, place);
        finger(Phase::Ended, place);
    }

    /// At once, whatever has just happened.
    void touch(Phase phase, Vec2 place, int64_t id = 0) {
        director.getTouches().add(phase, id, place);
        frame();
    }

    void hastyTap(Vec2 place) {
        touch(Phase::Began, place);
        touch(Phase::Ended, place);
    }

    /// Down, along the way in equal steps of a frame each, and up.
    void drag(Vec2 from, Vec2 way, int steps = 5) {
        finger(Phase::Began, from);
        for (int i = 1; i <= steps; ++i)
            finger(Phase::Moved, from + way * (static_cast<float>(i) / static_cast<float>(steps)));
        finger(Phase::Ended, from + way);
    }

    /// Adds a widget of 100 × 100 that logs its touches: "a+" began, "a." moved, "a-" released inside,
    /// "ax" cancelled.
    template <class T>
    T* add(const std::string& name, Vec2 place, engine::Node* parent = nullptr) {
        T* widget = T::create();
        widget->setContentSize({100, 100});
        widget->setPosition(place);
        widget->setTouchEnabled(true);
        widget->addTouchEventListener([this, name](engine::Widget*, engine::TouchEventType type) {
            log += name + "+.-x"[static_cast<int>(type)];
        });
        (parent ? parent : scene)->addChild(widget, 0, name);
        return widget;
    }

    std::string takeLog() { return std::exchange(log, ""); }

    engine::Director& director = engine::Director::getInstance();
    engine::Scene* scene;
    std::string log;
};
