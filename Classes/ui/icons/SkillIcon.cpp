/*
 * Lays a frame button over a skill's picture and opens a tooltip while that button is held. The
 * tooltip becomes a child of the icon's parent under a fixed name, so icons with the same parent
 * share one and a new press replaces it.
 */
#include "ui/icons/SkillIcon.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "ui/icons/SkillTips.h"

using namespace engine;

bool SkillIcon::init(int skillId) {
    RowData* skill = DataManager::getInstance()->searchSkillById(skillId);
    if (!skill) return false;
    mSkillId = skillId;
    addChild(Picture::create(ResourceUtils::getSmallIconPath(skill->getIntData("resId"))));
    mFrame = Button::create(ResourceUtils::getIconGlobalPath("btn_kuang_jineng_1.png"),
                            ResourceUtils::getIconGlobalPath("btn_kuang_jineng_2.png"));
    mFrame->setTouchEnabled(false);
    mFrame->addTouchEventListener([this](Widget*, TouchEventType type) { onBtnClicked(type); });
    addChild(mFrame, 0, "Btn_Frame");
    setContentSize(mFrame->getContentSize());
    return true;
}

void SkillIcon::setShowTips(bool show) {
    mShowTips = show;
    // Switching the tips off leaves the touch state as it is.
    if (show) setBtnEnable(true);
}

void SkillIcon::onBtnClicked(TouchEventType type) {
    constexpr char kTipsName[] = "tipSkill";
    Node* parent = getParent();
    // A move of the finger must not reach the removal below, or it would close the tooltip during
    // the press.
    if (!parent || type == TouchEventType::Moved) return;
    parent->removeChild(parent->getChildByName(kTipsName));
    if (type != TouchEventType::Began || !mShowTips) return;
    auto* tips = SkillTips::create();
    tips->setSkill(mSkillId, false);
    // Both are children of the same parent, so the icon's position serves as the origin.
    tips->setPosition(getPosition() + Vec2{-150, 120});
    parent->addChild(tips, 0, kTipsName);
}
