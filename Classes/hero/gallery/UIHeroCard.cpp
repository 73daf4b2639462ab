/*
 * Draws one hero template onto a card layout that the caller supplies. Each updateUI() asks
 * HeroModel anew whether a hero of this template is held. If so, his own values fill the card; if
 * not, the table rows do, together with the fragment count, the recruit mark and the two masks.
 * Both ways go through the same setters and cover the same parts, so a card can turn from unowned
 * to owned in place.
 */
#include "hero/gallery/UIHeroCard.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "hero/HeroWidgets.h"
#include "hero/gallery/GalleryOrder.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/Armatures.h"

using namespace engine;

bool UIHeroCard::init(int templateId, Widget* cardLayout) {
    if (!cardLayout) return false;
    mTemplateId = templateId;
    mRoot = cardLayout;
    addChild(mRoot);
    setContentSize(mRoot->getContentSize());
    // The blend modes are set once here; later updates only show or hide the two masks.
    mRoot->need<Picture>("Img_mask1")->setBlend(Blend::multiply());
    mRoot->need<Picture>("Img_mask2")->setBlend(Blend::add());
    updateUI();
    return true;
}

// Looked up at each call and not kept, so the card holds no pointer that a change in the model
// could outdate.
HeroParam* UIHeroCard::getHeroParam() const {
    return HeroModel::getInstance()->searchHeroByTemplateId(mTemplateId);
}

int UIHeroCard::getDebrisNum() const {
    return getDebrisNumById(mTemplateId);
}

bool UIHeroCard::isRecruitable() const {
    return isRecruitableById(mTemplateId);
}

bool UIHeroCard::isMainHero() const {
    const HeroParam* hero = getHeroParam();
    return hero && hero->isMainHero();
}

void UIHeroCard::updateUI() {
    if (const HeroParam* hero = getHeroParam())
        showOwned(*hero);
    else
        showUnowned();
}

void UIHeroCard::showOwned(const HeroParam& hero) {
    mHeroType = hero.tagTyp;
    setHeroName(hero.getAdvName());
    setHeroJobType(hero.jobType);
    setQuality(hero.qua);
    setStars(hero.stars);
    setResId(hero.resId);
    setLevel(hero.level);
    setDebrisNum(-1, -1);
    setRecruitVisible(false);
    setPointVisible(hero.hasRedDot());
    setGray(false);
}

void UIHeroCard::showUnowned() {
    const RowData* base = DataManager::getInstance()->searchCharacterById(mTemplateId);
    const RowData* item = DataManager::getInstance()->searchToolById(mTemplateId);
    // Both rows are needed: the picture's id comes from the item, the rest from the character. If
    // either is missing, nothing is touched, and a new card keeps −1 as its type and job.
    if (!base || !item) return;
    mHeroType = base->getIntData("tagTyp");
    setHeroName(base->getStringData("name"));
    setHeroJobType(base->getIntData("jobType"));
    setQuality(base->getIntData("qua"));
    setStars(base->getIntData("stars"));
    setResId(item->getIntData("resId"));
    setLevel(1);
    setDebrisNum(getDebrisNum(), ToolModel::getInstance()->searchHeroDebrisMaxNum(mTemplateId));
    setRecruitVisible(isRecruitable());
    setPointVisible(false);
    setGray(true);
}

void UIHeroCard::setHeroName(const std::string& name) {
    setText(mRoot, "Label_name", name);
}

void UIHeroCard::setHeroJobType(int job) {
    constexpr const char* kIcons[] = {"fang", "gong", "fu", "xian"};
    mJobType = job;
    // Jobs count from 1 and the icons from 0: job 1 takes "fang", job 4 "xian". Any other number
    // hides the tag, yet it stays in mJobType.
    const bool known = job >= 1 && job <= std::ssize(kIcons);
    setShown(mRoot, "Img_tag", known);
    if (known)
        setPicture(mRoot, "Img_tag",
                   ResourceUtils::getIconJobPath(format("img_shuxing0_%s.png", kIcons[job - 1])));
}

void UIHeroCard::setQuality(int quality) {
    setHeroNameColor(mRoot->need<Text>("Label_name"), quality);
    setPicture(mRoot, "Img_border", ResourceUtils::getIconGlobalPath(format("img_kuang_%d.png", quality)));
    setPicture(mRoot, "Img_back", ResourceUtils::getIconGlobalPath(format("img_kapai_xiao_%d.png", quality)));
}

void UIHeroCard::setStars(int stars) {
    // The star widgets count from 0: with 3 stars, Img_star_0 to Img_star_2 are shown and the rest
    // hidden.
    for (int star = 0; star < kMaxHeroStars; ++star)
        setShown(mRoot, format("Panel_star/Img_star_%d", star), star < stars);
}

void UIHeroCard::setResId(int resId) {
    setPicture(mRoot, "Image_hero", ResourceUtils::getHalfCardPath(resId));
}

void UIHeroCard::setLevel(int level) {
    setText(mRoot, "Atl_level", level);
}

void UIHeroCard::setDebrisNum(int owned, int needed) {
    // Zero is a known number: 0 of 30 fragments shows "0/30".
    const bool known = owned >= 0 && needed >= 0;
    setShown(mRoot, "Img_num_back", known);
    if (known) setText(mRoot, "Img_num_back/Label_num", format("%d/%d", owned, needed));
}

void UIHeroCard::setRecruitVisible(bool visible) {
    setShown(mRoot, "Img_recruit", visible);
    if (!visible) {
        // The field is cleared along with the removal; otherwise a later call with true would take
        // the removed light for a present one and make none.
        removeChild(std::exchange(mRecruitLight, nullptr));
    } else if (!mRecruitLight) {
        // Made only when none is there, so repeated updates don't pile up lights.
        mRecruitLight = loadArmature("AniZhaomu");
        mRecruitLight->setPosition(getContentSize().middle());
        mRecruitLight->play(0);
        addChild(mRecruitLight, 999);
    }
}

void UIHeroCard::setPointVisible(bool visible) {
    setShown(mRoot, "Image_point", visible);
}

void UIHeroCard::setGray(bool gray) {
    setShown(mRoot, "Img_mask1", gray);
    setShown(mRoot, "Img_mask2", gray);
}
