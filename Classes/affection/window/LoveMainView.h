/// The affection window's first view: the hostess, who explains the house, and the grid of heroes.
#pragma once

#include "affection/window/LoveStage.h"

class LoveMainView {
public:
    LoveMainView(LoveStage& stage, std::function<void(int petId)> onBtnVisitFriend);

    void addHeroList();
    /// She says this line, and then those after it.
    void showNpcTalk(int line = 0);
    void enterMain();
    void exitMain();

private:
    engine::Node* createHeroIcon(const LOVE_HERO_INFO& hero);

    LoveStage& mStage;
    std::function<void(int)> mOnVisit;
    engine::Widget* mPanel;
    SlidingWidget mGrid;
    SlidingWidget mHostess;
};
