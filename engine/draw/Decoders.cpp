/*
 * Runs jobs on a few threads that sleep until add wakes one. One mutex guards the queue, the count
 * and the stop flag, and run lets go of it while a job works, so that others can add and take jobs
 * meanwhile.
 */
#include "engine/draw/Decoders.h"

#include <SDL_thread.h>

#include <algorithm>

namespace engine {
namespace {

constexpr int kMostThreads = 3;

}  // namespace

Decoders& Decoders::getInstance() {
    static Decoders decoders;
    return decoders;
}

Decoders::Decoders() {
    const int besideMain = static_cast<int>(std::thread::hardware_concurrency()) - 1;
    // With 8 cores 7 becomes 3; an unknown count is 0, so -1 becomes 1.
    for (int i = std::clamp(besideMain, 1, kMostThreads); i > 0; --i)
        mThreads.emplace_back([this] { run(); });
}

Decoders::~Decoders() {
    {
        std::lock_guard lock(mMutex);
        mStops = true;
        mWake.notify_all();
    }
    for (std::thread& thread : mThreads)
        thread.join();
}

void Decoders::add(std::function<void()> job) {
    std::lock_guard lock(mMutex);
    mJobs.push_back(std::move(job));
    ++mUnfinished;
    mWake.notify_one();
}

void Decoders::waitUntilIdle(std::chrono::duration<double> atMost) {
    std::unique_lock lock(mMutex);
    mIdle.wait_for(lock, atMost, [this] { return mUnfinished == 0; });
}

void Decoders::run() {
    std::unique_lock lock(mMutex);
    while (true) {
        mWake.wait(lock, [this] { return mStops || !mJobs.empty(); });
        if (mStops) break;
        auto job = std::move(mJobs.front());
        mJobs.pop_front();
        lock.unlock();
        job();
        lock.lock();
        // Counts running jobs as well as waiting ones, so an empty queue alone doesn't end
        // waitUntilIdle.
        if (--mUnfinished == 0) mIdle.notify_all();
    }
    SDL_TLSCleanup();  // the decoders' last error, kept for each thread
}

}  // namespace engine
