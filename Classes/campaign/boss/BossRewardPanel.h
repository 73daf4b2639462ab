/// The rewards for the damage done to the world boss, to be claimed one by one or all at once.
#pragma once

#include <map>

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

class BossController;

/// A child of the screen that owns the controller.
class BossRewardPanel : public PopupLayer, public Observer {
public:
    static BossRewardPanel* create(BossController* controller) {
        return engine::create<BossRewardPanel>(controller);
    }
    bool init(BossController* controller);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;
    void initRewardListUI();
    void updateRewardListView();
    void claim(int rewardId);
    void showGetReward() const;

    BossController* mController = nullptr;
    std::map<int, engine::Widget*> mRows;  // by reward
    int mClaimed = 0;                      // what was asked for last
};
