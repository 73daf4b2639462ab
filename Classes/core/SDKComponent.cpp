#include "core/SDKComponent.h"

#include <utility>

#include "core/LoginController.h"
#include "core/SceneLogout.h"
#include "engine/scene/Director.h"
#include "shop/VipModel.h"

namespace {

void goToLogout() {
    engine::Director::getInstance().replaceScene(SceneLogout::create());
}

}  // namespace

SDKComponent* SDKComponent::mInstance = nullptr;

SDKComponent* SDKComponent::getInstance() {
    if (!mInstance) mInstance = new SDKComponent;
    return mInstance;
}

void SDKComponent::releaseInstance() {
    delete std::exchange(mInstance, nullptr);
}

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
    if (result.isSwitchAccount)
        goToLogout();
    else
        LoginController::getInstance()->onSdkLoginAccountResult(result);
}

void SDKComponent::OnSwitchLogin() {
    goToLogout();
}

void SDKComponent::OnLogout() {
    goToLogout();
}

void SDKComponent::OnPaySuc() {
    VipModel::getInstance()->onPaySuc("");
}
