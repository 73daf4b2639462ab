#include "ui/popups/VipBuyPanels.h"

#include "Utils/SoundUtils.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/kit/ActionCreator.h"

namespace {

std::string getVipIcon(int level) {
    return format("Image/UIVip/VipLv/img_vip_%d.png", level);
}

void popUp(engine::Widget* board) {
    SoundUtils::playSoundEffect("tanchuang");
    ActionCreator::runCommDlgAction(board, nullptr);
}

}  // namespace

VipBuyPanels* VipBuyPanels::addTo(Node* screen, int zOrder, const Wording& wording,
                                  std::function<void()> onBuy) {
    auto* panels = engine::create<VipBuyPanels>(wording, std::move(onBuy));
    screen->addChild(panels, zOrder);
    return panels;
}

bool VipBuyPanels::init(const Wording& wording, std::function<void()> onBuy) {
    mWording = wording;
    mPurchase = loadLayout(this, "Image/UiNewbuy/UIVip_State.ExportJson");
    setText(mPurchase, "Label_wenzi1", wording.question);
    setText(mPurchase, "Label_wenzi2", "本次" + wording.verb + "消耗");
    setText(mPurchase, "Label_wenzi4",
            wording.left.empty() ? "今日可" + wording.verb + "次数:" : wording.left);
    mPurchase->need("Lab_Left_Times")
        ->setPositionX(mPurchase->need("Label_wenzi4")->getBoundingBox().right() + 10);
    mVip = loadLayout(this, "Image/UiNewbuy/UiVipUp.ExportJson");
    setText(mVip, "Lab_Tips1", wording.usedUp);

    auto hide = [this] {
        mPurchase->setVisible(false);
        mVip->setVisible(false);
    };
    auto buy = [hide, onBuy = std::move(onBuy)] {
        hide();
        onBuy();
    };
    auto recharge = [hide, page = wording.vipPage] {
        hide();  // what it says may be untrue when he comes back
        Screens::pushVip(page);
    };
    bindButtons(mPurchase,
                {{"Btn_Tips_Buy_OK", buy}, {"Btn_Tips_Buy_Cancel", hide}, {"Btn_Tips_Buy_Close", hide}});
    bindButtons(mVip, {{"Btn_Vip_OK", recharge}, {"Btn_Vip_Cancel", hide}, {"Btn_Vip_Close", hide}});
    hide();
    return true;
}

void VipBuyPanels::offer(const Terms& terms) {
    if (terms.left >= 1) {
        setPicture(mPurchase, "Img_Vip", getVipIcon(VipModel::getInstance()->getCurVipLv()));
        setText(mPurchase, "Lab_Cost", terms.price);
        setText(mPurchase, "Lab_Left_Times", format("%d/%d", terms.left, terms.allowed));
        mPurchase->setVisible(true);
        if (mWording.purchasePopsUp) popUp(mPurchase->need("Img_di"));
        return;
    }
    if (terms.nextAllowed <= terms.allowed) return CustomTips::show(mWording.noMore);
    setText(mVip, "Lab_Count", "增加" + mWording.verb + format("至%d次", terms.nextAllowed));
    setPicture(mVip, "Img_Vip", getVipIcon(terms.nextVip));
    mVip->setVisible(true);
    popUp(mVip->need("Img_di"));
}
