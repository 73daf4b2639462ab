/// What the login learns on its way: who the player is, and which server he chose. Empty again after a
/// logout.
#pragma once

#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"

/// One entry of the server list.
struct tagServerParam {
    int index = 1;  ///< its place in the list, from 1
    std::string id;
    std::string name;
    std::string ip;
    std::string port;
    int status = 0;  ///< 0 under maintenance, 1 full, 2 new

    void clear() { *this = {}; }
};

/// Its observers hear of a new server list: event 0, with the index of the last server.
class LoginModel : public Singleton<LoginModel>, public Observable {
public:
    void updateServerZoneList(std::vector<tagServerParam>* list);
    /// The server to preselect: the one used last, or else a valid one. Null when the list is empty.
    tagServerParam* getDefaultServer();
    /// The last new server, or else the last that is open, or else the last.
    tagServerParam* getValidServer();
    /// At most `count` servers of a zone; the first zone has the indexes 1 to 10.
    void getZoneList(int zone, std::vector<tagServerParam>& out, int count);

    void setServerParam(const tagServerParam& server) { mServer = server; }
    /// The chosen server itself, to be read and written in place.
    tagServerParam& getServerParam() { return mServer; }

    void setRoleName(const std::string& name) { mRoleName = name; }
    const std::string& getRoleName() const { return mRoleName; }

    // From the account web service: −1 and "" before a login there.
    void setUserId(int id) { mUserId = id; }
    int getUserId() const { return mUserId; }
    void setSessionId(const std::string& id) { mSessionId = id; }
    const std::string& getSessionId() const { return mSessionId; }

    // From the channel SDK's login.
    void setToken(const std::string& token) { mToken = token; }
    const std::string& getToken() const { return mToken; }
    void setSdkUserId(const std::string& id) { mSdkUserId = id; }
    const std::string& getSdkUserId() const { return mSdkUserId; }
    void setSdkUserName(const std::string& name) { mSdkUserName = name; }
    const std::string& getSdkUserName() const { return mSdkUserName; }
    /// Its decimal value is the user id of the game server.
    void setChannelUserId(const std::string& id) { mChannelUserId = id; }
    const std::string& getChannelUserId() const { return mChannelUserId; }
    void setChannelUserName(const std::string& name) { mChannelUserName = name; }
    const std::string& getChannelUserName() const { return mChannelUserName; }

private:
    friend class Singleton<LoginModel>;

    std::vector<tagServerParam> mServerList;
    tagServerParam mServer;
    std::string mRoleName;
    int mUserId = -1;
    std::string mSessionId;
    std::string mToken;
    std::string mSdkUserId;
    std::string mSdkUserName;
    std::string mChannelUserId;
    std::string mChannelUserName;
};
