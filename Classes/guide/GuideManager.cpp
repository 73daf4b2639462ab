#include "guide/GuideManager.h"

#include <cmath>
#include <utility>

#include "battle/FightController.h"
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "guide/views/AnimationLayer.h"
#include "guide/views/ChatLayer.h"
#include "guide/views/GuideLayer.h"
#include "hero/HeroModel.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/kit/StackingOrder.h"

namespace {

/// The line of a dialogue that is due; null when the table has none.
RowData* getLine(const GuideNode& step) {
    const bool inside = step.chatIndex >= 0 && step.chatIndex < static_cast<int>(step.chatGro.size());
    return inside ? DataManager::getInstance()->searchGuideChatById(step.chatGro[step.chatIndex]) : nullptr;
}

bool isScreenThreeByTwo() {
    const engine::Size screen = engine::Director::getInstance().getView()->getFrameSize();
    return std::abs(screen.width / screen.height - 1.5f) <= 0.0001f;
}

/// A message box lies lower than the tutorial's views, and has to be read and answered first.
void giveWayToBoxes(engine::Node& view, const engine::Scene& scene) {
    const auto look = [&view, &scene](float) { view.setVisible(!CustomPop::standsOn(scene)); };
    look(0);
    view.schedule("GuideManager::giveWayToBoxes", look);
}

/// What comes by itself, such as a line amid a battle, may lie under a finger that taps on.
void letItBeRead(engine::Node& view) {
    constexpr double kReading = 0.5;  // seconds
    for (auto& listener : view.getTouchListeners())
        listener->isMeant = [&view] {
            const auto& touches = engine::Director::getInstance().getTouches();
            return touches.getTap().down >= view.getInSightSince() + kReading;
        };
}

}  // namespace

GuideManager* GuideManager::mInstance = nullptr;

GuideManager* GuideManager::getInstance() {
    if (!mInstance) mInstance = new GuideManager;
    return mInstance;
}

void GuideManager::destroyInstance() {
    if (!mInstance) return;
    engine::Director::getInstance().getScheduler().unscheduleAll(mInstance);
    std::exchange(mInstance, nullptr)->release();
}

GuideManager::GuideManager() : mCenter(GuideCenter::create()) {
    mCenter->addObserver(this);
}

GuideManager::~GuideManager() {
    mCenter->removeObserver(this);
}

void GuideManager::initGuideProcess(const Json::Value& guideMap) {
    if (mProgressApplied) return;
    mProgressApplied = true;
    for (auto& mark : json::toArray(guideMap))
        mCenter->initGuideChainProcess(json::getInt(mark, "chainId"), json::getInt(mark, "groupId"));
}

// --- screens and battles ask

bool GuideManager::isViewStanding() const {
    // A scene that comes back asks before its nodes are on the stage again.
    const engine::Node* node = mView.get();
    while (node && node->getParent())
        node = node->getParent();
    return node && node == engine::Director::getInstance().getRunningScene();
}

bool GuideManager::start(int interfaceId, const std::function<void()>& setTrigger) {
    const GuideCenter::Trigger before = mCenter->getTrigger();
    if (setTrigger) setTrigger();
    if (isViewStanding()) {
        // Screens ask at every update. While a step stands there, asking for it again, or for nothing, must
        // neither show it twice nor take its end away from it.
        const GuideCenter::Trigger now = mCenter->getTrigger();
        const GuideNode* due = mCenter->isGuideExecutable(interfaceId);
        const bool another = due && due != mCurrentStep;
        mCenter->setTrigger(another ? now : before);
        if (!another) return true;
    }
    return mCenter->start(interfaceId);
}

bool GuideManager::startGuide(int interfaceId) {
    return start(interfaceId);
}

void GuideManager::startGuideNextFrame(int interfaceId) {
    engine::Director::getInstance().getScheduler().scheduleOnce(
        this, "GuideManager::startGuideNextFrame", [this, interfaceId](float) { startGuide(interfaceId); });
}

GuideNode* GuideManager::isGuideExecutable(int interfaceId) {
    // The question ends what the centre knows of the screen, which the step that stands there still needs.
    const GuideCenter::Trigger before = mCenter->getTrigger();
    GuideNode* due = mCenter->isGuideExecutable(interfaceId);
    if (isViewStanding()) mCenter->setTrigger(before);
    return due;
}

bool GuideManager::startFightBeforeGuide(int interfaceId, int barrierId) {
    return start(interfaceId, [&] { mCenter->setFightBeforeTrigger(barrierId); });
}

bool GuideManager::startFightStartGuide(int interfaceId, int barrierId) {
    return start(interfaceId, [&] { mCenter->setFightStartTrigger(barrierId); });
}

bool GuideManager::startFightRoundGuide(int interfaceId, int barrierId, int round) {
    return start(interfaceId, [&] { mCenter->setRoundTrigger(barrierId, round); });
}

bool GuideManager::startFightRoundEndGuide(int interfaceId, int barrierId, int round) {
    return start(interfaceId, [&] { mCenter->setRoundEndTrigger(barrierId, round); });
}

bool GuideManager::startFightEnemyBeforeGuide(int interfaceId, int barrierId, int round) {
    return start(interfaceId, [&] { mCenter->setEnemyBeforeTrigger(barrierId, round); });
}

bool GuideManager::startFightEndGuide(int interfaceId, int barrierId) {
    return start(interfaceId, [&] { mCenter->setFightEndTrigger(barrierId); });
}

void GuideManager::setCallBack(const Callback& onStart, const Callback& onEnd) {
    mOnStart = onStart;
    mOnEnd = onEnd;
}

void GuideManager::forgetCallBack() {
    if (mInstance) mInstance->setCallBack(nullptr, nullptr);
}

// --- the course of the steps

void GuideManager::updateSelf(void* param) {
    const auto& event = eventOf(param);
    mCurrentStep = event.data.as<GuideNode>();
    Callback* callback = event.id == GUIDE_NOTIFY_END     ? &mOnEnd
                         : event.id == GUIDE_NOTIFY_START ? &mOnStart
                                                          : nullptr;
    // The callback may set new ones, or start the next step.
    GuideNode* step = mCurrentStep;
    if (callback)
        if (auto call = std::exchange(*callback, nullptr)) call(step);
    if (!step || step != mCurrentStep) return;
    switch (step->actTpy) {
        case GuideNode::Overlay:
            return showGuide();
        case GuideNode::Dialogue:
            return showChat();
        case GuideNode::Fight:
            return showGuideFight();
        case GuideNode::Empty:
            return next();
        case GuideNode::Story:
            return showGuideAnimation();
        default:
            return;
    }
}

void GuideManager::showGuide() {
    const GuideNode& step = *mCurrentStep;
    const bool second = !step.canvName1.empty() && isScreenThreeByTwo();
    showView(GuideLayer::create(second ? step.canvName1 : step.canvName, step.manTpy));
}

void GuideManager::showChat() {
    const RowData* line = getLine(*mCurrentStep);
    showView(line ? ChatLayer::create(line->getStringData("info"), line->getStringData("NpcName"),
                                      line->getIntData("Npc"), line->getIntData("NpcPos"))
                  : nullptr);
}

void GuideManager::showGuideAnimation() {
    showView(AnimationLayer::create(mCurrentStep->canvName, mCurrentStep->canvName1));
}

void GuideManager::showView(engine::Node* view) {
    // One that lies under another scene mustn't come back with it and take a second tap.
    if (mView && !isViewStanding()) mView->removeFromParent();
    engine::Scene* scene = engine::Director::getInstance().getRunningScene();
    if (!view || !scene) return next();
    mView = view;
    scene->addChild(view, stacking::kGuide);
    giveWayToBoxes(*view, *scene);
    letItBeRead(*view);
}

void GuideManager::showGuideFight() {
    const int fightId = mCurrentStep->lvlId;
    Screens::enterFight(FIGHT_GUIDE, fightId);
    FightController::getInstance()->sendCommonFightMsg(fightId);
    mCenter->next();
}

void GuideManager::next() {
    // After an end the centre waits for the next screen: going on here would pass over that step unseen.
    if (!mCurrentStep) return;
    mView = nullptr;
    const GuideNode& step = *mCurrentStep;
    bool finished =
        step.actTpy == GuideNode::Overlay ||
        (step.actTpy == GuideNode::Dialogue && step.chatIndex == static_cast<int>(step.chatGro.size()) - 1);
    if (finished && step.keyPoint) GuideController::sendGuideProcess(step.chainGro, step.leadGro);
    bool toCity = finished && step.clearInter == 0;
    mCenter->next();
    if (!toCity) return;
    auto& director = engine::Director::getInstance();
    director.popToRootScene();
    Screens::enterCity();
}

// --- the gate

bool GuideManager::isFunctionOpen(FUNCTION_TYPE id, bool showTip) {
    RowData* row = DataManager::getInstance()->searchFunctionLevelById(id);
    if (!row) return false;
    int level = row->getIntData("avlLv");
    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    if (hero && hero->level >= level) return true;
    if (showTip) CustomTips::show("等级达到" + std::to_string(level) + "级开放");
    return false;
}
