/// The star sign's requests. A screen owns it; only one may live at a time, or a reply is applied twice.
#pragma once

#include "core/net/GameServerListener.h"

enum ASTROLOGY_TYPE {
    ASTROLOGY_NONE = 0,
    ASTROLOGY_FREE = 1,
    ASTROLOGY_SILVER = 2,
    ASTROLOGY_BREAK_OUT = 3,
    ASTROLOGY_ONE_KEY = 4,  ///< lights the current star at once, for silver
};

class StarsSuController : public GameServerListener {
public:
    StarsSuController();

    void onGetStarsInfo();
    void onAstrologyAndBreakOut(ASTROLOGY_TYPE type);

private:
    void processGetStarInfoData(const Json::Value& data);
    void processonAstrologyAndBreakOut(const Json::Value& data);
};
