/// What nearly every button of the game does.
#pragma once

#include <functional>
#include <initializer_list>
#include <string>

namespace engine {
class Widget;
}

inline constexpr char kClickSound[] = "dianji";
inline constexpr char kPopupSound[] = "tanchuang";

/// The widget, of whatever kind, sounds when it is touched ("": not) and acts when the finger is lifted on it.
void bindButton(engine::Widget* button, std::function<void()> action, const std::string& sound = kClickSound);

struct ButtonBinding {
    std::string name;
    std::function<void()> action;
    std::string sound = kClickSound;
};
/// The same for widgets below `root`, by name or path.
void bindButtons(engine::Widget* root, std::initializer_list<ButtonBinding> buttons);

/// For what is tapped again and again, such as "+": a double click counts twice.
void setRepeating(engine::Widget* root, std::initializer_list<const char*> buttons);

/// Acts on the next frame, once however often it was pressed, and not at all if the button is gone by then.
void bindButtonNextFrame(engine::Widget* button, std::function<void()> action,
                         const std::string& sound = kClickSound);

/// A tap is one step. Held for `delay` seconds, it steps every `interval` until the finger leaves or `step`
/// gives false. `done` ends each press that took a step.
void bindRepeatButton(engine::Widget* button, std::function<bool()> step,
                      std::function<void()> done = nullptr, float delay = 0.5f, float interval = 0.1f);

/// Bright and touchable, or grey and deaf.
void setUsable(engine::Widget* button, bool usable);
