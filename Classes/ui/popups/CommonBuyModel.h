/// What the buy-more dialog sells: how often a day, for how much, and what one purchase gives.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

enum COMMON_BUY_TYPE : int {
    COMMON_BUY_POWER = 0,  ///< stamina
    COMMON_BUY_ENERGY = 1,
    COMMON_BUY_ACTION = 2,  ///< action points in the maze
    COMMON_BUY_COIN = 3,    ///< silver, by prayer, several at once
};

/// What the dialog shows.
struct tagCommonBuyData {
    int type = COMMON_BUY_COIN;
    int leftTimes = 0;
    int maxTimes = 0;
    int amount = 0;
    int price = 0;
    int multiTimes = 0;
};

/// Event 0: the numbers have changed (data: tagCommonBuyData).
class CommonBuyModel : public Singleton<CommonBuyModel>, public Observable {
public:
    /// Makes this the thing on sale and tells the dialog its numbers.
    void updateData(COMMON_BUY_TYPE type);
    COMMON_BUY_TYPE getType() const { return mType; }
    void setType(COMMON_BUY_TYPE type) { mType = type; }

    // Purchases today.
    int getTimes() const;
    void setTimes(int times);
    int getCurMaxTimes() const;
    /// The next VIP level that may buy more, and how many; the player's own when none may.
    int getNextValidVip(int& maxTimes) const;
    /// Of the next purchase; 0 when the tables name none.
    int getPrice() const;
    /// What has no price list is not for sale, rather than free.
    bool isForSale() const;
    int getBuyAmount() const;
    /// How many prayers one press of the button makes.
    int getMultiTimes() const;
    /// Of all these together.
    int getMultiPrice() const;

    const char* getTypeField() const;
    void getSysId(int& priceRow, int& amountRow) const;

private:
    CommonBuyModel() = default;

    friend class Singleton<CommonBuyModel>;

    COMMON_BUY_TYPE mType = COMMON_BUY_COIN;
};
