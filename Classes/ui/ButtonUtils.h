/// What nearly every button of the game does.
#pragma once

#include <functional>

namespace engine {
class Widget;
}

/// The button clicks when it is touched and acts when the finger is lifted on it.
void bindButton(engine::Widget* button, std::function<void()> action);
