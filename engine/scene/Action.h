/// Something that a node does over time: the base of all actions. What there is to run stands in Actions.h.
#pragma once

#include "engine/base/Ref.h"

namespace engine {

class Node;

class Action : public Ref {
public:
    /// Called once, before the first step, on the node that runs it.
    virtual void start(Node& node) { mNode = &node; }

    /// Goes on by some seconds. Gives back the time that was left over when it ended, or a negative number
    /// while it goes on, so that one action can start exactly where another ends.
    virtual float step(float seconds) = 0;

    /// A fresh one that does the same, for repeats and for running it on another node.
    virtual Action* clone() const = 0;

    Action* setTag(int tag) {
        mTag = tag;
        return this;
    }
    int getTag() const { return mTag; }

protected:
    Node* mNode = nullptr;

private:
    friend class Node;
    int mTag = -1;
    unsigned long mBornInFrame = 0;
};

/// An action with an end known from the start. `progress` runs from just above 0 to exactly 1.
class TimedAction : public Action {
public:
    explicit TimedAction(float duration) : mDuration(duration) {}
    float getDuration() const { return mDuration; }

    float step(float seconds) final {
        mElapsed += seconds;
        bool ended = mElapsed >= mDuration;
        progress(ended ? 1 : mElapsed / mDuration);
        return ended ? mElapsed - mDuration : -1;
    }

    virtual void progress(float part) = 0;

private:
    float mDuration;
    float mElapsed = 0;
};

}  // namespace engine
