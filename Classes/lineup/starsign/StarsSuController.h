/// The star sign's requests.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

enum ASTROLOGY_TYPE {
    ASTROLOGY_NONE = 0,
    ASTROLOGY_FREE = 1,
    ASTROLOGY_SILVER = 2,
    ASTROLOGY_BREAK_OUT = 3,
    ASTROLOGY_ONE_KEY = 4,  ///< lights the current star at once, for silver
};

class StarsSuController : public Singleton<StarsSuController>, public GameServerListener {
public:
    StarsSuController();

    void onGetStarsInfo();
    void onAstrologyAndBreakOut(ASTROLOGY_TYPE type);

private:
    void processGetStarInfoData(const Json::Value& data);
    void processonAstrologyAndBreakOut(const Json::Value& data);
};
