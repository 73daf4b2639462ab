/// A chapter's three star boxes along their bar, and the preview of one that is still out of reach.
#pragma once

#include <array>

#include "campaign/CampaignEvents.h"

namespace engine {
class Armature;
class Button;
class Widget;
}  // namespace engine

/// A member of the barrier page, whose layout has the widgets.
class StarBoxes {
public:
    static constexpr int kCount = 3;

    /// In percent: each box takes a third of the bar, whatever it asks for.
    static float getProgress(int stars, const std::array<int, kCount>& needed);

    void bind(engine::Widget* root);
    void updateStarReward(const tagUI_STAR_REWARD_PARAM& param);
    /// Tells what was in the box, 1 to 3, that has just been opened.
    void showClaimed(int index) const;

private:
    struct Box {
        engine::Button* button = nullptr;
        engine::Armature* back = nullptr;
        engine::Armature* front = nullptr;
    };

    void onBoxClicked(int index);
    void showPreview(const ItemAmounts& rewards, int needed);

    engine::Widget* mRoot = nullptr;
    std::array<Box, kCount> mBoxes;
    tagUI_STAR_REWARD_PARAM mStars;
};
