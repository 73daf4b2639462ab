/// Drives the login once the channel SDK has identified the player. It lives for the whole run.
#pragma once

#include "core/ICommListener.h"

class LoginController : public ICommListener {
public:
    static LoginController* getInstance();

    /// Logs the role in. The connection calls it whenever it stands: the first time since the last logout it
    /// is a login, afterwards a login again.
    void loginRole();

    void onRecvMessage(int command, const char* json) override;

private:
    LoginController();

    void processLoginRoleData(const char* json);

    bool mRoleLoggedIn = false;
};
