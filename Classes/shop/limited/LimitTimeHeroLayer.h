/// The screen of the limited-time event: its hero, its draws, the score boxes, the ranking and its rewards.
#pragma once

#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "shop/limited/LimitTimeHeroController.h"

class LimitTimeHeroLayer : public engine::Layer, public Observer, public TimeLocalListener {
public:
    static LimitTimeHeroLayer* create() { return engine::create<LimitTimeHeroLayer>(); }
    bool init() override;

    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    void timeTick(int seconds) override;

private:
    void updateUI();
    void showHero(const ActData& act);
    void showHeroAni(int resId);
    void showCosts();
    void upateRankRewardView(const ActData& act);
    void updateScoreRankState();
    void updateRewardBoxState();
    void showDownTime();

    void showRules();
    void takeCard(ChouKaType kind);
    void onTakeCardBoxEvent();
    void onBoxClicked(int index);
    void showBoxRewardGetted();
    void leave();

    engine::Widget* mRoot = nullptr;
    engine::Own<engine::Widget> mScoreRow;
    engine::Own<engine::Widget> mRewardRow;
    int mClaimedBox = -1;  ///< while the reply is awaited
};
