/// The reward of the player's first recharge, and whether he has had it.
#pragma once

#include "Utils/ItemCount.h"
#include "core/Observer.h"
#include "core/Singleton.h"

class FirstRechargeModel : public Singleton<FirstRechargeModel>, public Observable {
public:
    enum Event { kRewardClaimed = 11014, kPaymentCame = 99003 };
    enum State { kUnknown = -1, kNothingPaid = 0, kClaimable = 1, kClaimed = 2 };

    virtual ~FirstRechargeModel() = default;

    const ItemCounts& getFirstRechargeReward() const { return mRewards; }

    int state = kUnknown;  ///< a State, as the server names it

private:
    friend class Singleton<FirstRechargeModel>;
    FirstRechargeModel();

    ItemCounts mRewards;
};
