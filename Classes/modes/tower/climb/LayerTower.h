/// The tower's page: its floors, the sweep and the reset. It is unseen until the server has told the tower's state.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "modes/tower/TowerRecords.h"

namespace engine {
class Widget;
}
class FloorLadder;
class VipBuyPanels;

class LayerTower : public engine::Layer, public Observer {
public:
    static LayerTower* create() { return engine::create<LayerTower>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    void onFloorTargetClicked();
    void showRanking();
    void updateMainInfo();
    void updateReward();
    void showResetOrSweep(bool reset);

    void askSweep();
    void showSweepTime(int seconds);
    void showSweepSettlement(const tagTowerSweepSettlement& settlement);

    void askReset();
    void buyReset();
    void onReset();

    engine::Widget* mRoot = nullptr;
    FloorLadder* mLadder = nullptr;
    VipBuyPanels* mResetPanels = nullptr;
    engine::Weak<engine::Node> mRanking;
    bool mSweeping = false;
};
