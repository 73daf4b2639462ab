// The panel on which a hero gains a star for his chips, and the one that turns almighty chips into his own.
#include "core/tables/DataManager.h"
#include "hero/HeroWidgets.h"
#include "hero/detail/LayerHero.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"

using namespace engine;

namespace {

// Shows how far a hero is from his next star, sends the request for it, and lets almighty chips be
// exchanged for his own. updateHeroStarUpInfo fills the star panel and ends in updateChipsDetails,
// which can also be called alone when just the chip counts have changed. The same progress display
// is written to three boxes, so they can't disagree. Both requests are checked here before
// HeroController sends them, and the reply to a gained star comes in through onStarGained.
// initStarPanel has to run first, since it finds the exchange panel that the others use.
int ownedChips(const HeroParam& hero) {
    return ToolModel::getInstance()->searchNumByTemplateId(hero.chipId);
}

// At the highest star the bar shows 1 of 1, so it is full. Before that, 12 chips of 20 give
// "12/20".
void showChipProgress(Widget* box, const HeroParam& hero) {
    const bool full = hero.stars >= kMaxHeroStars;
    setText(box, "Label_jindu", full ? "最高星级" : format("%d/%d", ownedChips(hero), hero.chipAmount));
    setBar(box, "ProgressBar_jindu", full ? 1 : ownedChips(hero), full ? 1 : hero.chipAmount);
}

/// With how many are held. Without an action it can't be touched.
void putChips(Widget* place, int itemId, std::function<void()> action = nullptr) {
    // Where no icon can be made, the place is hidden as a whole.
    UIToolHeader* icon = putIcon(place, UIToolHeader::create(itemId));
    place->setVisible(icon);
    if (!icon) return;
    icon->setNumEx(ToolModel::getInstance()->searchNumByTemplateId(itemId));
    if (action) bindButton(icon, std::move(action));
}

}  // namespace

void LayerHero::initStarPanel() {
    // Has to be set before the buttons below are bound, as they are looked up in it.
    mAlmightyPanel = mRoot->need("Panel_wanneng");
    Widget* starUp = getPanel(Tab::StarUp)->need("Button_shengxing");
    bindButton(starUp, [this] { startStarUp(); });
    // Read when it is asked for, so the amount is that of the hero shown then, and 0 without one.
    setDeliberate({starUp}, [this] { return getCurHero() ? getCurHero()->chipAmount : 0; });
    bindButtons(mAlmightyPanel, {{"Button_duihuan1", [this] { exchangeChips(1); }},
                                 {"Button_duihuan10", [this] { exchangeChips(10); }},
                                 {"Button_Close", [this] { mAlmightyPanel->setVisible(false); }}});
    setDeliberate({mAlmightyPanel->need("Button_duihuan1"), mAlmightyPanel->need("Button_duihuan10")});
    setRepeating(mAlmightyPanel, {"Button_duihuan1", "Button_duihuan10"});
}

void LayerHero::updateHeroStarUpInfo() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    showStars(mMiddle->need("Panel_star"), hero->stars);
    // The protagonist gains no stars here. His stars in the middle of the screen are up to date by
    // now, and the rest doesn't concern him.
    if (hero->isMainHero()) return;

    const bool full = hero->stars >= kMaxHeroStars;
    Widget* box = getPanel(Tab::StarUp)->need("Image_dadi");
    showStars(box->need("Panel_star1"), hero->stars);
    // Held at the maximum, so a full hero shows the same row twice instead of one star too many.
    showStars(box->need("Panel_star2"), full ? kMaxHeroStars : hero->stars + 1);
    setText(box, "Label_juexing_1", full ? "" : "升星还将大幅度提升基础属性");
    setShown(box, "Image_manxing", full);

    DataManager* tables = DataManager::getInstance();
    const RowData* now = tables->searchStarUpById(hero->templateId, hero->stars);
    // A full hero has no next row to look for. The labels on the right are then emptied, as they
    // are when a table row is missing.
    const RowData* next = full ? nullptr : tables->searchStarUpById(hero->templateId, hero->stars + 1);
    Widget* growth = box->need("Panel_shengxing");
    showAttackGrowthCaption(growth, hero->atkTyp);
    for (const HeroAttribute& attribute : kHeroAttributes) {
        setText(growth, attribute.labelNo(1), now ? now->getStringData(attribute.growthColumn) : "");
        setText(growth, attribute.labelNo(2), next ? next->getStringData(attribute.growthColumn) : "");
    }
    for (Widget* arrow : getArrows(growth))
        arrow->setVisible(!full);
    updateChipsDetails();
}

void LayerHero::updateChipsDetails() {
    const HeroParam* hero = getCurHero();
    if (!hero || hero->isMainHero()) return;
    Widget* panel = getPanel(Tab::StarUp);
    Widget* exchange = mAlmightyPanel->need("Image_di/Image_xiaodi");
    // The three boxes have children of the same names, so one function fills them all.
    for (Widget* box : {mHeroRow, panel->need("Image_jindudi"), exchange})
        showChipProgress(box, *hero);

    putChips(panel->need("Panel_wangneng"), HeroModel::kAlmightyChips, [this] { openAlmightyPanel(); });
    // Opens the sources of the hero's chips, whose id is copied so the click doesn't go back to
    // the hero.
    putChips(panel->need("Panel_huoqu"), hero->chipId,
             [this, chipId = hero->chipId] { Screens::showItemSource(this, chipId); });
    // In the exchange panel the two icons get no action and serve to show the counts.
    putChips(exchange->need("Panel_wanneng"), HeroModel::kAlmightyChips);
    putChips(exchange->need("Panel_yingxiong"), hero->chipId);
    setText(exchange, "Label_yingxiongsuipian", hero->getName() + "碎片");
}

// A full hero gets a hint, and one without a chip id gets nothing. If the star can't be gained
// yet, the sources of his chips are shown in place of a request.
void LayerHero::startStarUp() {
    const HeroParam* hero = getCurHero();
    if (!hero || hero->isMainHero()) return;
    if (hero->stars >= kMaxHeroStars) return CustomTips::show("已达到最高星级");
    if (hero->chipId < 1) return;
    if (!hero->isHeroStarUpValid()) return Screens::showItemSource(this, hero->chipId);
    HeroController::sendHeroStarUpMsg(hero->id);
}

void LayerHero::onStarGained(int heroId) {
    updateHeroStarUpInfo();
    updateHeroCard();
    // Takes the id from the reply, since the hero who gained the star may no longer be the one
    // shown.
    Screens::showHeroStarsUp(this, heroId);
    // Another one is looked at by now, whose numbers mustn't roll up from these.
    if (heroId != mCurHeroId) HeroModel::getInstance()->clearBaseAttriParam();
    // Comes after the snapshot has been dealt with, so the fresh numbers don't meet those of
    // another hero.
    updateUIAttri();
}

void LayerHero::openAlmightyPanel() {
    mAlmightyPanel->setVisible(true);
    ActionCreator::runCommDlgAction(mAlmightyPanel->need("Image_di"), nullptr);
}

void LayerHero::exchangeChips(int count) {
    const HeroParam* hero = getCurHero();
    // Chips would be of no use to a full hero, so he is turned away before the stock is looked at.
    if (hero && hero->stars >= kMaxHeroStars) return CustomTips::show("已达到最高星级");
    if (HeroModel::getInstance()->getAlmightyChipsNum() < 1) return CustomTips::show("没有可兑换的万能碎片");
    HeroController::sendExchangeChipsMsg(mCurHeroId, count);
}
