/// The trial's page: its floors, points, seals and bonuses, and the windows that lead from one floor to the next.
/// It is unseen until the server has told the trial's state.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "modes/tower/TowerRecords.h"

class FloorLadder;

class LayerTrail : public engine::Layer, public Observer {
public:
    static LayerTrail* create() { return engine::create<LayerTrail>(); }
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;

private:
    void updateMainInfo(const tagTrailMainInfo& info);
    void showBonuses(const std::map<std::string, float>& bonuses);
    void updateProgress();

    void onFloorTargetClicked(TOWER_FIGHT_TYPE type);
    /// What stands between a floor and the next: buffs or a treasure.
    void showOffer();
    void showReward(const std::map<int, int>& gains);
    void onLayerTrailRewardClose();
    void scrollFloor();
    void openWindow(engine::Node* window, int zOrder);

    engine::Widget* mRoot = nullptr;
    FloorLadder* mLadder = nullptr;
    engine::Own<engine::Widget> mBonusRow;
    engine::Weak<engine::Node> mWindow;  ///< the one opened last
};
