/// Brings the finger to the listeners in drawing order, the topmost first, widgets and plain listeners alike.
///
/// One finger counts at a time: another that comes down meanwhile, or in the frame in which it is lifted, is
/// ignored until it has gone. So nothing is pressed that the player chose before he saw what he had set off.
///
/// The listeners that claimed "began" get the later phases. One that swallows, at whatever phase, cuts off
/// all below it: those that had the finger get "cancelled". Invisible nodes take no new finger, but see the
/// end of the one they have; nodes off stage hear nothing.
///
/// A tap is for what the player saw when he meant it; whatever else gets it hears "cancelled" when it ends.
/// - What has come into sight less than a quarter of a second before the finger takes no tap.
/// - A double click is one tap: the second counts only on what is made for repeating, and has had the first. The
///   third counts again.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/input/TouchListener.h"

namespace engine {

class Node;

class TouchDispatcher {
public:
    enum class Phase { Began, Moved, Ended, Cancelled };

    /// Remembers what a finger did until the next frame dispatches it. The system gives each its number.
    void add(Phase phase, int64_t finger, Vec2 position);
    /// The glass is taken from the player: what wasn't dispatched yet is forgotten.
    void cancel();

    /// For a handler of a later phase: from now on the finger belongs to another listener, in place of the
    /// one that is running.
    void passOn(Node* node, TouchListener* listener);

    /// For a handler of "ended": the program taps there too. It's over when this returns, so nothing comes between,
    /// and it always counts.
    void tap(Node& scene, Vec2 position);

    /// Whether a finger that counts is on the glass, as far as it was dispatched.
    bool isDown() const { return mIsDown; }

    /// The finger that is down, or else the last one.
    struct Tap {
        double down = -1;       ///< when it came, on `Clock::seconds`
        double since = -1;      ///< when the first one came that has tapped on at this place without a rest
        double foundGone = -1;  ///< when one of them last came and what the one before had hit was gone
        bool isSecond = false;  ///< of a double click
        bool isTaken = false;   ///< all who had it took it for a tap
    };
    const Tap& getTap() const { return mTap; }
    /// Seconds that the player needs to see what has come; until then it takes no tap.
    static constexpr float kGlance = 0.25f;

    struct Holder {
        Node* node;
        bool swallows;
    };
    /// Who has claimed the finger, the topmost first.
    std::vector<Holder> getHolders() const;

    /// Hands out everything that was added. `isBlocked` is asked before each: then a finger that comes down is
    /// ignored, and one that comes up is cancelled.
    void dispatch(Node* scene, const std::function<bool()>& isBlocked);

private:
    struct Event {
        Phase phase;
        int64_t finger;
        Vec2 position;
    };
    struct Claim {
        Weak<Node> node;
        Own<TouchListener> listener;
    };

    void begin(Node& scene, const Event& event);
    void goOn(const Event& event);
    bool isMeant(const Claim& claim) const;
    static void collect(Node& node, std::vector<Claim>& inDrawingOrder);
    static bool isLive(const Claim& claim);

    std::vector<Event> mEvents;
    bool mIsDown = false;
    int64_t mFinger = 0;
    Touch mTouch;
    Tap mTap;
    bool mIsDrag = false;
    double mTapEnded = -1;         // on `Clock::seconds`; -1 after a drag
    std::vector<Claim> mClaims;    // the topmost first
    Claim mHeir;                   // whom a running handler passed the finger on to
    std::vector<Weak<Node>> mHit;  // by the last finger that was lifted
};

}  // namespace engine
