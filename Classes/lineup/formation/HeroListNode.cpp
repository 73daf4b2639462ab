/*
 * Builds a hero's card from two sources: the player's record gives template, job and corner, the
 * list parameter gives stars, level, health and rush states. init creates the parts once, and the
 * update methods change them in place. The foot shows the mark, the states or the not-activated
 * picture, and showFoot chooses anew whenever the states or the mark change.
 */
#include "lineup/formation/HeroListNode.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "hero/HeroModel.h"
#include "ui/Kit.h"
#include "ui/icons/UIToolHeader.h"

namespace {

std::string getJobIconPath(int jobType) {
    constexpr const char* kJobs[] = {"fang", "gong", "fu", "xian"};
    // Job types count from 1: type 2 takes kJobs[1], while 0 or 5 gives no picture.
    if (jobType < 1 || jobType > std::ssize(kJobs)) return kNoPicture;
    return ResourceUtils::getIconGlobalPath(format("img_shuxing2_%s.png", kJobs[jobType - 1]));
}

}  // namespace

bool HeroListNode::init(const tagUI_HERO_LIST_PARAM* hero) {
    const HeroParam* record = HeroModel::getInstance()->searchHeroById(hero->heroId);
    // A resId of −1 fails as well, before any part is built.
    if (!record || hero->resId == -1) return false;
    mTemplateId = record->templateId;
    setName(format("Card_%d", hero->resId));
    updateSelected(false);

    mHead = UIToolHeader::create(ResourceUtils::getSmallIconPath(hero->resId), UIToolHeader::kNoTool);
    mHead->setPosition(73, 110);
    mHead->setQuaCornerIcon(mTemplateId, record->advLvl, false);
    mHead->setStarsNum(hero->stars, kStarsInsideBottom);
    mHead->setLvlWithoutBg(hero->level);
    addChild(mHead);
    updateOnfieldState(hero->onField);
    if (hero->mode == FORMATION_TRAIL) {
        mHead->setBlood(hero->hpPercent);
        // Health is a float, so anything below 0.00001 counts as dead, not just an exact 0.
        mHead->setDiedFlag(hero->hpPercent < 0.00001f);
    }
    addPicture(this, getJobIconPath(record->jobType), {30, 125});

    mStates.addTo(this, {73, 27}, 33);
    mNotActivated = addPicture(this, getFormationIconPath("img_shangweijihuo.png"), {70, 27});
    mSameHero = addPicture(this, getFormationIconPath("img_xiangtong.png"), {70, 27});
    mSameHero->setName("Img_Same");
    mSameHero->setVisible(false);
    // Comes last, because showFoot uses mStates, mNotActivated and mSameHero.
    updateCombo(hero);
    return true;
}

void HeroListNode::updateOnfieldState(bool onField) {
    mHead->setMaskFlag(onField, true);
}

void HeroListNode::updateSelected(bool selected) {
    loadTextureNormal(getFormationIconPath(selected ? "btn_di_2.png" : "btn_di_1.png"));
}

void HeroListNode::updateCombo(const tagUI_HERO_LIST_PARAM* hero) {
    mHero = *hero;
    showFoot();
}

void HeroListNode::updateActivityFlag(const std::vector<int>& templateIds) {
    mSameHero->setVisible(std::ranges::count(templateIds, mTemplateId) > 0);
    showFoot();
}

void HeroListNode::showFoot() {
    const bool marked = mSameHero->isVisible();
    // States 0 and 0 show this picture, 1 and 0 don't; the mark hides it in either case.
    mNotActivated->setVisible(!marked && mHero.preState == 0 && mHero.postState == 0);
    if (marked)
        mStates.hide();
    else
        mStates.show(mHero.preState, mHero.postState);
}
