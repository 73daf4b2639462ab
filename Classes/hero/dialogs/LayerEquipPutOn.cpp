/*
 * Fills a popup with one item's icon, name, count, description and attribute lines, and sends a
 * put-on request when its button is tapped. The tap itself does not close the popup: it observes
 * HeroModel and disposes itself when the kEquipPutOn event arrives. Item data come from ToolModel,
 * the description from the tool table and the attributes from SmithyModel.
 */
#include "hero/dialogs/LayerEquipPutOn.h"

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "hero/HeroController.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"

namespace {

constexpr int kGuideInterface = 10043;
constexpr int kAttributeLines = 2;

}  // namespace

bool LayerEquipPutOn::init(int heroId, int itemId) {
    if (!initPopup("Image/UIArray/UIPutOnEquip.ExportJson", "", "Btn_Wear_Close")) return false;
    // Both ids are captured by value, because the tap comes long after init's parameters are gone.
    bindButton(getRoot()->need("Btn_Wear"), [=] { HeroController::sendEquipPutOnMsg(heroId, itemId); });
    setDeliberate({getRoot()->need("Btn_Wear")});
    if (const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(itemId)) {
        showItem(*item);
        showAttributes(*item);
    }
    HeroModel::getInstance()->addObserver(this);
    ActionCreator::runCommDlgAction(getRoot()->need("Image_di"),
                                    [] { GuideManager::getInstance()->startGuide(kGuideInterface); });
    return true;
}

void LayerEquipPutOn::updateSelf(void* param) {
    if (eventOf(param).id == HeroController::kEquipPutOn) dispose();
}

void LayerEquipPutOn::showItem(const tagTOOL_INFO& item) {
    putIcon(getRoot()->need("Img_Wear_Equ"), UIToolHeader::create(item.templateId));
    setText(getRoot(), "Lab_Wear_Equ_Name", item.itemName);
    setText(getRoot(), "Lab_Wear_Equ_Count",
            format("拥有%d件", ToolModel::getInstance()->searchPutOnEquipNum(item.templateId)));
    if (const RowData* row = DataManager::getInstance()->searchToolById(item.templateId))
        setText(getRoot(), "Lab_Wear_Equ_Desc", row->getStringData("itemInfo"));
}

void LayerEquipPutOn::showAttributes(const tagTOOL_INFO& item) {
    std::vector<SMITHY_EQU_ATTR_TYPE> types;
    SmithyModel::getInstance()->getEquAttrType(item.id, types);
    for (int line = 0; line < std::min<int>(kAttributeLines, std::ssize(types)); ++line) {
        const SMITHY_EQU_ATTR_TYPE type = types[line];
        // An item that was never advanced has its value worked out as for level 1.
        const float value =
            SmithyModel::getInstance()->calcBaseAttrValue(item.id, type, std::max(item.advLvl, 1));
        // Types from EQU_ATTR_HP_COE on are shares: 0.25 is multiplied to 25 and gets a percent
        // sign. Those below it are plain amounts that lose their fraction, so 12.9 is shown as 12.
        // This relies on the order of the enum.
        const std::string amount = type >= EQU_ATTR_HP_COE ? StringFormat::floatToStr(value * 100) + "%"
                                                           : StringFormat::intToStr(truncateToInt(value));
        setText(getRoot(), format("Lab_Wear_Equ_Attr_%d", line + 1),
                SmithyModel::getUINameByAttrType(type) + "  " + amount);
    }
}
