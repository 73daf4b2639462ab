// What an icon does under a finger: its selected frame and its tooltip.
#include "Utils/DisplayConstants.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/UIToolHeader.h"

using namespace engine;

namespace {

constexpr int kZTips = 999;
constexpr Rgb kTipsColor{172, 146, 126};

/// An icon at the rim of the screen would else have half of its tooltip beyond it.
void keepOnScreen(Node* tips) {
    // Works on the lower left corner and turns it back into the anchor's position at the end. On a
    // screen 960 wide from 0, a tooltip 320 wide at x 900 has its corner at 746.4; that becomes
    // 640, and the position 793.6. One larger than the screen keeps its left and lower edges in
    // view.
    Vec2 origin = Director::getInstance().getVisibleOrigin();
    Size screen = Director::getInstance().getVisibleSize(), size = tips->getContentSize();
    Vec2 toAnchor{size.width * tips->getAnchorPoint().x, size.height * tips->getAnchorPoint().y};
    Vec2 corner = tips->getPosition() - toAnchor;
    corner.x = std::max(origin.x, std::min(corner.x, origin.x + screen.width - size.width));
    corner.y = std::max(origin.y, std::min(corner.y, origin.y + screen.height - size.height));
    tips->setPosition(corner + toAnchor);
}

}  // namespace

Rgb UIToolHeader::getItemQuaColor(int quality) {
    return quality <= 5 ? getQualityColor(quality) : kQualityWhite;
}

std::string UIToolHeader::getPartTypeStr(int part) {
    constexpr const char* kParts[] = {"帽子", "衣服", "武器", "耳环", "神驹", "兵书"};
    // Parts count from 1, so part 3 is the third entry; others give an empty text.
    return part >= 1 && part <= std::ssize(kParts) ? kParts[part - 1] : "";
}

std::string UIToolHeader::getItemTypeStr(int itemType) const {
    if (itemType == kItemEquipment) {
        // The type alone doesn't tell the part, so the tool id must be set before equipment is
        // asked for.
        RowData* equipment = DataManager::getInstance()->searchEquipmentById(mToolId);
        return equipment ? getPartTypeStr(equipment->getIntData("partTyp")) : "";
    }
    constexpr const char* kTypes[] = {"消耗品", "",         "英雄碎片", "英雄", "",         "进阶材料",
                                      "宝箱",   "宝物碎片", "礼物",     "星灵", "星灵碎片", "口粮"};
    return itemType >= 1 && itemType <= std::ssize(kTypes) ? kTypes[itemType - 1] : "其他";
}

void UIToolHeader::setTipsEnabled(bool enabled) {
    setTouchEnabled(enabled);
    mTipsEnabled = enabled;
    // Otherwise a tooltip on display would outlast the switch.
    if (!enabled) removeTips();
}

Node* UIToolHeader::createTips() const {
    auto* back = Picture::create("Image/Icon/global/img_Tips_di2.png");
    back->setAnchorPoint({0, 0});
    auto* tips = Panel::create();
    tips->addChild(back);
    // The panel takes the background's size because its anchor and keepOnScreen both depend on it.
    // The anchor near the middle of the lower edge makes the tooltip stand above the finger.
    tips->setContentSize(back->getContentSize());
    tips->setAnchorPoint({0.48f, 0.05f});

    RowData* item = DataManager::getInstance()->searchToolById(mToolId);
    // An id without a row gives the bare background, not null.
    if (!item) return tips;
    auto write = [back](const std::string& words, Rgb color, Vec2 anchor, Vec2 place) {
        auto* text = Text::create(words, kCommonFont, 20);
        text->setTextColor(color);
        text->setAnchorPoint(anchor);
        text->setPosition(place);
        back->addChild(text);
        return text;
    };
    write(getItemTypeStr(item->getIntData("itemTyp")), kTipsColor, {0, 0}, {23, 150});
    write(item->getStringData("itemName"), getItemQuaColor(item->getIntData("itemQua")), {0.5f, 0},
          {243, 150});
    // Anchored at the top, so the description runs down from 140; the fixed size gives it a width
    // to wrap in.
    write(item->getStringData("itemInfo"), kTipsColor, {0, 1}, {23, 140})->setContentSize({280, 120});
    return tips;
}

void UIToolHeader::showTips(bool show) {
    // A call while a tooltip is up takes it off, whatever show says, so an icon has no second one.
    if (mTips) return removeTips();
    Scene* scene = Director::getInstance().getRunningScene();
    if (!show || !mTipsEnabled || mToolId == kNoTool || !scene) return;
    Node* tips = createTips();
    tips->setPosition(getTouch().start);
    keepOnScreen(tips);
    // The scene owns the tooltip and draws it above the icon's neighbours. mTips is weak and turns
    // null when the scene drops it.
    scene->addChild(tips, kZTips, "ItemTips");
    mTips = tips;
}

void UIToolHeader::showTipsNow(bool show, Vec2 point) {
    // Changes the frame but not mSelected, so the next return to normal restores the true state.
    showFrame(show);
    showTips(show);
    if (!mTips) return;
    // showTips has placed it at the start of the touch; the given point replaces that and must be
    // kept on screen anew.
    mTips->setPosition(point);
    keepOnScreen(mTips.get());
}

void UIToolHeader::removeTips() {
    if (mTips) mTips->removeFromParent();
    mTips = {};
}

void UIToolHeader::onExit() {
    // The tooltip hangs on the scene and wouldn't leave together with the icon.
    removeTips();
}

void UIToolHeader::onPressStateChangedToNormal() {
    Button::onPressStateChangedToNormal();
    showFrame(mSelected);
    showTips(false);
}

void UIToolHeader::onPressStateChangedToPressed() {
    Button::onPressStateChangedToPressed();
    showFrame(true);
    showTips(true);
}

void UIToolHeader::onPressStateChangedToDisabled() {
    Button::onPressStateChangedToDisabled();
    showTips(false);
}
