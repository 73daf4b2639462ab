/// The requests and replies of the tower and the trial, and the countdown of the tower's sweep.
#pragma once

#include "core/ClockCountdown.h"
#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "modes/tower/TowerRecords.h"

class TowerController : public Singleton<TowerController>, public GameServerListener {
public:
    enum RefreshResult { kRefreshSent = 0, kNoRefreshLeft = -1, kRefreshTooDear = -2 };

    void handleRanking(TOWER_TYPE mode);
    /// Announces the mode's current floor.
    void checkCurFloor(TOWER_TYPE mode);

    // The tower.
    void handleTowerMainInfo();
    void parseTowerLocalInfo();
    void handleTowerReward();
    bool handlePreResetTower() const;   ///< a free reset is left
    bool handlePreResetTower2() const;  ///< the gold covers a paid one
    void handleResetTower();

    // Its sweep. The result is held until a screen has shown it.
    void handleTowerSweep();
    void handleTowerSweepSettlement();
    /// Drops the held result when `clear`; else announces it again, if there is one.
    void checkUISweepSettlement(bool clear);
    /// Stops the countdown; the next news of the tower start it again.
    void onTowerViewExit() { mSweep.stop(); }

    // The trial.
    void handleTailMainInfo();
    void handleGetTrailOp();
    void handleTrailReward();
    bool isRewardAwaited() const;
    /// Moves on to the next floor; true when a treasure box waits.
    bool handleRewardClose();

    // Its buffs.
    void handleBuffContent();
    /// The hero is -1 for a buff that is for all.
    void handleBuyBuff(int buffId, int petId);
    bool isBuffAwaited() const;
    /// Asks what has become of a purchase whose reply the player has given up.
    void checkBuff();
    /// Ends the offer, unless something in it could still be bought.
    bool handleCloseBuff();
    void endBuffOffer();

    // Its treasure box.
    /// False when gold is short.
    bool handleOpenTreasure();
    RefreshResult handleRefreshTreasure();
    bool isTreasureAwaited() const;
    void handleTreasureClose();

private:
    TowerController();
    friend class Singleton<TowerController>;

    static constexpr int kNoBuff = -1;

    void refreshCountDown(int seconds);
    void settleBuff(bool bought);
    void parseTowerMainInfo(const Json::Value& data);
    void parseSweepSettlement(const Json::Value& data);

    ClockCountdown mSweep{[this](int seconds) { refreshCountDown(seconds); }};
    tagTowerSweepSettlement mSettlement;
    int mRewardFloor = 0;            ///< on which the last chest was opened
    int mBuffBeingBought = kNoBuff;  ///< until its purchase is known to have succeeded or failed
    bool mTreasureAsked = false;     ///< for an opening or a refresh, without an answer yet
};
