/// The one source of time: seconds since the start, and the wall clock. A test takes it by the hand and steps
/// it; then both move only when told to. Safe to read from any thread.
#pragma once

#include <cstdint>

namespace engine {

class Clock {
public:
    /// Seconds since the program started; never runs backwards.
    static double seconds();

    /// Microseconds since the Unix epoch.
    static int64_t wallMicroseconds();
    static int64_t wallSeconds() { return wallMicroseconds() / 1000000; }

    /// From now on time stands still until it is stepped. The wall clock starts at the given Unix second.
    static void takeByHand(int64_t wallSecond);
    static void step(double seconds);
    /// Moves the wall clock alone, as a player does who sets his phone's clock.
    static void shiftWall(int64_t seconds);
    static void letRun();
};

}  // namespace engine
