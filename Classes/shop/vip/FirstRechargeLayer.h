/// The offer of the first recharge: leads to the products until the player has paid, then hands over the reward.
#pragma once

#include "core/Observer.h"
#include "shop/vip/FirstRechargeController.h"
#include "ui/kit/PopupLayer.h"

class FirstRechargeLayer : public PopupLayer, public Observer {
public:
    static FirstRechargeLayer* create() { return engine::create<FirstRechargeLayer>(); }
    bool init() override;

    void updateSelf(void* param) override;

private:
    void showOffer();
    void showButtons();
    void showReward();

    int mHeroCard = 0;  ///< the last one among the rewards that are shown, or 0
};
