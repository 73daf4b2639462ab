/// The player's own guild: its members, applicants, notices, events, buildings and draw.
#pragma once

#include <json/value.h>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "social/guild/GuildCommand.h"
#include "social/guild/GuildRecords.h"

class MyGroupModel : public Singleton<MyGroupModel>, public Observable {
public:
    /// What the requests on their way are about, since their replies don't say. The controller writes it.
    struct Pending {
        int flagTempID = 0;
        int applicantID = 0;
        bool tempIsAllow = false;
        JoinLimit tempJoinLimit;
        std::string tempInNotice;
        std::string tempOutNotice;
        BuildType tempBuildType = kBuildNone;
        DonateType tempDonateType = kDonateNone;
    };

    virtual ~MyGroupModel() = default;

    // What these give ends with the next reply.
    const MyGroupData& getMyGroupInfo() const { return mGroupInfo; }
    const MyInfo& getMyInfo() const { return mMyInfo; }
    postPower getMyPost() const { return mMyInfo.me.position; }
    const std::vector<PlayerInfo>& getAllPlayerInfo() const { return mPlayers; }
    const PlayerInfo* getPlayerInfoByUid(int roleId) const;
    const std::vector<ProposerInfo>& getAllProposerInfo() const { return mProposers; }
    const JoinLimit& getJoinLimit() const { return mJoinLimit; }
    const Declaration& getGroupDeclaration() const { return mDeclaration; }
    const std::vector<EventDate>& getGroupEventDate() const { return mEventDates; }
    std::vector<DynamicEvent> getGroupEventByDate(EventDate date) const;
    const std::vector<BuildInfo>& getGroupBuildInfo() const { return mBuildings; }
    const BuildInfo* getBuildInfoByID(BuildType kind) const;
    const std::vector<ActivityBuildInfo>& getGroupActivityBuildInfo() const { return mActivityBuildings; }
    const GroupActivityData& getGroupActivityInfo() const { return mActivity; }
    /// "在线", or how long ago he was.
    std::string getLastLoginTimeDes(int roleId) const;

    Pending& getPending() { return mPending; }
    BuildType getTempBuildType() const { return mPending.tempBuildType; }
    int getFlagPushMsg() const { return mFlagPushMsg; }
    void setFlagPushMsg(int flag) { mFlagPushMsg = flag; }

    // The replies. Each tells the observers its command.
    void updateGroupInfoFromSvr(const Json::Value& data);
    void updateHeadIcon();
    void updateJoinLimit(JoinLimit limit);
    void updateGroupDeclaration();
    void updateGroupEvent(const Json::Value& data);
    void updateBuildInfoByType(const Json::Value& data, BuildType kind, int command);
    void updateProposerList(const Json::Value& data);
    void updateProposerInfo();
    /// Empties the lists, unless it was another member who left.
    void updateExitGroup(int command);
    void updateGroupActivityClick(const Json::Value& data);
    void updateGroupActivityRefresh(const Json::Value& data);
    void updateGroupActivityHistory(const Json::Value& data);

    // The tables. Without a row they give nothing.
    static int getFlagNum();
    static std::string getGroupIconPath(int emblemId);
    static std::string getBuildIconPath(int number);
    static DonateLocalDT getDonateDataByType(DonateType kind);
    static std::string getPostPowerName(postPower post);
    /// The description of that type of event, with the arguments of "a|b" in the places of its "@".
    static std::string formatEventByType(const std::string& content, int type);
    static std::string formatTime(int hour, int minute);

private:
    friend class Singleton<MyGroupModel>;
    MyGroupModel() = default;

    void updateAllPlayerInfoFromSvr(const Json::Value& bangPai);
    void sortAllPlayer();
    void updateGroupBuildInfo(const Json::Value& guild);
    void initGroupActivityBuildInfo();
    void updateGroupActivity(const Json::Value& activity);

    Pending mPending;
    int mFlagPushMsg = 0;
    MyGroupData mGroupInfo;
    std::vector<PlayerInfo> mPlayers;
    MyInfo mMyInfo;
    std::vector<ProposerInfo> mProposers;
    Declaration mDeclaration;
    std::vector<EventDate> mEventDates;
    std::vector<DynamicEvent> mEvents;
    std::vector<BuildInfo> mBuildings;
    std::vector<ActivityBuildInfo> mActivityBuildings;
    JoinLimit mJoinLimit;
    GroupActivityData mActivity;
};
