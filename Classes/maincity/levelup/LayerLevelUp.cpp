/*
 * Shows the screen for a level gained: what it opens, what opens next, the energy and power before
 * and after, the hero and the level in large digits. init lays everything out with the root's
 * children closed to touch. The first movement event of the digits then starts the pulses, the
 * prompt to tap and the tutorial, and opens the children to touch. Both the prompt and the button
 * of the new function can end the screen, and beginToClose lets only the first of them through.
 */
#include "maincity/levelup/LayerLevelUp.h"

#include <optional>

#include "Utils/SoundUtils.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "maincity/LevelUpController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr int kLevelUpScreen = 10034;  // as the tutorial's table calls it
constexpr Vec2 kIconPlace{137, 310};
enum TitleKind { NEW_FUNCTION = 1, CURRENT_FUNCTION = 2 };

std::string iconPath(int icon, int state) {
    return format("Image/Icon/Func/btn_%d_%d.png", icon, state);
}

Vec2 middleOfScreen() {
    return Director::getInstance().getVisibleOrigin() + Director::getInstance().getVisibleSize().middle();
}

/// The lowest level above this one that opens something.
std::optional<int> nextGate(int level) {
    // A gate at the level itself doesn't count, as it has just opened: at level 10, gates of 8,
    // 10, 25 and 15 give 15. There is no result above the last gate.
    std::optional<int> next;
    for (const auto& [id, row] : DataManager::getInstance()->getDTFunctionLevel()->getTableData())
        if (const int gate = row.getIntData("avlLv"); gate > level && (!next || gate < *next)) next = gate;
    return next;
}

}  // namespace

LayerLevelUp* LayerLevelUp::create(const tagUI_LEVEL_UP_PARAM* param, std::function<void()> onClose) {
    return engine::create<LayerLevelUp>(param, std::move(onClose));
}

bool LayerLevelUp::init(const tagUI_LEVEL_UP_PARAM* param, std::function<void()> onClose) {
    mOnClose = std::move(onClose);
    mRoot = LayoutReader::need("Image/UILevelup/UILevelup.ExportJson");
    mRoot->setContentSize(getContentSize());
    mRoot->setTouchEnabled(true);
    mRoot->setChildrenTouchable(false);  // until the new level has been seen
    addChild(mRoot, 9);
    // All three start hidden; openFunc shows those that the level's row calls for.
    for (const char* name : {"Img_New", "Img_Cur_Title", "Img_Next"})
        setShown(mRoot, name, false);
    openFunc(param->level);

    for (const auto& [name, value] : {std::pair{"Lab_jingli1", param->energyBefore},
                                      {"Lab_jingli2", param->energyAfter},
                                      {"Lab_tili1", param->powerBefore},
                                      {"Lab_tili2", param->powerAfter}})
        setText(mRoot, name, value);
    addHero();
    addDigits(param->level);
    return true;
}

void LayerLevelUp::onEnter() {
    SoundUtils::playSoundEffect("yangcheng_3");
}

void LayerLevelUp::openFunc(int level) {
    // Level 1 and below are never looked up. Without a row for the level both halves stay hidden,
    // the one for the next function too.
    RowData* row = level < 2 ? nullptr : DataManager::getInstance()->searchLevelUpGuide(level);
    if (!row) return;
    setShown(mRoot, "Img_New", true);
    setShown(mRoot, "Img_New_Title", row->getIntData("lefTpy") == NEW_FUNCTION);
    setShown(mRoot, "Img_Cur_Title", row->getIntData("lefTpy") == CURRENT_FUNCTION);

    const int icon = row->getIntData("leftIcon"), target = row->getIntData("interFace");
    // The table writes -1 for a button that merely closes the screen. Other numbers are taken as
    // LVUP_JUMP_TYPE as they are, and onBtnClicked ignores those it has no branch for.
    const auto jump = target == -1 ? LVUP_JUMP_CLOSE : static_cast<LVUP_JUMP_TYPE>(target);
    auto* button = Button::create(iconPath(icon, 1), iconPath(icon, 2), iconPath(icon, 3));
    button->setPosition(kIconPlace);
    bindButton(button, [this, jump] { onBtnClicked(jump); });
    mRoot->need<Widget>("Img_New")->addChild(button, 0, "Btn_New");

    // The next function's level comes from the table of gates, but its icon from this level's row.
    if (const auto next = nextGate(level)) openNextFunc(*next, row->getIntData("rightIcon"));
}

void LayerLevelUp::openNextFunc(int level, int icon) {
    setShown(mRoot, "Img_Next", true);
    auto* label = mRoot->need<Text>("Lab_Next_Lv");
    label->setString(std::to_string(level));
    setTextAddStroke(label, {110, 32, 32}, 2);
    // -1 means that there is no icon: the level is still shown, without a picture.
    if (icon == -1) return;
    auto* picture = Picture::create(iconPath(icon, 3));
    picture->setPosition(kIconPlace);
    mRoot->need<Widget>("Img_Next")->addChild(picture);
}

void LayerLevelUp::addHero() {
    // Circle, glow and hero share this point, so the figure stands in the middle of the circle.
    // Their order of 10 and 11 puts them above the root at 9 and below the digits at 12.
    const Vec2 feet{middleOfScreen().x, 250};
    Armature* circle = loadArmature("AniFazhen");
    circle->setScaleY(0.186f);
    circle->setPosition(feet);
    circle->play("fazhenR");
    addChild(circle, 10);

    Armature* glow = loadArmature("AniFazhenGuang");
    glow->setPosition(feet);
    glow->play("fazhen");
    addChild(glow, 11);

    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    // Without a main hero the circle and its glow remain, only empty.
    if (!hero) return;
    auto* figure = SpineAnimation::createFighterWithResId(hero->resId);
    figure->setPosition(feet);
    figure->setScale(0.9f);
    figure->setAnimation(0, "victory", true);
    addChild(figure, 11);
}

void LayerLevelUp::addDigits(int level) {
    Armature* digits = loadArmature("AniOnce");
    const std::string number = std::to_string(level);
    const char* const bones[] = {"tN", "tN+", "tN++"};
    // Each digit replaces the picture of one bone, from the left: 27 puts 2 on "tN" and 7 on
    // "tN+", leaving "tN++" alone. There are three bones, so no more than the first three digits
    // are shown.
    for (size_t i = 0; i < std::min(number.size(), std::size(bones)); ++i)
        digits->getBone(bones[i])->setPicture(format("Image/UIChapter/Num/%c.png", number[i]));
    digits->setPosition(middleOfScreen());
    digits->onMovement = [this, digits](MovementEvent, const std::string&) {
        digits->onMovement = nullptr;
        pulseGains();
        showTouchContinue();
        GuideManager::getInstance()->startGuide(kLevelUpScreen);
    };
    // A level of one digit has a movement of its own.
    digits->play(level < 10 ? "once_Copy1" : "once");
    addChild(digits, 12, "AniOnce");
}

// Each widget goes there and back twice, 0.8 seconds in all, and ends where it began: the icons at
// scale 1, the arrows with their moves of 5 and -5 cancelled out.
void LayerLevelUp::pulseGains() {
    auto twice = [this](const char* name, Action* there, Action* back) {
        mRoot->need<Widget>(name)->runAction(
            repeat(sequence({easeSineInOut(there), easeSineInOut(back)}), 2));
    };
    for (const char* icon : {"Img_jingli", "Img_tili"})
        twice(icon, scaleTo(0.2f, 1.3f), scaleTo(0.2f, 1));
    for (const char* arrow : {"Img_jiantou1", "Img_jiantou2"})
        twice(arrow, moveBy(0.2f, {5, 0}), moveBy(0.2f, {-5, 0}));
}

void LayerLevelUp::showTouchContinue() {
    auto* prompt = Picture::create("Image/Icon/global/img_dianjipingmu.png");
    prompt->setPosition(middleOfScreen().x, Director::getInstance().getVisibleOrigin().y + 54);
    addChild(prompt, 9, "img_dianjipingmu");
    // Undoes the lock from init, so the button of the new function can be tapped from now on, as
    // well as the root.
    mRoot->setChildrenTouchable(true);
    ActionCreator::inviteTap(
        mRoot, prompt, [this] { jumpScene(); }, 0);
}

void LayerLevelUp::onBtnClicked(LVUP_JUMP_TYPE jump) {
    if (jump == LVUP_JUMP_CLOSE) {
        jumpScene();
    } else if (jump == LVUP_JUMP_CITY && beginToClose()) {
        Director::getInstance().popToRootScene();
        Screens::enterCityLoading();
    }
}

void LayerLevelUp::jumpScene() {
    if (!beginToClose()) return;
    // The removal waits for the scheduler because this runs inside a tap on the layer or its
    // children. mOnClose is called right away, so the layer still exists while it runs.
    scheduleOnce("LayerLevelUp::close", [this](float) { removeFromParent(); });
    if (mOnClose) mOnClose();
}

bool LayerLevelUp::beginToClose() {
    // True for the first call and false for each later one, so a second tap before the removal
    // can't close the screen twice.
    return !std::exchange(mClosing, true);
}
