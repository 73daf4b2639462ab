/// The affection window: five views that slide in and out of one another, and the ways between them.
#pragma once

#include "affection/LoveRules.h"
#include "affection/window/LoveGiftView.h"
#include "affection/window/LoveGuessView.h"
#include "affection/window/LoveMainView.h"
#include "affection/window/LoveMapChoice.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"

class LoveLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    static LoveLayer* create(bool pushed) { return engine::create<LoveLayer>(pushed); }
    bool init(bool pushed);
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;
    enum class ViewState { Main = 1, Hero = 2, Maps = 3, Gifts = 4, Guessing = 6 };

    void switchState(ViewState state);
    /// The talk box leaves, and then `enter` brings the new view in.
    void slideTo(ViewState state, std::function<void()> enter);
    /// A hero's view, or a further one of his.
    void open(ViewState state);
    void goBack();

    void onBtnVisitFriend(int petId);
    /// Tells the player why not.
    bool mayVisit();
    bool mayPlay(love::Game game);
    void openGifts();
    void openGuessing();
    void askForMaps();

    void onHeroList();
    void onMapList();
    void onRefused(int command);

    LoveStage mStage{this};
    LoveMainView mMain{mStage, [this](int petId) { onBtnVisitFriend(petId); }};
    LoveHeroView mHero{mStage};
    LoveGiftView mGifts{mStage, mHero};
    LoveGuessView mGuessing{mStage, mHero};
    LoveMapChoice mMaps{mStage, mHero};

    ViewState mViewState = ViewState::Main;
    bool mPushedScene = false;
    bool mSliding = false;  ///< a view is leaving: neither the back button nor a way on is taken
    bool mFirstHeroList = true;
};
