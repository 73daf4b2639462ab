#include "ui/kit/Countdown.h"

#include "Utils/TimeUtils.h"
#include "core/ClampToInt.h"
#include "core/LocalTimer.h"
#include "engine/ui/Text.h"

namespace {

constexpr char kTimer[] = "countdown";

int secondsUntil(int64_t time) {
    const int64_t now = LocalTimer::exists() ? LocalTimer::getInstance()->getCurServerTime() : 0;
    return time > now ? clampToInt(time - now) : 0;
}

}  // namespace

void startCountdown(engine::Text* label, int64_t endTime, const std::function<void()>& onEnd,
                    std::function<std::string(int)> write) {
    if (!write) write = [](int seconds) { return formatTime(seconds, ':'); };
    int shown = secondsUntil(endTime);
    label->setString(write(shown));
    label->schedule(kTimer, [=](float) mutable {
        const int left = secondsUntil(endTime);
        if (std::exchange(shown, left) != left) label->setString(write(left));
        if (left > 0) return;
        stopCountdown(label);
        if (onEnd) onEnd();
    });
}

void stopCountdown(engine::Text* label) {
    label->unschedule(kTimer);
}
