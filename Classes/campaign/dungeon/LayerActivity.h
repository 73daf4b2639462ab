/// The daily activity dungeons: a card for each, and over them the difficulties of the one that is entered.
#pragma once

#include <vector>

#include "campaign/CampaignEvents.h"
#include "campaign/dungeon/DungeonVisit.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Widget;
}
class ActivityNode;
class VipBuyPanels;

class LayerActivity : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerActivity* create(bool pushed) { return engine::create<LayerActivity>(pushed); }
    bool init(bool pushed);
    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;
    void showCards(const std::vector<tagUI_ACTIVITY_NODE_PARAM>& activities);
    void updateCounts();
    void selectCard(size_t index);
    void onActivityEnter(int activityId);
    void showBarriers(int activityId);
    void showSweepRewards(const ItemAmounts& items);

    /// False when something is lacking; he is offered it then.
    bool preChallenge(int barrierId);
    void onChallenge(int barrierId);
    void onSweep(int barrierId);
    void checkBuyCondition();

    engine::Widget* mRoot = nullptr;
    engine::Widget* mDifficulty = nullptr;
    VipBuyPanels* mBuyPanels = nullptr;
    std::vector<ActivityNode*> mCards;
    DungeonVisit mChoice;
    bool mWantsSweep = false;  // what a bought battle is spent on
};
