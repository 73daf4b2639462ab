/// The hero gallery: a card for every hero of the game, owned or not, under tabs for the four jobs.
#pragma once

#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "hero/gallery/HeroRecruitController.h"
#include "hero/gallery/UIHeroCard.h"
#include "ui/kit/AccountView.h"

namespace engine {
class ScrollView;
}

class LayerAllHero : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerAllHero* create() { return engine::create<LayerAllHero>(); }

    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Makes one more card a frame, until all are there.
    void update(float) override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    static constexpr int kAllJobs = -1;

    void initUI();
    void initHeroList();
    void addCard();
    void updateUI();
    void showCardAnimation();

    void switchTab(int job);
    int getHeroCountByJob(int job) const;
    void showHeroList(int job);
    /// Gives it the next place of the grid, if it belongs under the tab.
    void placeCard(UIHeroCard* card);

    void onCardTouched(UIHeroCard* card, engine::TouchEventType type);
    void releaseCard();
    void openCard(int templateId);

    engine::Widget* mTabs = nullptr;
    engine::ScrollView* mView = nullptr;
    std::vector<int> mTemplateIds;
    std::vector<engine::Own<UIHeroCard>> mCards;  // of the first templates, as far as they were made
    UIHeroCard* mPressedCard = nullptr;
    int mCurrentTab = 0;
    bool mFirstEntry = true;
    bool mReady = false;  // the first cards have faded in
};
