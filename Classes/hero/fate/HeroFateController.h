/// The requests of the fate screen.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class HeroFateController : public Singleton<HeroFateController>, public GameServerListener {
public:
    /// Also the events with which the hero list tells of the replies; all but the first with the hero's id.
    enum Command { kList = 13002, kBind = 13003, kCancel = 13004, kRefresh = 13005, kReplace = 13006 };

    HeroFateController();

    static void sendGetFateMsg();
    /// The slots count from 1.
    static void sendBindFateMsg(int petId, int pos);
    static void sendCancelFateMsg(int petId);
    static void sendrRefreshFateMsg(int petId);
    static void sendReplaceFateMsg(int petId);

private:
    void parseGetFateMsg(const Json::Value& data);
    void parseBindFateMsg(const Json::Value& data);
    void parseCancelFateMsg(const Json::Value& data);
    void parseRefreshFateMsg(const Json::Value& data);
    void parseReplaceFateMsg(const Json::Value& data);
};
