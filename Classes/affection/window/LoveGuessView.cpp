#include "affection/window/LoveGuessView.h"

#include "Utils/ResourceUtils.h"
#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "affection/LoveWidgets.h"
#include "core/net/Requests.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Actions.h"
#include "hero/HeroModel.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/PopReward.h"
#include "ui/popups/VipBuyPanels.h"

using namespace engine;

namespace {

constexpr int kBoxes = 5;
constexpr char kAwaitReply[] = "LoveGuessView::awaitReply";

constexpr const char* kHandPictures[] = {"img_shitou.png", "img_jiandao.png", "img_bu.png"};

/// A win, a loss, a draw.
constexpr struct {
    const char* stamp;
    const char* answer;
} kOutcomes[] = {
    {"img_shengli.png", "winAnswer"}, {"img_shibai.png", "loseAnswer"}, {"img_pingju.png", "dogFallAnswer"}};

const LoveModel::Guessing& guessing() {
    return LoveModel::getInstance()->getGuessing();
}

bool isClaimed(const LOVE_HERO_INFO& hero, int box) {
    return std::ranges::count(hero.guessReward, box) > 0;
}

/// The two hands swing to opposite sides.
Action* swing(float side) {
    return sequence({repeat(sequence({rotateBy(0.25f, 30 * side), rotateBy(0.25f, -30 * side)}), 2),
                     rotateBy(0.25f, 60 * side), rotateBy(0.1f, -60 * side), delay(0.3f)});
}

/// The next level that lets him buy more guesses than his own does, as far as there is one.
void getNextValidVip(VipBuyPanels::Terms& terms) {
    int level = VipModel::getInstance()->getCurVipLv();
    while (const RowData* row = DataManager::getInstance()->searchVipDescriptionById(level)) {
        terms.nextVip = level++;
        terms.nextAllowed = row->getIntData("buyDrinkNum");
        if (terms.nextAllowed > terms.allowed) return;
    }
}

}  // namespace

LoveGuessView::LoveGuessView(LoveStage& stage, LoveHeroView& hero)
    : mStage(stage),
      mHero(hero),
      mPanel(stage.getRoot()->need("Pnl_drink")),
      mPreview(stage.getRoot()->need("Panel_5prize")),
      mHeroCard(mPanel->need("Img_hero"), SlidingWidget::kLeft),
      mLeadCard(mPanel->need("Img_lead"), SlidingWidget::kRight) {
    auto accept = [this] {
        if (!mGuessInputReady) return;
        mChangeToWin = false;
        LoveController::changeGuess(mStage.getPetId(), LoveController::kAccept);
    };
    auto hand = [this](FINGER_ENTER_TYPE hand) { return [this, hand] { onFingerEnter(hand); }; };
    bindButtons(mPanel, {
                            {"Btn_quantou", hand(FINGER_ROCK)},
                            {"Btn_jiandao", hand(FINGER_SCISSORS)},
                            {"Btn_bu", hand(FINGER_PAPER)},
                            {"addGuessBtn", [this] { LoveController::buyGuessCountInfo(mStage.getPetId()); }},
                            {"Btn_again", accept},
                            {"Btn_win", [this] { onChangeMingEnter(); }},
                        });
    for (const char* name : {"Btn_quantou", "Btn_jiandao", "Btn_bu", "Btn_again", "Btn_win"})
        setDeliberate({mPanel->need(name)});
    bindButton(mPreview, [this] { mPreview->setVisible(false); });
    for (int box = 0; box < kBoxes; ++box)
        bindButton(mPanel->need(format("Btn_win%d", box + 1)), [this, box] { onViewGuessPrize(box); });

    const VipBuyPanels::Wording wording{.question = "是否购买1次猜拳次数？",
                                        .verb = "购买",
                                        .usedUp = "今日购买猜拳次数已用完",
                                        .left = "该角色今日购买次数:",
                                        .noMore = "今日购买猜拳次数已用完",
                                        .vipPage = VipPanel::Privileges,
                                        .purchasePopsUp = true};
    mBuyPanels = VipBuyPanels::addTo(stage.getScreen(), 3, wording, [this] {
        if (checkGold(guessing().guessCountPrice)) LoveController::buyGuessCount(mStage.getPetId());
    });
}

void LoveGuessView::initDrink() {
    LoveModel::getInstance()->getUnshown().guessGoodwillGains.clear();
    love::showPortrait(mPanel, "Img_hero", mStage.getPetId());
    const HeroParam* lead = HeroModel::getInstance()->getMainHero();
    setPicture(
        mPanel, "Img_lead",
        ResourceUtils::getHeroCompleteCardPath(lead && lead->sexTyp ? kFemaleProtagonist : kMaleProtagonist));
    mHeroCard.waitOutside();
    mLeadCard.waitOutside();
    setShown(mPanel, "Img_di1", true);
    setFingerGuseePanelInfo();
    showPhase(Phase::Start);
}

void LoveGuessView::enterDrink() {
    mHeroCard.enter();
    mLeadCard.enter();
    mStage.getTalkBox().enter([this] { mStage.setHeroRandFingerSay("begainAnswer"); });
}

void LoveGuessView::exitDrink() {
    stopHands();
    mHeroCard.leave();
    mLeadCard.leave();
    setShown(mPanel, "Img_di1", false);
    mPreview->setVisible(false);
}

void LoveGuessView::onEvent(int event) {
    switch (event) {
        case LOVE_EVENT_FINGER_GUESS:
            return setFingerGuseeInfo(guessing().outcome);
        case LOVE_EVENT_CHANGE_GUESS:
            if (mChangeToWin) return setFingerGuseeInfo(FINGER_WIN);
            setFingerAddlove();
            mHero.showPopReward();
            setFingerGuseePanelInfo();
            return showPhase(Phase::Start);
        case LOVE_EVENT_GUESS_COUNT_INFO:
            return offerGuess();
        case LOVE_EVENT_HERO_LIST:
        case LOVE_EVENT_GUESS_COUNT_BUY:
            return setFingerGuseePanelInfo();
        case LOVE_EVENT_GUESS_PRIZE:
            setFingerGuseePanelInfo();
            return showClaimedPrize();
    }
}

void LoveGuessView::onRefused(int command) {
    if (command == LoveController::kFingerGuess) showPhase(Phase::Start);
    if (command != LoveController::kChangeGuess) return;
    showHands(love::getHeroHand(mChosenHand, guessing().outcome), mChosenHand);
    showPhase(Phase::Change);
}

// --- the board

void LoveGuessView::showPhase(Phase phase) {
    stopHands();
    mGuessInputReady = phase == Phase::Start || phase == Phase::Change;
    mPanel->need("Pnl_began")->setOpacity(255);
    setShown(mPanel, "Pnl_began", phase == Phase::Start);
    setShown(mPanel, "Pnl_reward", phase == Phase::Start);
    setShown(mPanel, "Pnl_finger", phase != Phase::Start);
    setShown(mPanel, "Img_result", phase == Phase::Result || phase == Phase::Change);
    setShown(mPanel, "changeMing", phase == Phase::Change);
    setText(mPanel, "Lab_cost", guessing().changeGuessPrice);
}

void LoveGuessView::stopHands() {
    mPanel->unschedule(kAwaitReply);
    for (const char* name : {"Img_go1", "Img_go2", "Pnl_began", "Img_result"}) {
        mPanel->need(name)->stopAllActions();
        mPanel->need(name)->setRotation(0);
    }
}

void LoveGuessView::showHands(FINGER_ENTER_TYPE heros, FINGER_ENTER_TYPE own) {
    setPicture(mPanel, "Img_go1", ResourceUtils::getIconGlobalPath(kHandPictures[heros - 1]));
    setPicture(mPanel, "Img_go2", ResourceUtils::getIconGlobalPath(kHandPictures[own - 1]));
}

void LoveGuessView::setFingerGuseePanelInfo() {
    const LOVE_HERO_INFO hero = mStage.getHero();
    const auto prizes = love::getGuessPrizes(hero.petId);
    for (int box = 0; box < kBoxes; ++box) {
        Widget* button = mPanel->need(format("Btn_win%d", box + 1));
        const bool exists = box < std::ssize(prizes);
        setText(mPanel, format("Lab_win%d", box + 1), exists ? format("%d胜", prizes[box].wins) : "");
        button->setVisible(exists);
        button->setBright(!isClaimed(hero, box));
        button->stopAllActions();
        button->setScale(1);
        if (exists && !isClaimed(hero, box) && hero.guessRcount >= prizes[box].wins)
            button->runAction(repeatForever(sequence({scaleTo(0.1f, 1.1f), delay(0.2f), scaleTo(0.3f, 1)})));
    }
    setText(mPanel, "Lab_tips", format("当前胜利%d次", hero.guessRcount));
    setText(mPanel, "Lab_Times", format("(剩余次数：%d)", hero.guessCount));
}

// --- a round

void LoveGuessView::onFingerEnter(FINGER_ENTER_TYPE hand) {
    if (mStage.getHero().guessCount < 1) return LoveController::buyGuessCountInfo(mStage.getPetId());
    if (!mGuessInputReady) return;
    mChosenHand = hand;
    setShown(mPanel, "Pnl_reward", false);
    shake([this] {
        LoveController::fingerGuess(mStage.getPetId(), mChosenHand);
        awaitReply(LoveController::kFingerGuess);
    });
}

void LoveGuessView::onChangeMingEnter() {
    if (!mGuessInputReady || !checkGold(guessing().changeGuessPrice)) return;
    shake([this] {
        mChangeToWin = true;
        LoveController::changeGuess(mStage.getPetId(), LoveController::kPayForWin);
        awaitReply(LoveController::kChangeGuess);
    });
}

void LoveGuessView::awaitReply(int command) {
    // The hands hide every button: a player who gives up on the reply needs them back.
    mPanel->schedule(kAwaitReply, [this, command](float) {
        if (isRequestPending(command)) return;
        onRefused(command);
        LoveController::getHeroListInfo();  // the round may have been counted
    });
}

void LoveGuessView::shake(std::function<void()> send) {
    mGuessInputReady = false;
    auto begin = [this, send = std::move(send)] {
        showPhase(Phase::Shaking);
        showHands(FINGER_ROCK, FINGER_ROCK);
        mPanel->need("Img_go1")->runAction(swing(-1));
        mPanel->need("Img_go2")->runAction(sequence({swing(1), call(send)}));
    };
    mPanel->need("Pnl_began")->runAction(sequence({fadeOut(0.3f), call(begin)}));
}

void LoveGuessView::setFingerGuseeInfo(int outcome) {
    setFingerGuseePanelInfo();
    if (outcome < FINGER_WIN || outcome > FINGER_DRAW) return showPhase(Phase::Start);
    showPhase(Phase::Result);
    showHands(love::getHeroHand(mChosenHand, outcome), mChosenHand);
    setFingerFailWinTips(outcome);
    mStage.setHeroRandFingerSay(kOutcomes[outcome - 1].answer);
    if (outcome == FINGER_WIN) mHero.showPopReward();
}

void LoveGuessView::setFingerFailWinTips(int outcome) {
    setPicture(mPanel, "Img_result", ResourceUtils::getIconGlobalPath(kOutcomes[outcome - 1].stamp));
    Widget* stamp = mPanel->need("Img_result");
    stamp->setOpacity(0);
    stamp->setScale(0.1f);
    Action* goOn = outcome == FINGER_WIN
                       ? sequence({delay(1), call([this] { setFingerAddlove(); }), delay(1), fadeOut(0.3f),
                                   call([this] { showPhase(Phase::Start); })})
                       : sequence({delay(0.5f), call([this] { showPhase(Phase::Change); })});
    stamp->runAction(sequence({together({scaleTo(0.3f, 1), fadeIn(0.3f)}), goOn}));
}

void LoveGuessView::setFingerAddlove() {
    love::floatGain(mPanel, 1, LoveModel::getInstance()->getUnshown().guessGoodwillGains,
                    love::Gain::Goodwill);
}

// --- boxes and more guesses

void LoveGuessView::onViewGuessPrize(int index) {
    const LOVE_HERO_INFO hero = mStage.getHero();
    const auto prizes = love::getGuessPrizes(hero.petId);
    if (index >= std::ssize(prizes)) return;
    const love::GuessPrize& prize = prizes[index];
    if (!isClaimed(hero, index) && hero.guessRcount >= prize.wins)
        return LoveController::getGuseePrize(hero.petId, index);

    ItemCounts slots = prize.items;
    slots.resize(2, {-1, 0});
    slots.push_back({prize.friendShip >= 1 ? love::getFriendshipItem() : -1, prize.friendShip});
    for (int slot = 0; slot < std::ssize(slots); ++slot) {
        Widget* place = mPreview->need(format("Pnl_Item%d", slot + 1));
        place->setVisible(putItemIcon(place, slots[slot]) != nullptr);
        setText(mPreview, format("Lab_ItemName%d", slot + 1), getItemName(slots[slot].id));
    }
    setText(mPreview, "Lab_Count", prize.wins);
    mPreview->setVisible(true);
    ActionCreator::runCommDlgAction(mPreview->need("Img_di2Prize"), nullptr);
}

void LoveGuessView::showClaimedPrize() {
    std::vector<PopRewardItem> rewards;
    for (ItemCount item : LoveModel::getInstance()->getLoveItems()) {
        if (item.id == love::getFriendshipItem())
            rewards.push_back(PopRewardItem_FriendShip(item.count));
        else
            rewards.push_back(PopRewardItem_Tool(item.count, item.id));
    }
    if (!rewards.empty()) PopReward::show(rewards);
}

void LoveGuessView::offerGuess() {
    const int allowed = std::max(guessing().guessBuyTotal, 0);
    VipBuyPanels::Terms terms{.price = guessing().guessCountPrice,
                              .left = allowed - std::clamp(guessing().guessBuyNum, 0, allowed),
                              .allowed = allowed};
    getNextValidVip(terms);
    mBuyPanels->offer(terms);
}
