/// Whether the player has had the reward of his first recharge.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

/// Event 99003: a payment has changed the state.
class FirstRechargeModel : public Singleton<FirstRechargeModel>, public Observable {
public:
    virtual ~FirstRechargeModel() = default;

    int state = -1;  ///< −1 not known yet, 0 nothing paid, 1 the reward can be claimed, 2 claimed

private:
    friend class Singleton<FirstRechargeModel>;
};
