/// The player's role as the game server last reported it, with the stamina and energy that come back by
/// themselves between two reports.
#pragma once

#include <json/value.h>

#include <optional>
#include <string>
#include <vector>

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"

struct tagMainParam {
    std::string name;
    int id = 0;
    int gold = 0;
    int maxVipexp = 0;
    int maxEnergy = 0;
    int maxPower = 0;
    int power = 0;  ///< stamina
    int energy = 0;
    int vipexp = 0;
    int vipLevel = 0;
    int coin = 0;
    int starNum = 0;        ///< kept by the star-sign module
    int mazeId = 0;         ///< kept by the maze module
    int mazeMovePower = 0;  ///< action points in the maze, kept by the maze module and the buy-more dialog
    int hunTiandan = 0;
    int jiuZhuandan = 0;
    int powerTime = 0;   ///< milliseconds to the next point, as sent at the login
    int energyTime = 0;  ///< likewise
    int sex = 0;
    int totalPay = 0;
    int bangpaiId = 0;  ///< the guild; 0 when in none
    std::string bangpaiName;
    int credit = 0;     ///< guild contribution
    int quenching = 0;  ///< temper shards
    int score = 0;      ///< arena
    int trials = 0;
};

/// What was bought and used today.
struct tagTradingStatus {
    int powerNum = 0;
    int energyNum = 0;
    int actionNum = 0;
    int coinNum = 0;
    int activityNum = 0;
    int towerNum = 0;
    int arenashopNum = 0;
    int trailshopNum = 0;
    int factionshopNum = 0;
    int hunTiandanNum = 0;
    int jiuZhuandanNum = 0;
    int goldshopNum = 0;
};

/// A currency that grew with a reply.
struct CHABGE_PRIZE_ITEM {
    int id;  ///< the currency's item id, 11001 to 11009
    int amount;
};

class MainModel : public Singleton<MainModel>, public TimeLocalListener, public Observable {
public:
    virtual ~MainModel() = default;

    /// From the role login's reply.
    void initData(const Json::Value& role);
    /// Whether the day on which it was last loaded isn't over: the daily counts begin anew at midnight.
    static bool isOfToday();
    /// Merges what a reply brings; lists the currencies that grew when asked to.
    void updateData(const Json::Value& changes, std::vector<CHABGE_PRIZE_ITEM>* gained = nullptr);

    /// The records themselves. Whoever writes in them notifies the observers.
    tagMainParam& getMainParam() { return mParam; }
    tagTradingStatus& getTradingStatus() { return mTrading; }
    bool getMonthCardIsOpen() const { return mMonthCardIsOpen; }
    bool getActCodeIsOpen() const { return mActCodeIsOpen; }
    bool bossOpenFlag = false;

    /// How much he has of each currency.
    std::vector<int> listCurrencies() const;
    /// What was bought and used today, of each kind.
    std::vector<int> listTrading() const;
    /// How much the player has of a currency, by its item id; nothing for any other item.
    std::optional<int> getCurrency(int itemId) const;
    /// A rise is reported to the analytics unless `quiet`.
    void setGold(int gold, bool quiet);
    void setSilver(int coin) { mParam.coin = coin; }
    void setGroupMoney(int credit) { mParam.credit = credit; }
    void setHunTiandan(int amount) { mParam.hunTiandan = amount; }
    void setJiuZhuandan(int amount) { mParam.jiuZhuandan = amount; }
    void setCuiLianMoney(int quenching) { mParam.quenching = quenching; }
    void setVipExp(int exp) { mParam.vipexp = exp; }
    void setVipLv(int level) { mParam.vipLevel = level; }
    void setPower(int power);
    void setEnergy(int energy);
    void setGroupInfo(int guildId, std::string guildName);

    // What comes back by itself: seconds until all of it is there, 0 when it is.
    int getPowerFullTime() const { return mPowerRefill.untilFull; }
    int getEnergyFullTime() const { return mEnergyRefill.untilFull; }
    /// Apart from the model's own events, since they come every second; the profile's model passes them on.
    static Observable& getRefillEvents();
    void openTimer();
    void setTimerState();
    void timeTick(int seconds) override;
    void doPowerTimerEvent(int seconds);
    void doEnergyTimerEvent(int seconds);

private:
    /// One point an interval. An interval below 1 means that nothing comes back by itself.
    struct Refill {
        int interval = 0;
        int untilNext = 0;
        int untilFull = 0;

        void update(int amount, int maximum);
    };
    /// The events of the profile: a second passed; a point came back.
    struct RefillEvents {
        int ticked;
        int gained;
    };

    MainModel() = default;
    void refill(Refill& refill, int& amount, int maximum, int seconds, RefillEvents events);
    void listenUntilFull(int64_t serverNow);

    friend class Singleton<MainModel>;

    tagMainParam mParam;
    tagTradingStatus mTrading;
    Refill mPowerRefill;
    Refill mEnergyRefill;
    int64_t mServerTimeAtLogin = 0;
    int64_t mDeviceTimeAtLogin = 0;
    bool mMonthCardIsOpen = true;
    bool mActCodeIsOpen = true;
};
