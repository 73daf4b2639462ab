/// The carnival of a new server: the table's tasks of its seven days, with what the server knows of each.
#pragma once

#include <string>
#include <vector>

#include "Utils/ItemCount.h"
#include "core/JsonRead.h"
#include "core/LoadedFlag.h"
#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"

/// A task, or a day's discount pack.
struct NewAreaActivityData {
    /// The kinds of goal that the client tells apart; the server counts all others.
    enum Goal { kDay = 1, kLevel = 2, kPack = 4, kReached = 5, kUncounted = 8, kLargeNumber = 22 };
    static constexpr int kPackTab = 4;

    int id = 0;
    std::string labName;  ///< its tab's caption
    int labShow = 0;      ///< its tab, from 1
    int show = 0;         ///< its day, from 1
    int refTyp = 0;
    int param = -1;  ///< of a pack: the item sold
    int progress = 0;
    int target = -1;  ///< of a pack: how many of the item
    int limit = -1;   ///< purchases allowed
    int remain = 0;
    int costPrice = -1;  ///< the former one
    int curPrice = -1;
    std::string actInfo;
    ItemCounts items;
    int skip = -1;  ///< where its go button leads; -1: it has none
    bool canGet = false;
    bool isGet = false;
};

/// The pack whose purchase is on its way, for the analytics.
struct TeJiaBox {
    bool valid = false;
    int day = 0;
    int price = 0;
};

class NewAreaActivityModel : public Singleton<NewAreaActivityModel>,
                             public TimeStampListener,
                             public Observable {
public:
    /// But for the first, the commands that bring them.
    enum Event { kStateChanged = -1, kMainInfo = 11001, kReward = 11002, kPush = 11010 };
    static constexpr int kDays = 7;

    virtual ~NewAreaActivityModel() = default;

    /// The reply is the whole state.
    void initFromSvr(const Json::Value& data);
    /// These tasks can be claimed now.
    void updateFromSvr(const Json::Value& taskList);
    void setClaimed(int taskId, int purchasesLeft);
    void timeOut() override;

    bool getIsLoaded() const { return isLoaded; }
    bool getActStates() const { return actStates; }  ///< whether it is running
    void setActStates(bool running) { actStates = running; }
    void setIsFristLoad(bool first) { isFristLoad = first; }
    int getCurDay() const { return curday; }  ///< 0 when it isn't running
    int getCountdown() const { return countdown; }
    int getCloseDate() const { return closeDate; }
    /// The screen lets the seconds go by; at 0 the carnival is over.
    void countDown(int seconds);

    /// Something can be claimed on a day that has come; on this day and tab, where they aren't 0.
    bool isHaveCanGetReward(int day = 0, int tab = 0) const;
    bool isClaimable(const NewAreaActivityData& task) const { return task.canGet && task.show <= curday; }
    /// The claimable ones, those not reached, the claimed ones; each by their ids.
    std::vector<NewAreaActivityData> getTasks(int day, int tab) const;
    /// The one with the lowest id, which names the tab; null when the tab is empty.
    const NewAreaActivityData* getFirstTask(int day, int tab) const;

    void setCurBuyBox(TeJiaBox box) { curBuyBox = box; }
    TeJiaBox getCurBuyBox() const { return curBuyBox; }
    void clearCurBuyBox() { curBuyBox = {}; }

private:
    friend class Singleton<NewAreaActivityModel>;
    NewAreaActivityModel() { initFromLocal(); }

    void initFromLocal();
    NewAreaActivityData* findTask(int id);

    std::vector<NewAreaActivityData> tasks;
    int countdown = 0;
    int curday = 0;
    int closeDate = 0;
    LoadedFlag isLoaded;
    bool isFristLoad = false;
    bool actStates = false;
    TeJiaBox curBuyBox;
};
