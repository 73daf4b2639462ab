#include "item/smithy/window/LayerAdvanced.h"

#include "Utils/SoundUtils.h"
#include "core/MainModel.h"
#include "item/smithy/window/EquipLooks.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"

bool LayerAdvanced::init(const tagJJ_Param& advance, Callback onAgreed) {
    if (!initPopup("Image/UIEquip/UIJJGold.ExportJson", "Img_JJ_Gold_Bg_1", "Btn_Close")) return false;
    SoundUtils::playSoundEffect(kPopupSound);
    showAdvance(getRoot(), advance, 12);
    showEquipName(getRoot(), "Lab_Equip_1", advance.name, advance.quality);
    showEquipName(getRoot(), "Lab_Equip_2", advance.name, advance.newQuality);
    setText(getRoot(), "Lab_Number", advance.gold);
    auto confirm = [this, gold = advance.gold, onAgreed = std::move(onAgreed)] {
        if (MainModel::getInstance()->getMainParam().gold < gold) return CustomTips::show("金币不足");
        onAgreed(gold);
        dispose();
    };
    bindButton(getRoot()->need("Btn_JJ"), confirm, "");
    return true;
}
