#include "item/smithy/window/EquipLooks.h"

#include "Utils/ResourceUtils.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

UIToolHeader* createEquipIcon(int iconId, int templateId, int quality, int level) {
    auto* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(iconId), UIToolHeader::kNoTool);
    icon->setToolId(templateId);
    icon->setIconQua(quality);
    icon->setLvlWithoutBg(level);
    if (RowData* row = DataManager::getInstance()->searchEquipmentById(templateId))
        icon->setJJLvl(quality, row->getIntData("stars"));
    return icon;
}

void showTemper(UIToolHeader* icon, int temperLevel, bool fate) {
    icon->showTianMingFlag(fate && temperLevel >= 1);
    icon->setCLLevel(temperLevel);
}

void showEquipName(Widget* root, const char* label, const std::string& name, int quality) {
    auto* text = root->need<Text>(label);
    text->setString(name);
    text->setTextColor(getQualityColor(quality));
}

std::string formatAttribute(SMITHY_EQU_ATTR_TYPE type, double value) {
    return type < EQU_ATTR_HP_COE ? std::to_string(truncateToInt(value)) : format("%.2f%%", value * 100);
}

bool hasGain(const std::vector<tagAttrParam>& attrs) {
    return !attrs.empty() && attrs.front().gain > 0.000001;
}

void showAttribute(Widget* root, const std::vector<tagAttrParam>& attrs, bool withGain, float gainGap) {
    auto* name = root->need<Text>("Lab_Attr_1");
    auto* value = root->need<Text>("Lab_Attr_Value_1");
    auto* gain = root->need<Text>("Lab_Attr_Add_1");
    name->setVisible(!attrs.empty());
    value->setVisible(!attrs.empty());
    gain->setVisible(!attrs.empty() && withGain);
    if (attrs.empty()) return;

    const tagAttrParam& attr = attrs.front();
    name->setString(attr.name);
    value->setString(formatAttribute(attr.attrType, attr.value));
    gain->setString((hasGain(attrs) ? "+" : "") + formatAttribute(attr.attrType, attr.gain));
    value->setPosition(name->getPosition() + Vec2{name->getContentSize().width + 10, 0});
    gain->setPosition(value->getPosition() + Vec2{value->getContentSize().width + gainGap, 0});
}

void showAdvance(Widget* root, const tagJJ_Param& advance, float gainGap) {
    const int templateId = ToolModel::getInstance()->getToolTemplateId(advance.equipId);
    putIcon(root->need("tag_JJ_Equ_Icon_1"),
            createEquipIcon(advance.icon, templateId, advance.quality, advance.level));
    putIcon(root->need("tag_JJ_Equ_Icon_2"),
            createEquipIcon(advance.icon, advance.newTemplateId, advance.newQuality, advance.newLevel));
    showAttribute(root, advance.attrs, !advance.isMax, gainGap);
}
