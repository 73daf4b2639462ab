/// Counts down to a shop's next goods, whether or not the shop is on the stage.
#pragma once

#include <functional>

#include "core/ClockCountdown.h"

class RestockTimer {
public:
    /// `onSecond` hears the seconds from the list's down to 0; `onEnd` follows the 0.
    RestockTimer(std::function<void(int seconds)> onSecond, std::function<void()> onEnd)
        : mOnSecond(std::move(onSecond)), mOnEnd(std::move(onEnd)) {}

    /// With the seconds that a list of goods came with. The second list in a row that has none starts nothing:
    /// a server that never names a time is asked once more, not ten times a second.
    void start(int seconds);
    /// The player has opened a shop: the next list is the first again.
    void forgetLastList() { mHadNoSeconds = false; }
    /// Leaves a running countdown one second.
    void hurry();

private:
    void tick(int seconds);

    std::function<void(int)> mOnSecond;
    std::function<void()> mOnEnd;
    ClockCountdown mClock{[this](int seconds) { tick(seconds); }};
    bool mHadNoSeconds = false;
};
