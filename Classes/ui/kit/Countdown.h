/// A label that counts down by the server's clock.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace engine {
class Text;
}

/// Shows the seconds until `endTime` (server time) from now on, as "01:02:03" or as `write` puts them. `onEnd`
/// is called once at 0, on stage and never within this call. Calling it again replaces the countdown.
void startCountdown(engine::Text* label, int64_t endTime, const std::function<void()>& onEnd = nullptr,
                    std::function<std::string(int seconds)> write = nullptr);
void stopCountdown(engine::Text* label);
