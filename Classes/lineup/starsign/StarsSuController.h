/// The star sign's requests. A screen owns it; only one may live at a time, or a reply is applied twice.
#pragma once

#include "core/net/GameServerListener.h"

class StarsSuController : public GameServerListener {
public:
    StarsSuController();

    void onGetStarsInfo();

private:
    void processGetStarInfoData(const Json::Value& data);
};
