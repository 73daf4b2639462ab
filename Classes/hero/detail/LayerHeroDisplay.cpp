// The shown hero: name, figure, card, numbers, the protagonist's fates, and the red dots.
#include "Utils/ResourceUtils.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/anim/Armature.h"
#include "guide/GuideManager.h"
#include "hero/HeroWidgets.h"
#include "hero/detail/LayerHero.h"
#include "lineup/starsign/StarsSuModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/UICardHead.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

// Draws the hero in the middle of the screen: his name, stars and numbers, his figure between two
// auras, his card, the protagonist's row of fates, and the red dots. initDisplay has to run first,
// as it makes the auras and notes the summary box and its resting place, which the other methods
// use. Most of the updates fetch the shown hero anew, so they can be called in answer to a change
// without handing him over. The counting up of the numbers works on the snapshot kept in
// HeroModel: addAnimationAttri starts a timer if something rose, and each tick moves the snapshot
// closer to the hero until it is cleared.
constexpr char kSpineName[] = "HeroSpine";
constexpr char kAttributeList[] = "Image_di/Image_dadi/ScrollView_shuxing";
constexpr char kRollTimer[] = "onUpdateAnimationAttri";
// This many slots are drawn, however many fates the hero has.
constexpr int kFatePictures = 4;

// Each label with the member it shows. They are printed with "%d%%", so the members have to be
// int.
constexpr std::pair<const char*, int HeroParam::*> kRates[] = {
    {"Label_mingzhong_1", &HeroParam::hit},   {"Label_baoji_1", &HeroParam::criPrb},
    {"Label_baoshang_1", &HeroParam::criCoe}, {"Label_duoji_1", &HeroParam::ctrPrb},
    {"Label_shanbi_1", &HeroParam::miss},     {"Label_baokang_1", &HeroParam::criRes}};

// Figure and auras share this one spot, centred and 28 above the lower edge, so they line up.
void putOnStage(Widget* stage, Node* node, int zOrder, const std::string& name = "") {
    node->setPosition(stage->getContentSize().width / 2, 28);
    stage->addChild(node, zOrder, name);
}

/// An empty movement hides it.
void showAura(Armature* aura, const std::string& movement) {
    aura->setVisible(!movement.empty());
    // A movement that is already set isn't played again, so a refresh doesn't make the aura jump
    // back to its start.
    if (!movement.empty() && movement != aura->getMovement()) aura->play(movement);
}

/// One for each digit that isn't 0, in its place: 203 gives 101.
int stepOfRoll(int difference) {
    // Repeated, 203 shrinks to 102, then 1, then 0: each digit loses one per round, so the roll
    // takes as many rounds as the largest digit, nine at most. A difference of 0 or less gives 0,
    // which ends the roll.
    int step = 0;
    // For a difference of ten digits, place ends at 10,000,000,000, which an int can't hold.
    for (int64_t place = 1; difference > 0; difference /= 10, place *= 10)
        if (difference % 10 != 0) step += static_cast<int>(place);
    return step;
}

void openFates() {
    if (GuideManager::getInstance()->isFunctionOpen(FUNCTION_HERO_FATE, true)) Screens::pushHeroFate();
}

}  // namespace

void LayerHero::initDisplay() {
    mSummary = mMiddle->need("Image_shuxingdi");
    // updateFateUI shifts the summary from this spot, not from where it happens to be, so repeated
    // calls don't add up.
    mSummaryHome = mSummary->getPosition();
    // The auras take the z-orders 0 and 2, which leaves 1 for the figure that addHeroSpine puts
    // between them.
    for (auto [aura, zOrder] : {std::pair{&mAuraBack, 0}, {&mAuraFront, 2}}) {
        *aura = Armature::load(kAuraArmature);
        (*aura)->setVisible(false);
        putOnStage(mMiddle->need("Panel_guge"), *aura, zOrder);
    }
    CustomScrollBar::addTo(getPanel(Tab::Attributes)->need<ScrollView>(kAttributeList));
}

// --- name and numbers

void LayerHero::updateUIAttri() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    auto* name = mMiddle->need<Text>("Image_mingzi/Label_mingzi");
    name->setString(hero->getAdvName());
    setHeroNameColor(name, hero->qua);
    setPicture(mMiddle, "Image_mingzi/Image_chenghao", ResourceUtils::getNickNamePath(hero->resId));
    // Measures the title picture and the name, so it has to come after both are set.
    setNickNamePos();

    showJobIcon(mMiddle, "Image_zhiye", hero->jobType);
    showStars(mMiddle->need("Panel_star"), hero->stars);
    setPicture(mMiddle, "Image_xingxing/Img_zizhiLv", ResourceUtils::getHeroTalentPath(hero->apt));

    setText(mSummary, "Label_zhandouli", hero->battlePower);
    for (const HeroAttribute& attribute : kHeroAttributes)
        setText(mSummary, attribute.label, hero->*attribute.value);
    showAttackIcon(mSummary, hero->atkTyp);
    updateAttriPanel(*hero);
}

void LayerHero::updateAttriPanel(const HeroParam& hero) {
    auto* list = getPanel(Tab::Attributes)->need<ScrollView>(kAttributeList);
    setPicture(list, "Img_zizhiLevel", ResourceUtils::getHeroTalentPath(hero.apt));
    showAttackGrowthCaption(list, hero.atkTyp);
    for (const HeroAttribute& attribute : kHeroAttributes)
        setText(list, attribute.labelNo(1), hero.*attribute.growth);
    for (auto [label, rate] : kRates)
        setText(list, label, format("%d%%", hero.*rate));
    // Back to the start of the list, wherever it had been scrolled to.
    list->jumpToTop();

    Widget* description = getPanel(Tab::Attributes)->need("Image_di/Image_xiaodi");
    // The hero's description stands in the tool table under his template id. Without a row the
    // text is emptied.
    const RowData* item = DataManager::getInstance()->searchToolById(hero.templateId);
    setText(description, "Label_jieshao", item ? item->getStringData("itemInfo") : "");
    showJobIcon(description, "Image_shuxing1", hero.jobType);
    showClassIcon(description, "Image_shuxing", hero.tagTyp);
}

// Centres title, dot and name on the plate as one group. With a plate 200 wide and parts of 60, 10
// and 50, x starts at 100 - 60 = 40, the middles fall at 70, 105 and 135, and 40 is left on either
// side.
void LayerHero::setNickNamePos() {
    Widget* plate = mMiddle->need("Image_mingzi");
    Widget* const parts[] = {plate->need("Image_chenghao"), plate->need("Image_dian"),
                             plate->need("Label_mingzi")};
    float x = plate->getContentSize().width / 2;
    for (Widget* part : parts)
        x -= part->getContentSize().width / 2;
    for (Widget* part : parts) {
        placeMiddle(part, {x + part->getContentSize().width / 2, part->getPositionY()});
        x += part->getContentSize().width;
    }
}

// --- figure and card

void LayerHero::addHeroSpine() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    Widget* stage = mMiddle->need("Panel_guge");
    // The last figure is found by its name and removed, so that two don't stand on the stage after
    // a change of hero.
    stage->removeChild(stage->getChildByName(kSpineName));
    auto* figure = SpineAnimation::createFighterWithResId(hero->resId);
    figure->setAnimation(0, "wait", true);
    putOnStage(stage, figure, 1, kSpineName);
}

void LayerHero::updateHeroParticle() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    showAura(mAuraBack, getAuraMovement(hero->qua, false));
    showAura(mAuraFront, getAuraMovement(hero->qua, true));
}

// Builds a new card for the shown hero in place of the last. For a change to the same hero,
// updateHeroCard refreshes the existing one.
void LayerHero::addHeroCard() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    Widget* panel = getPanel(Tab::Card);
    panel->removeChild(mCard);
    mCard = UICardHead::create(hero->templateId, true, false);
    placeMiddle(mCard, panel->getContentSize().middle());
    panel->addChild(mCard);
}

// Does nothing until addHeroCard has made a card.
void LayerHero::updateHeroCard() {
    if (mCard) mCard->updataUi();
}

// --- what only the protagonist has

void LayerHero::updateFateUI() {
    const HeroParam* hero = getCurHero();
    // Having no hero counts as not being the protagonist. The row is then still emptied and
    // hidden, where an early return would leave old fates standing.
    const bool isMain = hero && hero->isMainHero();
    Widget* row = mMiddle->need("Panel_zhujueyuanfen");
    row->removeAllChildren();
    for (Widget* own : {row, mMiddle->need("Image_zhujueyuanfen"), mMainHeroRow})
        own->setVisible(isMain);
    mHeroRow->setVisible(!isMain);
    // For the others the fates are gone, and the summary moves up by 40.
    mSummary->setPosition(mSummaryHome + Vec2{0, isMain ? 0.f : 40.f});
    if (!isMain) return;

    auto picture = [](const char* look) {
        return ResourceUtils::getIconGlobalPath(format("btn_yuanfen_%s.png", look));
    };
    for (int i = 0; i < kFatePictures; ++i) {
        auto* slot = UIToolHeader::createEx(picture("1_2"), picture("1_1"), picture("2_1"), picture("2_2"));
        slot->setMainIcon(i < std::ssize(hero->fateList) ? ResourceUtils::getFateIconPath(hero->fateList[i])
                                                         : picture("1_1"));
        slot->setScale(0.8f);
        const float pitch = slot->getBoundingBox().width + 2;
        // The four slots stand at -1.5, -0.5, 0.5 and 1.5 pitches from the middle of the row.
        slot->setPosition(row->getContentSize().middle() + Vec2{(i - (kFatePictures - 1) / 2.f) * pitch, 0});
        bindButton(slot, openFates);
        row->addChild(slot, 0, "Button_yuanfen");
    }
}

// --- red dots

void LayerHero::updateHeroRedFlag() {
    // The list's cells are in the order of mHeroIds. An index without a cell is passed over.
    for (int index = 0; index < std::ssize(mHeroIds); ++index)
        if (Widget* cell = mList->getThing(index)) fillHeroIcon(cell, mHeroIds[index]);

    const HeroParam* hero = getCurHero();
    if (!hero) return;
    setShown(hero->isMainHero() ? mMainHeroRow : mHeroRow, "Button_juexing/Img_lab", hero->isHeroAdvValid());
    // The protagonist has a star sign button in place of the one for gaining stars, so the others
    // are done here.
    if (!hero->isMainHero()) return setShown(mHeroRow, "Button_shengxing/Img_lab", hero->isHeroStarUpValid());
    const int starId = StarsSuModel::getInstance()->getStarssSuInfo()->sId;
    // Without a table row for the star sign the dot keeps its last state.
    if (const RowData* star = DataManager::getInstance()->searchStarById(starId))
        setShown(mMainHeroRow, "Button_xingxiu/Img_lab",
                 MainModel::getInstance()->getMainParam().starNum >= star->getIntData("needStar"));
}

// --- the summary counts up from the hero list's snapshot

void LayerHero::addAnimationAttri(const HeroParam& hero) {
    const HeroBaseAttriParam& snapshot = HeroModel::getInstance()->getBaseAttriParam();
    // A 0 in the snapshot means there is nothing to count from, and a value that fell or stayed
    // doesn't start the roll either.
    auto rose = [](double before, int now) { return before != 0 && before < now; };
    bool anyRose = rose(snapshot.battlePower, hero.battlePower);
    for (const HeroAttribute& attribute : kHeroAttributes)
        anyRose = anyRose || rose(snapshot.*attribute.before, hero.*attribute.value);
    if (anyRose) schedule(kRollTimer, [this](float) { onUpdateAnimationAttri(); }, {.interval = 0.05f});
}

void LayerHero::onUpdateAnimationAttri() {
    const HeroParam* hero = getCurHero();
    // Works on a copy, which is written back at the end of the tick.
    HeroBaseAttriParam snapshot = HeroModel::getInstance()->getBaseAttriParam();
    bool moved = false;
    for (const HeroAttribute& attribute : kHeroAttributes) {
        float& shown = snapshot.*attribute.before;
        if (!hero || shown == 0) continue;
        // The difference is taken in double, which holds each int exactly, where float would round
        // large ones. From 100 to 303 the texts go 201, 302, 303.
        const float next = shown + stepOfRoll(truncateToInt(hero->*attribute.value - double{shown}));
        // Arrived, fallen, or so large that the step is lost in float's precision: each counts as
        // not moving, so the timer is sure to end.
        if (next == shown) continue;
        shown = next;
        setText(mSummary, attribute.label, truncateToInt(shown));
        moved = true;
    }
    // A tick that moves nothing, or finds no hero, clears the snapshot and stops the timer, so
    // that a later roll can't start from old numbers.
    HeroModel::getInstance()->setBaseAttriParam(moved ? snapshot : HeroBaseAttriParam{});
    if (!moved) unschedule(kRollTimer);
}
