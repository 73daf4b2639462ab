/// What the login learns on its way: who the player is, and which server he chose. Empty again after a
/// logout.
#pragma once

#include <string>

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

class LoginModel {
public:
    static LoginModel* getInstance();
    static void destroyInstance();

    void setServerParam(const tagServerParam& server) { mServer = server; }
    /// The chosen server itself, to be read and written in place.
    tagServerParam& getServerParam() { return mServer; }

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
    static LoginModel* mInstance;

    tagServerParam mServer;
    std::string mToken;
    std::string mSdkUserId;
    std::string mSdkUserName;
    std::string mChannelUserId;
    std::string mChannelUserName;
};
