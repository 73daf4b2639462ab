// Hair, capes and ribbons: each link is a weight at the end of a string, pulled down, back to its place, and
// along by whatever it hangs on. The result is written down as ordinary keys.
#include <algorithm>
#include <cmath>

#include "demo/figures/Moves.h"
#include "engine/anim/Skeleton.h"

using namespace engine;

namespace figures {

namespace {

constexpr double kStep = 1.0 / 120;
// A key is noted every 8 steps, so 15 for each unit of time before thin drops some.
constexpr int kStepsAKey = 8;
constexpr double kDegrees = 180 / M_PI;

// The free end of a swaying bone, in the skeleton's coordinates. Its speed isn't stored but
// follows from where it was one step before.
struct Link {
    int bone;
    double softness;
    double x = 0, y = 0, beforeX = 0, beforeY = 0;
    Timeline<TurnKey> line;
};

// Works on one animation: run fills the links' lines, then takeLinks hands them over. Links must
// be listed with parents before children, since targetOf looks up a swaying parent's angle in
// mAngles and builds on the end it has just reached.
class Simulation {
public:
    Simulation(const std::shared_ptr<const SkeletonData>& data, std::vector<Link> links)
        : mData(data), mSkeleton(data), mLinks(std::move(links)) {}

    void run(const SkeletonAnimation& animation, bool loops) {
        // At least one step long, so that the divisions by duration and steps hold even for an
        // animation of length 0.
        double duration = std::max<double>(animation.duration, kStep);
        int steps = std::max(1, static_cast<int>(std::lround(duration / kStep)));
        settle(animation);
        // Three rounds without notes let the swing become periodic, so that the end of the noted
        // round nearly meets its start.
        if (loops) {
            for (int pass = 0; pass < 3; ++pass) {
                for (int i = 0; i < steps; ++i)
                    step(animation, duration * i / steps, duration, true);
            }
        }
        for (int i = 0; i <= steps; ++i) {
            if (i) step(animation, duration * i / steps, duration, loops);
            // The last step is noted even if it isn't a multiple of 8. A duration of 1 has 120
            // steps and gives keys at steps 0, 8 and so on to 120, which makes 16.
            if (i % kStepsAKey == 0 || i == steps) note(duration * i / steps);
        }
        for (Link& link : mLinks) {
            // Closes what gap is left in a loop. It comes before thin, which keeps the first and
            // last keys.
            if (loops) link.line.keys.back().value = link.line.keys.front().value;
            thin(link.line.keys);
        }
    }

    std::vector<Link> takeLinks() { return std::move(mLinks); }

private:
    void settle(const SkeletonAnimation& animation) {
        pose(animation, 0);
        // Starts stiff and at rest; turn also enters the angle that links further down the chain
        // need.
        for (Link& link : mLinks) {
            Target target = targetOf(link);
            link.x = link.beforeX = target.x;
            link.y = link.beforeY = target.y;
            turn(link, target);
        }
        // Lets the links sag under their weight in the first pose before anything is noted. The
        // duration of 1 merely keeps the phase from dividing by zero.
        for (int i = 0; i < 240; ++i)
            step(animation, 0, 1, false);
    }

    void pose(const SkeletonAnimation& animation, double time) {
        mSkeleton.setToRest();
        mSkeleton.pose(animation, static_cast<float>(time));
        mSkeleton.updatePlaces();
    }

    // Angles are in degrees; the anchor is the point the link hangs from.
    struct Target {
        double anchorX, anchorY, parentAngle, length, x, y;
    };
    /// Where the link's end would be if it were stiff.
    Target targetOf(const Link& link) const {
        const BoneData& bone = mData->bones[link.bone];
        double parentX, parentY, angle, scale;
        // A parent that sways itself is taken from the simulation, with its free end as the
        // anchor, because mSkeleton knows just the animation's pose. Otherwise the bone's offset
        // goes through the parent's matrix.
        auto held = std::find_if(mLinks.begin(), mLinks.end(),
                                 [&](const Link& other) { return other.bone == bone.parent; });
        const Skeleton::Place& parent = mSkeleton.getPlace(bone.parent);
        scale = parent.scaleX;
        if (held == mLinks.end()) {
            angle = parent.rotation;
            parentX = parent.x + parent.xx * bone.x + parent.xy * bone.y;
            parentY = parent.y + parent.yx * bone.x + parent.yy * bone.y;
        } else {
            angle = mAngles.at(bone.parent);
            parentX = held->x;
            parentY = held->y;
        }
        double rest = (angle + bone.rotation) / kDegrees, length = bone.length * scale;
        return {parentX,
                parentY,
                angle,
                length,
                parentX + length * std::cos(rest),
                parentY + length * std::sin(rest)};
    }

    void turn(Link& link, const Target& target) {
        double angle = std::atan2(link.y - target.anchorY, link.x - target.anchorX) * kDegrees;
        // Brings the difference into -180 to 180 before it is clamped. With a parent at 170, a
        // rest rotation of 0 and a link at -175, the raw -345 becomes 15, is held at 14, and the
        // angle is 184.
        double bend = std::remainder(angle - target.parentAngle - mData->bones[link.bone].rotation, 360.0);
        bend = std::clamp(bend, -56.0, 14.0);  // it hangs behind the figure and can't pass through it
        angle = target.parentAngle + mData->bones[link.bone].rotation + bend;
        // Puts the end back at the string's full length, so the forces can swing a link but not
        // stretch it. The next step's speed includes this correction.
        link.x = target.anchorX + target.length * std::cos(angle / kDegrees);
        link.y = target.anchorY + target.length * std::sin(angle / kDegrees);
        mAngles[link.bone] = angle;
    }

    void step(const SkeletonAnimation& animation, double time, double duration, bool wind) {
        pose(animation, time);
        double phase = time / duration * 2 * M_PI;
        for (size_t i = 0; i < mLinks.size(); ++i) {
            Link& link = mLinks[i];
            Target target = targetOf(link);
            // Softer links are drawn back less and weigh more: at 0.5 the pull is 169 and the
            // weight 280, at 1 they are 39 and 560. Above 1.15 the pull would turn into a push.
            double pull = 260 * (1.15 - link.softness);  // back to its place
            double drag = 8;
            double speedX = (link.x - link.beforeX) / kStep, speedY = (link.y - link.beforeY) / kStep;
            double forceX = (target.x - link.x) * pull - speedX * drag,
                   forceY = (target.y - link.y) * pull - speedY * drag - 560 * link.softness;
            // One full wave over the duration, so the wind at the end of a loop meets that at its
            // start. The shift by i lets it run along the links.
            if (wind) forceX += std::sin(phase + i * 0.9) * 260 * link.softness;
            // Must be kept before the end moves, or the next step would find no speed.
            link.beforeX = link.x;
            link.beforeY = link.y;
            link.x += speedX * kStep + forceX * kStep * kStep;
            link.y += speedY * kStep + forceY * kStep * kStep;
            turn(link, target);
        }
    }

    void note(double time) {
        for (Link& link : mLinks) {
            Target target = targetOf(link);
            // Keys hold the turn away from the bone's rest rotation, relative to its parent.
            // mAngles and mSkeleton both stem from the latest step here, so they fit together.
            double bend = mAngles[link.bone] - target.parentAngle - mData->bones[link.bone].rotation;
            link.line.keys.push_back(
                {static_cast<float>(time), {}, {static_cast<float>(std::remainder(bend, 360.0))}});
        }
    }

    /// Leaves out keys that lie on the way between their neighbours anyway.
    static void thin(std::vector<Timeline<TurnKey>::Key>& keys) {
        // The first and last keys stay. After an erase i stands still, as the next key has moved
        // into its place. Angles 2, 3.1 and 4 at even distances lose the middle one, which is 0.1
        // from 3; with 3.5 it would stay.
        for (size_t i = 1; i + 1 < keys.size();) {
            float share = (keys[i].time - keys[i - 1].time) / (keys[i + 1].time - keys[i - 1].time);
            float between =
                keys[i - 1].value.angle + (keys[i + 1].value.angle - keys[i - 1].value.angle) * share;
            if (std::abs(between - keys[i].value.angle) < 0.4f)
                keys.erase(keys.begin() + i);
            else
                ++i;
        }
    }

    std::shared_ptr<const SkeletonData> mData;
    Skeleton mSkeleton;
    std::vector<Link> mLinks;
    std::map<int, double> mAngles;
};

}  // namespace

void addSway(SkeletonData& data, const std::map<std::string, double>& swayByBone) {
    std::vector<Link> links;
    // Going through the bones in order puts parents before children, as Simulation needs, as long
    // as the skeleton lists them so.
    for (size_t i = 0; i < data.bones.size(); ++i) {
        auto sway = swayByBone.find(data.bones[i].name);
        if (sway != swayByBone.end() && sway->second > 0)
            links.push_back({static_cast<int>(i), sway->second, 0, 0, 0, 0, {static_cast<int>(i), {}}});
    }
    if (links.empty()) return;
    auto copy = std::make_shared<SkeletonData>(data);
    for (SkeletonAnimation& animation : data.animations) {
        // Gets its own copy of the links, so no swing or key passes from one animation to the
        // next.
        Simulation simulation(copy, links);
        // These two are treated as loops: they get wind, warm-up rounds and matching ends. The
        // others start from the settled hang.
        simulation.run(animation, animation.name == "wait" || animation.name == "victory");
        for (Link& link : simulation.takeLinks())
            animation.timelines.emplace_back(std::move(link.line));
    }
}

}  // namespace figures
