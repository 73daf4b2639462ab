/// Holds the tutorial's chains and decides which step may start when a screen asks. It shows nothing itself.
#pragma once

#include <map>

#include "core/Observer.h"
#include "guide/GuideChain.h"

/// The id of what the centre tells its observer; the data is the step, or null.
enum GUIDE_NOTIFY_FLAG { GUIDE_NOTIFY_START = 0, GUIDE_NOTIFY_NEXT = 1, GUIDE_NOTIFY_END = 2 };

class GuideCenter : public engine::Ref, public Observable {
public:
    /// What has happened, and which screen asks: the conditions of the steps are held against it.
    struct Trigger {
        int kind = -1;
        int interfaceId = -1;
        int barrierId = -1;
        int round = -1;
    };

    static GuideCenter* create();

    /// Applies a mark of progress that the server holds: everything up to this group is behind the player.
    void initGuideChainProcess(int chainGro, int groupId);

    /// Starts the first step that this screen may start; false when there is none.
    bool start(int interfaceId);
    /// The step that `start` would start, or null.
    GuideNode* isGuideExecutable(int interfaceId);
    bool isGuideNodeCanTrigger(const GuideNode* step) const;
    /// Finishes the running step, or the running line of a dialogue.
    void next();
    void notify(GUIDE_NOTIFY_FLAG flag, GuideNode* step);

    // What a battle has come to, set just before `start`.
    void setFightStartTrigger(int barrierId);
    void setRoundTrigger(int barrierId, int round);
    void setFightEndTrigger(int barrierId);
    void setFightBeforeTrigger(int barrierId);
    void setRoundEndTrigger(int barrierId, int round);
    void setEnemyBeforeTrigger(int barrierId, int round);
    const Trigger& getTrigger() const { return mTrigger; }
    void setTrigger(const Trigger& trigger) { mTrigger = trigger; }

private:
    GuideCenter() = default;
    void initChains();
    GuideChain* findChain() const;

    std::map<int, engine::Own<GuideChain>> mChains;
    GuideChain* mRunningChain = nullptr;
    Trigger mTrigger;
};
