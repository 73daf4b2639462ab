/*
 * Looks at the clock on every scheduled call and reports the remaining seconds when their number
 * changes. Since `mEnd` is a moment and not a tally, missed calls cost no accuracy.
 */
#include "core/ClockCountdown.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

namespace {

constexpr char kTimer[] = "ClockCountdown::look";
constexpr int kNothing = -1;
constexpr int64_t kSecond = 1000000;

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
}

}  // namespace

void ClockCountdown::start(int seconds) {
    mEnd = engine::Clock::wallMicroseconds() + std::max(seconds, 0) * kSecond;
    // No count is ever −1, so the first look reports even a start at 0.
    mTold = kNothing;
    scheduler().schedule(this, kTimer, [this](float) { look(); }, {.realTime = true});
}

void ClockCountdown::stop() {
    scheduler().unschedule(this, kTimer);
}

bool ClockCountdown::isRunning() const {
    return scheduler().isScheduled(this, kTimer);
}

void ClockCountdown::look() {
    const int64_t left = std::max<int64_t>(mEnd - engine::Clock::wallMicroseconds(), 0);
    // Rounds up: 2.3 seconds left count as 3, and 0 appears only when the end is reached.
    const int seconds = clampToInt((left + kSecond - 1) / kSecond);
    if (std::exchange(mTold, seconds) == seconds) return;
    if (seconds == 0) stop();
    mOnSecond(seconds);  // last: whoever hears it may start another one
}
