#include "item/smithy/window/LayerAddMaterial.h"

#include <algorithm>

#include "engine/ui/CheckBox.h"
#include "item/smithy/SmithyModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

bool LayerAddMaterial::init(int itemId, Callback onDone, const Units& chosen) {
    if (!initPopup("Image/UIEquip/UIAddMaterial.ExportJson", "Img_Res_Bg")) return false;
    mCandidates = SmithyModel::getInstance()->getMaterialUnits(itemId);
    // What was laid in automatically has numbers of its own: any unit of the same stack will do.
    for (const tagSelectedMaterialParam& unit : chosen) {
        const auto same = std::ranges::find_if(mCandidates, [&](const tagSelectedMaterialParam& candidate) {
            return candidate.toolId == unit.toolId && std::ranges::count(mChosen, candidate) == 0;
        });
        if (same != mCandidates.end()) mChosen.push_back(*same);
    }

    Panel* pattern = LayoutReader::need("Image/UIEquip/UIMaterial.ExportJson");
    auto* list =
        LazyList::createIn(getRoot()->need("Pnl_List"), {pattern->getContentSize(), 2}, pattern,
                           [this](Widget* entry, int index) { showUnit(entry, mCandidates[index]); });
    list->setCount(mCandidates.size());

    tagQH_Param param;
    SmithyModel::getInstance()->getQHParam(itemId, param);
    setText(getRoot(), "Label_68", param.needExp - param.exp);
    updateGetExp();

    auto close = [this, onDone = std::move(onDone)] {
        if (onDone) onDone(mChosen);
        dispose();
    };
    bindButtons(getRoot(), {{"Btn_Close", close}, {"Btn_Confirm", close}});
    return true;
}

void LayerAddMaterial::showUnit(Widget* entry, const tagSelectedMaterialParam& unit) {
    putIcon(entry->need("Pnl_Icon"), UIToolHeader::create(unit.templateId));
    setText(entry, "Lab_Name", getItemName(unit.templateId));
    setText(entry, "Lab_Exp", unit.exp);
    auto* tick = entry->need<CheckBox>("CheckBox_Select");
    tick->setSelected(std::ranges::count(mChosen, unit) > 0);
    bindButton(entry->need("Btn_Res"), [this, tick, unit] { tick->setSelected(onMaterialSelected(unit)); });
}

bool LayerAddMaterial::onMaterialSelected(const tagSelectedMaterialParam& unit) {
    const bool wanted = std::erase(mChosen, unit) == 0;
    if (wanted && mChosen.size() >= kFoodSlots) {
        CustomTips::show("最多选择4个道具");
        return false;
    }
    if (wanted) mChosen.push_back(unit);
    updateGetExp();
    return wanted;
}

void LayerAddMaterial::updateGetExp() {
    setText(getRoot(), "Img_Res_Bg/Lab_Exp", sumExp(mChosen));
}
