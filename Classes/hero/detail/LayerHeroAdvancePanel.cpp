// The panel on which a hero advances, step by step, and breaks through to his next quality.
#include "Utils/DisplayConstants.h"
#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "core/net/Requests.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "hero/HeroWidgets.h"
#include "hero/detail/LayerHero.h"
#include "hero/dialogs/LayerHeroAdvance.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/SkillIcon.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

// Fills the advance tab for the shown hero, sends his request to advance, and plays the lights and
// the dialog that answer it. updateAdvInfo looks up the current and the next table row once and
// hands them to four helpers, where a missing next row means the top is reached. startAdvance
// checks what the hero lacks, notes how many materials the step takes and sends. The reply comes
// in through onAdvanced, which refreshes the texts before startAnimationAdv picks a light, and
// finishAdvance ends with a burst or, after a break, a dialog. For a break, the buttons stay
// disabled from the request until that dialog unlocks them.
constexpr char kButtonLight[] = "AniKaishijuexing";
constexpr char kSkillLight[] = "AniJinengLogo";
constexpr int kZButtonLight = 9;
// The name the progress light is given as a child of the panel, by which the next advance finds
// one that is still playing.
constexpr char kProgressLight[] = "MATERIAL_ANI_NAME";
constexpr char kAwaitTimer[] = "LayerHero::awaitBreak";
constexpr char kAdvanceButton[] = "Button_juexing", kBreakButton[] = "Button_tupo";
// The progress movements are picked by the number of materials. With none, or with more than this,
// startAnimationAdv goes on to the end without a progress light.
constexpr int kMostMaterialsShown = 3;
constexpr Rgb kLacking{255, 106, 80};

struct Steps {
    const RowData* current;
    const RowData* next;  ///< null at the top, and without a current one
};

// A hero at step 4 gets the rows of 4 and 5. If the current row is missing, next is null as well,
// so a caller that has found next may read current without a check.
Steps stepsOf(const HeroParam& hero) {
    DataManager* tables = DataManager::getInstance();
    const RowData* current = tables->searchHeroAdvanceById(hero.templateId, hero.advLvl);
    return {current, current ? tables->searchHeroAdvanceById(hero.templateId, hero.advLvl + 1) : nullptr};
}

int ownedOf(const AdvMatParam& material) {
    return ToolModel::getInstance()->searchNumByTemplateId(material.id);
}

// Having exactly the price is enough.
bool canPay(const HeroParam& hero) {
    return MainModel::getInstance()->getMainParam().coin >= hero.costCoin;
}

/// One that is short leads to where it is found.
UIToolHeader* createMaterialIcon(const AdvMatParam& material, Node* screen) {
    auto* icon = UIToolHeader::create(material.id);
    if (!icon) return nullptr;
    const bool enough = ownedOf(material) >= material.amount;
    icon->setScale(0.7f);
    icon->setBottomNum(format("%d/%d", ownedOf(material), material.amount));
    icon->setBottomNumColor(enough ? Rgb{84, 221, 81} : Rgb{217, 46, 46});
    icon->showMatEffect(enough);
    icon->setAddCornerIcon(!enough);
    // Takes a copy of the id, so the click doesn't depend on the hero's material list, which may
    // have changed by then. The screen is held by plain pointer and has to outlive the icon.
    if (!enough) bindButton(icon, [screen, id = material.id] { Screens::showItemSource(screen, id); });
    return icon;
}

// The offset is added to wherever playArmature has put the light, and the high z-order keeps it in
// front of the panel's other children.
Armature* addLight(Widget* panel, const std::string& name, const std::string& movement, Vec2 offset) {
    Armature* light = playArmature(panel, name, movement);
    light->setPosition(light->getPosition() + offset);
    light->setZOrder(999);
    return light;
}

// The light is centred on the button and named after its armature, which is how
// startAnimationStartAdv and removeAnimationSkill find it again. Playing it is left to the caller.
Armature* addButtonLight(Widget* button, const std::string& name) {
    auto* light = loadArmature(name);
    light->setPosition(button->getContentSize().middle());
    button->addChild(light, kZButtonLight, name);
    return light;
}

// Needs the light that initAdvancePanel has put on the button. One that is already playing is left
// alone, so the refreshes that follow each other don't throw it back to its first frame.
void startAnimationStartAdv(Widget* button, bool lit) {
    auto* light = static_cast<Armature*>(button->getChildByName(kButtonLight));
    light->setVisible(lit);
    if (!lit)
        light->stop();
    else if (!light->isPlaying())
        light->play(0);
}

}  // namespace

// Has to run before the first updateAdvInfo, which reaches for the lights added here. They start
// hidden, and showAdvanceButton decides which is lit.
void LayerHero::initAdvancePanel() {
    for (bool isBreak : {false, true}) {
        Widget* button = getPanel(Tab::Advance)->need(isBreak ? kBreakButton : kAdvanceButton);
        bindButton(button, [this, isBreak] { startAdvance(isBreak); });
        addButtonLight(button, kButtonLight)->setVisible(false);
    }
    // The price is asked for through a function, so it is that of the hero shown at that moment,
    // and 0 when there is none.
    setDeliberate({getPanel(Tab::Advance)->need(kAdvanceButton), getPanel(Tab::Advance)->need(kBreakButton)},
                  [this] { return getCurHero() ? getCurHero()->costCoin : 0; });
}

// An earlier light goes first, so a second call doesn't leave two on the button under one name.
void LayerHero::addAnimationSkill(Widget* button) {
    removeAnimationSkill(button);
    addButtonLight(button, kSkillLight)->play(0);
}

void LayerHero::removeAnimationSkill(Widget* button) {
    button->removeChild(button->getChildByName(kSkillLight));
}

// --- what it shows

void LayerHero::updateAdvInfo() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    // Both rows are looked up once here, so all parts of the panel agree on whether the top is
    // reached.
    const auto [step, next] = stepsOf(*hero);
    showAdvanceStep(*hero, step, !next);
    showAdvanceGains(*hero, step, next);
    showAdvanceCost(*hero, !next);
    // The last step before the maximum is a break: with a maxValue of 5, a value of 4 shows the
    // break button and 3 the plain one. Adding 1LL does the sum in 64 bits, where it can't
    // overflow. At the top the button stays unlit, whatever the hero reports.
    showAdvanceButton(step && step->getIntData("value") + 1LL == step->getIntData("maxValue"),
                      next && hero->isHeroAdvValid());
    // The aura follows the hero's quality, which a break may just have changed.
    updateHeroParticle();
}

// step may be null, but then atTop is true, because stepsOf gives no next row without a current
// one. That is why the numbers are read from it without a check of their own.
void LayerHero::showAdvanceStep(const HeroParam& hero, const RowData* step, bool atTop) {
    Widget* box = getPanel(Tab::Advance)->need("Image_di/Image_dadi");
    // At the top the bar shows 1 of 1, which is full.
    const int value = atTop ? 1 : step->getIntData("value"), most = atTop ? 1 : step->getIntData("maxValue");
    setBar(box, "ProgressBar_juexing", value, most);
    setText(box, "Label_juexingfenshu", atTop ? "进阶到最高级" : format("%d/%d", value, most));

    // Without a row the label is emptied and keeps the colour it had.
    auto showName = [box, step](const char* label, const char* name, const char* quality) {
        setText(box, label, step ? step->getStringData(name) : "");
        if (step) setHeroNameColor(box->need<Text>(label), step->getIntData(quality));
    };
    showName("Label_yingxing1", "name", "qua");
    showName("Label_yingxing2", "nextName", "nextQua");
    setShown(box, "Image_jiantou", !atTop);

    std::vector<std::string> skill;  // a text, and the skill's id
    if (step) StringFormat::parseCsvStringVec(step->getStringData("show"), skill, '|');
    setShown(box, "Label_juexing_1", !hero.isMainHero());
    setText(box, "Label_juexing_1", skill.empty() ? "" : skill[0]);
    // A text without an id, or no text at all, asks for skill -1. For a column such as "text|12"
    // the first part goes to the label and 12 to the icon.
    const int skillId = skill.size() > 1 ? std::atoi(skill[1].c_str()) : -1;
    if (SkillIcon* icon = putSkillIcon(box->need("Panel_juexingjineng"), skillId)) {
        icon->setShowTips(true);
        icon->setScale(0.7f);
    }
}

// With a next row, each label shows what the step adds: 1000 now and 1200 next gives "+200". At
// the top it shows the hero's own value without a sign, and the arrows go.
void LayerHero::showAdvanceGains(const HeroParam& hero, const RowData* step, const RowData* next) {
    Widget* gains = getPanel(Tab::Advance)->need("Panel_juexing");
    showAttackCaption(gains, hero.atkTyp);
    for (const HeroAttribute& attribute : kHeroAttributes)
        setText(gains, attribute.labelNo(1),
                next ? format("+%d", next->getIntData(attribute.column) - step->getIntData(attribute.column))
                     : std::to_string(hero.*attribute.value));
    for (Widget* arrow : getArrows(gains))
        arrow->setVisible(next);
}

// At the top the price, the materials and the level are hidden but still filled in, so nothing
// here depends on atTop beyond visibility.
void LayerHero::showAdvanceCost(const HeroParam& hero, bool atTop) {
    Widget* box = getPanel(Tab::Advance)->need("Image_di/Image_xiaodi");
    Widget* materials = box->need("Panel_daoju");
    auto* price = box->need<Text>("Label_yinbi");
    auto* level = getPanel(Tab::Advance)->need<Text>("Label_dengji");
    // The list's type is spelled out because the pointers are of different types, from which none
    // could be deduced.
    for (Widget* part : std::initializer_list<Widget*>{materials, price, box->need("Image_yinbi"), level})
        part->setVisible(!atTop);
    setShown(box, "Label_maxLv", atTop);

    price->setString(std::to_string(hero.costCoin));
    price->setTextColor(canPay(hero) ? kQualityWhite : kLacking);
    level->setString(format("所需等级：%d", hero.advNeedLevel));
    level->setTextColor(hero.level >= hero.advNeedLevel ? Rgb{218, 219, 91} : kLacking);

    // This runs again at each refresh, so the icons of the last one have to go first.
    materials->removeAllChildren();
    // Counted in icon widths from the middle: three materials stand at -1, 0 and 1, two at -0.5
    // and 0.5. std::ssize is signed, so the difference can go below zero.
    float place = (1 - std::ssize(hero.advMats)) / 2.f;
    for (const AdvMatParam& material : hero.advMats) {
        if (UIToolHeader* icon = createMaterialIcon(material, this)) {
            const float pitch = icon->getBoundingBox().width + 20;
            icon->setPosition(materials->getContentSize().middle() + Vec2{place * pitch, 10});
            materials->addChild(icon);
        }
        // Also counts a material whose icon couldn't be made, which leaves a gap and keeps the
        // others in place.
        ++place;
    }
}

void LayerHero::showAdvanceButton(bool isBreak, bool isValid) {
    Widget* panel = getPanel(Tab::Advance);
    for (const char* heading : {"Image_xiaoguo", "Image_xiaohao"}) {
        setShown(panel->need(heading), "Image_juexing", !isBreak);
        setShown(panel->need(heading), "Image_tupo", isBreak);
    }
    setShown(panel, kAdvanceButton, !isBreak);
    setShown(panel, kBreakButton, isBreak);

    // The hidden button's light is left as it is. It is set when a later refresh brings that
    // button up.
    startAnimationStartAdv(panel->need(isBreak ? kBreakButton : kAdvanceButton), isValid);
}

// --- advancing

void LayerHero::setAdvBreakBtnClickEnabled(bool enabled) {
    // Both are switched, not just the visible one, because a refresh during the wait may swap
    // them.
    for (const char* name : {kAdvanceButton, kBreakButton})
        getPanel(Tab::Advance)->need(name)->setEnabled(enabled);
}

// The checks run in a fixed order: top reached, materials, coins, level. The first that fails
// gives its hint, or opens the purchase of coins, and nothing is sent.
void LayerHero::startAdvance(bool isBreak) {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    if (!stepsOf(*hero).next) return CustomTips::show("已觉醒到最高级");
    for (const AdvMatParam& material : hero->advMats)
        if (ownedOf(material) < material.amount) return CustomTips::show("材料不足");
    if (!canPay(*hero)) return Screens::buyMore(COMMON_BUY_COIN);
    if (hero->level < hero->advNeedLevel) return CustomTips::show("英雄等级不足");

    // Noted before sending, since by the time of the reply the hero's list may be that of the next
    // step, while the light has to match the materials just spent.
    mAdvMaterials = static_cast<int>(hero->advMats.size());
    HeroController::sendHeroAdvanceMsg(hero->id);
    if (!isBreak) return;

    // A success ends this timer first. Nothing else tells of a request that was refused or given up.
    setAdvBreakBtnClickEnabled(false);
    schedule(kAwaitTimer, [this](float) {
        // While the request is under way the timer just looks again. Once it isn't, the buttons
        // are given back.
        if (isRequestPending(HeroController::kAdvance)) return;
        unschedule(kAwaitTimer);
        setAdvBreakBtnClickEnabled(true);
    });
}

void LayerHero::onAdvanced(int heroId) {
    // Copied before the snapshot may be cleared below, because the dialog after a break still
    // compares against these numbers.
    mBeforeAdvance = HeroModel::getInstance()->getBaseAttriParam();
    // Another one is looked at by now, whose numbers mustn't roll up from these.
    if (heroId != mCurHeroId) HeroModel::getInstance()->clearBaseAttriParam();
    updateUIAttri();
    updateHeroCard();
    updateAdvInfo();
    if (heroId == mCurHeroId) startPreviewNextValue();
    startAnimationAdv(heroId);
}

void LayerHero::startPreviewNextValue() {
    Widget* gains = getPanel(Tab::Advance)->need("Panel_juexing");
    std::vector<Widget*> blinking = getArrows(gains);
    for (const HeroAttribute& attribute : kHeroAttributes)
        blinking.push_back(gains->need(attribute.labelNo(1)));
    // Each fades out and back in once, 1.6 seconds in all. Stopping what still runs keeps two
    // quick advances from fading the same widget at once.
    for (Widget* widget : blinking) {
        widget->stopAllActions();
        widget->runAction(sequence({fadeOut(0.8f), fadeIn(0.8f)}));
    }
}

void LayerHero::startAnimationAdv(int heroId) {
    // Comes first, or the timer could enable the buttons again while the break's dialog still has
    // them locked.
    unschedule(kAwaitTimer);
    Widget* panel = getPanel(Tab::Advance);
    panel->removeChild(panel->getChildByName(kProgressLight));

    const bool brokeThrough = HeroModel::getInstance()->isBreak(heroId);
    // After a break the hero list and both buttons stay locked until finishAdvance's unlock runs.
    // After a plain step both are released here.
    setScrollViewClickEnabled(!brokeThrough);
    setAdvBreakBtnClickEnabled(!brokeThrough);
    // Without a light to wait for, the end has to be called directly, since the unlocking after a
    // break hangs on it.
    if (heroId != mCurHeroId || mAdvMaterials < 1 || mAdvMaterials > kMostMaterialsShown)
        return finishAdvance(heroId, brokeThrough);

    Armature* light = addLight(panel, "Anijuexingjindu", format("Ani_JueXing_%d", mAdvMaterials), {30, 35});
    light->setName(kProgressLight);
    light->onMovement = [this, light, heroId, brokeThrough](MovementEvent, const std::string&) {
        light->removeFromParent();
        finishAdvance(heroId, brokeThrough);
    };
}

// A break opens its dialog even if another hero is shown by now, because the locks must be lifted
// either way. The burst of a plain step is left out in that case.
void LayerHero::finishAdvance(int heroId, bool brokeThrough) {
    if (brokeThrough) {
        auto unlock = [this] {
            setScrollViewClickEnabled(true);
            setAdvBreakBtnClickEnabled(true);
        };
        // The dialog is handed the unlocking. If it can't be made, the unlocking is done at once,
        // or the panel would stay locked.
        if (auto* dialog = LayerHeroAdvance::create(heroId, mBeforeAdvance, unlock))
            dialog->show(this, 0);
        else
            unlock();
        return;
    }
    if (heroId != mCurHeroId) return;
    Armature* light = addLight(getPanel(Tab::Advance), "Anijuexingmanlezi", "Animation1", {28, 180});
    // When its movement reports, the light fades for a second and takes itself off the panel, so
    // nobody has to keep track of it.
    light->onMovement = [light](MovementEvent, const std::string&) {
        light->runAction(sequence({fadeOut(1), removeSelf()}));
    };
}
