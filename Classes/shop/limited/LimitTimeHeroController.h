/// The requests of the limited-time hero event. Their replies are heard while the city's button or the event's
/// screen holds one of these.
#pragma once

#include "core/net/GameServerListener.h"
#include "shop/limited/LimitTimeHeroModel.h"

class LimitTimeHeroController : public GameServerListener {
public:
    LimitTimeHeroController();

    static void sendGetTableDataMsg();
    static void sendGetMainInfoMsg();
    static void sendTakeCardMsg(ChouKaType kind);
    static void sendGetScoreRewardMsg(int index);

private:
    void parseTableDataMsg(const Json::Value& data);
    void parseMainInfoMsg(const Json::Value& data);
    void parseTakeCardMsg(const Json::Value& data);
    void parseScoreRewardMsg(const Json::Value& data);
};
