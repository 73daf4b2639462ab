/*
 * Carries out what nodes do over time: glides of a property, calls, and actions made of other
 * actions. `step` sums up the frame times and asks `at` for the state at a time counted from the
 * start, not for a further bit, so a long frame loses nothing. Composed actions turn that time
 * into their parts' own, start each part and give it one last call with `ends`. All parts share
 * the stop flag of the outermost action through `mWhole` and look at it between calls, since a
 * handler may have stopped everything. The functions at the end wrap the classes for callers.
 */
#include "engine/scene/Actions.h"

#include <limits>

#include "engine/scene/EaseCurve.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

// Durations are rounded floats too, and sums of such.
constexpr double kSlack = 1e-6;

}  // namespace

// Also used to run an action again: `begin` reads the node afresh. Only the outermost action is
// stepped; parts get their times from their whole, so their own `mElapsed` stays 0.
void Action::start(Node& node, Action* whole) {
    mNode = &node;
    mWhole = whole ? whole : this;
    mElapsed = 0;
    mStopped = false;
    begin();
}

bool Action::step(float seconds) {
    // Frame times are rounded floats. Read to a tenth of a millisecond their sums are what was meant, and an
    // action of one second ends with the fiftieth frame of 0.02 s, not with the one after it.
    mElapsed += seconds;
    double time = std::round(mElapsed * 1e4) / 1e4;
    // The slack is for durations that aren't exact: 0.1f is 0.1000000015 as a double, so a rounded
    // time of 0.1 would miss it by a hair and cost another frame.
    bool ends = time + kSlack >= mDuration;
    at(ends ? mDuration : time, ends);
    return ends;
}

/// What takes no time: calls, and the like.
class Instant : public Action {
public:
    // Stands outside the unnamed namespace because `Action` names `engine::Instant` as its friend,
    // and `at` writes `mStopped`. It has no way back, so a sequence with a call in it can't be
    // reversed either.
    explicit Instant(std::function<void(Node&)> function, bool removesNode = false)
        : Action(0), mFunction(std::move(function)), mRemovesNode(removesNode) {}
    Action* clone() const override { return handOver(new Instant(mFunction, mRemovesNode), true); }

    void at(double, bool ends) override {
        if (!ends || !mFunction) return;
        // Removing the node may set the stop flag of the whole; putting the old value back lets
        // sequence({removeSelf(), call(f)}) still reach f. After other functions the flag stays as
        // they left it, so a call can stop its own sequence.
        bool wasStopped = isStopped();
        mFunction(*mNode);
        // What stands behind the removal in a sequence is meant to happen.
        if (mRemovesNode) mWhole->mStopped = wasStopped;
    }

private:
    std::function<void(Node&)> mFunction;
    bool mRemovesNode;
};

namespace {

template <class T, class... Arguments>
Action* make(Arguments&&... arguments) {
    return handOver(new T(std::forward<Arguments>(arguments)...), true);
}

/// An end within an action is behind us. One that falls on the action's own end waits for it, however far an
/// ease swings out before.
bool hasPassed(double end, double time, double duration, bool ends) {
    // In a sequence of two parts of 1 s each, the first has passed at time 1. The second ends at
    // 2, the sequence's own end, and waits for `ends`: an ease that asks for 2.1 and comes back
    // must find it still running. Times below 0 count as 0, so a call at the very start isn't held
    // up.
    return ends || (end <= std::max(time, 0.0) + kSlack && end + kSlack < duration);
}

/// Changes over time, from 0 to exactly 1.
class Change : public Action {
public:
    // Under an ease the part may lie below 0 or above 1. The lower bound on the duration keeps a
    // change of no length from dividing by zero.
    void at(double time, bool ends) final {
        change(ends ? 1 : static_cast<float>(time / std::max(getDuration(), 1e-9)));
    }
    virtual void change(float part) = 0;

protected:
    using Action::Action;
};

// Every property is read and written as a pair, so that `Glide` serves them all; a single value
// uses x and leaves y at 0. `Glide` keeps a reference, so a property must outlive its actions, as
// the constants below do.
struct Property {
    Vec2 (*get)(const Node&);
    void (*set)(Node&, Vec2);
};

const Property kPosition{[](const Node& n) { return n.getPosition(); },
                         [](Node& n, Vec2 value) { n.setPosition(value); }};
const Property kScale{[](const Node& n) {
                          return Vec2{n.getScaleX(), n.getScaleY()};
                      },
                      [](Node& n, Vec2 value) { n.setScale(value.x, value.y); }};
const Property kRotation{[](const Node& n) { return n.getRotationSkew(); },
                         [](Node& n, Vec2 value) { n.setRotationSkew(value); }};
const Property kSkew{[](const Node& n) { return n.getSkew(); },
                     [](Node& n, Vec2 value) { n.setSkew(value); }};
const Property kTilt{[](const Node& n) { return n.getTilt(); },
                     [](Node& n, Vec2 value) { n.setTilt(value); }};
// The node holds whole numbers, so the value is rounded on writing. That suits `Way::To`, which
// never reads it back; `Way::By` would take the rounding for a move by others.
const Property kOpacity{[](const Node& n) {
                            return Vec2{static_cast<float>(n.getOpacity()), 0};
                        },
                        [](Node& n, Vec2 value) { n.setOpacity(static_cast<int>(std::lround(value.x))); }};

enum class Way {
    To,
    TurnTo,  ///< the shorter way round
    By,      ///< adds up with whatever else moves the node meanwhile
    Times,   ///< to a multiple of what it is at the start
};

// `begin` fixes start, way and end from where the node is at that moment, not when the action was
// made; `change` then places the node on that course. So a repeated `moveBy` goes on from where
// the last pass left the node.
class Glide : public Change {
public:
    Glide(float duration, const Property& property, Way way, Vec2 aim, float height = 0, int jumps = 0)
        : Change(duration), mProperty(property), mKind(way), mAim(aim), mHeight(height), mJumps(jumps) {}
    Action* clone() const override {
        return make<Glide>(static_cast<float>(getDuration()), mProperty, mKind, mAim, mHeight, mJumps);
    }
    Action* reverse() const override {
        // A factor can be turned round unless it is 0: (2, 0.5) becomes (0.5, 2). "To" and "turn
        // to" have no way back, as their start is known only once they run. Jumps keep their
        // height, since an arc looks the same from both ends.
        bool divides = mKind == Way::Times && mAim.x != 0 && mAim.y != 0;
        if (mKind != Way::By && !divides) return nullptr;
        Vec2 back = divides ? Vec2{1 / mAim.x, 1 / mAim.y} : -mAim;
        return make<Glide>(static_cast<float>(getDuration()), mProperty, mKind, back, mHeight, mJumps);
    }

    void begin() override {
        mFrom = mLast = mProperty.get(*mNode);
        mEnd = mKind == Way::By      ? mFrom + mAim
               : mKind == Way::Times ? Vec2{mFrom.x * mAim.x, mFrom.y * mAim.y}
                                     : mAim;
        mWay = mEnd - mFrom;
        // From 350 to 10 degrees the plain way is -340; the remainder makes it 20. The node turns
        // on to 370, and the last step sets it to 10, the same direction.
        if (mKind == Way::TurnTo) mWay = {std::remainder(mWay.x, 360.0f), std::remainder(mWay.y, 360.0f)};
    }

    void change(float part) override {
        if (mKind == Way::By) {
            // Whatever differs from the value last written here was done by others. If this glide
            // wrote x = 10 and finds 13, start and end both shift by 3, so two `moveBy` on one
            // node add up instead of overwriting each other.
            Vec2 movedByOthers = mProperty.get(*mNode) - mLast;
            mFrom += movedByOthers;
            mEnd += movedByOthers;
        }
        Vec2 now = mFrom + mWay * part;
        if (mJumps > 0) {
            // The fraction is the place within the present jump, and 4 * j * (1 - j) is an arc
            // from 0 over 1 to 0. With two jumps, a part of 0.25 gives 0.5, the top of the first
            // at full height.
            float jump = part * static_cast<float>(mJumps);
            jump -= std::floor(jump);
            now.y += mHeight * 4 * jump * (1 - jump);
        }
        // `mLast` must hold exactly what is written, or the next step would see a foreign move. At
        // 1 the end itself is set, free of rounding errors.
        mProperty.set(*mNode, mLast = part == 1 ? mEnd : now);
    }

private:
    const Property& mProperty;
    Way mKind;
    Vec2 mAim;
    float mHeight;
    int mJumps;
    Vec2 mFrom, mWay, mEnd, mLast;
};

class Tinting : public Change {
public:
    Tinting(float duration, Rgb aim) : Change(duration), mAim(aim) {}
    Action* clone() const override { return make<Tinting>(static_cast<float>(getDuration()), mAim); }
    void begin() override { mFrom = mNode->getColor(); }
    // An ease may swing past the aim: from 200 to 250 a part of 1.2 gives 260. Without the clamp
    // the narrowing to eight bits would wrap it to 4.
    void change(float part) override {
        auto mix = [part](int from, int to) {
            float value = static_cast<float>(from) + static_cast<float>(to - from) * part;
            return static_cast<uint8_t>(std::clamp(std::lround(value), 0L, 255L));
        };
        mNode->setColor({mix(mFrom.r, mAim.r), mix(mFrom.g, mAim.g), mix(mFrom.b, mAim.b)});
    }

private:
    Rgb mFrom, mAim;
};

class Progress : public Change {
public:
    Progress(float duration, float from, float to, std::function<void(float)> function)
        : Change(duration), mFrom(from), mTo(to), mFunction(std::move(function)) {}
    Action* clone() const override {
        return make<Progress>(static_cast<float>(getDuration()), mFrom, mTo, mFunction);
    }
    Action* reverse() const override {
        return make<Progress>(static_cast<float>(getDuration()), mTo, mFrom, mFunction);
    }
    // The start value isn't reported by `begin`; the first call comes with the first step and may
    // already lie beyond it. The last one gets `mTo` exactly.
    void change(float part) override {
        if (mFunction) mFunction(part == 1 ? mTo : mFrom + (mTo - mFrom) * part);
    }

private:
    float mFrom, mTo;
    std::function<void(float)> mFunction;
};

class Blink : public Change {
public:
    Blink(float duration, int times) : Change(duration), mTimes(times) {}
    Action* clone() const override { return make<Blink>(static_cast<float>(getDuration()), mTimes); }
    Action* reverse() const override { return clone(); }
    void begin() override { mWasVisible = mNode->isVisible(); }
    // Each blink is first hidden, then shown: with two, the node is hidden at 0.2 (0.4 of the
    // first) and visible at 0.3 (0.6). The end restores what `begin` found, so a node that was
    // hidden ends hidden.
    void change(float part) override {
        mNode->setVisible(part == 1 ? mWasVisible
                                    : std::fmod(part * static_cast<float>(mTimes), 1.0f) > 0.5f);
    }

private:
    int mTimes;
    bool mWasVisible = true;
};

class Delay : public Action {
public:
    explicit Delay(double duration) : Action(duration) {}
    Action* clone() const override { return make<Delay>(getDuration()); }
    Action* reverse() const override { return clone(); }
    void at(double, bool) override {}
};

using Parts = std::vector<Own<Action>>;

// An action carries the state of its run, node included, so a copy needs parts of its own.
Parts cloneAll(const Parts& parts) {
    Parts copies;
    for (auto& part : parts)
        copies.push_back(part->clone());
    return copies;
}

/// The whole of the reversed parts, the last one first; null when one of them has no way back.
template <class Whole>
Action* reverseAll(const Parts& parts) {
    Parts back;
    for (auto part = parts.rbegin(); part != parts.rend(); ++part)
        if (!back.emplace_back((*part)->reverse())) return nullptr;
    return make<Whole>(std::move(back));
}

class Sequence : public Action {
public:
    // The sum is taken before the parts are moved: the base class is initialised first.
    explicit Sequence(Parts parts) : Action(sum(parts)), mParts(std::move(parts)) {}
    Action* clone() const override { return make<Sequence>(cloneAll(mParts)); }
    Action* reverse() const override { return reverseAll<Sequence>(mParts); }

    // Starts only the first part. Each later one starts when its turn comes, so it reads the node
    // as the one before left it.
    void begin() override {
        mCurrent = 0;
        mBegun = 0;
        if (!mParts.empty()) mParts[0]->start(*mNode, mWhole);
    }

    // With parts of 0.1 s, a call and 0.3 s, a first frame at 0.25 ends the first, makes the call,
    // starts the third and brings it to 0.15. An empty sequence does nothing and ends at once.
    void at(double time, bool ends) override {
        // Each part begins exactly where the one before it ended, however long the frame was.
        while (mCurrent < mParts.size() && !isStopped()) {
            Action& part = *mParts[mCurrent];
            double end = mBegun + part.getDuration();
            if (!hasPassed(end, time, getDuration(), ends)) return part.at(time - mBegun, false);
            part.at(part.getDuration(), true);
            // The part's end and not the present time, so what the frame ran over goes to the next
            // part. Parts that have ended are never gone back to: if an ease swings back, the
            // current one gets a time below 0.
            mBegun = end;
            if (++mCurrent < mParts.size() && !isStopped()) mParts[mCurrent]->start(*mNode, mWhole);
        }
    }

private:
    static double sum(const Parts& parts) {
        double duration = 0;
        for (auto& part : parts)
            duration += part->getDuration();
        return duration;
    }

    Parts mParts;
    size_t mCurrent = 0;
    double mBegun = 0;
};

class Together : public Action {
public:
    explicit Together(Parts parts) : Action(longest(parts)), mParts(std::move(parts)) {}
    Action* clone() const override { return make<Together>(cloneAll(mParts)); }
    Action* reverse() const override { return reverseAll<Together>(mParts); }

    void begin() override {
        mEnded.assign(mParts.size(), false);
        for (auto& part : mParts)
            part->start(*mNode, mWhole);
    }

    // Shorter parts end at their own time, and `mEnded` keeps them from being called again. The
    // longest ones wait for the end of the whole. If one part stops the action, those after it
    // hear nothing more.
    void at(double time, bool ends) override {
        for (size_t i = 0; i < mParts.size() && !isStopped(); ++i) {
            if (mEnded[i]) continue;
            double duration = mParts[i]->getDuration();
            mEnded[i] = hasPassed(duration, time, getDuration(), ends);
            mParts[i]->at(mEnded[i] ? duration : time, mEnded[i]);
        }
    }

private:
    static double longest(const Parts& parts) {
        double duration = 0;
        for (auto& part : parts)
            duration = std::max(duration, part->getDuration());
        return duration;
    }

    Parts mParts;
    std::vector<bool> mEnded;
};

class Repeat : public Action {
public:
    static constexpr int kForever = -1;

    // Forever is -1, which `mPass`, counting up from 0, never meets. With 0 times the duration is
    // 0 and the inner action's `at` is never called.
    Repeat(Action* action, int times)
        : Action(times == kForever ? std::numeric_limits<double>::infinity() : action->getDuration() * times),
          mAction(action),
          mTimes(times) {}
    Action* clone() const override { return make<Repeat>(mAction->clone(), mTimes); }
    Action* reverse() const override {
        Action* back = mAction->reverse();
        return back ? make<Repeat>(back, mTimes) : nullptr;
    }

    void begin() override {
        mPass = 0;
        mAction->start(*mNode, mWhole);
    }

    void at(double time, bool ends) override {
        double duration = mAction->getDuration();
        while (mPass != mTimes && !isStopped()) {
            // The end of a pass is a product, not a running sum, so errors don't pile up over many
            // passes. For 0.5 s three times, a first frame at 1.2 ends two passes and brings the
            // third to 0.2.
            if (!hasPassed(duration * (mPass + 1), time, getDuration(), ends))
                return mAction->at(time - duration * mPass, false);
            mAction->at(duration, true);
            if (++mPass != mTimes && !isStopped()) mAction->start(*mNode, mWhole);
            // Every further pass of an action without duration would be due at once, so this loop
            // would never end.
            if (duration == 0 && mTimes == kForever) return;  // once a frame
        }
    }

private:
    Own<Action> mAction;
    int mTimes;
    int mPass = 0;
};

class Ease : public Action {
public:
    Ease(Action* action, EaseCurve curve, bool mirrored = false)
        : Action(action->getDuration()), mAction(action), mCurve(curve), mMirrored(mirrored) {}
    Action* clone() const override { return make<Ease>(mAction->clone(), mCurve, mMirrored); }
    // The mirrored curve makes the way back a film run backwards. If the curve gives 0.06 at a
    // quarter of the time, the reversed action is at 1 - 0.06 = 0.94 of its way at three quarters,
    // which is the same place.
    Action* reverse() const override {
        Action* back = mAction->reverse();
        return back ? make<Ease>(back, mCurve, !mMirrored) : nullptr;
    }
    void begin() override { mAction->start(*mNode, mWhole); }

    // The curve bends only the time that is passed on, so any action can be eased, composed ones
    // too. The last call bypasses it and hits the end exactly.
    void at(double time, bool ends) override {
        double duration = getDuration();
        if (ends) return mAction->at(duration, true);
        auto part = static_cast<float>(time / duration);
        mAction->at(duration * (mMirrored ? 1 - mCurve.at(1 - part) : mCurve.at(part)), false);
    }

private:
    Own<Action> mAction;
    EaseCurve mCurve;
    bool mMirrored;
};

// Null stays null. An endless action comes back as it is: its time divided by infinity would stay
// 0.
Action* ease(Action* action, EaseCurve curve) {
    // What never ends has no course to bend.
    return action && std::isfinite(action->getDuration()) ? make<Ease>(action, curve) : action;
}

// Nulls are dropped, so a caller can leave out a step by passing one, and a factory that gave null
// does no harm in a list.
Parts partsOf(std::vector<Action*>& actions) {
    std::erase(actions, nullptr);
    return {actions.begin(), actions.end()};
}

}  // namespace

Action* moveTo(float duration, Vec2 position) {
    return make<Glide>(duration, kPosition, Way::To, position);
}
Action* moveBy(float duration, Vec2 way) {
    return make<Glide>(duration, kPosition, Way::By, way);
}
Action* jumpTo(float duration, Vec2 position, float height, int jumps) {
    return make<Glide>(duration, kPosition, Way::To, position, height, jumps);
}
Action* jumpBy(float duration, Vec2 way, float height, int jumps) {
    return make<Glide>(duration, kPosition, Way::By, way, height, jumps);
}
Action* scaleTo(float duration, float scale) {
    return scaleTo(duration, scale, scale);
}
Action* scaleTo(float duration, float scaleX, float scaleY) {
    return make<Glide>(duration, kScale, Way::To, Vec2{scaleX, scaleY});
}
Action* scaleBy(float duration, float factor) {
    return scaleBy(duration, factor, factor);
}
Action* scaleBy(float duration, float factorX, float factorY) {
    return make<Glide>(duration, kScale, Way::Times, Vec2{factorX, factorY});
}
Action* rotateTo(float duration, float degrees) {
    return make<Glide>(duration, kRotation, Way::TurnTo, Vec2{degrees, degrees});
}
Action* rotateBy(float duration, float degrees) {
    return make<Glide>(duration, kRotation, Way::By, Vec2{degrees, degrees});
}
Action* skewTo(float duration, Vec2 degrees) {
    return make<Glide>(duration, kSkew, Way::To, degrees);
}
Action* tiltTo(float duration, Vec2 degrees) {
    return make<Glide>(duration, kTilt, Way::To, degrees);
}

Action* orbit(float duration, float angle, float angleWay, float height, float heightWay) {
    // A camera on the right sees the right edge nearer: the picture is turned the other way.
    Vec2 start{height, -angle};
    // The first tilt is set when the sequence runs, as there is no node yet; the glide starts
    // after it and takes it as its start. `Way::To` keeps a full circle: with an `angleWay` of 360
    // the tilt runs all the way round, where `Way::TurnTo` would shorten it to nothing.
    return sequence({make<Instant>([start](Node& node) { node.setTilt(start); }),
                     make<Glide>(duration, kTilt, Way::To, start + Vec2{heightWay, -angleWay})});
}

// Starts from the opacity that the node has, not from 0: one that is fully opaque already shows no
// change.
Action* fadeIn(float duration) {
    return fadeTo(duration, 255);
}
Action* fadeOut(float duration) {
    return fadeTo(duration, 0);
}
Action* fadeTo(float duration, int opacity) {
    return make<Glide>(duration, kOpacity, Way::To, Vec2{static_cast<float>(opacity), 0});
}
Action* tintTo(float duration, Rgb color) {
    return make<Tinting>(duration, color);
}

Action* delay(float duration) {
    return make<Delay>(duration);
}
Action* call(std::function<void()> function) {
    return make<Instant>([function = std::move(function)](Node&) {
        if (function) function();
    });
}
Action* show() {
    return make<Instant>([](Node& node) { node.setVisible(true); });
}
Action* hide() {
    return make<Instant>([](Node& node) { node.setVisible(false); });
}
Action* blink(float duration, int times) {
    return make<Blink>(duration, times);
}
Action* removeSelf() {
    return make<Instant>([](Node& node) { node.removeFromParent(); }, true);
}
Action* progress(float duration, float from, float to, std::function<void(float)> function) {
    return make<Progress>(duration, from, to, std::move(function));
}

Action* sequence(std::vector<Action*> actions) {
    return make<Sequence>(partsOf(actions));
}
Action* together(std::vector<Action*> actions) {
    return make<Together>(partsOf(actions));
}
// A negative count becomes 0, so -1 from a caller doesn't mean forever; that is left to
// `repeatForever`.
Action* repeat(Action* action, int times) {
    return action ? make<Repeat>(action, std::max(times, 0)) : nullptr;
}
Action* repeatForever(Action* action) {
    return action ? make<Repeat>(action, Repeat::kForever) : nullptr;
}

// Like the eases below, this returns a new action around the given one, so the result is what has
// to be run.
Action* easeSineIn(Action* action) {
    return ease(action, EaseCurve::sineIn());
}
Action* easeSineOut(Action* action) {
    return ease(action, EaseCurve::sineOut());
}
Action* easeSineInOut(Action* action) {
    return ease(action, EaseCurve::sineInOut());
}
Action* easeBackIn(Action* action) {
    return ease(action, EaseCurve::backIn());
}
Action* easeBackOut(Action* action) {
    return ease(action, EaseCurve::backOut());
}
Action* easeBackInOut(Action* action) {
    return ease(action, EaseCurve::backInOut());
}
Action* easeIn(Action* action, float rate) {
    return ease(action, EaseCurve::in(rate));
}
Action* easeOut(Action* action, float rate) {
    return ease(action, EaseCurve::out(rate));
}
Action* easeInOut(Action* action, float rate) {
    return ease(action, EaseCurve::inOut(rate));
}

}  // namespace engine
