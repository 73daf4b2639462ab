/*
 * Shows one hero's active skill with its cost, its cooldown and whether it can be launched now.
 * init() builds the button for a cell, and updateUI() reads the hero's state from the battle model
 * again. What it finds there decides mEnabled, which governs the cover, the light and launch(), so
 * updateUI() has to follow changes in the model.
 */
#include "battle/hud/UIManualSkillItem.h"

#include "Utils/ResourceUtils.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/skills/ActiveSkill.h"
#include "battle/stage/BattleArmature.h"
#include "engine/draw/Sprite.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

constexpr char kRageEnough[] = "Lab_nuqichongzu";
constexpr char kRageShort[] = "Lab_nuqibuzu";

std::string cooldownPicture(int rounds) {
    return "Image/UInewfight/cd_num/" + std::to_string(rounds) + ".png";
}

}  // namespace

bool UIManualSkillItem::init(int cell) {
    mCell = cell;
    mRoot = LayoutReader::need("Image/UInewfight/UInewfight_manuskill.ExportJson");
    setContentSize(mRoot->getContentSize());
    addChild(mRoot);
    for (const char* name : {"img_kedianji", "Image_kongzhi", kRageEnough, kRageShort})
        setShown(mRoot, name, false);

    const Fighter* hero = FightModel::getInstance()->getHeroByIndex(cell);
    setShown(mRoot, "img_weikaiqi", !hero);
    setShown(mRoot, "lab_yingxiongming", hero);
    getButton()->setTouchEnabled(hero);
    // An empty slot gets no icon, digits or light. updateUI() and launch() also return early when
    // there is no hero, before they would use these.
    if (!hero) return true;

    setShown(mRoot, "img_biankuang", false);
    auto* name = mRoot->need<Text>("lab_yingxiongming");
    name->setString(hero->getName());
    name->setOutline({130, 43, 43}, 3);
    for (const char* cost : {kRageEnough, kRageShort})
        mRoot->need<Text>(cost)->setOutline({12, 17, 49}, 2);

    // A hero who is shown here must have an active skill; the row picks its cells by that.
    mSkillId = hero->getActiveSkill()->getSkillID();
    mIcon = Sprite::create(ResourceUtils::getSmallIconPath(hero->getActiveSkill()->getSkillResId()));
    mIcon->setAnchorPoint({0, 0});
    mRoot->need<Widget>("Panel_skill")->addChild(mIcon);
    auto* digits = mRoot->need<Widget>("Panel_CD");
    mCooldownDigits = addArmature("AniZhudongBtnNum", digits, digits->getContentSize().middle());
    // When the cooldown changes, updateUI() plays the digits and doesn't start the light itself.
    // The movement events of the digits do it through this handler.
    mCooldownDigits->onMovement = [this](MovementEvent, const std::string&) { showLight(); };
    auto* place = mRoot->need<Widget>("img_kedianji");
    // The light replaces a hidden placeholder. It joins the same parent, because the placeholder's
    // position counts from there.
    mLight = addArmature("AniZhudongBtnLight", place->getParent() ? place->getParent() : mRoot,
                         place->getPosition());
    return true;
}

Armature* UIManualSkillItem::addArmature(const std::string& name, Node* parent, Vec2 place) {
    Armature* armature = loadBattleArmature(name);
    armature->setPosition(place);
    parent->addChild(armature);
    return armature;
}

Widget* UIManualSkillItem::getButton() const {
    return mRoot->need<Widget>("Button_skill");
}

void UIManualSkillItem::updateUI() {
    const Fighter* hero = FightModel::getInstance()->getHeroByIndex(mCell);
    ActiveSkill* skill = hero ? hero->getActiveSkill() : nullptr;
    if (!skill) return;
    // Two labels hold the cost, one for enough rage and one for too little; one is shown and
    // filled at a time.
    setShown(mRoot, kRageEnough, skill->isSpEnough());
    setShown(mRoot, kRageShort, !skill->isSpEnough());
    setText(mRoot, skill->isSpEnough() ? kRageEnough : kRageShort, skill->getSp());

    const bool free = skill->onJudgeStart();
    // Three things must hold at once: the hero lives, the skill is ready, and onJudgeStart() lets
    // it begin. If that last one fails, an image of its own appears below.
    setSkillEnable(hero->isAlive() && skill->isReady() && free);
    setSkillIconGray(!hero->isAlive());
    setShown(mRoot, "img_zhezhao", !mEnabled);
    setShown(mRoot, "Image_kongzhi", !free);
    mLight->setVisible(mEnabled);
    mCooldownDigits->setVisible(hero->isAlive());

    // Keeps the new cooldown and returns the one shown before. A step from 3 to 2 plays the change
    // between those two pictures; an equal value goes straight to the light.
    const int before = std::exchange(mCooldown, skill->getCD());
    if (before != mCooldown)
        playCDAni(before, mCooldown);
    else
        showLight();
}

void UIManualSkillItem::setSkillIconGray(bool gray) {
    // Empty slots have no icon.
    if (mIcon) mIcon->setGrey(gray);
}

void UIManualSkillItem::playCDAni(int from, int to) {
    mCooldownDigits->getBone("num")->setPicture(cooldownPicture(from));
    mCooldownDigits->getBone("num_Copy6")->setPicture(cooldownPicture(to));
    mCooldownDigits->play(0);
}

void UIManualSkillItem::showLight() {
    // A light that is already playing is left alone, so repeated updates neither restart the loop
    // nor cut the touch animation short.
    if (mEnabled && !mLight->isPlaying()) mLight->play("loop");
}

bool UIManualSkillItem::launch() {
    // Asks the model again, since the hero may have fallen after mEnabled was last worked out.
    const Fighter* hero = FightModel::getInstance()->getAliveFighter(SIDE_MINE, mCell);
    if (!mEnabled || !hero || !hero->getActiveSkill()) return false;
    hero->getActiveSkill()->launchSkill();
    updateUI();
    // The update above may have hidden the light because the skill can't be launched any more, so
    // it is shown again to play the answer to the touch.
    mLight->setVisible(true);
    mLight->play("touch");
    return true;
}
