/// The arena: the player's standing, those whom he may challenge, and the panels that open over both.
#pragma once

#include <string>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "ui/kit/AccountView.h"

class LazyList;
struct PVP_PLAYER_DATA;

class PvpLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    static PvpLayer* create(bool pushed) { return engine::create<PvpLayer>(pushed); }
    bool init(bool pushed);
    void updateSelf(void* param) override;
    void onExit() override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;

    void initUi(bool pushed);
    void addHeroAnimit();
    void setPvpGetInfo();
    void showOwnPanel(bool shown);
    void showChallengesLeft();
    void setVictoryRewardTips();
    void showOpponents();
    void fillOpponent(engine::Widget* row, int index);
    void offerChallenges();
    void onBtnSendFight(const PVP_PLAYER_DATA& enemy);
    void onLineUpChanged();

    // PvpLayerPanels.cpp
    void initPanels();
    void openPanel(engine::Widget* panel);
    void openRankRewards();
    void openVictoryRewards();
    void addVictoryRewardList();
    void claim(int index);
    void showPopReward();
    void addRankingList();
    void setFightEnd();
    /// Medal, head and name of a row of either list of players.
    static void fillPlayer(engine::Widget* row, const PVP_PLAYER_DATA& player);
    /// With a number that may differ from the place.
    static void showRank(engine::Widget* root, const std::string& medal, const std::string& label, int place,
                         int number);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mOwnPanel = nullptr;
    engine::Widget* mRankRewards = nullptr;
    engine::Widget* mVictoryRewards = nullptr;
    engine::Widget* mRanking = nullptr;
    LazyList* mOpponents = nullptr;
    LazyList* mRankingList = nullptr;
    int mClaimIndex = -1;  ///< the reply doesn't say which reward it pays
};
