/// Brings fingers to the listeners in drawing order, the topmost first, widgets and plain listeners alike.
///
/// The listeners that claimed "began" get the later phases. One that swallows, at whatever phase, cuts off
/// all below it: those that had the finger get "cancelled". Invisible nodes take no new finger, but see the
/// end of the one they have; nodes off stage hear nothing.
#pragma once

#include <vector>

#include "engine/input/TouchListener.h"

namespace engine {

class Node;

class TouchDispatcher {
public:
    enum class Phase { Began, Moved, Ended, Cancelled };

    /// Remembers what a finger did until the next frame dispatches it.
    void add(Phase phase, int finger, Vec2 position);

    /// For a handler of a later phase: from now on the finger belongs to another listener, in place of the
    /// one that is running.
    void passOn(Node* node, TouchListener* listener);

    /// Whether the finger is on the glass, as far as it was dispatched.
    bool isDown(int finger) const;

    struct Holder {
        Node* node;
        bool swallows;
    };
    /// Who has claimed the finger, the topmost first.
    std::vector<Holder> getHolders(int finger) const;

    /// Hands out everything that was added. `isBlocked` is asked before each: then a finger that comes down is
    /// ignored, and one that comes up is cancelled.
    void dispatch(Node* scene, const std::function<bool()>& isBlocked);

private:
    struct Event {
        Phase phase;
        int finger;
        Vec2 position;
    };
    struct Claim {
        Weak<Node> node;
        Own<TouchListener> listener;
    };
    struct Finger {
        Touch touch;
        std::vector<Claim> claims;  // the topmost first
    };

    Finger* find(int id);

    void begin(Node& scene, const Event& event);
    void goOn(const Event& event);
    static void collect(Node& node, std::vector<Claim>& inDrawingOrder);
    static bool isLive(const Claim& claim);

    std::vector<Event> mEvents;
    std::vector<Finger> mFingers;
    Claim mHeir;  // whom a running handler passed the finger on to
};

}  // namespace engine
