/// The welfare hall's state: the activities that the server adds to the tables', and the player's progress in all.
#pragma once

#include "core/JsonRead.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "events/welfare/OperateActTypes.h"

enum OPRATEACT_EVENT_TYPE {
    OPRATEACT_EVENT_SUPPLEMENT = 0,
    OPRATEACT_EVENT_INFO = 1,
    OPRATEACT_EVENT_PRIZE = 2,
    OPRATEACT_EVENT_FINANCIAL = 3,
    OPRATEACT_EVENT_VIP_GIFT = 4,
};

class OperateActModel : public Singleton<OperateActModel>, public Observable {
public:
    virtual ~OperateActModel() = default;

    /// The activities of the tables with their tasks, as far as they are the client's to show.
    static std::vector<OPERATE_ACT_SORT_ITEM> operatSort();

    // Each takes a reply's "data", and ends with its event.
    void parseOprateSuppleMentTable(const Json::Value& data);
    void parseOprateActInfo(const Json::Value& data);
    void parseOprateActPrize(const Json::Value& data);
    void parseOprateActFinancial(const Json::Value& data);
    void parseVipGift(const Json::Value& data);

    /// The city's red dot: an open activity has something to claim or to buy.
    bool isHaveGet();

    // A payment for one was booked. Nobody is told: the hall looks when it is shown again.
    void setBuyMonthCard();
    void setBuyExtremeCard() { extremeCardBought = card2Status = true; }

    // Null where the activity has no such record.
    std::vector<int>* getDoneIds(const OPERATE_ACT_SORT_ITEM& activity);
    COMMONB* getCommonB(const OPERATE_ACT_SORT_ITEM& activity);
    COMMONC* getComon11ById(int id);

    std::vector<OPERATE_ACT_SORT_ITEM> suppleList;
    int createTime = 0;  ///< of the role, by the server's clock
    int openTime = 0;    ///< of the server

    int loginTimes = 0;
    int remaday = -1;          ///< days left of the month card: 0 on its last, below 0 without one
    bool card2Status = false;  ///< he has the extreme card
    // Bought since the hall last showed the cards.
    bool monthCardBought = false;
    bool extremeCardBought = false;
    int myTopId = 0;
    int myTotalAtk = 0;
    std::vector<OPERATE_PLAYER_RANK> topInfo;
    bool buyTyp5 = false;  ///< he has bought the financial plan
    int level = 0;
    int allBuyCount = 0;  ///< of the financial plan

    // The tasks claimed, by the activity's type.
    std::vector<int> actTyp1, actTyp5, actTyp6, actTyp14;
    std::vector<COMMONA> commontyp7, commontyp8;
    std::vector<COMMONB> commontyp9, commontyp10;
    std::vector<COMMONC> commontyp11;

    // What the last claim or gift brought.
    int taskId = -1;
    ItemCounts changePrizeList;
    std::vector<int> petIdList;

private:
    friend class Singleton<OperateActModel>;
    OperateActModel() = default;

    void takePrizes(const Json::Value& data, int gold);
};
