/// The screen that waits for the results of a login. Codes are the account service's: 1 is a success, and
/// 0xFFF003 stands for a request that never got through.
#pragma once

class ILoginView {
public:
    virtual void onRecvLoginData(int code, const char* text) = 0;
    virtual void onRecvRegisterData(int code, const char* text) = 0;
    virtual void onRecvModifyPwdData(int code, const char* text) = 0;
    virtual void onRecvActivateData(int code, const char* text) = 0;
    virtual void onRecvTryGameData(int code, const char* text) = 0;
    /// The account has no role on this server yet.
    virtual void onRecvCreateRoleData() = 0;

protected:
    ~ILoginView() = default;
};
