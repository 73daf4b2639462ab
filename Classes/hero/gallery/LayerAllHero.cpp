/*
 * Shows the gallery as a scrolling grid of hero cards with tabs by job. The first cards are made
 * at once and update adds the others one at a time; mCards follows the order of mTemplateIds,
 * while the scroll view holds only the cards of the current tab. Until the opening fade is over,
 * mReady holds back touches and the placing of late cards. A tap runs through onCardTouched to
 * openCard, which opens the hero, recruits him or shows his details.
 */
#include "hero/gallery/LayerAllHero.h"

#include <cmath>

#include "Utils/SoundUtils.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "engine/ui/CheckBox.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "hero/gallery/GalleryOrder.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/popups/LayerGetCard.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10006;
constexpr int kColumns = 4;
// Two rows of four, as many as the view shows at once.
constexpr size_t kFirstCards = 8;
/// A finger that goes further than this scrolls, and opens nothing.
constexpr float kLongestTap = 30;

struct Tab {
    int job;
    const char* box;
    const char* panel;
};

constexpr Tab kTabs[] = {{-1, "CB_quanbu", "Panel_quanbu"},
                         {2, "CB_gongji", "Panel_gongji"},
                         {1, "CB_fangyu", "Panel_fangyu"},
                         {3, "CB_fuzhu", "Panel_fuzhu"},
                         {4, "CB_xianshou", "Panel_xianshou"}};

/// Four columns and two rows fill the view evenly.
Size gapsOf(Size view, Size card) {
    // Four columns have five gaps and two rows have three. A view of 1000 by 620 with cards of 200
    // by 280 gives gaps of 40 and 20.
    return {std::trunc((view.width - kColumns * card.width) / (kColumns + 1)),
            std::trunc((view.height - 2 * card.height) / 3)};
}

}  // namespace

bool LayerAllHero::init() {
    HeroRecruitController::getInstance();  // hears the replies from now on
    initUI();
    initHeroList();
    // Comes after the first cards are made, because the grid takes its measures from one of them.
    switchTab(kAllJobs);
    return true;
}

void LayerAllHero::initUI() {
    Widget* root = loadLayout(this, "Image/UINewhero/UINewhero_main.ExportJson", kHallBackdrop);
    Widget* barHolder = root->need("Panel_gundongtiao");
    mTabs = root->need("Panel_fenye");
    mView = root->need<ScrollView>("SV_yingxiong");

    const auto [width, height] = root->getContentSize();
    mView->setContentSize(
        {width - barHolder->getContentSize().width - mTabs->getContentSize().width, height});
    CustomScrollBar::addTo(mView, barHolder);

    bindButton(mTabs->need("Button_guanbi"), Screens::enterCity);
    for (const Tab& tab : kTabs)
        bindButton(mTabs->need(tab.panel), [this, job = tab.job] { switchTab(job); });
}

void LayerAllHero::initHeroList() {
    mTemplateIds = listGalleryTemplates();
    while (mCards.size() < std::min(kFirstCards, mTemplateIds.size()))
        addCard();
    scheduleUpdate();
}

void LayerAllHero::addCard() {
    // The number of cards made so far is the index of the next template, so the card is appended
    // only after this.
    auto* card = UIHeroCard::create(mTemplateIds[mCards.size()],
                                    LayoutReader::need("Image/UICommon/Card_hero.ExportJson"));
    card->setTouchEnabled(true);
    if (card->isRecruitable()) setDeliberate({card});
    card->addTouchEventListener([this, card](Widget*, TouchEventType type) { onCardTouched(card, type); });
    mCards.push_back(card);
}

void LayerAllHero::update(float) {
    if (mCards.size() == mTemplateIds.size()) return unscheduleUpdate();
    addCard();
    // Before the fade ends the card is only stored; showCardAnimation places it later.
    if (mReady) placeCard(mCards.back());
}

void LayerAllHero::onEnter() {
    HeroModel::getInstance()->addObserver(this);
    // The first entry fades in the fresh cards. Later entries refresh them, since the layer hears
    // no events between onExit and onEnter.
    if (std::exchange(mFirstEntry, false)) return showCardAnimation();
    updateUI();
    scheduleOnce("LayerAllHero::onEnter",
                 [](float) { GuideManager::getInstance()->startGuide(kGuideInterface); });
}

void LayerAllHero::onExit() {
    releaseCard();
    // Asks first whether the model still exists, so that leaving doesn't call getInstance on one
    // that is gone.
    if (HeroModel::exists()) HeroModel::getInstance()->removeObserver(this);
}

void LayerAllHero::showCardAnimation() {
    constexpr float kSeconds = 0.35f;
    setChildrenTouchable(
        false);  // the tutorial points at a place in the list, which mustn't be scrolled by then
    for (UIHeroCard* card : mCards) {
        card->setOpacity(0);
        card->runAction(easeSineOut(fadeIn(kSeconds)));
    }
    // Cards that update made during the fade are placed here. If 8 faded and 20 exist by now,
    // cards 8 to 19 are added in order, and update places the ones after them itself.
    runAction(sequence({delay(kSeconds), call([this, faded = mCards.size()] {
                            mReady = true;
                            setChildrenTouchable(true);
                            for (size_t i = faded; i < mCards.size(); ++i)
                                placeCard(mCards[i]);
                            GuideManager::getInstance()->startGuide(kGuideInterface);
                        })}));
}

void LayerAllHero::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.id != HeroRecruitController::kRecruit) return;
    // The cards are refreshed where they stand; the order from initHeroList isn't worked out
    // again.
    updateUI();
    const int* templateId = event.data.as<int>();
    if (auto* welcome = templateId ? LayerGetCard::create(*templateId, false, 0, nullptr) : nullptr)
        welcome->show(this, stacking::kMessage);
}

std::vector<int> LayerAllHero::getPlace() const {
    return {mCurrentTab, getScrolledAway(mView)};
}

void LayerAllHero::goTo(const std::vector<int>& place) {
    // The tab goes first, because switching jumps to the top and would undo the scrolling.
    switchTab(place[0]);
    scrollAway(mView, place[1]);
}

void LayerAllHero::updateUI() {
    for (UIHeroCard* card : mCards)
        card->updateUI();
}

// --- the grid

void LayerAllHero::switchTab(int job) {
    // Tapping the current tab again leaves the scroll position alone.
    if (job == mCurrentTab) return;
    mCurrentTab = job;
    for (const Tab& tab : kTabs)
        mTabs->need<CheckBox>(tab.box)->setSelected(tab.job == job);
    showHeroList(job);
    // Scrolling still under way would carry the new list away from the top.
    mView->stopScrolling();
    mView->jumpToTop();
}

int LayerAllHero::getHeroCountByJob(int job) const {
    // Counts templates rather than cards, so the height is right while cards are still being made.
    return static_cast<int>(std::ranges::count_if(mTemplateIds, [job](int id) {
        return job == kAllJobs ||
               DataManager::getInstance()->searchCharacterById(id)->getIntData("jobType") == job;
    }));
}

void LayerAllHero::showHeroList(int job) {
    // Not cleaned up: a card's light goes on when its tab comes back.
    for (UIHeroCard* made : mCards)
        made->removeFromParent(false);
    releaseCard();
    if (mCards.empty()) return;
    const Size view = mView->getContentSize(), card = mCards.front()->getContentSize();
    const float gap = gapsOf(view, card).height;
    // Nine heroes make 9 / 4 + 1 = 3 rows; with cards 280 high and gaps of 20 the container is 3 *
    // 300 + 20 = 920 high.
    const int rows = getHeroCountByJob(job) / kColumns + 1;
    mView->setInnerContainerSize({view.width, rows * (card.height + gap) + gap});
    for (UIHeroCard* made : mCards)
        placeCard(made);
}

void LayerAllHero::placeCard(UIHeroCard* card) {
    if (mCurrentTab != kAllJobs && card->getHeroJobType() != mCurrentTab) return;
    // The next free place is the number of cards already in the view, so a card may be placed only
    // once per filling, and in the order of mCards.
    const int place = static_cast<int>(mView->getChildren().size());
    const int column = place % kColumns, row = place / kColumns;
    const Size size = card->getContentSize(), gaps = gapsOf(mView->getContentSize(), size);
    // Positions are centres, and y grows upwards. The fifth card is in column 0 and row 1: with
    // the sizes above, x is 240 - 100 = 140 and y is 920 - 600 + 140 = 460.
    card->setPosition(
        (column + 1) * (size.width + gaps.width) - size.width / 2,
        mView->getInnerContainerSize().height - (row + 1) * (size.height + gaps.height) + size.height / 2);
    mView->addChild(card);
}

// --- touching a card

void LayerAllHero::onCardTouched(UIHeroCard* card, TouchEventType type) {
    if (type == TouchEventType::Began && mReady) {
        mPressedCard = card;
        card->setScale(0.95f);
        return;
    }
    // Once the finger has gone too far no card is pressed, so the rest of that touch ends here.
    if (card != mPressedCard) return;
    const Vec2 way = card->getTouch().position - card->getTouch().start;
    // A move of 18 by 24 is exactly 30 and still counts as a tap.
    if (type == TouchEventType::Moved && std::hypot(way.x, way.y) <= kLongestTap) return;

    releaseCard();
    if (type != TouchEventType::Ended) return;
    SoundUtils::playSoundEffect(kClickSound);
    // Opened from the scheduler, outside the touch handler, and by id, so the callback doesn't
    // depend on the card.
    scheduleOnce("LayerAllHero::onTouchEnd", [this, id = card->getTemplateId()](float) { openCard(id); });
}

void LayerAllHero::releaseCard() {
    if (mPressedCard) std::exchange(mPressedCard, nullptr)->setScale(1);
}

void LayerAllHero::openCard(int templateId) {
    if (const HeroParam* hero = HeroModel::getInstance()->searchHeroByTemplateId(templateId))
        return Screens::pushHero(hero->id);
    if (!isRecruitableById(templateId)) return Screens::showHeroInfo(this, templateId);
    // The template's transNeed names the fragment item. The request wants the id of its backpack
    // entry, so without an entry nothing is sent.
    const int chips = DataManager::getInstance()->searchToolById(templateId)->getIntData("transNeed");
    if (const tagTOOL_INFO* entry = ToolModel::getInstance()->GetToolInfoBytemplateId(chips))
        HeroRecruitController::sendRecruitMsg(entry->id);
}
