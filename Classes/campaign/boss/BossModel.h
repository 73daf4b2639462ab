/// The world boss event as the last replies have left it.
#pragma once

#include <json/value.h>

#include <utility>

#include "campaign/boss/BossRecords.h"
#include "core/Observer.h"
#include "core/Singleton.h"

/// The commands, which are the model's events too. None has data.
enum BOSS_COMMAND : int {
    BOSS_MAIN_INFO = 17001,
    BOSS_FIGHT_RESULT = 17003,
    BOSS_INSPIRE = 17004,
    BOSS_CLEAR_COOL_TIME = 17005,
    BOSS_GET_REWARD = 17006,
    BOSS_DAMAGE_RANK = 17007,
};

class BossModel : public Singleton<BossModel>, public Observable {
public:
    static constexpr int kFirstReward = 16;
    static constexpr int kLastReward = 27;
    static constexpr int kMostInspirations = 5;

    const BossState& getState() const { return mState; }
    const BossRanking& getRanking() const { return mRanking; }
    /// By its place in the row; null when there is none.
    const bossInfoFromSvr* findBoss(int index) const;
    int getBonusPercent() const;

    bool canGetReward(int rewardId) const;
    bool canGetAnyReward() const;
    bool hasGotReward(int rewardId) const;

    // The "data" of replies.
    void updateMainInfo(const Json::Value& data);
    void updateInspiration(const Json::Value& data);
    void clearCoolTime();
    void updateGotRewards(const Json::Value& data);
    void updateRanking(const Json::Value& data);

    // A battle.
    void setFightBoss(int index);
    int getFightBossIndex() const { return mFightBossIndex; }
    int getFightBossId() const { return mFightBossId; }
    /// The event goes on: the outcome is told with the next main info.
    void updateAfterFight(const Json::Value& data);
    /// The battle has ended the event.
    void parseEndLastFightToScene(const Json::Value& data);
    /// True once after such a battle.
    bool takeEndFlag() { return std::exchange(mEndFlag, false); }

private:
    friend class Singleton<BossModel>;
    BossModel() = default;
    void readTop3(const Json::Value& list, bool namesOnly);
    void readStanding(const Json::Value& info);
    void readGotRewards(const Json::Value& info);
    void setRewardId();
    void resetRewardId();

    BossState mState;
    BossRanking mRanking;
    std::vector<int> mGotRewardIds;
    std::vector<rewardIDInfo> mRewardList;
    int mFightBossIndex = 0;
    int mFightBossId = 0;
    bool mShowFightResult = false;
    bool mEndFlag = false;
};
