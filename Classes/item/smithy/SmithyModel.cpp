/*
 * Decides whether an equipment can be strengthened, advanced or tempered now, from the open
 * functions, the item, the tables and what the player owns. Each of the three checks stops at the
 * first obstacle and gives its negative number, so the order of the tests decides which reason
 * wins. checkOpType keeps strengthening and advancing apart: at most one of them can give 0 for
 * the same item. checkEquState joins the three checks, and notify hands finished work to the
 * observers.
 */
#include "item/smithy/SmithyModel.h"

#include <algorithm>
#include <utility>

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"

namespace {

bool isOpen(FUNCTION_TYPE function) {
    return GuideManager::getInstance()->isFunctionOpen(function, false);
}

RowData* equipmentRow(const tagTOOL_INFO* item) {
    return item ? DataManager::getInstance()->searchEquipmentById(item->templateId) : nullptr;
}

}  // namespace

int SmithyModel::getEquType(int itemId) const {
    RowData* row = equipmentRow(ToolModel::getInstance()->GetToolInfo(itemId));
    return row ? row->getIntData("partTyp") : 0;
}

SMITHY_OP_TYPE SmithyModel::checkOpType(int itemId) const {
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(itemId);
    RowData* row = equipmentRow(item);
    // An item that isn't held or is no equipment counts as strengthening, and isEquQHValid then
    // finds the reason. With maxLevel 40, level 39 still strengthens, and level 40 advances if
    // there is a row for it.
    if (!row || item->advLvl < row->getIntData("maxLevel")) return SMITHY_STRENGTHEN;
    const bool canAdvance = DataManager::getInstance()->searchEquipmentAdvancedById(item->templateId);
    return canAdvance ? SMITHY_ADVANCE : SMITHY_STRENGTHEN;
}

int SmithyModel::isEquQHValid(int itemId) const {
    if (!isOpen(FUNCTION_EQUIP_STRENGTHEN)) return -6;
    if (checkOpType(itemId) != SMITHY_STRENGTHEN) return -8;
    const int part = getEquType(itemId);
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(itemId);
    RowData* row = equipmentRow(item);
    if (isHorseOrBook(part) && !isOpen(FUNCTION_EQUIP_SPECIAL)) return -7;
    if (!item) return -4;
    if (!row) return -1;
    // True only for an equipment that has no row to advance by; with one, -8 was given above.
    if (item->advLvl >= row->getIntData("maxLevel")) return -2;
    // A horse or a book costs food instead of coins, and one unit is enough.
    if (isHorseOrBook(part)) return getQHMaterial_HorseBook(itemId, 1).empty() ? -5 : 0;
    return getQH_X1_Cost(itemId) > MainModel::getInstance()->getMainParam().coin ? -3 : 0;
}

int SmithyModel::isEquJJValid(int itemId) const {
    if (!isOpen(FUNCTION_EQUIP_ADVANCE)) return -8;
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(itemId);
    if (!item) return -1;
    RowData* advance = DataManager::getInstance()->searchEquipmentAdvancedById(item->templateId);
    if (!advance) return -2;
    if (HeroModel::getInstance()->getMainHeroLevel() < advance->getIntData("level")) return -5;
    if (checkOpType(itemId) != SMITHY_ADVANCE) return -10;

    const tagMainParam& player = MainModel::getInstance()->getMainParam();
    const int part = getEquType(itemId);
    if (part < EQUIP_HORSE) {
        if (!ToolModel::getInstance()->equipCanAdv(itemId)) return -4;
    } else {
        if (!isOpen(FUNCTION_EQUIP_SPECIAL)) return -9;
        const bool book = part == EQUIP_BOOK;
        // A negative balance counts as 0, so a requirement of 0 is still met.
        const int points = std::max(0, book ? player.score : player.trials);
        if (part > EQUIP_BOOK || points < advance->getIntData(book ? "pvp" : "trials")) return -6;
    }
    if (advance->getIntData("costCoin") > player.coin) return -3;
    RowData* row = equipmentRow(item);
    return row && item->advLvl < row->getIntData("maxLevel") ? -7 : 0;
}

int SmithyModel::isEquCLValid(int itemId) const {
    if (!isOpen(FUNCTION_EQUIP_TEMPER)) return -1;
    if (isHorseOrBook(getEquType(itemId)) && !isOpen(FUNCTION_EQUIP_SPECIAL)) return -4;
    const tagTOOL_INFO* item = ToolModel::getInstance()->GetToolInfo(itemId);
    if (!item) return -3;
    RowData* row = DataManager::getInstance()->searchEquipmentQuenchById(calcCLId(itemId));
    // Without a step to take, it is as good as at its end.
    if (!row || item->level >= kHighestTemper) return -2;
    for (auto [materialColumn, amountColumn] :
         {std::pair{"mat1Id", "amount1"}, {"mat2Id", "amount2"}, {"mat3Id", "amount3"}}) {
        const int material = row->getIntData(materialColumn);
        // −1 marks a column without a material; the others must each be covered in full.
        if (material != -1 &&
            ToolModel::getInstance()->searchNumByTemplateId(material) < row->getIntData(amountColumn))
            return -3;
    }
    return 0;
}

int SmithyModel::checkEquState(int itemId) const {
    return isEquQHValid(itemId) == 0 || isEquJJValid(itemId) == 0 || isEquCLValid(itemId) == 0;
}

void SmithyModel::notify(OBS_PARAM_TYPE_SM event, const tagTOOL_Change_INFO* change) {
    // Observers get a copy that ends with this call, so they can't alter the caller's record and
    // mustn't keep the pointer.
    tagTOOL_Change_INFO data = *change;
    Observable::notify(event, &data);
}
