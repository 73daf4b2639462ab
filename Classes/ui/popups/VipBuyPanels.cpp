#include "ui/popups/VipBuyPanels.h"

#include "Utils/SoundUtils.h"
#include "core/LocalTimer.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/Badges.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/VipLimitBox.h"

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
    mVip = engine::create<VipLimitBox>(wording.usedUp, [page = wording.vipPage](bool accepted) {
        if (accepted) Screens::pushVip(page);
    });
    addChild(mVip);

    auto hide = [this] { mPurchase->setVisible(false); };
    auto buy = [hide, onBuy = std::move(onBuy)] {
        hide();
        onBuy();
    };
    bindButtons(mPurchase,
                {{"Btn_Tips_Buy_OK", buy}, {"Btn_Tips_Buy_Cancel", hide}, {"Btn_Tips_Buy_Close", hide}});
    setDeliberate({mPurchase->need("Btn_Tips_Buy_OK")});
    askServerAgain(mPurchase, [this, hide] {
        if (!LocalTimer::getInstance()->isToday(mOffered)) hide();  // it may be free today
    });
    hide();
    return true;
}

void VipBuyPanels::offer(const Terms& terms) {
    mOffered = LocalTimer::getInstance()->getCurServerTime();
    if (terms.left >= 1) {
        setPicture(mPurchase, "Img_Vip", getVipBadgePath(VipModel::getInstance()->getCurVipLv()));
        setText(mPurchase, "Lab_Cost", terms.price);
        setText(mPurchase, "Lab_Left_Times", format("%d/%d", terms.left, terms.allowed));
        mPurchase->setVisible(true);
        if (!mWording.purchasePopsUp) return;
        SoundUtils::playSoundEffect(kPopupSound);
        ActionCreator::runCommDlgAction(mPurchase->need("Img_di"), nullptr);
    } else if (terms.nextAllowed > terms.allowed) {
        mVip->offer(terms.nextVip, mWording.verb, terms.nextAllowed);
    } else {
        CustomTips::show(mWording.noMore);
    }
}
