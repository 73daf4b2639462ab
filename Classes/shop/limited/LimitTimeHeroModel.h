/// The limited-time hero events that the server has announced, and the player's standing in the current one.
#pragma once

#include <string>
#include <vector>

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "shop/draw/tag_New_Card_INFO.h"
#include "shop/limited/ActData.h"

enum ChouKaType { CHOU_KA_ONE = 0, CHOU_KA_TEN = 1 };

struct ScoreRank {
    int topId = 0;  ///< the place; 0 for none
    std::string nickName;
    int score = 0;
};

class LimitTimeHeroModel : public Singleton<LimitTimeHeroModel>, public TimeStampListener, public Observable {
public:
    enum Event { kClosed = 0, kOpened = 1, kMainInfoCame = 10026, kDrawn = 10027, kBoxClaimed = 10028 };

    virtual ~LimitTimeHeroModel() = default;

    // The replies 10025 to 10028.
    void initActInfoFromSvr(const Json::Value& data);
    void initMainInfoFromSvr(const Json::Value& data);
    void setTakeCardData(const Json::Value& data);
    void setOpenBoxData(const Json::Value& data);
    void getGetScoreBox(const Json::Value& data);

    bool isGettedTableData() const { return mTableDataGot; }
    /// The current event; null when there is none.
    const ActData* getActData() const { return mActList.empty() ? nullptr : &mActList.front(); }
    bool isOpen() const;
    /// Brings the current event's state up to the clock, without a word. Nothing else ends an open one.
    void setActState();
    void timeOut() override;

    bool isCanBuyFree() const { return mCanBuyFree; }
    int getCost(ChouKaType kind) const { return kind == CHOU_KA_ONE ? mOneCost : mTenCost; }
    /// What the next one takes: 0 when it is free.
    int getPrice(ChouKaType kind) const { return kind == CHOU_KA_ONE && mCanBuyFree ? 0 : getCost(kind); }
    bool canPay(ChouKaType kind) const;
    const DrawResults& getBuyItemParam() const { return mBuyItems; }
    /// While a panel of results is open, it shows the further draws.
    bool getIsAddBuyLayer() const { return mAddBuyLayer; }
    void setIsAddBuyLayer(bool added) { mAddBuyLayer = added; }

    const ScoreRank& getMyScoreData() const { return mMyScore; }
    const std::vector<ScoreRank>& getScoreRankData() const { return mScoreRanks; }
    /// Null when there is none.
    const RewardBox* getRewardBoxById(int index) const;
    bool isCanGetScoreBox() const;
    /// How far the score has come, in whole boxes: 0 to 1.
    float getBoxProgress() const;

private:
    friend class Singleton<LimitTimeHeroModel>;
    LimitTimeHeroModel() = default;

    void openTimer();
    void setBoxOpenState(const Json::Value& data);
    void setScoreRankData(const Json::Value& data);
    void takeResults(const Json::Value& data, const char* reportOfOne, const char* reportOfTen);

    bool mTableDataGot = false;
    std::vector<ActData> mActList;
    bool mCanBuyFree = false;
    int mOneCost = 0;
    int mTenCost = 0;
    DrawResults mBuyItems;
    bool mAddBuyLayer = false;
    ScoreRank mMyScore;
    std::vector<ScoreRank> mScoreRanks;
};
