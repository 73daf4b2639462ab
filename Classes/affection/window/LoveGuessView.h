/// The affection window's game of rock, paper and scissors, with its five boxes for wins.
#pragma once

#include "affection/window/LoveHeroView.h"

class VipBuyPanels;

class LoveGuessView {
public:
    LoveGuessView(LoveStage& stage, LoveHeroView& hero);

    void initDrink();
    void enterDrink();
    /// A guess whose hands are still shaking is not made.
    void exitDrink();

    void onEvent(int event);
    void onRefused(int command);

private:
    enum class Phase { Start, Shaking, Result, Change };

    void showPhase(Phase phase);
    void setFingerGuseePanelInfo();
    void stopHands();
    void showHands(FINGER_ENTER_TYPE heros, FINGER_ENTER_TYPE own);

    void onFingerEnter(FINGER_ENTER_TYPE hand);
    void onChangeMingEnter();
    void shake(std::function<void()> send);
    void awaitReply(int command);
    void setFingerGuseeInfo(int outcome);
    void setFingerFailWinTips(int outcome);
    void setFingerAddlove();

    void onViewGuessPrize(int index);
    void showClaimedPrize();
    void offerGuess();

    LoveStage& mStage;
    LoveHeroView& mHero;
    engine::Widget* mPanel;
    engine::Widget* mPreview;
    SlidingWidget mHeroCard;
    SlidingWidget mLeadCard;
    VipBuyPanels* mBuyPanels;
    FINGER_ENTER_TYPE mChosenHand = FINGER_ROCK;
    bool mGuessInputReady = true;
    bool mChangeToWin = false;
};
