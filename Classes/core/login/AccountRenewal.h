/// Loads the account anew without a logout: after an answer that never came, for a payment that awaits its booking,
/// on another day, and on the next page after the line was down.
///
/// The login has brought purse and daily counts; heroes, items and stages follow, as for the city's loading screen. No
/// scene changes, and neither the publisher nor the statistics hear of a second login. Whatever else was asked for is
/// asked again by those who show it: they hear `kAccountRenewed`.
#pragma once

#include <set>
#include <vector>

#include "core/net/GameServerListener.h"

class AccountRenewal : public GameServerListener {
public:
    AccountRenewal();

    void begin(const Json::Value& role);
    /// Also over several connections, if need be.
    bool isRunning() const { return !mMissing.empty(); }
    void forget() { mMissing.clear(); }

private:
    void finish();

    std::set<int> mMissing;
    bool mSameDay = true;  // as that on which the account was loaded last: else all daily counts are others
    /// The numbers of the account that the game held; none before it held a whole one.
    std::vector<int> mBefore;
    std::vector<int> mLineUp;
};
