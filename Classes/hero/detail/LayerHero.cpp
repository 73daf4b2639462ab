/*
 * Builds the hero screen and keeps its list, tabs and panels in step with one chosen hero. He is
 * held as an id and looked up whenever he is needed. After init, showHeroList fills the list and
 * chooses him; later choices come from clicks on the icons, and both ways lead through
 * setCurrentHeroId, which redraws everything. Replies arrive as events in updateSelf, which
 * redraws only what they touch. The models are observed only between onEnter and onExit, so a
 * return to the screen redraws what may have changed meanwhile.
 */
#include "hero/detail/LayerHero.h"

#include "Utils/ResourceUtils.h"
#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "hero/dialogs/LayerHeroLevel.h"
#include "lineup/starsign/StarsSuController.h"
#include "lineup/starsign/StarsSuModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/UIToolHeader.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10002;
constexpr int kTalentsChanged = 10018;
constexpr float kHeroCellHeight = 120;
// The level dialog's name as a child of this layer, by which getPlace() tells whether it is open.
constexpr char kLevels[] = "levels";
/// In the order of the tabs.
constexpr const char* kPanels[] = {"Panel_kapai", "Panel_grow", "Panel_shuxing", "Panel_growstar"};

bool passes(FUNCTION_TYPE gate) {
    return GuideManager::getInstance()->isFunctionOpen(gate, true);
}

}  // namespace

LayerHero::LayerHero() = default;
LayerHero::~LayerHero() = default;

bool LayerHero::init() {
    HeroController::getInstance();  // hears the replies from now on
    // Goes first: it loads mRoot, in which the list and the panels are looked up.
    initUI();
    initHeroList();
    initDisplay();
    initEquipIcons();
    initAdvancePanel();
    initStarPanel();
    return true;
}

void LayerHero::initUI() {
    mRoot = loadLayout(this, "Image/UIArray/UIArray.ExportJson", kHallBackdrop);
    mMiddle = mRoot->need("Panel_juese");
    mMainHeroRow = mMiddle->need("Panel_zhujueanniu");
    mHeroRow = mMiddle->need("Panel_yingxionganniu");
    // The Card panel's place in the layout serves as the resting place of all four panels when
    // they slide in.
    mPanelHome = getPanel(Tab::Card)->getPosition();

    auto openAdvance = [this] {
        if (passes(FUNCTION_HERO_GROWTH)) openTab(Tab::Advance);
    };
    auto openTalents = [] {
        if (passes(FUNCTION_TALENT)) Screens::pushTalent();
    };
    // Both rows have these three buttons. The protagonist's row adds talents and the star sign,
    // the other one levels and stars.
    for (Widget* row : {mMainHeroRow, mHeroRow})
        bindButtons(row, {{"Button_juexing", openAdvance},
                          {"Button_jineng", [this] { openTab(Tab::Card); }},
                          {"Button_shuxing", [this] { openTab(Tab::Attributes); }}});
    bindButtons(mMainHeroRow,
                {{"Button_tianfu", openTalents}, {"Button_xingxiu", [this] { onBtnStarsClicked(); }}});
    bindButtons(mHeroRow, {{"Button_shengji", [this] { openLevels(); }},
                           {"Button_shengxing", [this] { onBtnStarsClicked(); }}});
    bindButton(mRoot->need("Panel_liebiao/Button_fanhui"), [] { ScreenScene::goBack(true); });
}

// Looked up anew at each call, since a merged reply can remove heroes and a kept pointer would
// then lead nowhere.
HeroParam* LayerHero::getCurHero() const {
    return HeroModel::getInstance()->searchHeroById(mCurHeroId);
}

// --- coming and going

void LayerHero::onEnter() {
    HeroModel::getInstance()->addObserver(this);
    MainModel::getInstance()->addObserver(this);
    StarsSuModel::getInstance()->addObserver(this);
    // On the first entry only the star sign is asked for; filling the screen is left to
    // showHeroList.
    if (std::exchange(mIsFirstEnter, false)) {
        // The protagonist's red dot needs the star sign.
        askServer(this, [] {
            if (!StarsSuModel::getInstance()->isLoaded()) StarsSuController::getInstance()->onGetStarsInfo();
        });
    } else {
        // It has heard nothing while another scene lay over it.
        updateAllEquip();
        updateUIAttri();
        updateAdvInfo();
        updateHeroRedFlag();
        updateEquipRedFlag();
        updateFateUI();
        updateHeroStarUpInfo();
        updateHeroCard();
        scrollHeroList();
    }
    setScrollViewClickEnabled(true);
    setAdvBreakBtnClickEnabled(true);
    showEnterAnimation();
    showBtnEnterAnimation();
    GuideManager::getInstance()->startGuideNextFrame(kGuideInterface);
}

void LayerHero::onExit() {
    // Asks whether the model still exists, so that a screen that closes after the models are gone
    // doesn't call on them.
    if (HeroModel::exists()) HeroModel::getInstance()->removeObserver(this);
    if (MainModel::exists()) MainModel::getInstance()->removeObserver(this);
    if (StarsSuModel::exists()) StarsSuModel::getInstance()->removeObserver(this);
}

/// The hero, the tab, and which dialog he is strengthened in.
std::vector<int> LayerHero::getPlace() const {
    // goTo() reads the values back by position, so the two must change together. {7, 3, 1, 0} is
    // hero 7 on the StarUp tab, with the almighty panel open and no level dialog.
    return {mCurHeroId, static_cast<int>(mCurTab), mAlmightyPanel->isVisible(),
            getChildByName(kLevels) != nullptr};
}

void LayerHero::goTo(const std::vector<int>& place) {
    showHeroList(place[0]);
    // If that hero is gone, showHeroList has chosen the first one instead, and the old tab and
    // dialogs are not opened for him.
    if (mCurHeroId != place[0]) return;
    openTab(static_cast<Tab>(place[1]));
    mAlmightyPanel->setVisible(place[2]);
    if (place[3]) openLevels();
}

void LayerHero::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    // Silver that is bought in the middle of an advance changes what he can afford.
    if (event.sender == MainModel::getInstance()) updateAdvInfo();

    // Event numbers count only when they come from HeroModel; those of other senders are replaced
    // by 0, so that an equal number isn't taken for a hero command.
    switch (event.sender == HeroModel::getInstance() ? event.id : 0) {
        case HeroController::kAdvance:
            // The events for an advance and for a star must carry the hero's id as an int, which
            // is read here without a test. The one for equipment may come without an item and then
            // shows no glow.
            onAdvanced(*event.data.as<int>());
            break;
        case HeroController::kStarUp:
            onStarGained(*event.data.as<int>());
            break;
        case HeroController::kExchangeChips:
            updateChipsDetails();
            break;
        case HeroController::kUseExpItem:
            updateUIAttri();
            updateAdvInfo();
            break;
        case kTalentsChanged:
            updateHeroCard();
            break;
        case HeroController::kEquipPutOn:
            updateAllEquip();
            updateUIAttri();
            updateAdvInfo();
            if (const int* itemId = event.data.as<int>()) showEquipGlow(*itemId);
            break;
    }
    // Done after every event, whoever sent it: coins, items and the star sign can all change what
    // a red dot says.
    updateHeroRedFlag();
    updateEquipRedFlag();
}

// --- the list

void LayerHero::initHeroList() {
    Widget* frame = mRoot->need("Panel_liebiao/Pnl_HeroList2");
    // The cells are filled from mHeroIds by index, so the list's count must match its size.
    mList = LazyList::createIn(frame, {{frame->getContentSize().width, kHeroCellHeight}}, nullptr,
                               [this](Widget* cell, int index) { fillHeroIcon(cell, mHeroIds[index]); });
    mList->setName("ScrollView_liebiao");
    mList->addEventListener([this](ScrollView*, ScrollEvent) { updateShades(); });
}

void LayerHero::showHeroList(int heroId) {
    mHeroIds.clear();
    for (const HeroParam* hero : HeroModel::getInstance()->getHeroList())
        mHeroIds.push_back(hero->id);
    // With no heroes the list and the chosen hero stay as they were.
    if (mHeroIds.empty()) return;
    // The ids have to be in place before this, because filling a cell reads them.
    mList->setCount(mHeroIds.size());
    // An id that isn't in the list, such as 0, gives the first hero.
    setCurrentHeroId(std::ranges::count(mHeroIds, heroId) ? heroId : mHeroIds.front());
    updateShades();
    scrollHeroList();
}

void LayerHero::fillHeroIcon(Widget* cell, int heroId) {
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(heroId);
    // The ids were copied when the list was built, so a hero may have gone since; his cell is then
    // emptied.
    if (!hero) return cell->removeAllChildren();
    // An icon that stays with its hero is kept: a finger may be on it.
    auto* icon = static_cast<UIToolHeader*>(cell->getChildByTag(heroId));
    // The icon's tag is its hero's id. A cell that now serves another hero finds no such tag and
    // gets a new icon; otherwise only the values below are refreshed.
    if (!icon) {
        icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(hero->resId),
                                    ResourceUtils::getIconGlobalPath("btn_kuang_juese_1.png"),
                                    ResourceUtils::getIconGlobalPath("btn_kuang_juese_2.png"));
        icon->setTag(heroId);
        icon->setName(format("Hero_%d", hero->templateId));
        bindButton(icon, [this, heroId] {
            // Choosing a hero redraws much of the screen, so it is left to the scheduler and
            // doesn't run inside the icon's own click.
            scheduleOnce("LayerHero::onHeroListClick", [this, heroId](float) { onHeroListClicked(heroId); });
        });
        putInto(cell, icon);
    }
    icon->setIconQua(hero->qua);
    icon->setQuaCornerIcon(hero->templateId, hero->advLvl, false);
    icon->setStarsNum(hero->stars, kStarsInsideBottom);
    icon->setLvlWithoutBg(hero->level);
    icon->setRedIconFlag(hero->hasRedDot());
    icon->setSelected(heroId == mCurHeroId);
}

void LayerHero::scrollHeroList() {
    const auto place = std::ranges::find(mHeroIds, mCurHeroId) - mHeroIds.begin();
    // Dividing by the count less one puts the first hero at 0 and the last at 100: of 11 heroes
    // the sixth has place 5 and gives 50.
    mList->scrollToPercentVertical(100 * share(place, std::ssize(mHeroIds) - 1), 0.5f);
}

void LayerHero::updateShades() {
    const float percent = mList->getScrolledPercent().y;
    // A list that fits its frame needs no shade. A longer one shows the second at 0 percent, both
    // at 50 and the first at 100; the margin of 1 percent allows for a list that rests just short
    // of its end.
    const bool scrolls = mList->getInnerContainerSize().height > mList->getContentSize().height;
    setShown(mRoot, "Panel_liebiao/Pnl_HeroList2/Image_zhezhao_1", scrolls && percent > 1);
    setShown(mRoot, "Panel_liebiao/Pnl_HeroList2/Image_zhezhao_2", scrolls && percent < 99);
}

void LayerHero::setScrollViewClickEnabled(bool enabled) {
    mList->setEnabled(enabled);
}

void LayerHero::onHeroListClicked(int heroId) {
    setCurrentHeroId(heroId);
    showEnterAnimation();
}

void LayerHero::setCurrentHeroId(int heroId) {
    // Choosing the same hero again redraws nothing, so what has changed about him must come
    // through the update methods.
    if (heroId == 0 || heroId == mCurHeroId) return;
    mCurHeroId = heroId;
    // Both snapshots belong to the hero shown before, and would otherwise be compared with the new
    // one's values.
    HeroModel::getInstance()->clearBaseAttriParam();
    HeroModel::getInstance()->clearAdvAttriParam();
    const HeroParam* hero = getCurHero();
    // The protagonist has no StarUp tab: his star button leads to the star sign. If that tab is
    // open when he is chosen, Attributes takes its place.
    if (hero && hero->isMainHero() && mCurTab == Tab::StarUp) openTab(Tab::Attributes);
    updateAllUI();
}

// For a change of hero: the figure and the card are put in anew here, while a return to the screen
// only updates the card.
void LayerHero::updateAllUI() {
    updateFateUI();
    addHeroSpine();
    updateAllEquip();
    updateUIAttri();
    updateAdvInfo();
    updateHeroStarUpInfo();
    addHeroCard();
    updateHeroRedFlag();
    updateEquipRedFlag();
}

// --- the tabs

Widget* LayerHero::getPanel(Tab tab) const {
    // The tab's value is the index into kPanels, so the enum and the names must keep the same
    // order.
    return mRoot->need("Panel_xiangqing")->need(kPanels[static_cast<int>(tab)]);
}

void LayerHero::openTab(Tab tab) {
    getPanel(mCurTab)->setVisible(false);
    mCurTab = tab;
    getPanel(tab)->setVisible(true);
    // One place in the row leads to whichever of these two is not open.
    if (tab == Tab::Card || tab == Tab::Attributes)
        for (Widget* row : {mMainHeroRow, mHeroRow}) {
            setShown(row, "Button_shuxing", tab == Tab::Card);
            setShown(row, "Button_jineng", tab == Tab::Attributes);
        }
    showEnterAnimation();
}

void LayerHero::openLevels() {
    auto* dialog = LayerHeroLevel::create(mCurHeroId);
    if (!dialog) return;
    dialog->setName(kLevels);
    dialog->show(this, 0);
}

// The star button of both rows ends here: for the protagonist it opens the star sign, for others
// the StarUp tab, and each has its own gate.
void LayerHero::onBtnStarsClicked() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    if (hero->isMainHero()) {
        if (passes(FUNCTION_STAR_SIGN)) Screens::pushStarSign();
    } else if (passes(FUNCTION_HERO_GROWTH)) {
        openTab(Tab::StarUp);
    }
}

void LayerHero::showEnterAnimation() {
    Widget* panel = getPanel(mCurTab);
    // A slide that is still running is stopped first, or two would move the panel at once. Both
    // ends are reckoned from mPanelHome and not from where the panel is, so quick clicks can't
    // shift it for good.
    panel->stopAllActions();
    panel->setPosition(mPanelHome + Vec2{350, 0});
    panel->runAction(easeBackOut(moveTo(0.4f, mPanelHome)));
}
