/*
 * Builds the battle's overlay from a layout and connects its buttons to the pace, the automatic
 * mode, skipping and fleeing. A player's choice of pace or mode goes through the choose methods,
 * which save it and then call the setters; the setters apply it without saving, and can lock the
 * button as well. The rage, the round and the rest are drawn on request, with rage and round read
 * from the battle model. Several methods reach the scene through getParent(), so the layer must be
 * a direct child of SceneFight before they run.
 */
#include "battle/hud/LayerFightInfo.h"

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceUtils.h"
#include "battle/SceneFight.h"
#include "battle/hud/LayerManualSkill.h"
#include "battle/hud/UIComboItem.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/FightStateMachine.h"
#include "battle/rules/skills/AbstractSkill.h"
#include "battle/stage/BattleArmature.h"
#include "core/CLocalData.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/LoadingBar.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"

using namespace engine;

namespace {

// The highest time scale, and also the number of speed buttons in the layout.
constexpr int kTopSpeed = 3;

bool isOpen(FUNCTION_TYPE function, bool showTip = true) {
    return GuideManager::getInstance()->isFunctionOpen(function, showTip);
}

std::string speedButton(int speed) {
    return "btn_jiasu" + std::to_string(speed);
}

// Stops the running movement first, so two never pull at the same bar. The new one sets out from
// the percentage shown at this moment, even if the last one was cut short.
void runBar(LoadingBar* bar, float percent, float wait) {
    bar->stopAllActions();
    bar->runAction(sequence({delay(wait), progress(0.25f, bar->getPercent(), percent,
                                                   [bar](float now) { bar->setPercent(now); })}));
}

}  // namespace

bool LayerFightInfo::init() {
    mRoot = loadLayout(this, "Image/UInewfight/UInewfight_info.ExportJson");
    initRage();
    // A speed button shows the present speed, and a press moves on from it: 1 leads to 2, 2 to 3,
    // and 3 back to 1.
    bindButtons(mRoot, {{"btn_jiasu1",
                         [this] {
                             if (isOpen(FUNCTION_BATTLE_SPEED_2)) chooseSpeed(2);
                         }},
                        {"btn_jiasu2", [this] { onDoubleSpeedClicked(); }},
                        {"btn_jiasu3", [this] { chooseSpeed(1); }},
                        {"btn_zidong", [this] { chooseAuto(true); }},
                        {"btn_shoudong", [this] { chooseAuto(false); }},
                        {"btn_tiaoguo", [this] { onSkip(); }},
                        {"btn_taopao", [this] { onEscape(); }}});
    // The side serves as the index into mHitCounters, here and in addHitCount().
    for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY}) {
        mHitCounters[side] = UIComboItem::create(side == SIDE_MINE);
        putInto(mRoot->need<Widget>(side == SIDE_MINE ? "Panel_leftcombo" : "Panel_rightcombo"),
                mHitCounters[side]);
    }
    setShown(mRoot, "Panel_cankao", false);

    mAutoSign = loadBattleArmature("AniAutoFight");
    mAutoSign->setPosition(getContentSize().middle());
    mAutoSign->play("AniAniAutoFight");
    mAutoSign->setVisible(false);
    addChild(mAutoSign);
    updateUI();
    return true;
}

void LayerFightInfo::initRage() {
    auto* ground = mRoot->need<Widget>("Image_di_nuqi");
    mRageSpent = LoadingBar::create("Image/Fight/nuqired.png", 0);
    mRage = LoadingBar::create("Image/Fight/nuqiblue.png", 0);
    // The red bar is added first and lies under the blue one, so it shows only where it lags
    // behind.
    for (LoadingBar* bar : {mRageSpent, mRage}) {
        bar->setPosition(ground->getContentSize().middle());
        ground->addChild(bar);
    }
    mFullRage = loadBattleArmature("Aninuqi");
    mFullRage->setPosition(ground->need<Widget>("Image_wenzi_nuqi")->getPosition());
    ground->addChild(mFullRage);
    auto* number = ground->need<Text>("lab_shuzi_nuqi");
    number->setOutline({12, 17, 49}, 3);
    // Lifts the number above the bars and the armature, which were added to the same parent after
    // it.
    number->setZOrder(1);
}

void LayerFightInfo::onEnterTransitionDidFinish() {
    // The parts slide in once; a later return to this layer leaves them where they are.
    if (std::exchange(mSlidIn, true)) return;
    const std::pair<const char*, float> parts[] = {
        {"Panel_Right/Panel_btn_parent", 100}, {"Panel_left/Panel_btn_parent", 100}, {"Image_di_nuqi", -150}};
    for (auto [name, away] : parts) {
        auto* part = mRoot->need<Widget>(name);
        // The resting place must be read before the next line shifts the part by 100 or -150, or
        // the part would glide to the shifted place and stay there.
        part->runAction(easeSineOut(moveTo(0.13f, part->getPosition())));
        part->setPositionY(part->getPositionY() + away);
    }
}

SceneFight* LayerFightInfo::getScene() const {
    return static_cast<SceneFight*>(getParent());
}

// --- the controls

void LayerFightInfo::showSpeedButton(int speed) {
    // A speed of 0 matches no button and so hides all three.
    for (int each = 1; each <= kTopSpeed; ++each)
        setShown(mRoot, speedButton(each), each == speed);
}

void LayerFightInfo::setFightSpeed(int speed, bool lock) {
    if (speed < 1 || speed > kTopSpeed) return;
    // The time scale belongs to the director's scheduler, so it speeds up whatever runs on it and
    // not just this layer.
    Director::getInstance().getScheduler().setTimeScale(static_cast<float>(speed));
    showSpeedButton(speed);
    if (lock) setUsable(mRoot->need<Widget>(speedButton(speed)), false);
}

void LayerFightInfo::setAutoFight(bool on, bool lock) {
    mAuto = on;
    getScene()->getFSM()->setAutoFight(on);
    setShown(mRoot, "btn_zidong", !on);
    setShown(mRoot, "btn_shoudong", on);
    mAutoSign->setVisible(on);
    // A lock greys both buttons, though just one of them shows, so neither can switch the mode
    // afterwards.
    if (!lock) return;
    setUsable(mRoot->need<Widget>("btn_zidong"), false);
    setManualFightBtnDisable();
}

void LayerFightInfo::setManualFightBtnDisable() {
    setUsable(mRoot->need<Widget>("btn_shoudong"), false);
}

void LayerFightInfo::setSkipEscapeBtnVisible(bool skip, bool escape) {
    setSkipBtnVisible(skip);
    setEscapeBtnVisible(escape);
    if (skip && !escape) mRoot->need("btn_tiaoguo")->setPosition(mRoot->need("btn_taopao")->getPosition());
}

void LayerFightInfo::setSkipBtnVisible(bool visible) {
    setShown(mRoot, "btn_tiaoguo", visible);
}

void LayerFightInfo::setEscapeBtnVisible(bool visible) {
    setShown(mRoot, "btn_taopao", visible);
}

void LayerFightInfo::chooseSpeed(int speed) {
    // Saved here and not in setFightSpeed(), so a speed that is set by calling that directly
    // doesn't overwrite the player's choice.
    CLocalData::getInstance()->setIntegerForKeyValue(CLocalData::BattleSpeed, speed);
    setFightSpeed(speed, false);
}

// While the third speed is closed, the first click counts 1, shows the tip and leaves the speed at
// 2. The second counts 2, asks without a tip and falls back to speed 1. Once it is open, either
// click leads to 3.
void LayerFightInfo::onDoubleSpeedClicked() {
    // Who may not go faster is told so once, and goes back to the first speed with his next click.
    const bool tells = ++mDoubleSpeedClicks % 2 == 1;
    if (isOpen(FUNCTION_BATTLE_SPEED_3, tells))
        chooseSpeed(3);
    else if (!tells)
        chooseSpeed(1);
}

void LayerFightInfo::chooseAuto(bool on) {
    // Only switching on needs the function to be open; switching off is possible at any time.
    if (on && !isOpen(FUNCTION_BATTLE_AUTO)) return;
    CLocalData::getInstance()->setBoolForKeyValue(CLocalData::BattleAuto, on);
    setAutoFight(on, false);
    // What was ready has been launched and paid for.
    updateUI();
    getScene()->getLayerManualSkill()->updateUI();
}

// Turns the automatic mode on through setAutoFight(), not chooseAuto(), so skipping one battle
// doesn't change the saved choice.
void LayerFightInfo::onSkip() {
    getScene()->setSkip(true);
    // Switching it on anew would give the skills a chance that they don't have in the battle as it is watched.
    if (!mAuto) setAutoFight(true, false);
}

void LayerFightInfo::onEscape() {
    // A request may have gone out while the finger lay here, and no answer reaches a game that is paused.
    if (LayerWaiting::isShown() || !isOpen(FUNCTION_BATTLE_LEAVE)) return;
    // The box may be answered after the scene is gone, hence the weak reference.
    auto answer = [scene = Weak(getScene())](CustomPop*, CustomRetType button) {
        if (scene && button == CUSTOM_RET_OK) {
            scene->jumpScene();
            scene->onResultTalkingData(true);
        }
        // Runs for either button and with or without a scene, as it undoes the pause below.
        // Otherwise a cancelled escape would leave the game standing still.
        Director::getInstance().resume();
    };
    CustomPop::show("是否确定逃离战斗？\n提示：逃跑将无法获得奖励", answer, CUSTOM_POP_OK_CANCEL);
    Director::getInstance().pause();
}

// --- what it shows

void LayerFightInfo::updateUI() {
    const FightModel* model = FightModel::getInstance();
    const int rage = model->getSp(SIDE_MINE);
    const int most = model->getTotalMaxSp();
    // The casts keep the fraction: 50 of 150 gives 33.3 percent, not 33.
    const float percent = static_cast<float>(rage) * 100 / static_cast<float>(most);
    // Compares with what the blue bar shows now, so this must come before that bar is set moving.
    // On a fall from 80 to 50 the red bar waits 0.15 seconds and marks the loss; on a rise both
    // bars start together.
    runBar(mRageSpent, percent, percent < mRage->getPercent() ? 0.15f : 0);
    runBar(mRage, percent, 0);
    mFullRage->setVisible(rage == most);
    if (rage == most) mFullRage->play("AniNuqi_2");
    setText(mRoot, "lab_shuzi_nuqi", std::to_string(rage) + "/" + std::to_string(most));
}

void LayerFightInfo::playRoundAni() {
    auto* banner = mRoot->need<Widget>("Panel_cankao");
    setText(banner, "Atl_shuzi_huihe", FightModel::getInstance()->getRound());
    banner->setVisible(true);
    // The banner swells to one and a half times its size and settles back; it stays visible
    // afterwards.
    banner->runAction(sequence({scaleTo(0.2f, 1.5f), scaleTo(0.1f, 1)}));
}

void LayerFightInfo::clearHitCount() {
    for (UIComboItem* counter : mHitCounters)
        counter->setComboCount(0);
}

void LayerFightInfo::addHitCount(E_SIDE side) {
    mHitCounters[side]->addComboCount();
}

void LayerFightInfo::showSkillTips(int skillId, int kind) {
    const int rushes = mRushes + 1;
    // Counted before the early return, so that a normal skill breaks the row too. Two rushes show
    // the pictures numbered 1 and 2; after any other kind the next rush starts at 1 again.
    mRushes = kind == AbstractSkill::SKILL_RUSH ? rushes : 0;
    const RowData* skill = DataManager::getInstance()->searchSkillById(skillId);
    if (!skill || kind == AbstractSkill::SKILL_NORMAL || kind == AbstractSkill::SKILL_BUFF) return;

    Armature* banner = loadBattleArmature("AniSkilltips");
    auto* name = Text::create(skill->getStringData("name"), kCommonFont, 30);
    // Anchored at its left edge, so a longer name grows to the right only.
    name->setAnchorPoint({0, 0.5f});
    name->setOutline({0, 0, 0}, 3);
    banner->getBone("text")->setDisplay(name);
    if (kind == AbstractSkill::SKILL_ACTIVE || kind == AbstractSkill::SKILL_TRIGGER)
        banner->getBone("skill")->setPicture(ResourceUtils::getSmallIconPath(skill->getIntData("resId")));
    else
        banner->getBone("zhuida")->setPicture(
            ResourceUtils::getIconGlobalPath("img_zhui" + std::to_string(rushes) + ".png"));
    banner->setPosition(getContentSize().middle());
    removeAtEnd(banner);
    banner->play("Animation1");
    addChild(banner);
}
