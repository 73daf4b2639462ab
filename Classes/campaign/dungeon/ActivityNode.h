/// The card of one activity dungeon: who guards it, what it yields, and how often it can be fought today.
#pragma once

#include <functional>

#include "campaign/CampaignEvents.h"
#include "engine/scene/Node.h"

namespace engine {
class Text;
}

class ActivityNode : public engine::Node {
public:
    static ActivityNode* create(const tagUI_ACTIVITY_NODE_PARAM& param,
                                std::function<void()> onEnterClicked) {
        return engine::create<ActivityNode>(param, std::move(onEnterClicked));
    }
    bool init(const tagUI_ACTIVITY_NODE_PARAM& param, std::function<void()> onEnterClicked);

    int getActivityId() const { return mActivityId; }
    ACTIVITY_TYPE getType() const { return mType; }
    void updateState(const tagActivityState& state);
    /// Only a selected card can be entered.
    void setSelected(bool selected);

    static int getResId(int activityId);
    static std::string getTips(ACTIVITY_TYPE type);

private:
    using Node::init;
    void addIcons(const std::vector<int>& itemIds, float y);

    int mActivityId = -1;
    ACTIVITY_TYPE mType = ACTIVITY_HEROES;
    engine::Text* mCount = nullptr;
    Node* mSelection = nullptr;  // frame, button and tip
};
