/// Drives the login once the channel SDK has identified the player: server list, role login, role creation,
/// and what may come at any time later. It lives for the whole run.
#pragma once

#include <json/value.h>

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/login/AccountRenewal.h"
#include "core/net/GameServerListener.h"

class ILoginView;
struct SdkLoginResult;

/// Names to choose from: the male and the female ones. The reply 10101 brings one of the two.
using RandomNames = std::pair<std::vector<std::string>, std::vector<std::string>>;

class LoginController : public GameServerListener {
public:
    static LoginController* getInstance();

    void onSetView(ILoginView* view) { mView = view; }
    void onRemoveView(ILoginView* view);

    // The road of a player: his account at the store, the server list, the role.
    void loginAcount(const char* name, const char* password);
    void onSdkLoginAccountResult(const SdkLoginResult& result);
    void getServerZoneList();
    /// Logs the role in. The connection calls it whenever it stands: the first time since the last logout it
    /// is a login, afterwards a login again, unless the account has to be loaded anew.
    void loginRole();
    bool isLoadingAccount() const { return mRenewal.isRunning(); }
    /// Whether a role is logged in whose player has paid for something that isn't booked yet.
    bool awaitsPayment() const;
    void createRole(const std::string& name, int heroId);
    void sendGetRandomNameMsg(bool male);
    /// The names that came with the login of a player without a role.
    const RandomNames& getNameParam() const { return mNames; }

    void sendGetHeroDataMsg();
    void sendGetToolsMsg();
    /// Reports the role to the store: 2 created, 3 entered, 4 levelled up.
    void submitExtraData(int kind);

    void sendLogoutMsg();
    /// Ends the connection and forgets everything that belongs to the player.
    void logoutAccount();
    bool getIsLogoutState() const { return mLoggedOut; }

    // The game's own accounts, on the account web service.
    void sendRegAndLoginMsg(const std::string& name, const std::string& password);
    void sendModifyPasswordMsg(const std::string& name, const std::string& oldPassword,
                               const std::string& newPassword);
    void sendTryGameMsg(int userId);
    void sendActAccountMsg(int userId, const std::string& name, const std::string& password);
    std::string getIdentify();
    std::string getTryGameIdentify();

    void onRecvMessage(int command, const char* json) override;

private:
    LoginController();
    ~LoginController() override;

    void processLoginRoleData(const Json::Value& root, bool created);
    void enterRole(const Json::Value& role, bool created);
    void processServerZoneList(const Json::Value& data);
    void processRandomNamesData(const Json::Value& data);
    void proccessHeroListData(const Json::Value& data);
    void processToolsData(const Json::Value& data);
    void processPayResult(const Json::Value& data);
    void processLoginElsewhere(const Json::Value& data);
    /// Nothing goes on until the player has read this, and is back at the login.
    void endSession(const std::string& reason);
    void processLogoutRet(const Json::Value& data);
    void processReconnectRet(const Json::Value& root);
    void processAccountData(int command, const Json::Value& root);

    AccountRenewal mRenewal;
    ILoginView* mView = nullptr;
    RandomNames mNames;
    std::string mGuestIdentity;
    std::optional<double> mCreationAsked;  // when, while it has no answer
    bool mRoleLoggedIn = false;
    bool mLoggedOut = false;
};
