#include "core/login/platform/SDKComponent.h"

#include "core/login/LoginController.h"
#include "core/login/screens/SceneLogout.h"
#include "shop/vip/Payment.h"

SDKComponent::SDKComponent() {
    ChannelSdk::init(this);
}

SDKComponent::~SDKComponent() {
    ChannelSdk::init(nullptr);
}

void SDKComponent::login() {
    ChannelSdk::login();
}

void SDKComponent::logout() {
    mLoggedOut = true;
    ChannelSdk::logout();
}

void SDKComponent::pay(const PayParams* params) {
    if (params) ChannelSdk::pay(*params);
}

void SDKComponent::submitExtraData(const SdkRoleData& role) {
    ChannelSdk::submitExtraData(role);
}

void SDKComponent::OnLoginSuc(const SdkLoginResult& result) {
    // A refused login leaves the screen as it is: the player can press the login button again.
    if (!result.isSuc) return;
    mLoggedOut = false;
    if (result.isSwitchAccount)
        SceneLogout::enter();
    else
        LoginController::getInstance()->onSdkLoginAccountResult(result);
}

void SDKComponent::OnSwitchLogin() {
    SceneLogout::enter();
}

void SDKComponent::OnLogout() {
    // Some stores confirm the game's own logout in this way, others say nothing.
    if (!mLoggedOut) SceneLogout::enter();
}

void SDKComponent::OnPaySuc() {
    Payment::getInstance()->onPaySuc();
}
