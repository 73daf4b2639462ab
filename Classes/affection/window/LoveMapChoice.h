/// The affection window's choice of the day's four treasure maps.
#pragma once

#include <optional>

#include "affection/window/LoveHeroView.h"

class LoveMapChoice {
public:
    LoveMapChoice(LoveStage& stage, LoveHeroView& hero);

    /// Fills the cards: for the view's entrance, or after a game.
    void intiPlay(bool firstEntry);
    void enterPlay();
    void exitPlay();
    /// The server has laid the board out: the game begins.
    void onMapChosen();

private:
    void onChoosePlayInfo(int index);

    LoveStage& mStage;
    LoveHeroView& mHero;
    SlidingWidget mBoard;
    engine::Widget* mInfo;
    int mChosenMapIndex = -1;
    std::optional<int> mAwaitedMapId;
};
