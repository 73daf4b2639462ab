/// The channel SDK of the store that the game was installed from: login, logout and payment of the player's
/// account there. Its own side is Java; JSON envelopes {"method", "data"} travel both ways.
#pragma once

#include <json/value.h>

#include <string>

/// What the channel SDK's login brings.
struct SdkLoginResult {
    bool isSuc = true;
    bool isSwitchAccount = false;
    std::string userID;
    std::string sdkUserID;
    std::string username;
    std::string sdkUsername;
    std::string token;
};

struct PayParams {
    std::string productId;
    std::string productName;
    std::string productDesc;
    int price = 0;
    int buyNum = 0;
    int coinNum = 0;
    std::string serverId;
    std::string serverName;
    std::string roleId;
    std::string roleName;
    int roleLevel = 0;
    std::string vip;
    std::string orderID;
    std::string extension;
};

/// The role, as the store wants it reported.
struct SdkRoleData {
    int dataType = 0;  ///< 2 created, 3 entered, 4 levelled up
    std::string roleID;
    std::string roleName;
    int roleLevel = 0;
    int serverID = 0;
    std::string serverName;
    int moneyNum = 0;
    int roleVip = 0;
    std::string roleGroup;
};

class ChannelSdkListener {
public:
    virtual ~ChannelSdkListener() = default;
    virtual void OnInitSuc() = 0;
    virtual void OnLoginSuc(const SdkLoginResult& result) = 0;
    virtual void OnSwitchLogin() = 0;
    virtual void OnLogout() = 0;
    virtual void OnPaySuc() = 0;
};

class ChannelSdk {
public:
    /// Starts the SDK; from now on its callbacks reach the listener, on the main thread. Null stops them.
    static void init(ChannelSdkListener* listener);
    static void login();
    static void logout();
    static void pay(const PayParams& params);
    static void submitExtraData(const SdkRoleData& role);

    /// The way back: what the Java side calls, on any thread, with an envelope whose "method" is the name of
    /// a callback.
    static void onCallback(const std::string& envelope);

private:
    static void call(const char* method, const Json::Value& data = Json::Value(Json::objectValue));
    static void deliver(const std::string& envelope);
};
