/// The affection window's view of one hero: portrait, goodwill, bonuses and the three things to do with him.
#pragma once

#include <array>

#include "affection/window/LoveStage.h"

class LoveHeroView {
public:
    explicit LoveHeroView(LoveStage& stage);

    /// Fills the view, and hides its parts until `enterHero`.
    void initHero();
    void enterHero(bool withGuide);
    /// Makes room for the gifts or the maps: only the portrait stays, and the goodwill if asked.
    void stepAside(engine::Vec2 way, float scale, bool withFavour);
    void comeBack();
    /// Ends an entrance that is still running.
    void stop();

    void setHeroUpdtaInfo();
    void initHeroAttribute();
    void setHerofavour();

    /// What a gift or a guess has brought besides goodwill, and then the level-up.
    void showPopReward();

private:
    void showActions(bool shown);
    void movePortrait(engine::Vec2 way, float scale);
    void setUpGradePrize();

    LoveStage& mStage;
    engine::Widget* mPanel;
    engine::Widget* mFavour;
    SlidingWidget mPortrait;
    SlidingWidget mBonuses;
    std::array<SlidingWidget, 3> mButtons;
};
