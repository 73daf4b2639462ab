/*
 * Keeps timers in entries grouped by target and lets them run down as `tick` hands them time.
 * While a tick walks the lists, scheduling appends and unscheduling just marks; nothing is taken
 * out before the `sweep` that ends the tick, so the references the walk holds stay good. Functions
 * posted from other threads wait in a list of their own behind a mutex until `runPosted`. The
 * timer lists have no lock and belong to the thread that runs the frames.
 */
#include "engine/scene/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace engine {

struct Scheduler::Timer {
    std::string key;
    Callback callback;
    Timing timing;
    double sinceLastCall = 0;
    double untilNextCall = 0;
    int calls = 0;
    // Birth is noted twice because a frame can hold two ticks: the frame decides whether the timer
    // gets any time, the tick whether it is looked at. An ordinary timer scheduled from the tick
    // of the actions is reached by the other tick of that frame, with 0 seconds.
    uint64_t bornInFrame = 0;
    uint64_t bornInTick = 0;
    bool dead = false;
};

struct Scheduler::Entry {
    Target target;
    // Never given out twice, unlike an address, so a list of paused targets can't resume a
    // newcomer at the same place.
    uint64_t serial;
    bool paused = false;
    // Set by `unscheduleAll`: the entry has left the map and waits for `sweep`. If its address is
    // scheduled again before that, a new entry is made.
    bool dropped = false;
    std::vector<std::unique_ptr<Timer>> timers;
};

Scheduler::Scheduler() = default;
Scheduler::~Scheduler() = default;

Scheduler::Entry* Scheduler::find(Target target) const {
    auto found = mByTarget.find(target.id);
    return found == mByTarget.end() ? nullptr : found->second;
}

Scheduler::Entry& Scheduler::entryOf(Target target) {
    if (Entry* entry = find(target)) {
        entry->target = target;  // the address may have a new owner by now
        return *entry;
    }
    mEntries.push_back(std::make_unique<Entry>(Entry{target, ++mSerial, false, false, {}}));
    return *(mByTarget[target.id] = mEntries.back().get());
}

void Scheduler::schedule(Target target, const std::string& key, Callback callback, Timing timing) {
    unschedule(target, key);
    auto timer = std::make_unique<Timer>();
    timer->key = key;
    timer->callback = std::move(callback);
    timer->timing = timing;
    // With a delay of 2 and an interval of 0.5 the calls are due at 2, 2.5 and 3 s; without the
    // delay at 0.5, 1 and 1.5 s.
    timer->untilNextCall = timing.delay > 0 ? timing.delay : timing.interval;
    timer->bornInFrame = mFrame;
    timer->bornInTick = mTick;
    entryOf(target).timers.push_back(std::move(timer));
}

void Scheduler::scheduleOnce(Target target, const std::string& key, Callback callback, float delay) {
    schedule(target, key, std::move(callback), {.times = 1, .delay = delay});
}

void Scheduler::unschedule(Target target, const std::string& key) {
    Entry* entry = find(target);
    if (!entry) return;
    for (auto& timer : entry->timers)
        if (!timer->dead && timer->key == key) timer->dead = mLitter = true;
}

// Forgets a pause as well: if the target is scheduled again, it starts out running.
void Scheduler::unscheduleAll(Target target) {
    Entry* entry = find(target);
    if (!entry) return;
    for (auto& timer : entry->timers)
        timer->dead = true;
    entry->dropped = mLitter = true;
    mByTarget.erase(target.id);
}

bool Scheduler::isScheduled(Target target, const std::string& key) const {
    Entry* entry = find(target);
    return entry && std::any_of(entry->timers.begin(), entry->timers.end(),
                                [&](auto& timer) { return !timer->dead && timer->key == key; });
}

void Scheduler::pauseTarget(Target target) {
    // Makes an entry if there is none, so that the pause also holds for timers that come later.
    entryOf(target).paused = true;
}

void Scheduler::resumeTarget(Target target) {
    if (Entry* entry = find(target)) {
        entry->paused = false;
        // An entry that was kept for its pause alone can go now.
        mLitter = true;
    }
}

Scheduler::PausedTargets Scheduler::pauseAllTargets() {
    PausedTargets stopped;
    for (auto& entry : mEntries) {
        // What was paused before isn't listed, so the matching resume leaves it paused.
        if (entry->paused || entry->dropped) continue;
        entry->paused = true;
        stopped.push_back(entry->serial);
    }
    return stopped;
}

void Scheduler::resumeTargets(const PausedTargets& targets) {
    for (auto& entry : mEntries)
        if (std::find(targets.begin(), targets.end(), entry->serial) != targets.end()) entry->paused = false;
    mLitter = true;
}

void Scheduler::post(std::function<void()> function) {
    std::lock_guard lock(mPostedMutex);
    mPosted.push_back(std::move(function));
}

void Scheduler::runOnMainThread(std::function<void()> function) {
    // Until the first `beginFrame` the stored id matches no running thread, so everything is
    // posted.
    if (mMainThread == std::this_thread::get_id())
        function();
    else
        post(std::move(function));
}

void Scheduler::beginFrame() {
    ++mFrame;
    mMainThread = std::this_thread::get_id();
}

void Scheduler::runPosted() {
    {
        // The lock covers the swap alone: a function that posts would otherwise wait for a mutex
        // that its own thread holds.
        std::lock_guard lock(mPostedMutex);
        mRunning.swap(mPosted);
    }
    // What these functions post runs in the next frame.
    for (auto& function : mRunning)
        function();
    mRunning.clear();
}

void Scheduler::tick(float frameTime, bool actions) {
    ++mTick;
    // Both lists may grow while they are walked; what is born in this tick waits for the next one.
    for (size_t i = 0; i < mEntries.size(); ++i) {
        Entry& entry = *mEntries[i];
        for (size_t k = 0; k < entry.timers.size(); ++k) {
            // Dead timers first: once all are, the target may be gone.
            Timer& timer = *entry.timers[k];
            if (timer.dead || timer.timing.withActions != actions || timer.bornInTick == mTick) continue;
            // Asked anew for each timer, as the callback before it may have paused or dropped the
            // target or taken it off stage.
            if (entry.paused || entry.dropped || (entry.target.ref && !entry.target.ref->isOnStage())) break;
            bool bornNow = timer.bornInFrame == mFrame;
            fire(entry, timer, bornNow ? 0 : timer.timing.realTime ? frameTime : frameTime * mTimeScale);
        }
    }
    if (mLitter) sweep();
}

void Scheduler::fire(Entry& entry, Timer& timer, float elapsed) {
    // Frame times are sums of rounded floats: without some slack a timer of 1 s fires a frame late.
    constexpr double kSlack = 1e-4;
    timer.sinceLastCall += elapsed;
    timer.untilNextCall -= elapsed;
    if (timer.untilNextCall > kSlack) return;

    auto sinceLastCall = static_cast<float>(timer.sinceLastCall);
    double interval = timer.timing.interval;
    timer.sinceLastCall = 0;
    // A late call doesn't delay the ones after it, and calls that were missed altogether are dropped.
    timer.untilNextCall = interval > 0 ? interval + std::fmod(timer.untilNextCall, interval) : 0;
    ++timer.calls;
    // Marked ahead of the callback, so that one which schedules its own key again gets a separate
    // timer that stays alive.
    if (timer.timing.times > 0 && timer.calls >= timer.timing.times) timer.dead = mLitter = true;

    Own<Ref> keep(entry.target.ref);
    timer.callback(sinceLastCall);
}

void Scheduler::sweep() {
    // Reset first: destructors that run at the end of this function may set it again, for the next
    // sweep.
    mLitter = false;
    // The callbacks die after the lists are whole again: what they hold may unschedule in its destructor.
    std::vector<std::unique_ptr<Timer>> deadTimers;
    std::vector<std::unique_ptr<Entry>> deadEntries;
    for (auto& entry : mEntries) {
        auto live = std::stable_partition(entry->timers.begin(), entry->timers.end(),
                                          [](auto& timer) { return !timer->dead; });
        std::move(live, entry->timers.end(), std::back_inserter(deadTimers));
        entry->timers.erase(live, entry->timers.end());
    }
    auto live = std::stable_partition(mEntries.begin(), mEntries.end(), [](auto& entry) {
        return !entry->dropped && (entry->paused || !entry->timers.empty());
    });
    // A dropped entry left the map earlier, and its address may lead to a newer entry that must
    // stay. This has to come before the move, which empties the pointers.
    for (auto entry = live; entry != mEntries.end(); ++entry)
        if (!(*entry)->dropped) mByTarget.erase((*entry)->target.id);
    std::move(live, mEntries.end(), std::back_inserter(deadEntries));
    mEntries.erase(live, mEntries.end());
}

}  // namespace engine
