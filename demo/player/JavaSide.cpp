/*
 * Puts C++ functions in the place of the Java methods that the game calls, for as long as the
 * object lives. Calls to the SDK arrive as JSON envelopes; `answerSdk` notes the method and, for
 * those it knows, replies through `ChannelSdk::onCallback` before the call returns. The player's
 * own doings, `switchAccount` and `logOut`, send such replies unasked.
 */
#include "player/JavaSide.h"

#include "core/ChannelSdk.h"
#include "core/JsonRead.h"
#include "core/UpgradeController.h"
#include "engine/system/JavaCalls.h"

namespace {

const std::string kActivity = "com/vantu/lorvel/AppActivity";
const std::string kSdk = "com/vantu/lorvel/ChannelSdk";

// Without data, the envelope carries an empty object and not null: {"method": "OnInitSuc", "data":
// {}}.
void call(const std::string& method, const Json::Value& data = Json::Value(Json::objectValue)) {
    Json::Value envelope;
    envelope["method"] = method;
    envelope["data"] = data;
    ChannelSdk::onCallback(json::write(envelope));
}

}  // namespace

JavaSide::JavaSide() {
    using engine::JavaArguments, engine::JavaCalls, engine::JavaValue;
    JavaCalls::standIn(kActivity, "getChannelId", [](const JavaArguments&) { return JavaValue("1001"); });
    JavaCalls::standIn(kActivity, "getMacAdress", [](const JavaArguments&) { return JavaValue("02:00:00:00:00:00"); });
    JavaCalls::standIn(kActivity, "getIpAdress", [](const JavaArguments&) { return JavaValue("127.0.0.1"); });
    // The lambda holds `this` and reads `updateResult` when it is called, so a test can still
    // change the result after construction. The version is written before the check is reported as
    // done.
    JavaCalls::standIn(kActivity, "lb_checkUpdate", [this](const JavaArguments&) {
        UpgradeController::writeVersion("1.0.0");
        UpgradeController::onLbCheckUpgradeDone(updateResult);
        return JavaValue();
    });
    JavaCalls::standIn(kSdk, "call", [this](const JavaArguments& arguments) {
        answerSdk(std::get<std::string>(arguments.at(0)));
        return JavaValue();
    });
}

// The lambdas point to this object, so they have to go before it does.
JavaSide::~JavaSide() {
    for (const char* method : {"getChannelId", "getMacAdress", "getIpAdress", "lb_checkUpdate"})
        engine::JavaCalls::standIn(kActivity, method, nullptr);
    engine::JavaCalls::standIn(kSdk, "call", nullptr);
}

void JavaSide::answerSdk(const std::string& envelope) {
    Json::Value root;
    if (!json::parse(envelope, root)) return;
    std::string method = json::getString(root, "method");
    // Noted before the answer, as the answer runs the game's code, which may call the SDK again.
    // Methods that get no answer are noted too.
    mSdkCalls.push_back(method);
    if (method == "init") {
        call("OnInitSuc");
    } else if (method == "login") {
        tellLogin();
    } else if (method == "logout") {
        // The logout itself asks for this: it is only news for an account that was logged in some other way.
        mLoggedIn = false;
    } else if (method == "pay") {
        call("OnPaySuc");
    }
}

// A refusal goes out under the same name, "OnLoginSuc", with `isSuc` false and no account.
// Otherwise the fields derive from `userId`: 1001 gives "sdk-1001" and "player1001".
void JavaSide::tellLogin() {
    Json::Value data;
    data["isSuc"] = !refusesLogin;
    data["isSwitchAccount"] = false;
    if (!refusesLogin) {
        std::string id = std::to_string(userId);
        data["userID"] = id;
        data["sdkUserID"] = "sdk-" + id;
        data["username"] = "player" + id;
        data["sdkUsername"] = "player" + id;
        data["token"] = "token-" + id;
        mLoggedIn = true;
    }
    call("OnLoginSuc", data);
}

// Only announces the switch. The new id reaches the game with the next "login" that it asks for.
void JavaSide::switchAccount(int newUserId) {
    userId = newUserId;
    call("OnSwitchLogin");
}

void JavaSide::logOut() {
    if (!mLoggedIn) return;
    // Cleared before the call, so that a logout that comes out of the callback finds the player
    // already logged out.
    mLoggedIn = false;
    call("OnLogout");
}
