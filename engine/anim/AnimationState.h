/// Plays a skeleton's animations: what runs now on each track, what comes next, and whom to tell about it.
///
/// Time moves in `update`, which only notes what happened; `reportNext` then tells it, one report a call,
/// when nothing here is half done. So a handler may start the next animation or end everything.
#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/anim/SkeletonData.h"

namespace engine {

class Skeleton;

/// One call for an animation. Hang the handlers on it right after the call.
class AnimationEntry {
public:
    /// The animation has run to its end, or, looping, once more.
    std::function<void()> onComplete;
    /// Another animation took its place: `onComplete` will not come any more. For whoever waits for the end and
    /// must go on either way.
    std::function<void()> onReplaced;
    std::function<void(const SkeletonEvent&)> onEvent;
    /// Seconds in which the movement before flows over into this one.
    float mixTime = 0;

private:
    friend class AnimationState;

    const SkeletonAnimation* mAnimation = nullptr;
    bool mLoop = false;
    float mDelay = 0;
    // In double precision: these two run towards each other over thousands of frames and must meet.
    double mTime = -1;      // below 0: not yet begun, the events at 0 are still to come
    double mWait = -1;      // until it takes over, in seconds; below 0: not yet known
    bool mDone = false;     // it has ended and holds its last pose
    bool mToldEnd = false;  // and its handler knows
    bool mDropped = false;  // another one took its place: that is the last thing it reports
};

class AnimationState {
public:
    /// Without data every animation is a missing one.
    explicit AnimationState(std::shared_ptr<const SkeletonData> data = nullptr) : mData(std::move(data)) {}

    /// Plays it at once, in place of what the track plays and has waiting. Higher tracks lie over lower ones.
    /// A missing one changes nothing and reports its end on the next update.
    AnimationEntry& setAnimation(int track, const std::string& name, bool loop);
    /// Plays it after the last one of the track: at its end, or at that of its pass, shifted by the delay; a
    /// delay above 0 counts from the start of the one before.
    AnimationEntry& addAnimation(int track, const std::string& name, bool loop, float delay = 0);

    void setTimeScale(float scale) { mTimeScale = std::max(scale, 0.0f); }
    float getTimeScale() const { return mTimeScale; }

    void update(float seconds);
    /// Tells the oldest thing that happened; false when there is none left.
    bool reportNext();
    /// Poses the skeleton as its animations have it now.
    void apply(Skeleton& skeleton) const;

private:
    using EntryPointer = std::shared_ptr<AnimationEntry>;
    struct Track {
        EntryPointer current;
        std::deque<EntryPointer> queue;
        EntryPointer previous;  // flows over into the current one
        float mixed = 0;
    };
    struct Report {
        enum class What { Event, End, Replaced };
        EntryPointer entry;
        What what;
        const SkeletonEvent* event = nullptr;
    };

    EntryPointer makeEntry(const std::string& name, bool loop) const;
    void advance(Track& track, double seconds);
    void take(Track& track, EntryPointer entry);
    void run(const EntryPointer& entry, double seconds, bool leavesAtEnd, bool silent = false);
    void noteReplaced(const EntryPointer& entry);
    void noteEvents(const EntryPointer& entry, double after, double until);

    std::shared_ptr<const SkeletonData> mData;
    std::map<int, Track> mTracks;
    std::deque<Report> mReports;
    std::deque<EntryPointer> mMissing;
    float mTimeScale = 1;
};

}  // namespace engine
