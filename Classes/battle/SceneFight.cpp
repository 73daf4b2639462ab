// The battle from its first frame to its last blow.
#include "battle/SceneFight.h"

#include <cstdlib>

#include "Utils/SoundUtils.h"
#include "Utils/SystemUtils.h"
#include "battle/FightController.h"
#include "battle/hud/LayerFightInfo.h"
#include "battle/hud/LayerManualSkill.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/FightStateMachine.h"
#include "battle/stage/LayerFightBack.h"
#include "battle/stage/LayerFighter.h"
#include "campaign/ChapterModel.h"
#include "core/CLocalData.h"
#include "engine/anim/ArmatureData.h"
#include "engine/base/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "guide/GuideManager.h"

using namespace engine;

namespace {

// Stored follows the player's saved setting; On and Off fix the mode for the whole kind, whatever
// was saved.
enum class Auto { Stored, On, Off };

/// What a kind of battle offers.
struct Kind {
    FIGHT_TYPE type;
    // Null means that playFightMusic works out the track from the stage's chapter.
    const char* music;
    bool skip = false;
    bool escape = false;
    // Handed to the state machine's setPVP, and so also set for the trail, which is no battle
    // against a player.
    bool alternating = false;
    Auto autoFight = Auto::Stored;
};

// Fields that a row leaves out keep the defaults above. The first row must stay first, because
// kindOf falls back on it.
constexpr Kind kKinds[] = {
    {.type = FIGHT_NONE, .music = "level_1"},
    {.type = FIGHT_BARRIER, .music = nullptr, .escape = true},  // the chapter's music
    {.type = FIGHT_ACTIVITY, .music = "level_2", .escape = true},
    {.type = FIGHT_PVP, .music = "level_4", .skip = true, .alternating = true, .autoFight = Auto::On},
    {.type = FIGHT_MAZE, .music = "level_5", .skip = true},
    {.type = FIGHT_ROB, .music = "level_4", .skip = true, .alternating = true, .autoFight = Auto::On},
    {.type = FIGHT_TOWER, .music = "level_6", .skip = true},
    {.type = FIGHT_TRAIL, .music = "level_3", .skip = true, .escape = true, .alternating = true},
    {.type = FIGHT_GUIDE, .music = "level_4", .autoFight = Auto::Off},
    {.type = FIGHT_LOVE, .music = "level_1", .escape = true},
    {.type = FIGHT_BOSS, .music = "level_4"},
};

const Kind& kindOf(FIGHT_TYPE type) {
    for (const Kind& kind : kKinds)
        if (kind.type == type) return kind;
    // A type without a row gets the plainest battle: no skipping, no escape, and the stored auto
    // setting.
    return kKinds[0];
}

// When the background changes in its round.
constexpr int kAtRoundStart = 0;
// waitForGuide compares these two with the model's condition. A negative value stands for a moment
// at which the background never changes.
constexpr int kBeforeEnemies = 1;

Scheduler& scheduler() {
    return Director::getInstance().getScheduler();
}

int getRound() {
    return FightModel::getInstance()->getRound();
}

}  // namespace

SceneFight::SceneFight() = default;

SceneFight::~SceneFight() {
    // The machine must not call into a scene that is being destroyed. It is null if init never
    // ran.
    if (mFSM) mFSM->setFightUI(nullptr);
    // The tutorial goes from one battle straight into the next, which needs its fighters.
    if (FightController::exists() && FightController::getInstance()->isFightRequested()) return;
    // Reached only if no new fight has been requested. The controller is told first, so that no
    // reply is handed to this scene, and then the model goes with its fighters.
    if (FightController::exists()) FightController::getInstance()->leaveFight();
    FightModel::destroyInstance();
}

bool SceneFight::init(FIGHT_TYPE type, int id) {
    mFightType = type;
    mFightId = id;

    // The fighter layer comes first because the background layer takes it as an argument.
    mLayerFighter = LayerFighter::create();
    mLayerFightBack = LayerFightBack::create(FightModel::getInstance()->getBgResId(), mLayerFighter);
    // On a low screen the skill bar moves up, and would hide the nearest lane.
    for (Node* layer : std::initializer_list<Node*>{mLayerFightBack, mLayerFighter})
        layer->setPositionY(Director::getInstance().getVisibleOrigin().y * 2 / 3);
    mMask = ColorLayer::create({0, 0, 0}, 0);
    mMask->setScale(1.2f);  // the screen shakes
    mMask->setName("Mask");
    mLayerFightInfo = LayerFightInfo::create();
    mLayerManualSkill = LayerManualSkill::create();
    // The order of adding puts the mask between the background and the fighters, so that it
    // darkens the first and leaves the second bright.
    for (Node* layer : std::initializer_list<Node*>{mLayerFightBack, mMask, mLayerFighter, mLayerFightInfo,
                                                    mLayerManualSkill})
        addChild(layer);

    // The machine must exist before initFightType, which sets its mode.
    initFSM();
    initFightType();
    initRandomSeed();
    return true;
}

void SceneFight::initFSM() {
    mFSM = FightStateMachine::create();
    mFSM->clearHitCount();
}

void SceneFight::initRandomSeed() {
    srand48(Clock::wallSeconds());
}

void SceneFight::initFightType() {
    const Kind& kind = kindOf(mFightType);
    const CLocalData* stored = CLocalData::getInstance();
    mFSM->setPVP(kind.alternating);
    mLayerFightInfo->setSkipEscapeBtnVisible(kind.skip, kind.escape);
    // The second argument is true exactly where the kind fixes the mode rather than the player's
    // saved choice.
    if (kind.autoFight == Auto::Stored)
        mLayerFightInfo->setAutoFight(stored->getBoolForKeyValue(CLocalData::BattleAuto), false);
    else
        mLayerFightInfo->setAutoFight(kind.autoFight == Auto::On, true);

    // In the tutorial and against a boss the player has no say in the speed: the scale is fixed at
    // 1.2 and 3.
    const bool chosen = mFightType != FIGHT_GUIDE && mFightType != FIGHT_BOSS;
    mLayerFightInfo->setSpeedBtnVisible(chosen);
    if (chosen)
        mLayerFightInfo->setFightSpeed(stored->getIntegerForKeyValue(CLocalData::BattleSpeed, 1), false);
    else
        scheduler().setTimeScale(mFightType == FIGHT_BOSS ? 3 : 1.2f);
    // Kept for onEnter. Another battle that leaves the stage in between sets the shared scale back
    // to 1 in its onExit, which would otherwise undo the speed chosen here.
    mPace = scheduler().getTimeScale();
}

void SceneFight::onEnter() {
    mFSM->setFightUI(this);
    scheduler().setTimeScale(mPace);
    SystemUtils::setScreenLight(true);
    playFightMusic();
    // The lines above run at each entry, so a scene that comes back to the stage gets its speed,
    // light and music again. What follows runs once, or the battle would start anew.
    if (std::exchange(mEntered, true)) return;
    onBeginTalkingData();
    scheduleOnce("SceneFight::onEnter", [this](float) { onFightEnter(); });
}

// Takes back what onEnter set up and drops the caches. The machine loses its listener here and
// gets it again if the scene returns.
void SceneFight::onExit() {
    mFSM->setFightUI(nullptr);
    // The tutorial's callbacks hold a bare pointer to this scene and must not be called after it
    // has left.
    GuideManager::forgetCallBack();
    // Read before the reset below. A boss battle stores 3, the next screen runs at 1, and onEnter
    // would bring back the 3.
    mPace = scheduler().getTimeScale();
    scheduler().setTimeScale(1);
    Director::getInstance().resume();  // it may go while the player is asked whether to flee
    SystemUtils::setScreenLight(false);
    LayoutReader::destroyInstance();
    ArmatureCache::removeAll();
    // On the next frame: until then the scene holds its pictures.
    scheduler().post([] { TextureCache::removeUnused(); });
}

void SceneFight::playFightMusic() const {
    if (const char* music = kindOf(mFightType).music) return SoundUtils::playSoundMusic(music);
    // Digits four and five from the right give the chapter: stage 1012003 becomes 1012, then 12,
    // then chapter 10012.
    const int chapterId = mFightId / 1000 % 100 + 10000;
    SoundUtils::playSoundMusic("level_" +
                               std::to_string(ChapterModel::getInstance()->getMusicNameIndex(chapterId)));
}

// --- waiting

void SceneFight::pauseFSM(float seconds, Step then) {
    mFSM->wait();
    scheduleOnce(
        "pauseFSM",
        [this, then = std::move(then)](float) {
            mFSM->resume();
            if (then) then();
        },
        seconds);
}

// Must be called before the guide is started, since `then` may follow at once from within that
// start.
void SceneFight::afterGuide(Step then) {
    GuideManager::getInstance()->setCallBack(nullptr, [then = std::move(then)](GuideNode*) { then(); });
}

// Sets both callbacks for the tutorial's next moment: the machine waits when it begins and goes on
// when it ends. Call it before the matching start method of the guide.
void SceneFight::waitForGuide(int bgChangeCondition) {
    auto goOn = [this, bgChangeCondition](GuideNode*) {
        const FightModel* model = FightModel::getInstance();
        // All three must hold. With condition 1 and scene round 3, the background changes only in
        // round 3, before the enemies' turn; the machine then resumes after the fade instead of at
        // once.
        const bool changes = bgChangeCondition >= 0 && model->getBgChangeCondition() == bgChangeCondition &&
                             model->getSceneRound() == model->getRound();
        if (changes)
            mLayerFightBack->changeWithFade(model->getNewBgId(), [this] { mFSM->resume(); });
        else
            mFSM->resume();
    };
    GuideManager::getInstance()->setCallBack([this](GuideNode*) { mFSM->wait(); }, goOn);
}

// --- the steps

void SceneFight::onFightEnter() {
    // The start is a chain: tutorial, entrance, tutorial again, then the machine. Each link begins
    // only when the one before calls back, so no blow falls during the entrance.
    afterGuide([this] { mLayerFighter->startEntranceAnimation([this] { startGuide(); }); });
    GuideManager::getInstance()->startFightBeforeGuide(kGuideInterface, mFightId);
}

void SceneFight::startGuide() {
    afterGuide([this] { startFSM(); });
    GuideManager::getInstance()->startFightStartGuide(kGuideInterface, mFightId);
}

void SceneFight::startFSM() {
    mFSM->start();
}

void SceneFight::onRoundStart(std::vector<AssistFighterInfo>& joined) {
    // Who joins a skipped battle may be all that is left of its winners.
    if (mSkip) return mLayerFighter->placeAssists(joined);
    mLayerFightInfo->updateUI();
    mLayerFightInfo->clearHitCount();
    mLayerFightInfo->playRoundAni();
    mLayerManualSkill->updateUI();
    mLayerFighter->onRoundStart();
    // The last part of the round's start, run either right after the pause or once the assists
    // have come in.
    auto begin = [this] {
        mLayerManualSkill->initSkill();
        waitForGuide(kAtRoundStart);
        GuideManager::getInstance()->startFightRoundGuide(kGuideInterface, mFightId, getRound());
    };
    // `joined` is captured by value: the caller's vector may be gone when this runs a second
    // later.
    pauseFSM(1, [this, joined, begin] {
        if (joined.empty()) return begin();
        // The pause has just resumed the machine, so it is stopped again for the entrance. The
        // guide step in `begin` lets it go on.
        mFSM->wait();
        mLayerFighter->startAssistEntrance(joined, begin);
    });
}

void SceneFight::onAttack(SkillResultParam* result, tagSKILL_EFFECT* effect) {
    if (mSkip) return;
    // Matched by the resume in onAttackFinish. A skipped battle returns above without waiting, so
    // the machine reckons on with nothing shown.
    mFSM->wait();
    mLayerFighter->onAttackStart(result, effect);
}

void SceneFight::onAttackFinish() {
    // Refreshed before the machine goes on, so the skill bar shows the state after this blow.
    mLayerManualSkill->updateUI();
    mFSM->resume();
}

void SceneFight::onChangeSide(E_SIDE, bool alternating) {
    if (mSkip) return;
    // Sides that alternate get only a short pause, with neither a tutorial moment nor a change of
    // background.
    if (alternating) return pauseFSM(0.3f);
    pauseFSM(0.5f, [this] {
        waitForGuide(kBeforeEnemies);
        GuideManager::getInstance()->startFightEnemyBeforeGuide(kGuideInterface, mFightId, getRound());
    });
}

void SceneFight::onRoundEnd(RoundParam param) {
    if (mSkip) return;
    // A chain that ends the round has no next attack to lift its darkness.
    setLayerMaskVisible(false);
    mLayerFighter->onRoundEnd(param);
    pauseFSM(0.5f, [this] {
        // Minus one matches no moment, so the end of a round never changes the background.
        waitForGuide(-1);
        GuideManager::getInstance()->startFightRoundEndGuide(kGuideInterface, mFightId, getRound());
    });
}

// --- for the eye

void SceneFight::setLayerMaskVisible(bool visible) {
    // A fade still running would pull against the new one. Darkening starts from clear, while
    // lifting starts from whatever opacity the mask has reached.
    mMask->stopAllActions();
    if (visible) mMask->setOpacity(0);
    mMask->runAction(fadeTo(0.2f, visible ? 200 : 0));
}

void SceneFight::onShakeScreen() {
    // A shake cut short leaves the scene displaced, so it is put back before the next begins. The
    // moves add up to zero (-35, +35, -15, +15), which ends the shake where it began.
    stopAllActions();
    setPosition(0, 0);
    runAction(sequence(
        {moveBy(0.05f, {0, -35}), moveBy(0.05f, {0, 35}), moveBy(0.02f, {0, -15}), moveBy(0.02f, {0, 15})}));
}

void SceneFight::slowMotion() {
    const FightModel* model = FightModel::getInstance();
    // Goes on only if at least one side has nobody left alive.
    if (!model->isAllFighterDead(SIDE_MINE) && !model->isAllFighterDead(SIDE_ENEMY)) return;
    scheduler().setTimeScale(0.2f);
    scheduleOnce(
        "slowMotion", [](float) { scheduler().setTimeScale(1); }, 0.4f);
}
