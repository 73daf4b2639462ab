/*
 * Fills five slots with the selected hero's skills and opens a tip while one is pressed. In each
 * slot the layout's button takes the touches and gives position and scale, and a picture laid over
 * it shows the skill. The constructor's empty slots and those of updateSkillInfo both go through
 * show, which also keeps the id that showTip reads later.
 */
#include "lineup/formation/FormationSkills.h"

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceUtils.h"
#include "ui/Kit.h"
#include "ui/icons/SkillTips.h"

using namespace engine;

namespace {

constexpr char kTip[] = "tipSkill";

}  // namespace

FormationSkills::FormationSkills(Widget* root) : mPanel(root->need("Pnl_Skill")) {
    for (int i = 0; i < std::ssize(mSlots); ++i) {
        Slot& slot = mSlots[i];
        slot.button = root->need(format("Btn_Skill%d", i + 1));
        slot.button->addTouchEventListener([this, i](Widget*, TouchEventType type) {
            if (type == TouchEventType::Began) showTip(i);
            // A touch can finish as Cancelled instead of Ended; without both the tip would stay
            // open.
            if (type == TouchEventType::Ended || type == TouchEventType::Cancelled) removeTip();
        });
        slot.icon = addPicture(slot.button->getParent(), "", slot.button->getPosition());
        slot.icon->setZOrder(1);
        slot.icon->setScale(slot.button->getScale());
        show(slot, {});
    }
}

void FormationSkills::updateSkillInfo(const std::vector<tagFORMATION_SKILL_PARAM>& skills) {
    removeTip();
    // Surplus skills are dropped, and slots past the end of a shorter list keep what they had.
    for (size_t i = 0; i < std::min(skills.size(), mSlots.size()); ++i)
        show(mSlots[i], skills[i]);
}

void FormationSkills::show(Slot& slot, const tagFORMATION_SKILL_PARAM& skill) {
    const bool isThere = skill.skillId != -1;
    slot.skillId = skill.skillId;
    setUsable(slot.button, isThere);
    slot.icon->loadTexture(isThere ? ResourceUtils::getSmallIconPath(skill.resId)
                                   : ResourceUtils::getIconGlobalPath("btn_kuang_jineng_3.png"));
    // The picture is reused from hero to hero, so the veil and words of an unlearned skill must go
    // first.
    slot.icon->removeAllChildren();
    if (!isThere || skill.learned) return;

    const Vec2 middle = slot.icon->getContentSize().middle();
    addPicture(slot.icon, ResourceUtils::getIconGlobalPath("btn_kuang_jineng_zhezhao.png"),
               middle - Vec2{2, 0});
    Text* words = Text::create("未激活", kCommonFont, 22);
    words->setTextColor({255, 106, 80});
    words->setOutline({0, 0, 0}, 2);
    words->setPosition(middle);
    slot.icon->addChild(words);
}

void FormationSkills::showTip(int index) {
    removeTip();
    // Slots 0 to 2 open the tip 130 to their right, slots 3 and 4 as far to their left.
    const bool toTheRight = index < 3;
    SkillTips* tip = SkillTips::create();
    tip->setSkill(mSlots[index].skillId, toTheRight);
    tip->setPosition(mSlots[index].button->getPosition() + Vec2{toTheRight ? 130.f : -130.f, 120});
    mPanel->addChild(tip, 10, kTip);
}

void FormationSkills::removeTip() {
    if (Node* tip = mPanel->getChildByName(kTip)) tip->removeFromParent();
}
