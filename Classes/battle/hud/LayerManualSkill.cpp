/*
 * Shows one button for each hero who has an active skill, filled up with empty ones to at least
 * five. initSkill() rebuilds the row when its slots have changed and otherwise just refreshes it.
 * Touches arrive in onBtnSkill(), where a press shows the tip and a lift tries to launch. A launch
 * also refreshes the rage in LayerFightInfo, which is reached through the parent, so the layer
 * must be a child of SceneFight by then.
 */
#include "battle/hud/LayerManualSkill.h"

#include "battle/SceneFight.h"
#include "battle/hud/LayerFightInfo.h"
#include "battle/hud/UIManualSkillItem.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/skills/ActiveSkill.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "ui/icons/SkillTips.h"

using namespace engine;

namespace {

constexpr size_t kLeastSlots = 5;
constexpr float kGap = 20;
constexpr float kBow[kLeastSlots] = {20, 14, 10, 14, 20};  // the row sags in its middle
constexpr char kTips[] = "tipSkill";

}  // namespace

bool LayerManualSkill::init() {
    initSkill();
    // The target is read before the row is lowered by 150, so it rises back to its proper place.
    mHolder->runAction(easeSineOut(moveTo(0.13f, mHolder->getPosition())));
    mHolder->setPositionY(mHolder->getPositionY() - 150);
    return true;
}

std::vector<LayerManualSkill::Slot> LayerManualSkill::findSlots() {
    std::vector<Slot> slots;
    for (int cell = 0; cell < kFightCells; ++cell) {
        const Fighter* hero = FightModel::getInstance()->getHeroByIndex(cell);
        if (hero && hero->getActiveSkill()) slots.push_back({cell, hero->getActiveSkill()->getSkillID()});
    }
    // Three heroes get two empty slots; a row longer than five stays as it is.
    slots.resize(std::max(slots.size(), kLeastSlots), {UIManualSkillItem::kEmpty, -1});
    return slots;
}

// The exchange returns the old slots, which are then compared with the new ones already in mSlots.
// The first call finds mSlots empty against at least five slots, so it always builds the row.
void LayerManualSkill::initSkill() {
    // Every round asks for this, and a new row would drop the finger that rests on the old one.
    if (std::exchange(mSlots, findSlots()) == mSlots) return updateUI();
    if (mHolder) mHolder->removeFromParent();
    mHolder = Node::create();
    // The old items belonged to the removed holder, so their pointers must go as well.
    mItems.clear();
    float left = 0;
    for (const Slot& slot : mSlots) {
        auto* item = UIManualSkillItem::create(slot.cell);
        item->setName("Skill_" + std::to_string(mItems.size()));
        item->setPosition(left, mItems.size() < kLeastSlots ? kBow[mItems.size()] : 10);
        item->getButton()->addTouchEventListener(
            [this, item](Widget*, TouchEventType touch) { onBtnSkill(touch, item); });
        left += item->getContentSize().width + kGap;
        mHolder->addChild(item);
        mItems.push_back(item);
    }
    // The last item has added a gap too many: five items 100 wide bring left to 600, and the row
    // is 580 wide.
    mHolder->setContentSize({left - kGap, mItems.front()->getContentSize().height});
    mHolder->setAnchorPoint({0.5f, 0});
    mHolder->setPosition(getContentSize().width / 2, Director::getInstance().getVisibleOrigin().y);
    addChild(mHolder);
    updateUI();
}

void LayerManualSkill::updateUI() {
    for (UIManualSkillItem* item : mItems)
        item->updateUI();
}

void LayerManualSkill::onBtnSkill(TouchEventType touch, UIManualSkillItem* item) {
    // A sliding finger keeps its tip; any other touch event first removes the one that is shown.
    if (touch == TouchEventType::Moved) return;
    if (Node* tips = mHolder->getChildByName(kTips)) tips->removeFromParent();
    if (touch == TouchEventType::Began) {
        auto* tips = SkillTips::create();
        if (!tips) return;
        tips->setSkill(item->getSkillId(), false);
        tips->setPosition(item->getPosition() + Vec2{-60, 170});
        mHolder->addChild(tips, 9999, kTips);
    } else if (touch == TouchEventType::Ended && item->launch()) {
        static_cast<SceneFight*>(getParent())->getLayerFightInfo()->updateUI();
        // The launched item has already refreshed itself and is playing its touch light, which
        // another update could hide.
        for (UIManualSkillItem* other : mItems)
            if (other != item) other->updateUI();
    }
}
