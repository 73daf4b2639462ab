/// What screens talk to about the tutorial, and the gate that opens features by the protagonist's level.
#pragma once

#include <json/value.h>

#include <functional>

#include "core/Observer.h"
#include "engine/scene/Node.h"
#include "guide/GuideCenter.h"
#include "guide/GuideController.h"

/// Features that open with the protagonist's level: the row ids of "FUNCTION_LEVEL.d".
enum FUNCTION_TYPE {
    FUNCTION_BATTLE_SPEED_2 = 10001,
    FUNCTION_BATTLE_SPEED_3 = 10002,
    FUNCTION_CAMPAIGN = 10003,
    FUNCTION_CARD_DRAW = 10004,
    FUNCTION_MAZE = 10005,
    FUNCTION_TOWER = 10006,
    FUNCTION_PLUNDER = 10007,
    FUNCTION_AFFECTION = 10008,
    FUNCTION_ARENA = 10010,
    FUNCTION_EQUIP_STRENGTHEN = 10011,
    FUNCTION_EQUIP_ADVANCE = 10012,
    FUNCTION_HERO_GROWTH = 10014,
    FUNCTION_GUILD = 10016,
    FUNCTION_ACTIVITY_DUNGEON = 10017,
    FUNCTION_SWEEP = 10019,
    FUNCTION_TALENT = 10020,
    FUNCTION_TASK = 10024,
    FUNCTION_TRIAL = 10025,
    FUNCTION_STAR_CAMP = 10026,
    FUNCTION_STAR_SIGN = 10027,
    FUNCTION_HERO_FATE = 10028,
    FUNCTION_BATTLE_AUTO = 10029,
    FUNCTION_BATTLE_LEAVE = 10030,
    FUNCTION_WORLD_BOSS = 10032,
    FUNCTION_REFINERY = 10033,
    FUNCTION_TACTICS = 10034,
    FUNCTION_TASK_ACHIEVEMENT = 10035,
    FUNCTION_TASK_DAILY = 10036,
    FUNCTION_ARTIFACT = 10038,
    FUNCTION_EQUIP_TEMPER = 10039,
    FUNCTION_EQUIP_SPECIAL = 10041,
    FUNCTION_RANKING = 10042,
};

class GuideManager : public engine::Ref, public Observer {
public:
    using Callback = std::function<void(GuideNode*)>;

    static GuideManager* getInstance();
    static void destroyInstance();
    /// Whether a step stands on the running scene.
    static bool isTeaching() { return mInstance && mInstance->isViewStanding(); }

    /// Applies the progress that the server holds; only the first time after a login.
    void initGuideProcess(const Json::Value& guideMap);

    // A screen announces itself. True when a step of the tutorial has started, or still stands on the screen.
    bool startGuide(int interfaceId);
    void startGuideNextFrame(int interfaceId);
    /// The step that this screen would start, or null.
    GuideNode* isGuideExecutable(int interfaceId);

    // A battle announces its moments.
    bool startFightBeforeGuide(int interfaceId, int barrierId);
    bool startFightStartGuide(int interfaceId, int barrierId);
    bool startFightRoundGuide(int interfaceId, int barrierId, int round);
    bool startFightRoundEndGuide(int interfaceId, int barrierId, int round);
    bool startFightEnemyBeforeGuide(int interfaceId, int barrierId, int round);
    bool startFightEndGuide(int interfaceId, int barrierId);

    /// Each is called once: with the next start, and with the next end. Where no step is due both come at
    /// once.
    void setCallBack(const Callback& onStart, const Callback& onEnd);
    /// For whoever has set them and goes.
    static void forgetCallBack();
    /// Finishes the step on the screen.
    void next();

    /// Whether the protagonist has reached the feature's level; a toast says which one it is when asked to.
    bool isFunctionOpen(FUNCTION_TYPE id, bool showTip);

    void updateSelf(void* param) override;

private:
    GuideManager();
    ~GuideManager() override;
    bool start(int interfaceId, const std::function<void()>& setTrigger = nullptr);
    bool isViewStanding() const;
    void showGuide();
    void showChat();
    void showGuideFight();
    void showGuideAnimation();
    /// A view calls `next` when the player is done with it. Without one the tutorial goes on at once.
    void showView(engine::Node* view);

    static GuideManager* mInstance;

    engine::Own<GuideCenter> mCenter;
    GuideController mController;
    Callback mOnStart;
    Callback mOnEnd;
    GuideNode* mCurrentStep = nullptr;
    engine::Weak<engine::Node> mView;  // what shows the current step, until the player is done with it
    bool mProgressApplied = false;
};
