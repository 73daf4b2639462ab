/// One of the three difficulties of an activity dungeon, to be fought or swept.
#pragma once

#include <functional>

#include "campaign/CampaignRecords.h"
#include "engine/scene/Node.h"

class ActivityBarrierNode : public engine::Node {
public:
    using Action = std::function<void()>;

    /// `index` is 1 to 3. Without `onSweep` there is no such button.
    static ActivityBarrierNode* create(const tagBarrierInfo& barrier, int index, Action onChallenge,
                                       Action onSweep) {
        return engine::create<ActivityBarrierNode>(barrier, index, std::move(onChallenge),
                                                   std::move(onSweep));
    }
    bool init(const tagBarrierInfo& barrier, int index, Action onChallenge, Action onSweep);

private:
    using Node::init;
};
