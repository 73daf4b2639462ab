#include "affection/window/LoveHeroView.h"

#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "affection/LoveWidgets.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr int kGuide = 10039;

void showGameButton(Widget* button, const LOVE_HERO_INFO& hero, love::Game game, bool hasTurns) {
    const auto level = love::getLevelFor(game);
    const bool open = hero.isUnlocked() && (!level || hero.level >= *level);
    button->setBright(open);
    setShown(button, "Img_mark", open && (!level || hasTurns));
}

}  // namespace

LoveHeroView::LoveHeroView(LoveStage& stage)
    : mStage(stage),
      mPanel(stage.getRoot()->need("Pnl_hero")),
      mFavour(mPanel->need("Pnl_favour")),
      mPortrait(mPanel->need("Img_hero"), SlidingWidget::kLeft),
      mBonuses(mPanel->need("Pnl_shuxing"), SlidingWidget::kRight),
      mButtons{{{mPanel->need("Btn_gift"), SlidingWidget::kRight},
                {mPanel->need("Btn_play"), SlidingWidget::kRight},
                {mPanel->need("Btn_drink"), SlidingWidget::kRight}}} {}

// --- coming and going

void LoveHeroView::initHero() {
    love::showPortrait(mPanel, "Img_hero", mStage.getPetId());
    stop();
    showActions(false);
    mPortrait->setVisible(false);
    mFavour->setVisible(false);
    setHeroUpdtaInfo();
    mStage.say("");
}

void LoveHeroView::enterHero(bool withGuide) {
    auto bringActions = [this, withGuide] {
        showActions(true);
        for (const SlidingWidget& button : mButtons) {
            std::vector<Action*> steps{together({moveTo(0.2f, button.getHome()), fadeIn(0.2f)}),
                                       scaleTo(0.1f, 1.2f), scaleTo(0.1f, 1)};
            if (withGuide && &button == &mButtons.front())
                steps.push_back(call([] { GuideManager::getInstance()->startGuide(kGuide); }));
            button->setPosition(mPortrait.getHome());
            button->setOpacity(0);
            button->runAction(sequence(steps));
        }
        mBonuses.waitOutside();
        mBonuses.enter(nullptr, 0.2f);
        mFavour->setVisible(true);
        mStage.setHeroRandSay(mStage.getHero().isUnlocked() ? "opening" : "unlockAnswer");
    };
    mPortrait->setVisible(true);
    mPortrait->setOpacity(0);
    mPortrait->runAction(sequence({fadeIn(SlidingWidget::kEnterSeconds), call(bringActions)}));
    mStage.getTalkBox().enter();
}

void LoveHeroView::stepAside(Vec2 way, float scale, bool withFavour) {
    stop();
    showActions(false);
    mFavour->setVisible(withFavour);
    movePortrait(way, scale);
}

void LoveHeroView::comeBack() {
    movePortrait({}, 1);
    showActions(true);
    mFavour->setVisible(true);
    mStage.getTalkBox().enter([this] { mStage.setHeroRandSay("opening"); });
}

void LoveHeroView::stop() {
    mPortrait.rest();
    mBonuses.rest();
    for (const SlidingWidget& button : mButtons)
        button.rest();
}

void LoveHeroView::showActions(bool shown) {
    mBonuses->setVisible(shown);
    for (const SlidingWidget& button : mButtons)
        button->setVisible(shown);
}

void LoveHeroView::movePortrait(Vec2 way, float scale) {
    mPortrait->setVisible(true);
    mPortrait->stopAllActions();
    mPortrait->runAction(together({moveTo(0.2f, mPortrait.getHome() + way), scaleTo(0.2f, scale)}));
}

// --- what it tells

void LoveHeroView::setHeroUpdtaInfo() {
    const LOVE_HERO_INFO hero = mStage.getHero();
    LoveModel* model = LoveModel::getInstance();
    setText(mStage.getRoot(), "hero_name", getItemName(mStage.getPetId()));
    mPanel->need("Btn_gift")->setBright(hero.isUnlocked());
    showGameButton(mPanel->need("Btn_play"), hero, love::Game::Treasure,
                   hero.playCount >= 1 && model->getTreasure().playNum >= 1);
    showGameButton(mPanel->need("Btn_drink"), hero, love::Game::Guessing,
                   hero.guessCount >= 1 && (hero.guessTyp || model->getGuessing().drinkHero >= 1));
    initHeroAttribute();
    setHerofavour();
}

void LoveHeroView::initHeroAttribute() {
    const LOVE_HERO_INFO hero = mStage.getHero();
    love::showBonuses(mBonuses.get(), hero);
    setShown(mBonuses.get(), "Img_Tips", !hero.isUnlocked());
    setShown(mBonuses.get(), "Lab_friendship", hero.isUnlocked());
    setText(mBonuses.get(), "Lab_friendship", hero.friendShip);
}

void LoveHeroView::setHerofavour() {
    const LOVE_HERO_INFO hero = mStage.getHero();
    // By the level: a held gift moves it ahead of the hero's `loveType`.
    const int loveType = love::getLoveType(hero.level);
    const bool known = loveType >= 1, top = love::isTopLevel(hero.level);
    setPicture(mFavour, known ? "Img_relation" : "Img_relation_0", love::getRelationPath(loveType));
    setShown(mFavour, "Img_relation", known);
    setShown(mFavour, "Img_relation_0", !known);
    setShown(mFavour, "Lab_level", known);
    setText(mFavour, "Lab_level", top ? "满级" : format("LV%d", love::getShownLevel(hero.level)));
    setShown(mFavour, "imgMax", top);
    for (const char* name : {"AtlasLabel_24", "Img_gang", "AtlasLabel_24_0"})
        setShown(mFavour, name, !top);
    if (top) return setBar(mFavour, "ProgressBar_27", 1, 1);
    const int need = love::getGoodwillNeeded(hero.level);
    setText(mFavour, "AtlasLabel_24", known ? hero.goodWill : 0);
    setText(mFavour, "AtlasLabel_24_0", need);
    setBar(mFavour, "ProgressBar_27", hero.goodWill, need);
}

// --- rewards

void LoveHeroView::showPopReward() {
    const ItemCounts rewards = std::exchange(LoveModel::getInstance()->getUnshown().extraRewards, {});
    if (rewards.empty()) return setUpGradePrize();
    PopReward::showItems(rewards, mStage.getScreen(), [this] { setUpGradePrize(); });
}

void LoveHeroView::setUpGradePrize() {
    if (!love::showLevelUp(mStage.getScreen(), 1, mStage.getPetId())) return;
    LoveController::getHeroListInfo();
    initHeroAttribute();
}
