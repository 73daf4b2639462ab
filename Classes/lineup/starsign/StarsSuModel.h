/// How far the player has come along the chain of stars, as the game server last reported it.
#pragma once

#include <json/json.h>

#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"

struct StarsSuInfo {
    int lastSId = 0;       ///< before the latest astrology or break-out
    int sId = 0;           ///< the row of "STAR.d" that he stands at
    int lastCurPoint = 0;  ///< before the latest astrology or break-out
    int curPoint = 0;      ///< gathered in the current star
    int coinCost = 0;      ///< of one paid astrology
    int freeCount = 0;
    int criPrb = 0;  ///< the latest astrology's multiplier: from 2 on it was critical
};

enum STARSSU_EVENT_TYPE { STARSSU_INFO = 1, STARSSU_RESULT = 2 };

/// Events: STARSSU_EVENT_TYPE.
class StarsSuModel : public Singleton<StarsSuModel>, public Observable {
public:
    const StarsSuInfo* getStarssSuInfo() const { return &mInfo; }
    bool isLoaded() const { return mLoaded; }

    void parseGetStarInfoData(const Json::Value& data);
    void parseAstrologyAndBreakOut(const Json::Value& data);

private:
    friend class Singleton<StarsSuModel>;
    StarsSuModel() = default;
    void applyReply(const Json::Value& data);

    StarsSuInfo mInfo;
    LoadedFlag mLoaded;
};
