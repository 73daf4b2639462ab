#include "ui/popups/VipLimitBox.h"

#include "Utils/SoundUtils.h"
#include "ui/Kit.h"
#include "ui/icons/Badges.h"
#include "ui/kit/ActionCreator.h"

bool VipLimitBox::init(const std::string& usedUp, std::function<void(bool)> onAnswer) {
    mRoot = loadLayout(this, "Image/UiNewbuy/UiVipUp.ExportJson");
    setText(mRoot, "Lab_Tips1", usedUp);
    auto answer = [&](bool accepted) {
        return [this, onAnswer, accepted] {
            setVisible(false);  // what it says may be untrue when he comes back
            onAnswer(accepted);
        };
    };
    bindButtons(
        mRoot,
        {{"Btn_Vip_OK", answer(true)}, {"Btn_Vip_Cancel", answer(false)}, {"Btn_Vip_Close", answer(false)}});
    setDeliberate({mRoot->need("Btn_Vip_OK")});
    setVisible(false);
    return true;
}

void VipLimitBox::offer(int vipLevel, const std::string& verb, int times) {
    setText(mRoot, "Lab_Count", format("增加%s至%d次", verb.c_str(), times));
    setPicture(mRoot, "Img_Vip", getVipBadgePath(vipLevel));
    setVisible(true);
    SoundUtils::playSoundEffect(kPopupSound);
    ActionCreator::runCommDlgAction(mRoot->need("Img_di"), nullptr);
}
