/*
 * Serves a steady clock and a wall clock, where gByHand decides whether a reader gets the system's
 * time plus a shift or a stored value that moves only when told to.
 */
#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>

namespace engine {
namespace {

using namespace std::chrono;

const steady_clock::time_point gStart = steady_clock::now();
std::atomic<bool> gByHand{false};
std::atomic<int64_t> gSteady{0};       // microseconds, while by hand
std::atomic<int64_t> gSteadyShift{0};  // keeps it from going back when it runs again
std::atomic<int64_t> gWall{0};
std::atomic<int64_t> gWallShift{0};

int64_t steadyMicroseconds() {
    return duration_cast<microseconds>(steady_clock::now() - gStart).count() + gSteadyShift;
}

}  // namespace

double Clock::seconds() {
    return (gByHand ? gSteady.load() : steadyMicroseconds()) / 1e6;
}

int64_t Clock::wallMicroseconds() {
    if (gByHand) return gWall;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count() + gWallShift;
}

void Clock::takeByHand(int64_t wallSecond) {
    // Taken by hand again, the steady clock keeps the value it was stepped to; only the wall clock
    // is set anew.
    if (!gByHand) gSteady = steadyMicroseconds();
    gWall = wallSecond * 1000000;
    gByHand = true;
}

void Clock::step(double seconds) {
    auto microseconds = static_cast<int64_t>(seconds * 1e6 + 0.5);
    gSteady += microseconds;
    gWall += microseconds;
}

void Clock::shiftWall(int64_t seconds) {
    (gByHand ? gWall : gWallShift) += seconds * 1000000;
}

void Clock::letRun() {
    // Makes the running clock go on from the stepped value: held at 8 s while it would read 6 s,
    // it gains a shift of 2 s.
    if (gByHand) gSteadyShift += gSteady - steadyMicroseconds();
    gByHand = false;
    gWallShift = 0;
}

}  // namespace engine
