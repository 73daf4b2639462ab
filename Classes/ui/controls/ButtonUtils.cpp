/*
 * Turns widget touch events into plain actions. bindButton is the base: it sounds on first contact
 * and acts on release, and the list and next-frame forms build on it. bindRepeatButton has its own
 * listener, because it must tell a tap from a hold, and shares one Press between that listener and
 * its timer.
 */
#include "ui/controls/ButtonUtils.h"

#include "Utils/SoundUtils.h"
#include "engine/ui/Widget.h"

using engine::TouchEventType;
using engine::Widget;

namespace {

constexpr char kRepeatTimer[] = "bindRepeatButton";

/// What a repeating button knows of the finger on it.
struct Press {
    std::function<bool()> step;
    std::function<void()> done;
    bool held = false;     // long enough to be no tap
    bool stepped = false;  // and `done` is still owed

    // Reached both from the timer, when a step fails, and from the release that follows. The
    // exchange clears the debt, so done runs once for a press.
    void end(Widget* button) {
        button->unschedule(kRepeatTimer);
        if (std::exchange(stepped, false) && done) done();
    }
};

}  // namespace

void bindButton(Widget* button, std::function<void()> action, const std::string& sound) {
    button->setTouchEnabled(true);
    button->addTouchEventListener([action = std::move(action), sound](Widget*, TouchEventType type) {
        if (type == TouchEventType::Began && !sound.empty()) SoundUtils::playSoundEffect(sound);
        if (type == TouchEventType::Ended && action) action();
    });
}

void bindButtons(Widget* root, std::initializer_list<ButtonBinding> buttons) {
    for (auto& button : buttons)
        bindButton(root->need<Widget>(button.name), button.action, button.sound);
}

void setRepeating(Widget* root, std::initializer_list<const char*> buttons) {
    for (const char* button : buttons)
        root->need<Widget>(button)->setRepeating(true);
}

void bindButtonNextFrame(Widget* button, std::function<void()> action, const std::string& sound) {
    // The action must not be empty here: the timer calls it untested, and the test in bindButton
    // sees only this wrapper.
    auto later = [button = engine::Weak<Widget>(button), action = std::move(action)] {
        if (button) button->scheduleOnce("bindButtonNextFrame", [action](float) { action(); });
    };
    bindButton(button, later, sound);
}

void bindRepeatButton(Widget* button, std::function<bool()> step, std::function<void()> done, float delay,
                      float interval) {
    auto press = std::make_shared<Press>(Press{std::move(step), std::move(done)});
    button->setRepeating(true);
    button->setTouchEnabled(true);
    button->addTouchEventListener([press, delay, interval](Widget* sender, TouchEventType type) {
        if (type == TouchEventType::Began) {
            SoundUtils::playSoundEffect(kClickSound);
            press->held = false;
            auto repeat = [press, sender](float) {
                // Set on the first tick even if the step then fails, so that lifting the finger
                // later does not count as a tap and step once more.
                press->held = true;
                if (sender->isHighlighted() && press->step())
                    press->stepped = true;
                else
                    press->end(sender);
            };
            sender->schedule(kRepeatTimer, repeat, {.interval = interval, .delay = delay});
        } else if (type != TouchEventType::Moved) {
            // Say three ticks step and the fourth gives false: end calls done there, and the
            // release finds held true and stepped false, so it does nothing more. A touch
            // cancelled before the first tick takes no step and owes no done.
            if (type == TouchEventType::Ended && !press->held) press->stepped = press->step();
            press->end(sender);
        }
    });
}

void setUsable(Widget* button, bool usable) {
    button->setBright(usable);
    button->setTouchEnabled(usable);
}
