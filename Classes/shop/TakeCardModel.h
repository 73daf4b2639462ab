/// What the card draw knows between two visits: whether a draw is waiting for the player.
#pragma once

#include "core/Observer.h"

class TakeCardModel : public Observable {
public:
    static TakeCardModel* getInstance();
    static void destroyInstance();
    static bool exists() { return mInstance != nullptr; }
    virtual ~TakeCardModel() = default;

    /// 1 while the backpack holds a ticket for a draw.
    int gethaveTakeCardOrder() const { return mHaveTakeCardOrder; }
    void sethaveTakeCardOrder(int have) { mHaveTakeCardOrder = have; }

private:
    TakeCardModel() = default;

    static TakeCardModel* mInstance;

    int mHaveTakeCardOrder = 0;
};
