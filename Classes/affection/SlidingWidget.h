/// A widget that leaves the screen and comes back to the place that its layout gave it. Its parent is as large
/// as the screen. A slide ends whatever the widget was doing, and with it the `done` of an earlier one.
#pragma once

#include <functional>

#include "engine/ui/Widget.h"

class SlidingWidget {
public:
    enum Side { kLeft, kRight, kBelow };
    static constexpr float kEnterSeconds = 0.4f;
    static constexpr float kExitSeconds = 0.2f;

    SlidingWidget() = default;
    SlidingWidget(engine::Widget* widget, Side side)
        : mWidget(widget), mHome(widget->getPosition()), mSide(side) {}

    engine::Widget* get() const { return mWidget; }
    engine::Widget* operator->() const { return mWidget; }
    engine::Vec2 getHome() const { return mHome; }

    void enter(std::function<void()> done = nullptr, float seconds = kEnterSeconds) const;
    void leave(std::function<void()> done = nullptr) const;
    void waitOutside() const;
    /// At home at once, whole and opaque.
    void rest() const;

private:
    engine::Vec2 getOutside() const;
    void slide(engine::Vec2 place, float seconds, std::function<void()> done) const;

    engine::Widget* mWidget = nullptr;
    engine::Vec2 mHome;
    Side mSide = kLeft;
};
