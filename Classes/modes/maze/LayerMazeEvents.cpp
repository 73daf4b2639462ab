// What a step in the maze brings: enemies, talks, offers, and the box of a complete map.
#include "Utils/ResourceUtils.h"
#include "battle/FightController.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Actions.h"
#include "hero/HeroModel.h"
#include "modes/maze/LayerMaze.h"
#include "modes/maze/MazeCardPanel.h"
#include "modes/maze/MazeController.h"
#include "modes/maze/MazeModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/CardAnchor.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr int kOfferIconZ = 1, kOfferPopupZ = 5, kCardPanelZ = 5;

const MazeInfos& maze() {
    return MazeModel::getInstance()->getMazeInfos();
}

int getProtagonistPicture() {
    const HeroParam* protagonist = HeroModel::getInstance()->getMainHero();
    return protagonist && protagonist->sexTyp != 0 ? kFemaleProtagonist : kMaleProtagonist;
}

}  // namespace

const RowData* LayerMaze::getEventInHand() const {
    return DataManager::getInstance()->searchMazeThingById(mEventInHand);
}

void LayerMaze::updateRandomInfo(int eventId) {
    setShown(mRoot, "Pnl_go", false);
    mEventDone = false;
    mEventInHand = eventId;
    MazeModel::getInstance()->setCurEventId(eventId);
    const RowData* event = getEventInHand();
    if (!event) return gotoFirst();
    setNotice(event->getStringData("say1"));

    const int type = event->getIntData("type");
    if (type != MAZE_EVENT_OFFER) mRoadState = RoadState::Event;
    switch (type) {
        case MAZE_EVENT_ENEMY:
            return hengFuAnimition("Img_qiangdi", [this] { meetEvent(); });
        case MAZE_EVENT_TALK:
            return talkEvent(*event);
        case MAZE_EVENT_BOSS:
            return hengFuAnimition("Img_boss", [this] { fight(); });
        case MAZE_EVENT_OFFER:
            if (maze().buyTime < 1) return gotoFirst();
            mEventDone = true;
            MazeModel::getInstance()->clearMazEvent();  // from now on its icon offers it
            showLimitBuyItem();
            showLimitBuy(maze().buyTime, {160, 507});
            return;
        default:
            return gotoFirst();
    }
}

void LayerMaze::hengFuAnimition(const char* banner, std::function<void()> then) {
    if (mRoot->need("Pnl_box")->isVisible()) return;
    Widget* panel = mRoot->need("Pnl_hengfu");
    panel->setVisible(true);
    for (Node* other : panel->getChildren()) {
        other->stopAllActions();
        other->setVisible(other->getName() == banner);
    }
    panel->need(banner)->runAction(
        sequence({repeat(sequence({fadeOut(0.4f), fadeIn(0.4f)}), 2),
                  call([panel] { panel->setVisible(false); }), call(std::move(then))}));
}

// --- characters

void LayerMaze::showCharacter(const RowData& event, std::function<void()> then) {
    Widget* holder = mRoot->need("Pnl_hero");
    holder->setVisible(true);
    holder->removeAllChildren();
    const Size size = holder->getContentSize();
    const Vec2 home{size.width * 0.5f, size.height * 0.32f};
    const int resId = event.getIntData("resId");
    auto* figure = addPicture(
        holder, ResourceUtils::getHeroCompleteCardPath(resId > 0 ? resId : getProtagonistPicture()),
        {0, home.y});
    figure->setAnchorPoint(getCardAnchor(resId));
    figure->setScale(0.5f);
    figure->runAction(sequence({together({moveTo(0.5f, home), scaleTo(0.5f, 1)}), call(std::move(then))}));
    setTalkInfo(event.getStringData("Name"), event.getStringData("say1"));
}

void LayerMaze::talkEvent(const RowData& event) {
    showCharacter(event, [this] {
        MazeController::getInstance()->onGetEventThingInfo(mEventInHand);
        await(MazeController::kEventThing);
    });
}

void LayerMaze::meetEvent() {
    const RowData* event = getEventInHand();
    if (!event) return;
    showCharacter(*event, [] {});
    setShown(mRoot, "Pnl_fight", true);
    setText(mRoot, "Pnl_fight/Btn_fight1/Lab_sel1", "挑战");
    setText(mRoot, "Pnl_fight/Btn_fight2/Lab_sel1", "绕路");
}

void LayerMaze::onChallenge() {
    if (std::exchange(mEventDone, true)) return;
    setShown(mRoot, "Pnl_hero", false);
    setShown(mRoot, "Pnl_fight", false);
    fight();
}

void LayerMaze::onDetour() {
    const RowData* event = getEventInHand();
    if (!event || mEventDone) return;
    setTalkInfo(event->getStringData("Name"), event->getStringData("say2"));
    setShown(mRoot, "Pnl_hero", false);
    setShown(mRoot, "Pnl_fight", false);
    gotoFirstAfter(1.5f);
}

void LayerMaze::fight() {
    const RowData* event = getEventInHand();
    if (!event) return;
    // A battle that never begins must not wait for him at every further visit. A won one brings its event back.
    MazeModel::getInstance()->clearMazEvent();
    Screens::pushFight(FIGHT_MAZE, event->getIntData("fightId"));
    FightController::getInstance()->sendCommonFightMsg(event->getIntData("fightId"));
}

void LayerMaze::onRewardResult(_Maze_ReWard_Show reward) {
    std::vector<PopRewardItem> shown;
    for (const MazeRewardInfo& item : reward.items)
        shown.push_back(PopRewardItem_Tool(item.count, item.id));
    for (const MazeRewardInfo& map : reward.maps)
        shown.push_back(PopRewardItem_CangBao(map.count, map.id));
    if (reward.gold >= 1) shown.push_back(PopRewardItem_Gold(reward.gold));
    if (reward.coin >= 1) shown.push_back(PopRewardItem_Coin(reward.coin));
    if (reward.exp >= 1) shown.push_back(PopRewardItem_Exp(reward.exp));
    PopReward::show(std::move(shown));
    updateMazeInfo();
    gotoFirstAfter(2.0f);
}

// --- the treasure box

void LayerMaze::boxEvent(int mapId) {
    const RowData* map = DataManager::getInstance()->searchMazeBaotuById(mapId);
    setNotice(map ? map->getStringData("say") : "");
    setShown(mRoot, "Pnl_box", true);
    Widget* box = mRoot->need("Btn_box");
    if (box->getRunningActionCount() == 0)
        box->runAction(repeatForever(sequence({moveBy(0.5f, {0, 10}), moveBy(0.5f, {0, -10})})));
    bindButton(box, [this, mapId] {
        if (!mEventDone && !isRequestPending(MazeController::kOpenBox))
            MazeController::getInstance()->onOpenBox(mapId);
    });
}

void LayerMaze::addChooseCardPanel(int boxId) {
    updateMazeInfo();
    setShown(mRoot, "Pnl_go", false);
    setShown(mRoot, "Pnl_box", false);
    if (mCardPanel) mCardPanel->removeFromParent();
    auto* panel = MazeCardPanel::create(boxId);
    mCardPanel = panel;
    if (panel) addChild(panel, kCardPanelZ, "baozangmianban");
}

void LayerMaze::onOpenBoxResult(const int& boxId) {
    addChooseCardPanel(boxId);
    if (mCardPanel) mCardPanel->showPrizes();
}

void LayerMaze::onOpenUnCompleteBoxResult(const int& boxId) {
    addChooseCardPanel(boxId);
    if (!mCardPanel) return;
    setShown(mRoot, "Pnl_go", false);
    mCardPanel->showDrawn(maze().boxItemList);
}

void LayerMaze::onRewardOpenCardResult(ChoosedItemReward card) {
    updateMazeInfo();
    if (mCardPanel) mCardPanel->showResult(card);
}

void LayerMaze::onOpenBoxEndResult() {
    if (mCardPanel) mCardPanel->dispose();
    gotoFirst();
}

// --- the limited-time offer

void LayerMaze::showLimitBuyItem() {
    const int secondsLeft = MazeModel::getInstance()->getOfferSecondsLeft();
    if (secondsLeft < 1) return;
    if (!mOfferIcon || !mOfferIcon->getParent()) {
        mOfferIcon = LayerMazeLimitBuyItem::create(this);
        mOfferIcon->setPosition(100, 400);
        mOffers->addChild(mOfferIcon.get(), kOfferIconZ, "layerMazeLimit");
    }
    mOfferIcon->updateInfo(maze().drawItemId, secondsLeft, maze().drawCount);
}

void LayerMaze::showLimitBuy(int secondsLeft, Vec2 from) {
    if (!mOfferPopup) {
        mOfferPopup = LayerMazeLimitBuy::create(this);
        if (!mOfferPopup) return onMazeLimitBuyWait();
        // It covers the screen, wherever its panel lies.
        mOfferPopup->setPosition(mOffers->convertToNodeSpace({0, 0}));
        mOffers->addChild(mOfferPopup.get(), kOfferPopupZ, "layerMazeLimitBuy");
    }
    mOfferPopup->updateInfo(maze().drawItemId, secondsLeft, maze().goldPrice, from, mOffers,
                            maze().drawCount);
}

void LayerMaze::onMazeLimitClicked() {
    if (mOfferIcon) showLimitBuy(mOfferIcon->getLastCountDown(), mOfferIcon->getHeroPostion());
}

void LayerMaze::onMazeLimitBuyEnd() {
    updateMazeInfo();
    onMazeLimitBuyWait();
}

void LayerMaze::onMazeLimitBuyWait() {
    if (mEventDone && !mWalking) gotoFirst();
}
