/// The twenty star stones of a camp's selected hero, on five tabs: to be bought and inlaid.
#pragma once

#include <map>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class RowData;

class StarsCampStoneLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    static StarsCampStoneLayer* create() { return engine::create<StarsCampStoneLayer>(); }
    bool init() override;

    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    void initShopFace();
    engine::Widget* initOneStone(int stoneId, const RowData& stone);
    void initTabs();
    void showButtons();
    void buy(int stoneId);
    /// What the model has of the hero. The first time the tab of his inlaid stone opens, unless the player chose.
    void showList();
    void setInlaid(int stoneId);
    void resiiveXiangQian();
    engine::Widget* findSlot(int stoneId) const;

    engine::Widget* mRoot = nullptr;
    TabRow mTabs;
    std::map<int, engine::Widget*> mSlots;  // by the stone's id
    int mInlaidId = 0;                      // the model hears of it only with the next list
};
