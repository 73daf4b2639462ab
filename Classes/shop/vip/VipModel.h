/// The player's VIP level and what the recharge screen shows.
#pragma once

#include <json/value.h>

#include <string>

#include "core/Observer.h"
#include "core/Singleton.h"

/// Event 99003: the result of a payment has come.
class VipModel : public Singleton<VipModel>, public Observable {
public:
    virtual ~VipModel() = default;

    int getCurVipLv() const { return mVipLevel; }
    int getCurVipExp() const { return mVipExp; }
    int getCurVipMaxExp() const { return mVipMaxExp; }

    /// The price of the payment under way.
    void setCurPayRmb(int price) { mCurPayRmb = price; }
    /// The channel SDK has taken the money.
    void onPaySuc(std::string text);
    /// The game server has booked it.
    void payResultPush(const Json::Value& data);

private:
    VipModel();
    void readLevel();

    friend class Singleton<VipModel>;

    int mVipLevel = 0;
    int mVipExp = 0;
    int mVipMaxExp = 0;
    int mCurPayRmb = 0;
};
