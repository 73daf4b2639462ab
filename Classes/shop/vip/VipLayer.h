/// The VIP screen: the player's level above, and below it either a level's privileges and gift box or the
/// products.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "shop/vip/RechargePanel.h"
#include "ui/Screens.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class VipLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    /// A page that is no VIP level stands for the player's own.
    static VipLayer* create(VipPanel panel, int page) { return engine::create<VipLayer>(panel, page); }
    bool init(VipPanel panel, int page);

    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

    /// For developers: shows the product as bought and a month card as running, until the next login. The
    /// server hears nothing of it, and nothing is gained.
    static void testPay(int productId);

private:
    using Layer::init;

    void initLevelStrip();
    void showPage(int page);
    void updateCurVipTitle();
    void initScrollPrivilegeDesView();
    void initBuyGiftView();
    void showBuyFlags();

    void showChosenPanel();
    void showPanel(VipPanel panel);
    void togglePanel();
    void buyGift();
    void offerRecharge();
    void showVipReward();
    int getPage() const { return mLevels.getSelected(); }

    engine::Widget* mRoot = nullptr;
    VipPanel mPanel = VipPanel::Privileges;
    TabRow mLevels;
    RechargePanel mRecharge;
    bool mGiftOrdered = false;
};
