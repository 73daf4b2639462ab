/// One battle on the screen. The state machine tells it each step; it has the step shown, and lets the machine
/// wait for as long as that takes. In the end it has the outcome settled and leads back to where the battle began.
#pragma once

#include <functional>
#include <string>

#include "battle/ISettlementUI.h"
#include "battle/rules/IFightUI.h"
#include "engine/scene/Scene.h"

class FightStateMachine;
class LayerFightBack;
class LayerFightInfo;
class LayerFighter;
class LayerManualSkill;

class SceneFight : public engine::Scene, public IFightUI, public ISettlementUI {
public:
    /// For the fighters that are in the battle model. `id` is the stage, floor, fight or boss.
    static SceneFight* create(FIGHT_TYPE type, int id) { return engine::create<SceneFight>(type, id); }
    SceneFight();
    bool init(FIGHT_TYPE type, int id);
    void onEnter() override;
    void onExit() override;

    /// Such a battle is always won, with stars for the share of the enemies' health that it took.
    static bool isScoredByDamage(FIGHT_TYPE type);

    FightStateMachine* getFSM() const { return mFSM; }
    LayerFightBack* getLayerFightBack() const { return mLayerFightBack; }
    LayerFighter* getLayerFighter() const { return mLayerFighter; }
    LayerFightInfo* getLayerFightInfo() const { return mLayerFightInfo; }
    LayerManualSkill* getLayerManualSkill() const { return mLayerManualSkill; }

    // What the layers ask for.
    void onAttackFinish();
    /// The rest of the battle is reckoned at once, from the end of what is being shown.
    void setSkip(bool skip) { mSkip = skip; }
    bool getSkip() const { return mSkip; }
    /// Darkens the background, for a chain of rushes.
    void setLayerMaskVisible(bool visible);
    void onShakeScreen();
    /// Slows the game down for a moment if a side has fallen.
    void slowMotion();
    /// Leaves for the screen that began the battle.
    void jumpScene();
    void onResultTalkingData(bool escaped);

    // The state machine's steps.
    void onFightStart() override {}
    void onRoundStart(std::vector<AssistFighterInfo>& joined) override;
    void onAttack(SkillResultParam* result, tagSKILL_EFFECT* effect) override;
    void onChangeSide(E_SIDE side, bool alternating) override;
    void onRoundEnd(RoundParam param) override;
    void onFightEnd(bool win, int stars) override;

    void onSettlementConfirmed(const tagSettlementInfo& settled) override;
    void onSettlementRefused(const std::string& message) override;

protected:
    ~SceneFight() override;

private:
    using Node::init;
    using Step = std::function<void()>;

    void initFSM();
    void initFightType();
    static void initRandomSeed();
    void playFightMusic() const;
    void onFightEnter();
    void startGuide();
    void startFSM();
    void pauseFSM(float seconds, Step then = nullptr);
    /// For the tutorial's next moment: `then` follows it, at once if the tutorial has nothing to say.
    static void afterGuide(Step then);
    void waitForGuide(int bgChangeCondition);

    // SceneFightEnd.cpp
    void showWinners();
    void doFightEnd();
    void sendFightResult();
    void onBeginTalkingData();
    std::string getMissionName() const;

    FIGHT_TYPE mFightType = FIGHT_NONE;
    int mFightId = -1;
    engine::Own<FightStateMachine> mFSM;
    LayerFightBack* mLayerFightBack = nullptr;
    engine::Node* mMask = nullptr;
    LayerFighter* mLayerFighter = nullptr;
    LayerFightInfo* mLayerFightInfo = nullptr;
    LayerManualSkill* mLayerManualSkill = nullptr;
    float mPace = 1;  // the game's time scale, while the scene is off stage
    bool mEntered = false;
    bool mSkip = false;
    bool mLeft = false;
    bool mWin = false;
    int mStars = 0;

    static constexpr int kGuideInterface = 10024;
};
