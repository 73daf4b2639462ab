/// Whether the player has had the reward of his first recharge.
#pragma once

#include "core/Observer.h"

/// Event 99003: a payment has changed the state.
class FirstRechargeModel : public Observable {
public:
    static FirstRechargeModel* getInstance();
    static void destroyInstance();
    virtual ~FirstRechargeModel() = default;

    int state = -1;  ///< −1 not known yet, 0 nothing paid, 1 the reward can be claimed, 2 claimed

private:
    static FirstRechargeModel* mInstance;
};
