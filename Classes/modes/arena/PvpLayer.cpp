#include "modes/arena/PvpLayer.h"

#include <algorithm>
#include <utility>

#include "Utils/ResourceLoader.h"
#include "battle/FightController.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/anim/Armature.h"
#include "guide/GuideManager.h"
#include "hero/HeroWidgets.h"
#include "lineup/formation/FormationTypes.h"
#include "modes/arena/PvpAddLayer.h"
#include "modes/arena/PvpController.h"
#include "modes/arena/PvpModel.h"
#include "modes/arena/PvpRules.h"
#include "shop/market/SHOP_TYPE.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/LayerGameRules.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr int kGuideArena = 10017;
constexpr int kLineUpChanged = 10002;  // an event of the heroes
constexpr int kDailyChallengesRow = 10128;

PvpModel& model() {
    return *PvpModel::getInstance();
}

}  // namespace

bool PvpLayer::init(bool pushed) {
    if (!Layer::init()) return false;
    model().addObserver(this);
    HeroModel::getInstance()->addObserver(this);
    askServer(this, [] { PvpController::getInstance()->getPvpInfo(); });
    initUi(pushed);
    initPanels();
    addHeroAnimit();
    return true;
}

void PvpLayer::onExit() {
    ResourceLoader::removeUIResource("UIPvp");
}

void PvpLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.sender != &model()) {
        if (event.id == kLineUpChanged) onLineUpChanged();
        return;
    }
    switch (event.id) {
        case PVP_INFO:
            return setPvpGetInfo();
        case PVP_RANK_LIST:
            return addRankingList();
        case PVP_PRIZE:
            showPopReward();
            model().markClaimed(mClaimIndex);
            return addVictoryRewardList();
        case PVP_COUNT_BOUGHT:
            return showChallengesLeft();
    }
}

void PvpLayer::initUi(bool pushed) {
    mRoot = loadLayout(this, "Image/UIPvp/UIPvp.ExportJson", kHallBackdrop);
    // The bar fits itself to the screen, as the root has done already.
    LayerCommHeadInfo::addTo(mRoot->need("Panel_13"), HEAD_INFO_ARENA, [pushed] {
        ScreenScene::goBack(pushed);
    })->setPosition(-mRoot->getPosition());
    mOwnPanel = mRoot->need("Panel_juese");
    showOwnPanel(false);

    const Own<Widget> row = LayoutReader::need("Image/UIPvp/UIPvp_HeroList.ExportJson");
    mOpponents = LazyList::createIn(mRoot->need("tableView"), {row->getContentSize()}, row,
                                    [this](Widget* thing, int index) { fillOpponent(thing, index); });
    mOpponents->setName("List_Opponents");
    CustomScrollBar::addTo(mOpponents);

    bindButtons(mRoot, {{"Button_instructions", [] { showPopup(LayerGameRules::create(RULES_ARENA)); }},
                        {"Button_zengjia", ofToday([this] { offerChallenges(); })},
                        {"Button_shop", [] { Screens::pushShop(SHOP_PVP); }},
                        {"Button_rank", [] { PvpController::getInstance()->getRank(); }}});
    bindButtonNextFrame(mRoot->need("Button_formation"), [] { Screens::pushFormation(FORMATION_PVP); });
    for (const char* button : {"Button_formation", "Button_reward", "Button_shop", "Button_rank"})
        ActionCreator::runCommBtnAction(mRoot->need(button), nullptr);

    Widget* board = mRoot->need("Image_dadi");
    const float outside =
        mRoot->need("Panel_List")->getContentSize().width + board->getContentSize().width / 2;
    slideIn(board, {outside - board->getPositionX(), 0}, 0.3f,
            [this, isFromWonFight = std::exchange(model().isFightWin, false)] {
                GuideManager::getInstance()->startGuide(kGuideArena);
                if (isFromWonFight) setFightEnd();
            });
}

// --- the player

void PvpLayer::addHeroAnimit() {
    const HeroModel::HeroList& heroes = HeroModel::getInstance()->getHeroList();
    if (heroes.empty()) return;
    const HeroParam& hero = *heroes.front();  // the protagonist, if there is one
    Widget* stage = mOwnPanel->need("Panel_kapai");
    auto put = [stage](Node* node, int zOrder) {
        node->setPosition(stage->getContentSize().width / 2, 28);
        stage->addChild(node, zOrder);
    };
    auto* figure = SpineAnimation::createFighterWithResId(hero.resId);
    figure->setAnimation(0, "wait", true);
    put(figure, 1);
    for (bool inFront : {false, true}) {
        const std::string movement = getAuraMovement(hero.qua, inFront);
        if (movement.empty()) continue;
        auto* aura = Armature::load(kAuraArmature);
        aura->play(movement);
        put(aura, inFront ? 2 : 0);
    }
}

void PvpLayer::showOwnPanel(bool shown) {
    for (const char* name :
         {"Image_reward_di", "Image_name_di", "Image_force_di", "Image_force_1", "Label_force_2"})
        setShown(mOwnPanel, name, shown);
}

void PvpLayer::setPvpGetInfo() {
    showOwnPanel(true);
    showChallengesLeft();
    showRank(mOwnPanel, "Image_rank_1", "Label_rank_1", model().pvporder, model().pvporder);
    setText(mOwnPanel, "Label_name", MainModel::getInstance()->getMainParam().name);
    setText(mOwnPanel, "Label_force_2", HeroModel::getInstance()->getTotalFighting());
    setText(mOwnPanel, "Label_honor", model().getDailyHonor());
    setVictoryRewardTips();
    showOpponents();
    if (mVictoryRewards->isVisible()) addVictoryRewardList();  // he was faster than the reply
}

void PvpLayer::showChallengesLeft() {
    auto* label = mRoot->need<Text>("Label_energy_1");
    label->setString(
        format("%d/%d", model().lessCount, DataManager::getInstance()->getSystemNumber(kDailyChallengesRow)));
    label->setTextColor(model().lessCount < 1 ? Rgb{255, 106, 80} : Rgb{255, 255, 255});
    mRoot->need("Button_zengjia")->setPositionX(label->getPositionX() + label->getContentSize().width + 5);
}

void PvpLayer::setVictoryRewardTips() {
    setShown(mRoot, "REWARD_GET_TIPS", model().hasClaimableReward());
}

void PvpLayer::onLineUpChanged() {
    setText(mOwnPanel, "Label_force_2", HeroModel::getInstance()->getTotalFighting());
    model().updateOwnLineUp();
    mOpponents->setCount(model().pvpList.size());
}

// --- the opponents

void PvpLayer::showOpponents() {
    const int count = static_cast<int>(model().pvpList.size());
    mOpponents->setCount(count);
    // His own row is the lowest in view, below those who rank above him.
    const float rowHeight =
        mOpponents->getInnerContainerSize().height / static_cast<float>(std::max(count, 1));
    const float top = mOpponents->getContentSize().height - mOpponents->getInnerContainerSize().height;
    const float ownAtBottom = rowHeight * static_cast<float>(model().findOwnRow() + 1 - count);
    mOpponents->jumpToPosition({0, std::max(top, ownAtBottom)});
}

void PvpLayer::fillOpponent(Widget* row, int index) {
    const PVP_PLAYER_DATA& player = model().pvpList[index];
    const bool isOwn = player.id == MainModel::getInstance()->getMainParam().id;
    setShown(row, "Image_own", isOwn);
    showRank(row, "Image_rank", "Label_rank_2", index + 1, player.pvporder);
    fillPlayer(row, player);
    setText(row, "Label_force", isOwn ? HeroModel::getInstance()->getTotalFighting() : player.atk);
    setShown(row, "Button_fight", !isOwn);
    bindButton(
        row->need("Button_fight"), [this, player] { onBtnSendFight(player); }, "zhandou");
    setDeliberate({row->need("Button_fight")});
}

void PvpLayer::offerChallenges() {
    showPopupFor(this, PvpAddLayer::create());
}

void PvpLayer::onBtnSendFight(const PVP_PLAYER_DATA& enemy) {
    if (model().lessCount < 1)
        return CustomPop::confirm(this, "挑战次数不足,是否购买", [this] { offerChallenges(); });
    if (!mayChallenge(model().pvporder, enemy.pvporder))
        return CustomPop::show(format("不自量力，达到排名前%d再来挑战吧", kRankToChallengeTop));
    model().curEnemy = enemy;
    model().curOrderInc = 0;  // a win that is never settled must not show the rise of the one before
    Screens::enterFight(FIGHT_PVP, -1);
    FightController::getInstance()->sendPVPFightMsg(enemy.pvporder, model().pvporder, enemy.id);
}
