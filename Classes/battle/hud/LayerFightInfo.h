/// What lies over the stage: the rage, the round, the hit counters, the name of the skill in use, and the
/// buttons for pace, automatic skills, skipping and fleeing.
#pragma once

#include "battle/rules/FightTypes.h"
#include "engine/scene/Layer.h"

namespace engine {
class Armature;
class LoadingBar;
class Widget;
}  // namespace engine
class SceneFight;
class UIComboItem;

class LayerFightInfo : public engine::Layer {
public:
    static LayerFightInfo* create() { return engine::create<LayerFightInfo>(); }
    bool init() override;
    void onEnterTransitionDidFinish() override;

    // The controls. A locked one is grey and can't be changed.
    /// 1, 2 or 3; any other speed changes nothing.
    void setFightSpeed(int speed, bool lock);
    void setFightSpeedBtnHide() { showSpeedButton(0); }
    void setSpeedBtnVisible(bool visible) { showSpeedButton(visible ? 1 : 0); }
    /// The layer must be in its scene by now.
    void setAutoFight(bool on, bool lock);
    void setManualFightBtnDisable();
    /// Alone, the skip button takes the corner.
    void setSkipEscapeBtnVisible(bool skip, bool escape);
    void setSkipBtnVisible(bool visible);
    void setEscapeBtnVisible(bool visible);

    // What it shows.
    void updateUI();  ///< the rage
    void playRoundAni();
    void clearHitCount();
    void addHitCount(E_SIDE side);
    void showSkillTips(int skillId, int kind);

private:
    void initRage();
    SceneFight* getScene() const;
    void showSpeedButton(int speed);

    void chooseSpeed(int speed);
    void onDoubleSpeedClicked();
    void chooseAuto(bool on);
    void onSkip();
    void onEscape();

    engine::Widget* mRoot = nullptr;
    engine::LoadingBar* mRage = nullptr;
    engine::LoadingBar* mRageSpent = nullptr;  // lags behind the other
    engine::Armature* mFullRage = nullptr;
    engine::Armature* mAutoSign = nullptr;
    UIComboItem* mHitCounters[2] = {};
    bool mAuto = false;
    bool mSlidIn = false;
    int mDoubleSpeedClicks = 0;
    int mRushes = 0;  // in a row
};
