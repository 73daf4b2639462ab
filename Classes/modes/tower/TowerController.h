/// The requests and replies of the tower and the trial, and the countdown of the tower's sweep.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "modes/tower/TowerRecords.h"

class TowerController : public Singleton<TowerController>, public GameServerListener {
public:
    enum RefreshResult { kRefreshSent = 0, kNoRefreshLeft = -1, kRefreshTooDear = -2 };

    ~TowerController() override;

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
    void onTowerViewExit();

    // The trial.
    void handleTailMainInfo();
    void handleGetTrailOp();
    void handleTrailReward();
    /// Moves on to the next floor; true when a treasure box waits.
    bool handleRewardClose();

    // Its buffs.
    void handleBuffContent();
    /// The hero is -1 for a buff that is for all.
    void handleBuyBuff(int buffId, int petId);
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

    void startCountDown(int seconds);
    void refreshCountDown();
    void parseTowerMainInfo(const Json::Value& data);
    void parseSweepSettlement(const Json::Value& data);

    int mSecondsLeft = 0;
    tagTowerSweepSettlement mSettlement;
    int mBuffBeingBought = -1;
};
