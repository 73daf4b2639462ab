#include "core/sdk/ChannelSdk.h"

#include "core/JsonRead.h"
#include "engine/scene/Director.h"
#include "engine/system/JavaCalls.h"

namespace {

ChannelSdkListener* gListener = nullptr;

}  // namespace

void ChannelSdk::call(const char* method, const Json::Value& data) {
    Json::Value envelope;
    envelope["method"] = method;
    envelope["data"] = data;
    engine::JavaCalls::call("com/vantu/lorvel/ChannelSdk", "call", "(Ljava/lang/String;)V",
                            {json::write(envelope)});
}

void ChannelSdk::init(ChannelSdkListener* listener) {
    gListener = listener;
    if (listener) call("init");
}

void ChannelSdk::login() {
    call("login");
}

void ChannelSdk::logout() {
    call("logout");
}

void ChannelSdk::pay(const PayParams& params) {
    Json::Value data;
    data["productId"] = params.productId;
    data["productName"] = params.productName;
    data["productDesc"] = params.productDesc;
    data["price"] = params.price;
    data["buyNum"] = params.buyNum;
    data["coinNum"] = params.coinNum;
    data["serverId"] = params.serverId;
    data["serverName"] = params.serverName;
    data["roleId"] = params.roleId;
    data["roleName"] = params.roleName;
    data["roleLevel"] = params.roleLevel;
    data["vip"] = params.vip;
    data["orderID"] = params.orderID;
    data["extension"] = params.extension;
    call("pay", data);
}

void ChannelSdk::submitExtraData(const SdkRoleData& role) {
    Json::Value data;
    data["dataType"] = role.dataType;
    data["roleID"] = role.roleID;
    data["roleName"] = role.roleName;
    data["roleLevel"] = role.roleLevel;
    data["serverID"] = role.serverID;
    data["serverName"] = role.serverName;
    data["moneyNum"] = role.moneyNum;
    data["roleVip"] = role.roleVip;
    data["roleGroup"] = role.roleGroup;
    call("submitExtraData", data);
}

void ChannelSdk::onCallback(const std::string& envelope) {
    engine::Director::getInstance().getScheduler().post([envelope] { deliver(envelope); });
}

void ChannelSdk::deliver(const std::string& envelope) {
    Json::Value root;
    if (!gListener || !json::parse(envelope, root)) return;
    std::string method = json::getString(root, "method");
    const Json::Value& data = json::get(root, "data");
    if (method == "OnInitSuc") {
        gListener->OnInitSuc();
    } else if (method == "OnLoginSuc") {
        gListener->OnLoginSuc({
            .isSuc = !json::has(data, "isSuc") || json::getBool(data, "isSuc"),
            .isSwitchAccount = json::getBool(data, "isSwitchAccount"),
            .userID = json::getString(data, "userID"),
            .sdkUserID = json::getString(data, "sdkUserID"),
            .username = json::getString(data, "username"),
            .sdkUsername = json::getString(data, "sdkUsername"),
            .token = json::getString(data, "token"),
        });
    } else if (method == "OnSwitchLogin") {
        gListener->OnSwitchLogin();
    } else if (method == "OnLogout") {
        gListener->OnLogout();
    } else if (method == "OnPaySuc") {
        gListener->OnPaySuc();
    }
}
