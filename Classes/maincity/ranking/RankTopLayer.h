/// The screen of the leaderboards: a tab for each, its rows, and the player's own place below them.
#pragma once

#include "engine/scene/Layer.h"
#include "maincity/ranking/RankTopController.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class LazyList;

class RankTopLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    // `pushed` must tell how the scene was entered, since leaving hands it to
    // `ScreenScene::goBack`.
    static RankTopLayer* create(bool pushed) { return engine::create<RankTopLayer>(pushed); }
    bool init(bool pushed);
    void onEnter() override;
    void updateSelf(void* param) override;
    // Saves the board type, 1 to 4, which `goTo` takes back unchanged.
    std::vector<int> getPlace() const override { return {getShownType()}; }
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;

    // Tab 0 is `RANK_LEVEL` and tab 3 is `RANK_GUILD`, so the order of the tabs must follow the
    // enum.
    rankTopType getShownType() const { return static_cast<rankTopType>(mTabs.getSelected() + 1); }
    void showBoard();
    void setCommonUI();
    void setCellContent(engine::Widget* cell, int index);
    void showPlayer(int index);

    RankTopController mController;
    engine::Widget* mRoot = nullptr;
    // One list serves all the tabs; only its count and cell contents change.
    LazyList* mList = nullptr;
    TabRow mTabs;
};
