/// Counts the seconds down to a moment on the clock, wherever the player is: after a stay in the background it is
/// right at once.
#pragma once

#include <cstdint>
#include <functional>

class ClockCountdown {
public:
    /// Hears the seconds that are left whenever their number has changed: those of the start on the next frame,
    /// 0 at the end.
    explicit ClockCountdown(std::function<void(int seconds)> onSecond) : mOnSecond(std::move(onSecond)) {}
    ClockCountdown(const ClockCountdown&) = delete;
    ClockCountdown& operator=(const ClockCountdown&) = delete;
    ~ClockCountdown() { stop(); }

    /// Takes the place of a running one.
    void start(int seconds);
    void stop();
    bool isRunning() const;

private:
    void look();

    std::function<void(int)> mOnSecond;
    int64_t mEnd = 0;  ///< microseconds of the device's clock, on which the server's is kept too
    int mTold = 0;
};
