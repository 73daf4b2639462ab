#include "campaign/barrier/LayerBarrier.h"

#include <algorithm>
#include <utility>

#include "Utils/SoundUtils.h"
#include "campaign/BarrierModel.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "campaign/barrier/BarrierNode.h"
#include "campaign/barrier/LayerSweep.h"
#include "campaign/map/LayerFrame.h"
#include "campaign/map/SceneChapter.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/anim/Armature.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/formation/FormationTypes.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/VipBuyPanels.h"

using namespace engine;

namespace {

constexpr int kPageGuide = 10012;
constexpr int kTenSweepsGate = 10040;  // row of FUNCTION_LEVEL.d
constexpr float kCardPitch = 292, kCardsInView = 3.35f;
constexpr float kStripHeight = 620;

ChapterController& controller() {
    return *ChapterController::getInstance();
}

ChapterModel& model() {
    return *ChapterModel::getInstance();
}

}  // namespace

// --- building, entering and leaving

bool LayerBarrier::init() {
    mChapterId = controller().getCurChapter();
    controller().setBarrierView(this);
    initUI();
    model().addObserver(this);
    BarrierModel::getInstance()->addObserver(this);
    MainModel::getInstance()->addObserver(this);
    return controller().handleChapterDetail();
}

LayerBarrier::~LayerBarrier() {
    if (ChapterController::exists() && controller().getBarrierView() == this)
        controller().setBarrierView(nullptr);
}

void LayerBarrier::initUI() {
    mRoot = loadLayout(this, "Image/UIBarrier/UIBarrier.ExportJson", "Image/Bg/img_barrier_bg.jpg");
    mRoot->need("Pnl_Barrier")->setContentSize(mRoot->getContentSize());
    initStrip();
    mTabs = {mRoot->need<Button>("Btn_Normal"), mRoot->need<Button>("Btn_Hard")};
    mTabGlow = addGlow("Image/AniButtonLevel/AniButtonLevel.ExportJson", mTabs[BARRIER_HARD]);
    mFightAnimation = addGlow("Image/AniBtnFight/fight.ExportJson", mRoot->need("Btn_Fight"));
    mStarBoxes.bind(mRoot);
    bindButtons(mRoot, {{"Btn_Back", [this] { goBack(); }},
                        {"Btn_Normal", [this] { selectBarrierLv(BARRIER_NORMAL); }},
                        {"Btn_Hard", [this] { selectBarrierLv(BARRIER_HARD); }},
                        {"Btn_Sweep1", [this] { sweep(1); }},
                        {"Btn_Sweep10", [this] { sweep(10); }},
                        {"Btn_Fight", ofToday([this] { challenge(); }), ""}});
    for (const char* sweep : {"Btn_Sweep1", "Btn_Sweep10"})
        setDeliberate({mRoot->need(sweep)});
    mResetPanels = VipBuyPanels::addTo(this, 9, {"是否确认重置关卡？", "重置", "该关卡今日重置次数已用完"},
                                       [this] { reset(); });
}

void LayerBarrier::initStrip() {
    // On a low screen the cards shrink, to leave room for the tabs above and the boxes below. That the next one
    // is seen in part tells the player that there are more.
    const Size screen = mRoot->getContentSize();
    const float scale =
        std::min((screen.height - 170) / 580, (screen.width - 440) / (kCardsInView * kCardPitch));
    mStrip = mRoot->need<ScrollView>("ScrollView_BarrierList");
    mStrip->setScale(scale);
    mStrip->setContentSize({(screen.width - 440) / scale, kStripHeight});
}

Armature* LayerBarrier::addGlow(const std::string& file, Node* beside) {
    auto* glow = Armature::load(file);
    glow->setPosition(beside->getPosition());
    glow->setVisible(false);
    glow->play("Animation1", Armature::Loop::Forever);
    beside->getParent()->addChild(glow, beside->getZOrder() - 1);
    return glow;
}

void LayerBarrier::playEnterAnimation() {
    for (const char* name : {"Btn_Box_1", "Btn_Box_2", "Btn_Box_3", "Btn_Sweep1", "Btn_Sweep10"}) {
        Widget* button = mRoot->need(name);
        button->setScale(0);
        button->runAction(easeBackOut(scaleTo(0.2f, 1)));
    }
}

void LayerBarrier::onEnter() {
    setFrameEnabled(false);
    if (std::exchange(mFirstEnter, false)) {
        SoundUtils::playSoundEffect("quanping");
        playEnterAnimation();
    } else {
        takeControllerBack();
    }
    GuideManager::getInstance()->startGuideNextFrame(kPageGuide);
}

/// Another campaign may have lain over this one, and left its own choices in the controller.
void LayerBarrier::takeControllerBack() {
    controller().setBarrierView(this);
    controller().setCurChapter(mChapterId);
    controller().setCurBarrier(mSelected);
    controller().showPageAnew(mSelected, JUMP_FROM_SOURCE);
}

void LayerBarrier::onExit() {
    setFrameEnabled(true);
    if (!mKeepMusic) SoundUtils::playSoundMusic("main_1");
}

void LayerBarrier::setFrameEnabled(bool enabled) {
    if (auto* frame = dynamic_cast<LayerFrame*>(getParent())) frame->setFrameEnabled(enabled);
}

void LayerBarrier::goBack() {
    mKeepMusic = false;
    if (SceneChapter::mBarrierBackFlag)
        Director::getInstance().popScene();
    else
        scheduleOnce("LayerBarrier::goBack", [this](float) { removeFromParent(); });
}

// --- what is shown

void LayerBarrier::updateSelf(void* param) {
    // Under another scene, the events may be meant for a second campaign.
    if (!mFirstEnter && !isOnStage()) return;
    const ObserverParam& event = eventOf(param);
    if (event.sender != ChapterModel::getInstance() && event.sender != BarrierModel::getInstance())
        return updatePower(MainModel::getInstance()->getMainParam().power);
    switch (event.id) {
        case CM_CHAPTER_DETAIL:
            return updateChapterInfo(*event.data.as<const tagUI_CHAPTER_DETAIL_PARAM>());
        case CM_BARRIER_LIST:
            return updateBarrierList(*event.data.as<const tagUI_BARRIER_LIST_PARAM>());
        case CM_BARRIER_INFO:
            return updateBarrierInfo(*event.data.as<const tagUI_BARRIER_INFO_PARAM>());
        case CM_BARRIER_LEVEL:
            return selectBarrierLv(*event.data.as<const BARRIER_LEVEL>());
        case CM_STAR_REWARD:
            return mStarBoxes.updateStarReward(*event.data.as<const tagUI_STAR_REWARD_PARAM>());
        case CM_STAR_REWARDED:
            return mStarBoxes.showClaimed(*event.data.as<const int>());
    }
}

void LayerBarrier::updateChapterInfo(const tagUI_CHAPTER_DETAIL_PARAM& detail) {
    SoundUtils::playSoundMusic(format("chapter_%d", model().getMusicNameIndex(detail.chapterId)));
    const bool hasHard = detail.topLevel >= BARRIER_HARD;
    for (Button* tab : mTabs)
        tab->setVisible(hasHard);
    if (hasHard && detail.newLevel) mTabGlow->setVisible(true);
}

void LayerBarrier::selectBarrierLv(BARRIER_LEVEL level) {
    if (!mCards.empty() && level == mLevel) return;
    if (!controller().onBarrierLevelSelected(level)) return CustomTips::show("通关上一个难度后开放");
    playEnterAnimation();
    mLevel = level;
    const bool normal = level == BARRIER_NORMAL;
    mTabs[BARRIER_NORMAL]->loadTextureNormal(
        format("Image/UIBarrier/Button/btn_putong_%d.png", normal ? 2 : 1));
    mTabs[BARRIER_HARD]->loadTextureNormal(
        format("Image/UIBarrier/Button/btn_jingying_%d.png", normal ? 1 : 2));
}

void LayerBarrier::updateBarrierList(const tagUI_BARRIER_LIST_PARAM& list) {
    if (list.barriers.empty()) return;
    mStrip->removeAllChildren();
    mCards.clear();
    mSelected = -1;
    mStrip->setInnerContainerSize({static_cast<float>(list.barriers.size()) * kCardPitch + 20, kStripHeight});
    if (list.level != mLevel) mStrip->jumpToLeft();
    for (const tagUI_BARRIER_PARAM& barrier : list.barriers) {
        auto* card = BarrierNode::create(barrier, [this, id = barrier.barrierId] { onBarrierSelected(id); });
        card->setPosition(kCardPitch * static_cast<float>(mCards.size()) + 151, kStripHeight / 2);
        mStrip->addChild(card);
        mCards[barrier.barrierId] = card;
    }
    onBarrierSelected(getNearestListed(list.select));
    fixBarrierPosition(getNearestListed(list.scrollTo));
    if (auto card = mCards.find(list.reveal); card != mCards.end()) card->second->updateNewFlag(true);
    if (list.level == list.topLevel) mTabGlow->setVisible(false);
}

/// The controller names the barrier to go on with, which may be of the other difficulty: the player must not
/// fight one whose card he can't see.
int LayerBarrier::getNearestListed(int barrierId) const {
    return std::clamp(barrierId, mCards.begin()->first, mCards.rbegin()->first);
}

void LayerBarrier::onBarrierSelected(int barrierId) {
    mSelected = barrierId;
    controller().onBarrierSelected(barrierId);
    for (auto& [id, card] : mCards)
        card->updateSelected(id == barrierId);
}

void LayerBarrier::fixBarrierPosition(int barrierId) {
    const int cards = static_cast<int>(mCards.size()), order = model().getBarrierLogicOrder(barrierId);
    if (cards >= 3 && order >= 3) mStrip->scrollToPercentHorizontal(100 * share(order - 2, cards - 2), 0.4f);
}

void LayerBarrier::updateBarrierInfo(const tagUI_BARRIER_INFO_PARAM& info) {
    if (info.id != mSelected) return;  // one that was reset before the player chose another
    mInfo = info;
    setText(mRoot, "Lab_Barrier_Name", info.label);
    setText(mRoot, "Lab_Barrier_Desc", info.des);
    setText(mRoot, "Lab_Coin", info.coin);
    setText(mRoot, "Lab_Exp", info.exp);
    updatePower(info.power);
    setText(mRoot, "Lab_DayCount", format("%d/%d", info.time - info.daycount, info.time));

    Widget* line = mRoot->need("Img_Drop_Line");
    line->removeAllChildren();
    for (auto& [id, look] : info.drops) {
        UIToolHeader* icon = createItemIcon({id, -1});
        if (!icon) continue;
        icon->setPosition(130 * static_cast<float>(line->getChildren().size()) + 80, -50);
        line->addChild(icon);
    }

    mFightAnimation->setVisible(info.hasRecord);
    for (const char* name : {"Btn_Fight", "Btn_Sweep1", "Btn_Sweep10"})
        setShown(mRoot, name, info.hasRecord);
}

void LayerBarrier::updatePower(int power) {
    setText(mRoot, "Lab_Power", format("%d/%d", mInfo.cost, power));
}

void LayerBarrier::updateDayCount() {
    setText(mRoot, "Lab_DayCount", format("%d/%d", model().getBarrierLeftTimes(mSelected), mInfo.time));
}

// --- what the player does

void LayerBarrier::challenge() {
    if (mSelected == -1 || !checkLeftTimesWithVip()) return;
    std::string refusal;
    if (controller().handleFight(refusal) != -1) {
        Screens::pushFormation(FORMATION_BARRIER);
    } else if (!refusal.empty()) {
        CustomPop::show(refusal);
    }
}

void LayerBarrier::sweep(int times) {
    if (mSelected == -1) return;
    if (mInfo.star < 3) return CustomTips::show("3星通关开启扫荡");
    if (!checkSweepOpen(times) || !checkLeftTimesWithVip()) return;
    LayerSweep::prepare(times, this, [this, times](int count, int payWithGold) {
        addChild(LayerSweep::create(this, times, count, payWithGold), 1);
    });
}

bool LayerBarrier::checkSweepOpen(int times) const {
    if (times == 1) return GuideManager::getInstance()->isFunctionOpen(FUNCTION_SWEEP, true);
    const RowData* gate = DataManager::getInstance()->searchFunctionLevelById(kTenSweepsGate);
    const int level = gate ? gate->getIntData("avlLv") : 0, vipLevel = model().getVipLvBySweepFunc();
    if (VipModel::getInstance()->getCurVipLv() >= vipLevel ||
        HeroModel::getInstance()->getMainHeroLevel() >= level)
        return true;
    CustomTips::show(format("主角%d级或VIP%d开启", level, vipLevel));
    return false;
}

bool LayerBarrier::checkLeftTimesWithVip() {
    if (model().getBarrierLeftTimes(mSelected) > 0) return true;
    checkBuyCondition();
    return false;
}

void LayerBarrier::checkBuyCondition() {
    BarrierModel* barriers = BarrierModel::getInstance();
    VipBuyPanels::Terms terms{.price = barriers->getBarrierResetCost(mSelected),
                              .left = barriers->getCurVipLeftTimes(mSelected),
                              .allowed = model().getCurMaxTimes()};
    terms.nextVip = model().getNextValidVip(terms.nextAllowed);
    mResetPanels->offer(terms);
}

void LayerBarrier::reset() {
    if (controller().handlePreResetBarrier() < 0)
        showPopup(CustomGoldTips::create());
    else
        controller().handleResetBarrier();
}
