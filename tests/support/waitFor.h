/// For what happens on other threads: repeats a step until the condition holds, at most ten seconds.
#pragma once

#include <chrono>
#include <thread>

#include "engine/scene/Director.h"

template <class Condition, class Step>
bool waitFor(Condition condition, Step step) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

template <class Condition>
bool waitFor(Condition condition) {
    return waitFor(condition, [] {});
}

/// Meanwhile the game goes on, in frames that take none of its time.
template <class Condition>
bool framesUntil(Condition condition) {
    return waitFor(condition, [] { engine::Director::getInstance().frame(false); });
}
