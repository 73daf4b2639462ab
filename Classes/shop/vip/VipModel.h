/// The player's VIP level with its gift boxes, the products that his store sells, and his month card.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "core/LoadedFlag.h"
#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "shop/vip/VipData.h"

class VipModel : public Singleton<VipModel>, public TimeLocalListener, public Observable {
public:
    enum Event {
        kStateLoaded = 12026,
        kBoxesChanged = 12027,
        kPaid = 99003,
        kMonthCardDays = 555555,
    };
    enum class PayCheck { Allowed, NoSuchProduct, LastOnePending, MonthCardRunning, HasExtremeCard };
    enum class BoxCheck { Allowed, LevelTooLow, ShortOfGold };

    virtual ~VipModel() = default;

    void initFromSvr(const Json::Value& data);
    bool getIsInitted() const { return mInitted; }

    int getCurVipLv() const;
    int getCurVipExp() const;
    int getCurVipMaxExp() const { return mVipMaxExp; }
    /// By level. A level beyond the list gives the nearest one.
    VipData getVipInfo(int level) const;
    const std::vector<VipData>& getVecVipInfo() const { return mLevels; }

    // Gift boxes.
    bool isCanGetVipBox() const;
    BoxCheck checkBox(int level) const;
    int getCurBuyVipBoxId() const { return mCurBuyVipBoxId; }
    void setCurBuyVipBoxId(int level) { mCurBuyVipBoxId = level; }
    void onBoxBought();

    // Payments.
    bool getIsOpenPay() const { return mIsOpenPay; }
    const std::vector<rechargeData>& getVecRechargeInfo() const { return mProducts; }
    PayCheck checkPay(int position) const;
    /// The game server has booked it.
    void payResultPush(const Json::Value& data);
    /// Gives the product, or null when this store has none of that id.
    const rechargeData* markProductBought(int id);

    /// 0 on its last day, −1 without a card.
    int getMonthCardResDays() const { return mMonthCardResDays; }
    void setMonthCardResDays(int days) { mMonthCardResDays = days; }
    int64_t getMonthCardOutTime() const { return mMonthCardOutTime; }
    void timeTick(int seconds) override;

private:
    friend class Singleton<VipModel>;
    VipModel();

    void initFromLocal();
    void readLevel();
    void applyMonthCardSwitch();
    void setMonthCardOutTime(int64_t expiry);
    void markBoxBought(int level);

    std::vector<VipData> mLevels;
    std::vector<rechargeData> mProducts;
    int mVipLevel = 0;
    int mVipExp = 0;
    int mVipMaxExp = 0;
    LoadedFlag mInitted;
    bool mIsOpenPay = false;
    int mCurBuyVipBoxId = 0;
    int64_t mMonthCardOutTime = 0;
    int mMonthCardResDays = -1;
};
