/// The arena's requests. Those of its battle are the `FightController`'s.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class PvpController : public Singleton<PvpController>, public GameServerListener {
public:
    void getPvpInfo();
    void getRank();
    /// A reward for wins, by its place in `PvpModel::rewardflag`.
    void getPvpPrize(int rewardType);
    bool isPrizePending() const;
    void buyPvpCount(int times);

private:
    PvpController();
    friend class Singleton<PvpController>;
};
