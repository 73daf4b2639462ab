/*
 * Builds the popup once from the model's rewards and state, then follows the model's events: any
 * of them refreshes the buttons, and the claim's event also presents the reward. Paying is left to
 * the VIP screen and claiming to the controller, so the state is only read here.
 */
#include "shop/vip/FirstRechargeLayer.h"

#include <algorithm>

#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/GiftShow.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/PopReward.h"

bool FirstRechargeLayer::init() {
    if (!initPopup("Image/UIRecharge/UIRecharge.ExportJson", "Pnl_Recharge", "Btn_Close")) return false;
    showOffer();
    bindButtons(getRoot(), {{"Btn_Pay", [] { Screens::pushVip(VipPanel::Recharge); }},
                            {"Btn_Get", [] { FirstRechargeController::getInstance()->sendGetRewardMsg(); }}});
    showButtons();
    // Also while it is off stage: the payment is made in the scene that is pushed over it.
    FirstRechargeModel::getInstance()->addObserver(this);
    return true;
}

void FirstRechargeLayer::showOffer() {
    constexpr int kSlots = 4;
    const ItemCounts& rewards = FirstRechargeModel::getInstance()->getFirstRechargeReward();
    // Six rewards end the loop after the fourth; two leave the third and fourth panels as the
    // layout has them.
    for (int i = 0; i < std::min<int>(kSlots, std::ssize(rewards)); ++i) {
        UIToolHeader* icon = createItemIcon(rewards[i]);
        putInto(getRoot()->need(format("Pnl_Item%d", i + 1)), icon);
        if (icon && i == 0) icon->setScale(1.2f);
        if (GiftShow::isHeroCard(rewards[i])) mHeroCard = rewards[i].id;
    }
}

void FirstRechargeLayer::showButtons() {
    const int state = FirstRechargeModel::getInstance()->state;
    // An unknown state counts as unpaid, so the pay button stands until the server has spoken.
    // After the claim the other button stays visible, but can't be used.
    const bool paid = state == FirstRechargeModel::kClaimable || state == FirstRechargeModel::kClaimed;
    setShown(getRoot(), "Btn_Pay", !paid);
    setShown(getRoot(), "Btn_Get", paid);
    setUsable(getRoot()->need("Btn_Get"), state == FirstRechargeModel::kClaimable);
}

void FirstRechargeLayer::updateSelf(void* param) {
    showButtons();
    if (eventOf(param).id == FirstRechargeModel::kRewardClaimed) showReward();
}

void FirstRechargeLayer::showReward() {
    if (!mHeroCard) return PopReward::showItems(FirstRechargeModel::getInstance()->getFirstRechargeReward());
    dispose();
    GiftShow::showHero(mHeroCard);
}
