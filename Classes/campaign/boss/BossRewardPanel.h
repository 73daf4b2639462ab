/// The rewards for the damage done to the world boss, to be claimed one by one or all at once.
#pragma once

#include <map>

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

class BossRewardPanel : public PopupLayer, public Observer {
public:
    static BossRewardPanel* create() { return engine::create<BossRewardPanel>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    void initRewardListUI();
    void updateRewardListView();
    void claim(int rewardId);
    void showGetReward() const;

    std::map<int, engine::Widget*> mRows;  // by reward
    int mClaimed = 0;                      // what was asked for last
};
