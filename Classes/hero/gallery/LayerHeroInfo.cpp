/*
 * Fills the popup for one hero template: his card, then his description, fragments and kind, read
 * from the item and character tables. A template without an item row still opens the popup, but
 * only with the card.
 */
#include "hero/gallery/LayerHeroInfo.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "hero/HeroWidgets.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/UICardHead.h"

bool LayerHeroInfo::init(int templateId) {
    if (!initPopup("Image/UINewhero/UINewhero_info.ExportJson", "", "Button_guanbi")) return false;
    // The lambda reads mChipId when the button is pressed, so it may be bound before the id is
    // known. Without an item row it passes −1.
    bindButton(getRoot()->need("Button_huoqutujing"),
               [this] { Screens::showItemSource(getParent(), mChipId); });

    auto* card = UICardHead::create(templateId, false, false);
    card->setScale(0.9f);
    putInto(getRoot()->need("Panel_card"), card);

    if (const RowData* hero = DataManager::getInstance()->searchToolById(templateId)) {
        // Has to be set before showFragments(), which takes the icon and the name from it.
        mChipId = hero->getIntData("transNeed");
        setText(getRoot(), "Label_miaoshu", hero->getStringData("itemInfo"));
        showFragments(templateId);
        showKind(templateId);
    }
    return true;
}

void LayerHeroInfo::showFragments(int templateId) {
    // When putIcon() fails, the name and the count stay as the layout has them.
    if (!putIcon(getRoot()->need("Panel_suipian"), UIToolHeader::create(mChipId))) return;
    setText(getRoot(), "Label_daojuming", getItemName(mChipId));
    setText(getRoot(), "Label_shuliang", ToolModel::getInstance()->searchHeroDebrisNum(templateId));
}

void LayerHeroInfo::showKind(int templateId) {
    const RowData* base = DataManager::getInstance()->searchCharacterById(templateId);
    if (!base) return;
    setPicture(getRoot(), "Img_zizhiLv", ResourceUtils::getHeroTalentPath(base->getIntData("apt")));
    showClassIcon(getRoot(), "Image_shuxing", base->getIntData("tagTyp"));
    showJobIcon(getRoot(), "Image_job", base->getIntData("jobType"));
}
