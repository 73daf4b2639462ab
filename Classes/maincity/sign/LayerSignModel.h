/// The month of the daily sign-in: each day's reward and state, and what the last signing brought.
#pragma once

#include <json/forwards.h>

#include <optional>
#include <vector>

#include "Utils/ItemCount.h"
#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"

/// One day.
struct LayerSignParam {
    enum Stat { kSignable = 1, kSigned = 2, kMissed = 3, kBonusLeft = 4, kToCome = 5 };

    bool hasCome() const { return stat >= kSignable && stat < kToCome; }
    bool hasVipBonus() const { return vipDouble >= 1; }

    int day = -1;
    int templateId = 0;  ///< below 1: it gives nothing
    int amount = 0;
    int vipDouble = 0;
    int vipLevel = -1;   ///< that the bonus takes
    int rewardBet = -1;  ///< the bonus's factor
    int stat = kSignable;
};

/// What the last signing did.
struct SignResult {
    ItemCounts gains;
    int addgold = 0;
    int coinGain = 0;
    int petId = -1;  ///< the hero gained
    // The days that changed, by their positions; -1: none.
    int signedPos = -1;
    int signedPos2 = -1;
    std::optional<int> makeUpPrice;  ///< paid for a missed day
};

enum SIGN_EVENT_TYPE : int { SIGN_LIST_LOADED = 0, SIGN_SIGNED = 1 };

/// Events: SIGN_EVENT_TYPE.
class LayerSignModel : public Singleton<LayerSignModel>, public Observable {
public:
    void parseSignData(const Json::Value& data);
    void parseSignGetData(const Json::Value& data);

    bool isListLoaded() const { return mListLoaded; }
    const std::vector<LayerSignParam>& getDayList() const { return mDayList; }
    /// Null for a position outside the month.
    const LayerSignParam* getDay(int position) const;
    bool canSign() const;
    int getStep() const { return mStep; }    ///< days signed
    int getMoon() const { return mMoon; }    ///< 1 to 12; 0 before the first list
    int getPrice() const { return mPrice; }  ///< of the next missed day, in gold
    int getShowHeroId() const { return mShowHeroId; }
    int getShowHeroAmount() const { return mShowHeroAmount; }
    const SignResult& getResult() const { return mResult; }

    /// The player looks at the month. True when he last did so on another day: the list is stale then.
    bool look();

private:
    friend class Singleton<LayerSignModel>;
    LayerSignModel();

    void readRewardList(const Json::Value& data);
    /// Gives the day's position, or -1 when the reply names none of the month.
    int updateDay(const Json::Value& data, const char* positionKey, const char* infoKey);

    std::vector<LayerSignParam> mDayList;
    SignResult mResult;
    int mStep = 0;
    int mMoon = 0;
    int mPrice = 0;
    int mShowHeroId = 0;
    int mShowHeroAmount = 0;
    int mLookTime;
    LoadedFlag mListLoaded;
};
