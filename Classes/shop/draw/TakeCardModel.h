/// The state of the two card draws, paid in silver and in gold: what they cost, and when the next one is
/// free.
#pragma once

#include <json/value.h>

#include "core/LoadedFlag.h"
#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "shop/draw/tag_New_Card_INFO.h"

enum TakeCardType { TAKE_CARD_COIN = 1, TAKE_CARD_GOLD = 2 };

/// The gold draw has no free count: it is free whenever its countdown is over.
struct tag_TAKE_CARD_INFO {
    int coinOneCost = 0;
    int coinTenCost = 0;
    int coinTimes = 0;  ///< draws until the guaranteed one
    int coinMaxFree = 0;
    int coinFreeCount = 0;
    int coinFirstFlag = 0;
    bool coinTenFlag = false;
    int goldOneCost = 0;
    int goldTenCost = 0;
    int goldTimes = 0;
    int goldMaxFree = 0;
    int goldFreeCount = 0;
    int goldFirstFlag = 0;
    bool goldTenFlag = false;
};

class TakeCardModel : public Singleton<TakeCardModel>, public TimeLocalListener, public Observable {
public:
    enum Event { kStateCame = 0, kDrawn = 1, kSecondPassed = 2, kDrawIsFree = 3 };
    enum class Payment { Money, Free, Tickets };

    virtual ~TakeCardModel() = default;

    /// From the reply 10010.
    void parseGetTakeCardInfoData(const Json::Value& data);
    /// 1 once it has come.
    int getloaded() const { return mLoaded; }
    const tag_TAKE_CARD_INFO& getTakeCardInfo() const { return mInfo; }
    /// Whether the player has had his first gold draw.
    bool getFirstGet() const { return mInfo.goldTenFlag; }

    /// From the reply 10011.
    void parseTakeCardResultData(const Json::Value& data);
    const DrawResults& gettakeCardResulHeros() const { return mResults; }

    /// A free draw goes before tickets, and tickets go before money.
    Payment getPayment(TakeCardType kind, int times) const;
    bool canPay(TakeCardType kind, int times) const;
    int getCost(TakeCardType kind, int times) const;
    static int getTickets(TakeCardType kind);

    /// Seconds until the next free draw; 0 or less when it is there.
    int getcoinCardSeconds() const { return mCoinCardSeconds; }
    int getgoldCardSeconds() const { return mGoldCardSeconds; }
    int gethaveFreeTakeCard() const { return mHaveFreeTakeCard; }
    /// 1 while the backpack holds a ticket for a draw.
    int gethaveTakeCardOrder() const { return mHaveTakeCardOrder; }
    void sethaveTakeCardOrder(int have) { mHaveTakeCardOrder = have; }

    void timeTick(int seconds) override;

private:
    TakeCardModel() = default;
    void setLocalTime();
    void setIsHaveFreeCard();
    bool isFree(TakeCardType kind) const;

    friend class Singleton<TakeCardModel>;

    tag_TAKE_CARD_INFO mInfo;
    DrawResults mResults;
    int mCoinCardSeconds = 0;
    int mGoldCardSeconds = 0;
    LoadedFlag mLoaded;
    int mHaveFreeTakeCard = 0;
    int mHaveTakeCardOrder = 0;
};
