// The six slots around the shown hero.
#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "hero/detail/LayerHero.h"
#include "hero/dialogs/LayerEquipPutOn.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/ActionCreator.h"

using namespace engine;

namespace {

// Runs the equipment slots around the hero, from their icons and marks to what a click on them
// opens. kSlots ties each part to its image and its table rows, and its order has to follow the
// part constants, because slotOf and getEquipBtn find their entry by distance from EQUIP_HEAD.
// initEquipIcons creates the icons that the updates and the glow rely on, so it runs first. A
// click passes the level lock in onEquipClick, then popupToolInfo saves the hero's numbers and
// opens the smithy, the dialog for putting on an item, or its sources. When the smithy closes,
// onLayerSmithyClose counts the summary up from those saved numbers.
struct Slot {
    EQUIP_ITEM_TYPE part;
    const char* image;
    int sourceRow;         ///< of "SYSTEM.d": the item whose sources an empty slot shows
    int openLevelRow = 0;  ///< likewise: the protagonist's level that opens it, if it needs one
};

/// In the order of the parts.
constexpr Slot kSlots[] = {
    {EQUIP_HEAD, "Image_maozi", 10040},         {EQUIP_BODY, "Image_yifu", 10041},
    {EQUIP_WEAPON, "Image_wuqi", 10039},        {EQUIP_EARRING, "Image_erhuan", 10042},
    {EQUIP_HORSE, "Image_horse", 10043, 10113}, {EQUIP_BOOK, "Image_book", 10044, 10114},
};

// Doesn't check the range: part has to lie between EQUIP_HEAD and EQUIP_BOOK.
const Slot& slotOf(int part) {
    return kSlots[part - EQUIP_HEAD];
}

int getNeedToolId(EQUIP_ITEM_TYPE part) {
    return DataManager::getInstance()->getSystemNumber(slotOf(part).sourceRow);
}

// A part without a row gives 0, and as no level is below that, isLocked lets it pass.
int getOpenLevel(EQUIP_ITEM_TYPE part) {
    const int row = slotOf(part).openLevelRow;
    return row ? DataManager::getInstance()->getSystemNumber(row) : 0;
}

bool isLocked(EQUIP_ITEM_TYPE part) {
    // The protagonist's level counts, whichever hero is shown.
    return HeroModel::getInstance()->getMainHeroLevel() < getOpenLevel(part);
}

void showWornItem(UIToolHeader* icon, const tagTOOL_INFO& item) {
    DataManager* tables = DataManager::getInstance();
    // May be null, in which case the item's own picture is used and the flag below stays off.
    const RowData* temper = tables->searchEquipmentQuenchById(SmithyModel::getInstance()->calcCLId(item.id));
    icon->setMainIcon(ResourceUtils::getSmallIconPath(temper ? temper->getIntData("icon") : item.resId));
    icon->setIconQua(item.itemQua);
    if (const RowData* equipment = tables->searchEquipmentById(item.templateId))
        icon->setJJLvl(item.itemQua, equipment->getIntData("stars"));
    icon->setCLLevel(item.level);
    icon->showTianMingFlag(temper && temper->getIntData("fate") == 1 && item.level >= 1);
    icon->setLvlWithoutBg(item.advLvl);
}

}  // namespace

void LayerHero::initEquipIcons() {
    for (const Slot& slot : kSlots) {
        // The click isn't handled within the touch itself but in a call scheduled from it. Button
        // and icon share the handler, so a touch works whether the slot is empty or its icon
        // covers the button.
        auto touched = [this, part = slot.part] {
            scheduleOnce("LayerHero::onEquipClick", [this, part](float) { onEquipClick(part); });
        };
        Widget* button = mMiddle->need(slot.image)->need("Button_kuang");
        auto* icon = UIToolHeader::create();
        icon->setVisible(false);
        putInto(button, icon);
        bindButton(button, touched);
        bindButton(icon, touched);
        // Added in the order of kSlots, which is what getEquipBtn counts on. A second run would
        // append a further set.
        mEquipIcons.push_back(icon);
    }
}

UIToolHeader* LayerHero::getEquipBtn(int part) const {
    // Null for a part that is no equipment, which showEquipGlow relies on for other items.
    return part >= EQUIP_HEAD && part <= EQUIP_BOOK ? mEquipIcons[part - EQUIP_HEAD] : nullptr;
}

void LayerHero::showBtnEnterAnimation() {
    for (const Slot& slot : kSlots)
        ActionCreator::runCommBtnAction(mMiddle->need(slot.image), nullptr);
}

void LayerHero::updateAllEquip() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    for (const Slot& slot : kSlots)
        updateEquip(mMiddle->need(slot.image), hero->getWorn(slot.part), slot.part);
}

void LayerHero::updateEquip(Widget* slotImage, int itemId, EQUIP_ITEM_TYPE part) {
    const bool empty = itemId < 1;
    // The backpack is searched only for an empty slot. Of the two marks, an empty slot shows
    // exactly one and a filled slot none.
    const bool hasFreeItem = empty && ToolModel::getInstance()->searchPutOnEquip(part) >= 1;
    setShown(slotImage, "Image_kechuandai", hasFreeItem);
    setShown(slotImage, "Image_wuzhuangbei", empty && !hasFreeItem);

    UIToolHeader* icon = getEquipBtn(part);
    // If the worn id has no item behind it, the icon is hidden, as for an empty slot.
    const tagTOOL_INFO* item = empty ? nullptr : ToolModel::getInstance()->GetToolInfo(itemId);
    icon->setVisible(item);
    // Removed before the check for an item, so a glow doesn't linger on a slot that has just been
    // emptied.
    icon->removeEquipEffe();
    if (!item) return;
    showWornItem(icon, *item);
    icon->lock(isLocked(part));
}

void LayerHero::updateEquipRedFlag() {
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    // Empty slots are passed over, as their icons are hidden anyway.
    for (const Slot& slot : kSlots)
        if (const int itemId = hero->getWorn(slot.part); itemId > 0)
            getEquipBtn(slot.part)->setAdvFlag(SmithyModel::getInstance()->checkEquState(itemId));
}

void LayerHero::showEquipGlow(int itemId) {
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(itemId);
    if (UIToolHeader* icon = item ? getEquipBtn(item->partTyp) : nullptr) icon->showEquipEffe();
}

void LayerHero::onEquipClick(EQUIP_ITEM_TYPE part) {
    if (isLocked(part)) return CustomTips::show(format("主角%d级时解锁", getOpenLevel(part)));
    popupToolInfo(part);
}

void LayerHero::popupToolInfo(EQUIP_ITEM_TYPE part) {
    // Stands before the checks, so the glow ends with the click even if nothing opens.
    getEquipBtn(part)->removeEquipEffe();
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    const int worn = hero->getWorn(part);
    // Holds back only the way to the smithy. Filling an empty slot doesn't need the function to be
    // open.
    if (worn > 0 && !GuideManager::getInstance()->isFunctionOpen(FUNCTION_EQUIP_STRENGTHEN, true)) return;

    // Taken before another screen can change the hero, as the start for the count in
    // addAnimationAttri. The battle power is set to 0, which there means that it is left out.
    HeroBaseAttriParam snapshot = HeroBaseAttriParam::of(*hero);
    snapshot.battlePower = 0;
    HeroModel::getInstance()->setBaseAttriParam(snapshot);
    if (worn > 0) return Screens::pushSmithy(hero->id, worn, part);

    const int freeItem = ToolModel::getInstance()->searchPutOnEquip(part);
    if (freeItem < 1)
        Screens::showItemSource(this, getNeedToolId(part));
    else if (auto* dialog = LayerEquipPutOn::create(hero->id, freeItem))
        dialog->show(this, 0);
}

void LayerHero::onLayerSmithyClose() {
    // Has to be a copy, because the next line clears the original.
    const SmithyChangeParam change = *SmithyModel::getInstance()->getEquipChangeParam();
    SmithyModel::getInstance()->clearEquipChangeParam();
    const HeroParam* hero = getCurHero();
    if (!hero) return;
    UIToolHeader* icon = change.heroId == hero->id ? getEquipBtn(change.part) : nullptr;
    // The icon glows if the change was to this hero and he still wears the item in that slot.
    if (icon && change.itemId != -1 &&
        change.itemId == hero->getWorn(static_cast<EQUIP_ITEM_TYPE>(change.part)))
        icon->showEquipEffe();
    // Runs whether or not an icon glowed, and starts nothing unless a number has risen above the
    // snapshot.
    addAnimationAttri(*hero);
}
