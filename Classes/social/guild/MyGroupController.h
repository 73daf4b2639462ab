/// Talks to the server about the player's own guild, and hears when he has joined or left one.
///
/// A reply doesn't say what it answers. So a request that leaves something for its reply in the model isn't
/// sent while another one of its kind is on its way.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "social/guild/GuildRecords.h"

class MyGroupController : public Singleton<MyGroupController>, public GameServerListener {
public:
    void sendGetGroupMainMsg();
    void sendGetDynamicEventMsg();
    void sendExitGroupMsg();

    // For those who manage it.
    void sendModifyHeadIconMsg(int resId);
    void sendModifyDeclarationMsg(const std::string& remark1, const std::string& remark2);
    void sendSetJoinLimitMsg(JoinLimit limit);
    void sendGetApplicantMsg();
    void sendCheckJoinMsg(int id, bool allow);
    void sendAppointMsg(int id);  ///< a member becomes a vice leader, and a vice leader a member
    void sendExpelMsg(int id);
    void sendAbdicateMsg(int id);
    void sendDisbandGroupMsg();

    // Buildings and the draw.
    void sendGetBuildInfoMsg(BuildType kind);
    void sendDonateBuildMsg(BuildType kind, DonateType donate);
    void sendClieckNineList(int flag);  ///< a box, or kStartDraw
    void sendRefreshList();
    void sendXunlongHistory();

private:
    friend class Singleton<MyGroupController>;
    MyGroupController();

    void parseExitGroupMsg(const Json::Value& data);
    void parseClickNineList(const Json::Value& data);
};
