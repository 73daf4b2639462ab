/// The requests of the limited-time hero event.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "shop/limited/LimitTimeHeroModel.h"

class LimitTimeHeroController : public Singleton<LimitTimeHeroController>, public GameServerListener {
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
