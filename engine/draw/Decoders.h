/// The threads that decode pictures, in the order they were asked for. What is still waiting at the end of the
/// program is dropped.
#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class Decoders {
public:
    static Decoders& getInstance();

    void add(std::function<void()> job);
    /// For whoever steps time by hand: gives them the real time that a frame would leave them.
    void waitUntilIdle(std::chrono::duration<double> atMost);

private:
    Decoders();
    ~Decoders();
    void run();

    std::mutex mMutex;
    std::condition_variable mWake, mIdle;
    std::deque<std::function<void()>> mJobs;
    int mUnfinished = 0;
    bool mStops = false;
    std::vector<std::thread> mThreads;
};

}  // namespace engine
