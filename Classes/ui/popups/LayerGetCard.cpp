#include "ui/popups/LayerGetCard.h"

#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "ui/Kit.h"
#include "ui/icons/UICardHead.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"
#include "ui/skeleton/SpineAnimation.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10036;
constexpr const char* kIntroWidgets[] = {"Lab_jieshao1", "img_pro", "img_skill_2"};

}  // namespace

bool LayerGetCard::init(int templateId, bool alreadyOwned, int chipCount, std::function<void()> onClose) {
    if (!initPopup("Image/UIgetCard/UIgetcard.ExportJson")) return false;
    mTemplateId = templateId;
    getRoot()->setBackgroundImage("Image/Bg/img_bg2.png");
    for (const char* name : kIntroWidgets)
        setShown(getRoot(), name, false);
    setShown(getRoot(), "Panel_tishi", !alreadyOwned);
    setShown(getRoot(), "Panel_tishi_wenzi", !alreadyOwned);
    setShown(getRoot(), "Lab_zhuanhua", alreadyOwned);

    mOnClose = std::move(onClose);
    mMask = getRoot()->need<Widget>("mask");
    setShown(mMask, "Img_jixu", false);

    showResultShowCardsItem(alreadyOwned);
    if (alreadyOwned)
        showDuplicate(chipCount);
    else
        showCard();
    return true;
}

void LayerGetCard::onExit() {
    ResourceLoader::removeUIResource("UIgetCard");
}

void LayerGetCard::showResultShowCardsItem(bool alreadyOwned) {
    mCard = UICardHead::create(mTemplateId, false, alreadyOwned);
    mCard->setScale(0.75f);
    getRoot()->need<Widget>("Pnl_hero")->addChild(mCard, 1, "UICardHead");
    if (alreadyOwned) return;
    mCard->runAction(
        repeatForever(sequence({moveBy(0.5f, {0, 3}), moveBy(1, {0, -6}), moveBy(0.5f, {0, 3})})));
}

void LayerGetCard::showDuplicate(int chipCount) {
    setText(getRoot(), "Lab_zhuanhua", "已经拥有此英雄，将自动转化为" + std::to_string(chipCount) + "个碎片");
    inviteTap();
}

void LayerGetCard::inviteTap() {
    auto close = [this] {
        dispose();
        if (mOnClose) mOnClose();
    };
    ActionCreator::inviteTap(mMask, mMask->need<Widget>("Img_jixu"), close, 0);
}

void LayerGetCard::showCard() {
    mCard->getFace()->setScale(0.1f);
    mCard->getFace()->runAction(sequence({scaleTo(0.5f, 1.25f), scaleTo(0.1f, 1)}));

    auto* flash = getRoot()->need<Widget>("Panel_tishi");
    auto* caption = getRoot()->need<Widget>("Panel_tishi_wenzi");
    playArmatureOnce(caption, "Ani_HuoDeXinKa_WenZi", "Ani_HuoDeXinKa",
                     [caption] { caption->setVisible(false); });
    playArmatureOnce(flash, "Ani_HuoDeXinKa", "Ani_HuoDeXinKa", [this, flash] {
        flash->setVisible(false);
        decorateCard();
    });
}

void LayerGetCard::decorateCard() {
    Armature* decoration =
        playArmatureOnce(mCard, "Anikapaizhuangshi", "Animation5", [this] { moveCardAside(); });
    decoration->setPosition(decoration->getPosition() + Vec2{-8, 12});
}

void LayerGetCard::moveCardAside() {
    auto* panel = getRoot()->need<Widget>("Pnl_hero");
    auto introduce = [this] {
        showHeroIntroduction();
        showHeroHeadRunAction();
        showHeroAni();
    };
    panel->runAction(
        sequence({together({moveTo(0.3f, {160, panel->getPositionY() - 30}), scaleTo(0.3f, 1.15f)}),
                  call(introduce)}));
}

void LayerGetCard::showHeroIntroduction() {
    auto* tables = DataManager::getInstance();
    for (const char* name : kIntroWidgets)
        setShown(getRoot(), name, true);
    if (RowData* item = tables->searchToolById(mTemplateId))
        setText(getRoot(), "Lab_jieshao1", item->getStringData("itemInfo"));
    if (HeroParam* hero = HeroModel::getInstance()->searchHeroByTemplateId(mTemplateId))
        setPicture(getRoot(), "Img_zizhiLv", ResourceUtils::getHeroTalentPath(hero->apt));
    RowData* base = tables->searchCharacterById(mTemplateId);
    setShowHeroSkillInfo(base ? tables->searchSkillById(base->getIntData("a_sklID")) : nullptr,
                         getRoot()->need<Widget>("img_skill_2"));
}

void LayerGetCard::setShowHeroSkillInfo(const RowData* skill, Widget* panel) {
    panel->setVisible(skill);
    if (!skill) return;
    setPicture(panel, "img_skill", ResourceUtils::getSmallIconPath(skill->getIntData("resId")));
    SimpleRichText::putOn(panel->need<Widget>("img_skillname"), {-70, 70}, skill->getStringData("capTxt"), 20,
                          {255, 234, 248});
}

void LayerGetCard::showHeroHeadRunAction() {
    for (int i = 0; i < std::ssize(kIntroWidgets); ++i) {
        auto* widget = getRoot()->need<Widget>(kIntroWidgets[i]);
        Vec2 home = widget->getPosition();
        widget->setPositionX(Director::getInstance().getWinSize().width + widget->getContentSize().width);
        auto arrived = [this, last = i + 1 == std::ssize(kIntroWidgets)] {
            if (!last) return;
            inviteTap();
            GuideManager::getInstance()->startGuide(kGuideInterface);
        };
        widget->runAction(sequence({delay(i * 0.1f), easeSineOut(moveTo(0.2f, home)), call(arrived)}));
    }
}

void LayerGetCard::showHeroAni() {
    auto* panel = getRoot()->need<Widget>("hero_ani");
    Vec2 home = panel->getPosition();
    Director& director = Director::getInstance();
    panel->setPositionY(director.getVisibleOrigin().y + director.getVisibleSize().height);

    auto* hero = SpineAnimation::createFighterWithResId(mTemplateId);
    hero->setPosition(panel->getContentSize().width / 2, 0);
    hero->setTimeScale(10);
    panel->addChild(hero);
    auto land = [this, hero] {
        hero->setAnimation(0, "jump2", false).onComplete = [this, hero] { celebrate(hero); };
    };
    hero->setAnimation(0, "jump1", false).onComplete = [panel, home, land] {
        float way = std::abs(panel->getPositionY() - home.y);
        panel->runAction(sequence({jumpTo(way / 2200, home, way / 4, 1), call(land)}));
    };
}

void LayerGetCard::celebrate(SpineAnimation* hero) {
    hero->addChild(Sprite::create("Image/Fight/img_shadow.png"), -1);
    hero->setTimeScale(1);
    hero->addAnimation(0, "wait", false);
    hero->addAnimation(0, "victory", false);
    hero->addAnimation(0, "wait", true);

    auto* rays = loadArmature("Ani_KaPaiHuoQu_G");
    rays->play(0, Armature::Loop::Forever);
    rays->setPosition(getContentSize().middle() - Vec2{13, 55});
    getRoot()->need<Widget>("Panel_zhanshi")->addChild(rays, 0);
}
