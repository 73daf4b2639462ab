/// The card of one barrier: its picture and name, its stars, and what the first victory there brings.
#pragma once

#include <functional>

#include "campaign/CampaignEvents.h"
#include "engine/ui/Widget.h"

namespace engine {
class Picture;
}

/// Its position is its middle.
class BarrierNode : public engine::Widget {
public:
    static BarrierNode* create(const tagUI_BARRIER_PARAM& param, std::function<void()> onTap) {
        return engine::create<BarrierNode>(param, std::move(onTap));
    }
    bool init(const tagUI_BARRIER_PARAM& param, std::function<void()> onTap);

    /// A locked card can be selected, but doesn't show it.
    void updateSelected(bool selected);
    /// The mark goes with the next change of the selection.
    void updateNewFlag(bool isNew);

private:
    using Widget::init;
    void addStars(int stars);
    void addFirstRewards(const ItemAmounts& rewards);
    void updateFrame();
    void updatePopUp();

    BARRIER_LEVEL mLevel = BARRIER_NORMAL;
    bool mOpened = false;
    bool mSelected = false;
    engine::Widget* mCard = nullptr;  // all that rises when it is selected
    engine::Picture* mFrame = nullptr;
    engine::Picture* mNewMark = nullptr;
};
