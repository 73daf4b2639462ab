/// Counts down to a shop's next goods, whether or not the shop is on the stage.
#pragma once

#include <functional>

class RestockTimer {
public:
    /// `onSecond` hears the seconds from the list's down to 0; `onEnd` follows the 0.
    RestockTimer(std::function<void(int seconds)> onSecond, std::function<void()> onEnd)
        : mOnSecond(std::move(onSecond)), mOnEnd(std::move(onEnd)) {}
    RestockTimer(const RestockTimer&) = delete;
    RestockTimer& operator=(const RestockTimer&) = delete;
    ~RestockTimer() { stop(); }

    /// With the seconds that a list of goods came with. The second list in a row that has none starts nothing:
    /// a server that never names a time is asked once more, not ten times a second.
    void start(int seconds);
    /// The player has opened a shop: the next list is the first again.
    void forgetLastList() { mHadNoSeconds = false; }
    /// Leaves a running countdown one second.
    void hurry() { mSeconds = 1; }

private:
    void stop();
    void tick();

    std::function<void(int)> mOnSecond;
    std::function<void()> mOnEnd;
    int mSeconds = 0;
    bool mHadNoSeconds = false;
};
