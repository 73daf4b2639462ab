/// The game's side of the channel SDK: passes calls on and turns the SDK's callbacks into game actions.
#pragma once

#include "core/Singleton.h"
#include "core/sdk/ChannelSdk.h"

/// The first use starts the channel SDK.
class SDKComponent : public ChannelSdkListener, public Singleton<SDKComponent> {
public:
    static void releaseInstance() { destroyInstance(); }

    void login();
    void logout();
    void pay(const PayParams* params);
    void submitExtraData(const SdkRoleData& role);

    void OnInitSuc() override {}
    void OnLoginSuc(const SdkLoginResult& result) override;
    void OnSwitchLogin() override;
    void OnLogout() override;
    void OnPaySuc() override;

private:
    SDKComponent();
    ~SDKComponent() override;
    friend class Singleton<SDKComponent>;

    bool mLoggedOut = false;  // by the game itself, and not logged in since
};
