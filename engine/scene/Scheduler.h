/// Everything that happens later: timers by target and key, functions for the main thread, the game's pace.
///
/// A timer fires at most once a frame, however long the frame took, and never inside the call that schedules
/// it. It may unschedule itself, schedule its own key again or destroy its target. Timers of nodes stand
/// still while the node is off stage; those of any other target tick until they are unscheduled, so an object
/// that isn't a node unschedules in its destructor.
#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

/// Whom a timer belongs to: any object. One that is reference counted is kept while its timer runs.
class Target {
public:
    template <class T>
    Target(T* object) {
        if constexpr (std::is_convertible_v<T*, Ref*>) {
            ref = object;
            id = static_cast<const Ref*>(object);
        } else {
            id = object;
        }
    }

    const void* id = nullptr;
    Ref* ref = nullptr;
};

/// When a timer fires. `{}` is every frame, for ever; `{.times = 1}` once, on the next frame.
struct Timing {
    float interval = 0;        ///< seconds between two calls; 0 = every frame
    int times = 0;             ///< how many calls in all; 0 = no end
    float delay = 0;           ///< seconds before the first call; 0 = one interval
    bool realTime = false;     ///< runs on the unscaled frame time, whatever the battle's pace
    bool withActions = false;  ///< runs ahead of all other timers, together with the actions
};

class Scheduler {
public:
    /// Receives the seconds since its last call, or since it was scheduled.
    using Callback = std::function<void(float)>;
    /// Names the targets that one pause stopped, also when some of them are gone by the time of the resume.
    using PausedTargets = std::vector<uint64_t>;

    Scheduler();
    ~Scheduler();

    /// Scheduling a live key again replaces it.
    void schedule(Target target, const std::string& key, Callback callback, Timing timing = {});
    void scheduleOnce(Target target, const std::string& key, Callback callback, float delay = 0);
    void unschedule(Target target, const std::string& key);
    void unscheduleAll(Target target);
    bool isScheduled(Target target, const std::string& key) const;

    /// A paused target's timers and actions stand still; what it is given meanwhile waits too.
    void pauseTarget(Target target);
    void resumeTarget(Target target);
    /// Stops every target that runs now; targets that come later run. The result names the ones it stopped.
    PausedTargets pauseAllTargets();
    /// Resumes exactly those, skipping the ones destroyed meanwhile.
    void resumeTargets(const PausedTargets& targets);

    /// The pace of actions, timers, armatures and skeletons alike: 0.2 to 3 in battles, 1 elsewhere.
    void setTimeScale(float scale) { mTimeScale = scale; }
    float getTimeScale() const { return mTimeScale; }

    /// Runs the function on the main thread, after the timers of this frame or the next. From any thread.
    void post(std::function<void()> function);
    /// Runs it at once when this is the main thread, else as `post` does.
    void runOnMainThread(std::function<void()> function);

    // For the director, once a frame each, in this order.
    void beginFrame();
    void tick(float frameTime, bool actions);
    void runPosted();
    /// Counts the frames; what starts within a frame doesn't get the time that passed before it.
    uint64_t getFrame() const { return mFrame; }

private:
    struct Timer;
    struct Entry;

    Entry* find(Target target) const;
    Entry& entryOf(Target target);
    void fire(Entry& entry, Timer& timer, float elapsed);
    void sweep();

    std::vector<std::unique_ptr<Entry>> mEntries;  // in the order of their first timer
    std::unordered_map<const void*, Entry*> mByTarget;
    float mTimeScale = 1;
    uint64_t mSerial = 0;
    uint64_t mFrame = 0;
    uint64_t mTick = 0;
    bool mLitter = false;

    std::atomic<std::thread::id> mMainThread;  // the one that runs the frames
    std::mutex mPostedMutex;
    std::vector<std::function<void()>> mPosted;
    std::vector<std::function<void()>> mRunning;
};

}  // namespace engine
