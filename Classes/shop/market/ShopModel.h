/// What the market knows between two visits: whether its box can be drawn from for free or by ticket.
#pragma once

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"

/// Events: 4, the box's state has come; 10087, a draw is waiting for the player.
class ShopModel : public Singleton<ShopModel>, public TimeStampListener, public Observable {
public:
    virtual ~ShopModel() = default;

    /// Tickets for the box that the player has.
    int getFreshCount() const { return mFreshCount; }
    void setFreshCount(int count) { mFreshCount = count; }
    bool getIsFree() const { return mIsFree; }
    void setIsFree(bool free) { mIsFree = free; }
    /// Seconds until the next free draw, as last reported.
    int getFreeChouTime() const { return mFreeChouTime; }
    void setFreeChouTime(int seconds) { mFreeChouTime = seconds; }
    /// Whether the market's building in the city has a red dot.
    bool getIsShowFlag() const { return mIsShowFlag; }
    void setIsShowFlag(bool show) { mIsShowFlag = show; }

    /// Waits for the next free draw, and tells of the one that is there.
    void setLocalTime();
    void timeOut() override;
    void updateFirstShopInfo() { notify(4); }

private:
    ShopModel() = default;

    friend class Singleton<ShopModel>;

    int mFreshCount = 5;
    bool mIsFree = false;
    int mFreeChouTime = 0;
    bool mIsShowFlag = false;
};
