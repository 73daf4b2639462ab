/// Something that a node does over time: the base of all actions. What there is to run stands in Actions.h.
#pragma once

#include <cstdint>

#include "engine/base/Ref.h"

namespace engine {

class Node;

class Action : public Ref {
public:
    /// A fresh one that does the same, for running it on another node.
    virtual Action* clone() const = 0;
    /// A fresh one that takes the way back. Null when that depends on where the node stands, as for all "to".
    virtual Action* reverse() const { return nullptr; }

    /// In seconds; infinite for what never ends by itself.
    double getDuration() const { return mDuration; }

    Action* setTag(int tag) {
        mTag = tag;
        return this;
    }
    int getTag() const { return mTag; }

    // For the node that runs it, and for actions made of others.

    /// Begins on the node, or begins anew; `whole` is the action that this one is a part of.
    void start(Node& node, Action* whole = nullptr);
    /// Goes on by some seconds; true when it has ended.
    bool step(float seconds);
    /// Brings the node to where it is at this time from the start. `ends` comes once, as the last call.
    /// Before it, an ease that swings out may ask for times below 0 and above the duration.
    virtual void at(double time, bool ends) = 0;

protected:
    explicit Action(double duration) : mDuration(duration) {}
    virtual void begin() {}
    /// Somebody stopped the action or removed the node: nothing more may happen to it.
    bool isStopped() const { return mWhole->mStopped; }

    Node* mNode = nullptr;
    Action* mWhole = this;

private:
    friend class Node;
    friend class Instant;

    double mDuration;
    double mElapsed = 0;
    uint64_t mBornInFrame = 0;
    int mTag = -1;
    bool mStopped = false;
};

}  // namespace engine
