#include "ui/boxes/CustomGoldTips.h"

#include "core/MainModel.h"
#include "ui/Screens.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/kit/Deliberate.h"

bool CustomGoldTips::init() {
    if (!initPopup("Image/UImall/UImall_notenough.ExportJson", "img_di", "btn_kaolv")) return false;
    bindButton(getRoot()->need("btn_chongzhi"), [this] {
        setVisible(false);
        dispose();
        Screens::pushVip(VipPanel::Recharge);
    });
    setDeliberate({getRoot()->need("btn_chongzhi")});
    return true;
}

bool checkGold(int64_t price) {
    if (MainModel::getInstance()->getMainParam().gold >= price) return true;
    showPopup(CustomGoldTips::create());
    return false;
}
