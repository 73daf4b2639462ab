/// What a player without a guild knows: one page of guilds, the price of founding one, and where he has applied.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "social/guild/GuildCommand.h"

enum SEARCH_TYPE : int { kSearchAll = 1, kSearchApplied = 2, kSearchById = 3 };

/// A guild, seen from outside.
struct GROUP_INFO {
    int orderNum = 0;  ///< its rank
    int resId = 0;     ///< its emblem
    std::string name;
    int level = 0;
    int curNum = 0;
    int maxNum = 0;
    int id = 0;
    int needLvl = 0;
    bool checkFlag = false;  ///< joining needs approval
    std::string remark2;     ///< its notice
    std::string leader;

    bool isFull() const { return curNum >= maxNum; }
};

class JoinGroupModel : public Singleton<JoinGroupModel>, public Observable {
public:
    virtual ~JoinGroupModel() = default;

    const std::vector<GROUP_INFO>& getGuilds() const { return mGuilds; }
    /// Of the last query; 0 when it found nothing.
    int getPageCount() const;
    int getCostGold() const { return mCostGold; }
    /// A withdrawn application counts until the server sends the list anew.
    bool hasAppliedTo(int guildId) const;
    /// Why a player of that level can't apply there; "" when he can.
    std::string whyNotApply(const GROUP_INFO& guild, int level) const;

    // The replies. Each tells the observers its command.
    void parseGetGroupInfoData(const Json::Value& data);
    void parseGroupFindData(const Json::Value& data);
    void parseCreateGroupData(const Json::Value& data);
    /// The event's data is a bool: true when the application waits, false when he is in.
    void parseApplyJoinGroupData(const Json::Value& data);
    void parseCancleApplyGroupData() { notify(kGuildWithdraw); }

private:
    friend class Singleton<JoinGroupModel>;
    JoinGroupModel() = default;

    void readPage(const Json::Value& data, const char* list);
    void readApplications(const Json::Value& data);

    int mCostGold = 0;
    int mTotalNum = 0;
    std::vector<GROUP_INFO> mGuilds;
    std::vector<int> mApplications;
};
