/*
 * Moves the animations of each track through time and blends them into a skeleton. `update` runs
 * the current entry, starts queued ones when their wait is over, and appends reports to
 * `mReports`; the caller then has to call `reportNext` until it returns false, as handlers run
 * nowhere else. `apply` reads the times that `update` left and changes nothing here. Tracks and
 * reports share the entries, so a replaced one lives until its last report is told.
 */
#include "engine/anim/AnimationState.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/Skeleton.h"

namespace engine {

namespace {
// Sums of frame times miss an end by the last digits.
constexpr float kSlack = 1e-5f;
}  // namespace

AnimationState::EntryPointer AnimationState::makeEntry(const std::string& name, bool loop) const {
    auto entry = std::make_shared<AnimationEntry>();
    entry->mAnimation = mData ? mData->findAnimation(name) : nullptr;
    entry->mLoop = loop;
    return entry;
}

AnimationEntry& AnimationState::setAnimation(int trackIndex, const std::string& name, bool loop) {
    EntryPointer entry = makeEntry(name, loop);
    if (!entry->mAnimation) {
        // Kept until the next `update`, so the returned reference can still take its handlers.
        mMissing.push_back(entry);
        return *entry;
    }
    Track& track = mTracks[trackIndex];
    auto drop = [this](const EntryPointer& old) {
        // From here on `reportNext` skips the ends and events still noted for this entry.
        old->mDropped = true;
        if (!old->mToldEnd) noteReplaced(old);
    };
    if (track.current) drop(track.current);
    std::for_each(track.queue.begin(), track.queue.end(), drop);
    track.queue.clear();
    take(track, entry);
    return *entry;
}

void AnimationState::noteReplaced(const EntryPointer& entry) {
    if (entry->onReplaced) mReports.push_back({entry, Report::What::Replaced});
}

AnimationEntry& AnimationState::addAnimation(int trackIndex, const std::string& name, bool loop,
                                             float delay) {
    EntryPointer entry = makeEntry(name, loop);
    entry->mDelay = delay;
    auto track = mTracks.find(trackIndex);
    // A missing animation doesn't open a track, but on an existing one it queues, so that its end
    // comes in turn.
    if (track == mTracks.end()) {
        if (!entry->mAnimation) {
            mMissing.push_back(entry);
            return *entry;
        }
        track = mTracks.emplace(trackIndex, Track()).first;
    }
    track->second.queue.push_back(entry);
    return *entry;
}

void AnimationState::take(Track& track, EntryPointer entry) {
    // Of three movements that flow into each other only the two that are seen most stay.
    bool keepsOlder = track.previous && track.current && track.mixed < track.current->mixTime / 2;
    // With a `mixTime` of 0.4, a current animation that is 0.1 into its mix is let go and the
    // older one stays; from 0.2 on it becomes `previous` itself.
    if (!keepsOlder) track.previous = track.current;
    track.current = std::move(entry);
    track.mixed = 0;
}

void AnimationState::update(float seconds) {
    for (EntryPointer& entry : mMissing)
        mReports.push_back({std::move(entry), Report::What::End});
    mMissing.clear();
    for (auto& [index, track] : mTracks)
        advance(track, seconds * mTimeScale);
}

// Starts as many queued entries as fit into the frame and hands on the time left over. If the next
// is due in 0.1 and the frame has 0.25, the current one runs 0.1 and the next begins with 0.15.
void AnimationState::advance(Track& track, double seconds) {
    while (!track.queue.empty()) {
        EntryPointer next = track.queue.front();
        // Worked out once, when the entry reaches the front. With the current one 0.4 into a
        // duration of 1, a delay of 0 waits 0.6, one of -0.2 waits 0.4 and one of 0.7 waits 0.3.
        if (next->mWait < 0) {
            double rest = 0, passed = 0;
            if (track.current && !track.current->mDone) {
                passed = std::max(track.current->mTime, 0.0);
                rest = track.current->mAnimation->duration - passed;
            }
            next->mWait = std::max(next->mDelay > 0 ? next->mDelay - passed : rest + next->mDelay, 0.0);
        }
        if (next->mWait > seconds + kSlack) {
            next->mWait -= seconds;
            break;
        }
        // With a delay of 0 a looping animation must stop at its end; otherwise it would begin a
        // new pass and note its events at 0 just before it is replaced.
        if (track.current) run(track.current, next->mWait, next->mAnimation && next->mDelay == 0);
        seconds = std::max(seconds - next->mWait, 0.0);
        track.queue.pop_front();
        if (next->mAnimation) {
            // `mDropped` stays false here, unlike in `setAnimation`, so what the entry noted
            // before is still told.
            if (track.current && !track.current->mDone) noteReplaced(track.current);
            take(track, next);
        } else {
            // It took no time: what follows it needn't wait for another pass.
            mReports.push_back({next, Report::What::End});
            if (!track.queue.empty())
                track.queue.front()->mWait = std::max(track.queue.front()->mDelay, 0.0f);
        }
    }
    if (track.current) run(track.current, seconds, false);
    if (!track.previous) return;
    track.mixed += seconds;
    // Read anew on each update, because callers set `mixTime` after the entry is made. At 0 the
    // older movement goes at once.
    if (track.mixed >= track.current->mixTime) {
        track.previous = nullptr;
    } else {
        run(track.previous, seconds, false, true);
    }
}

void AnimationState::run(const EntryPointer& entry, double seconds, bool leavesAtEnd, bool silent) {
    if (entry->mDone) return;
    double duration = entry->mAnimation->duration;
    double from = entry->mTime;
    double to = std::max(from, 0.0) + seconds;
    auto events = [&](double after, double until) {
        if (!silent) noteEvents(entry, after, until);
    };
    if (to < duration - kSlack) {
        events(from, to);
        entry->mTime = to;
        return;
    }
    events(from, duration);
    if (!silent) mReports.push_back({entry, Report::What::End});
    if (!entry->mLoop || leavesAtEnd) {
        entry->mTime = duration;
        entry->mDone = true;
        return;
    }
    // However long the frame took, it reports one end and at most one new beginning.
    to = duration > 0 ? std::max(std::fmod(to - duration, duration), 0.0) : 0;
    // Starting from -1 lets events at 0 count again. With a duration of 1, going on 0.3 from 0.9
    // arrives at 0.2.
    events(-1, to);
    entry->mTime = to;
}

void AnimationState::noteEvents(const EntryPointer& entry, double after, double until) {
    for (const AnyTimeline& timeline : entry->mAnimation->timelines) {
        auto* events = std::get_if<Timeline<EventKey>>(&timeline);
        if (!events) continue;
        for (const auto& key : events->keys) {
            // Open below and closed above, so a key on the border of two frames is noted once.
            if (key.time > after && key.time <= until)
                mReports.push_back({entry, Report::What::Event, &key.value.values});
        }
    }
}

bool AnimationState::reportNext() {
    while (!mReports.empty()) {
        Report report = std::move(mReports.front());
        mReports.pop_front();
        AnimationEntry& entry = *report.entry;
        if (entry.mDropped && report.what != Report::What::Replaced) continue;
        // A handler may replace itself, or the whole skeleton: the copies live through the call.
        auto data = mData;
        if (report.what == Report::What::Event) {
            if (auto handler = entry.onEvent) handler(*report.event);
            return true;
        }
        // A looping animation isn't done when a pass ends, so this stays false and `onReplaced`
        // can still come later.
        entry.mToldEnd = entry.mDone;
        if (auto handler = report.what == Report::What::End ? entry.onComplete : entry.onReplaced) handler();
        return true;
    }
    return false;
}

void AnimationState::apply(Skeleton& skeleton) const {
    skeleton.setToRest();
    for (const auto& [index, track] : mTracks) {
        if (!track.current) continue;
        auto pose = [&skeleton](const AnimationEntry& entry) {
            skeleton.pose(*entry.mAnimation, static_cast<float>(std::max(entry.mTime, 0.0)));
        };
        if (!track.previous || track.mixed >= track.current->mixTime) {
            pose(*track.current);
            continue;
        }
        // Both movements are posed on top of what the lower tracks left, one after the other, and
        // then mixed. The check above also keeps a `mixTime` of 0 from becoming the divisor.
        SkeletonPose below = skeleton.getPose();
        pose(*track.previous);
        std::swap(below, skeleton.getPose());
        pose(*track.current);
        skeleton.getPose().blendFrom(below, track.mixed / track.current->mixTime);
    }
}

}  // namespace engine
