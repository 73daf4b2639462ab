// How each kind of key changes the pose.
#include <algorithm>
#include <cmath>

#include "engine/anim/Skeleton.h"

namespace engine {

float Curve::at(float progress) const {
    if (kind == Kind::Linear) return progress;
    // The value waits at its key until the next one takes over.
    if (kind == Kind::Stepped) return 0;
    // Time runs forwards along the curve: halve the interval until the moment is found.
    float x1 = std::clamp(cx1, 0.0f, 1.0f), x2 = std::clamp(cx2, 0.0f, 1.0f);
    // A cubic curve from 0 to 1: the term of the first end is zero and drops out.
    auto bezier = [](float a, float b, float t) {
        float rest = 1 - t;
        return 3 * rest * rest * t * a + 3 * rest * t * t * b + t * t * t;
    };
    float low = 0, high = 1;
    // Twelve halvings narrow the interval to 1/4096 of the curve.
    for (int i = 0; i < 12; ++i) {
        float middle = (low + high) / 2;
        (bezier(x1, x2, middle) < progress ? low : high) = middle;
    }
    // Unlike the times, these control points aren't clamped, so a value may overshoot its key and
    // come back.
    return bezier(cy1, cy2, (low + high) / 2);
}

namespace {

/// The key that holds at a time and the one after it (the same at the end), and how far the way is.
template <class Key>
struct Moment {
    const Key* from = nullptr;
    const Key* to = nullptr;
    float progress = 0;

    Moment(const std::vector<Key>& keys, float time) {
        // Needs keys in rising order of time. A key counts from its own moment on: with keys at 0,
        // 1 and 2, time 1 is held by the second, and of several at one time the last holds.
        auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                     [](float moment, const Key& key) { return moment < key.time; });
        if (next == keys.begin()) return;  // nothing holds before the first key
        from = &next[-1];
        to = next == keys.end() ? from : &*next;
        // With keys at 2 and 4, time 2.5 is 0.25 of the way before the curve bends it. At the last
        // key both pointers are the same, and the test avoids dividing by zero.
        if (to->time > from->time) progress = from->curve.at((time - from->time) / (to->time - from->time));
    }
    explicit operator bool() const { return from != nullptr; }
    float mix(float a, float b) const { return a + (b - a) * progress; }
};

// Has one overload for each kind of timeline, among which std::visit chooses. Before a line's
// first key the pose is left as it was. Targets are used as indexes unchecked.
class Poser {
public:
    Poser(Skeleton& skeleton, float time) : mSkeleton(skeleton), mPose(skeleton.getPose()), mTime(time) {}

    void operator()(const Timeline<AttachmentKey>& line) const {
        // The pose now points into the key, so the animation must live as long as the pose is
        // used.
        if (auto now = Moment(line.keys, mTime)) mPose.slots[line.target].attachment = &now.from->value.name;
    }
    void operator()(const Timeline<ColorKey>& line) const {
        auto now = Moment(line.keys, mTime);
        if (!now) return;
        const ColorKey &a = now.from->value, &b = now.to->value;
        // Replaces the slot's own colour, where the keys for scale, turn and move build on the
        // bone at rest.
        mPose.slots[line.target].color = {now.mix(a.r, b.r), now.mix(a.g, b.g), now.mix(a.b, b.b),
                                          now.mix(a.a, b.a)};
    }
    void operator()(const Timeline<ScaleKey>& line) const {
        auto now = Moment(line.keys, mTime);
        if (!now) return;
        const BoneData& rest = mSkeleton.getData().bones[line.target];
        // Built on the data and not on the pose, so posing twice doesn't scale twice: at rest 2,
        // halfway between keys 1 and 1.5, it is 2.5.
        mPose.bones[line.target].scaleX = rest.scaleX * now.mix(now.from->value.x, now.to->value.x);
        mPose.bones[line.target].scaleY = rest.scaleY * now.mix(now.from->value.y, now.to->value.y);
    }
    void operator()(const Timeline<TurnKey>& line) const {
        auto now = Moment(line.keys, mTime);
        if (!now) return;
        // The short way round: from 170 to -170 it is 20 degrees.
        float way = std::remainder(now.to->value.angle - now.from->value.angle, 360.0f);
        // A bone at rest at 30, halfway from 170 to -170, stands at 30 + 170 + 10 = 210.
        mPose.bones[line.target].rotation =
            mSkeleton.getData().bones[line.target].rotation + now.from->value.angle + way * now.progress;
    }
    void operator()(const Timeline<MoveKey>& line) const {
        auto now = Moment(line.keys, mTime);
        if (!now) return;
        const BoneData& rest = mSkeleton.getData().bones[line.target];
        mPose.bones[line.target].x = rest.x + now.mix(now.from->value.x, now.to->value.x);
        mPose.bones[line.target].y = rest.y + now.mix(now.from->value.y, now.to->value.y);
    }
    void operator()(const Timeline<FlipXKey>& line) const {
        // There is no half flip: the earlier key holds until the next one's time, whatever its
        // curve.
        if (auto now = Moment(line.keys, mTime)) mPose.bones[line.target].flipX = now.from->value.flipped;
    }
    void operator()(const Timeline<FlipYKey>& line) const {
        if (auto now = Moment(line.keys, mTime)) mPose.bones[line.target].flipY = now.from->value.flipped;
    }
    void operator()(const Timeline<IkKey>& line) const {
        auto now = Moment(line.keys, mTime);
        if (now) {
            // The mix glides between the keys, while the bend direction jumps at each.
            mPose.ik[line.target] = {now.mix(now.from->value.mix, now.to->value.mix),
                                     now.from->value.bendDirection};
        }
    }
    void operator()(const DeformTimeline& line) const {
        // Asks what the slot shows at this point of the posing, so a timeline that changes the
        // picture has to come earlier in the list.
        if (!line.attachment || mSkeleton.getAttachment(line.target) != line.attachment) return;
        auto now = Moment(line.keys, mTime);
        if (!now) return;
        std::vector<float>& deform = mPose.slots[line.target].deform;
        // Sets all offsets to 0 first: an earlier bend is dropped, and what the keys leave out
        // stays unbent.
        deform.assign(line.attachment->deformLength(), 0);
        auto add = [&deform](const DeformKey& key, float share) {
            for (size_t i = 0; i < key.offsets.size(); ++i)
                deform[key.start + i] += key.offsets[i] * share;
        };
        // The keys may cover different stretches, so each adds its own share: 4, 4 from start 0
        // and 8, 8 from start 2 give 3, 3, 2, 2 at a progress of 0.25.
        add(now.from->value, 1 - now.progress);
        if (now.to != now.from) add(now.to->value, now.progress);
    }
    void operator()(const Timeline<DrawOrderKey>& line) const {
        auto now = Moment(line.keys, mTime);
        if (!now) return;
        std::vector<int>& order = mPose.drawOrder;
        order = now.from->value.slots;
        // An empty key means the slots in the order of their indexes, just as the constructor
        // lists them for the pose at rest.
        if (!order.empty()) return;
        for (size_t i = 0; i < mPose.slots.size(); ++i)
            order.push_back(static_cast<int>(i));
    }
    // Does nothing, but std::visit won't compile without an overload for every kind.
    void operator()(const Timeline<EventKey>&) const {}  // reported by the animation state

private:
    Skeleton& mSkeleton;
    SkeletonPose& mPose;
    float mTime;
};

}  // namespace

void Skeleton::pose(const SkeletonAnimation& animation, float time) {
    // Writes over the pose as it stands: whatever these timelines don't touch keeps its value
    // until setToRest.
    Poser poser(*this, time);
    for (const AnyTimeline& timeline : animation.timelines)
        std::visit(poser, timeline);
}

}  // namespace engine
