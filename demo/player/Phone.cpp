/*
 * Stands in for the Java methods that the game calls on its activity and on the store. The
 * constructor registers a handler for each of them and the destructor puts an empty one in its
 * place, because some handlers hold `this`. A question to the store comes as JSON with a "method"
 * in it; the answer goes back through `ChannelSdk::onCallback`, often before the question itself
 * has returned.
 */
#include "player/Phone.h"

#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/sdk/ChannelSdk.h"
#include "core/update/UpgradeController.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/Director.h"
#include "engine/system/JavaCalls.h"
#include "player/StoreSheet.h"
#include "ui/kit/StackingOrder.h"

using engine::JavaArguments;
using engine::JavaCalls;
using engine::JavaValue;

namespace {

constexpr char ACTIVITY[] = "com/vantu/lorvel/AppActivity", STORE[] = "com/vantu/lorvel/ChannelSdk";

/// What the activity always answers.
const std::pair<const char*, JavaValue> FACTS[] = {
    {"getChannelId", "1001"},
    {"getUaid", "1"},
    {"getUwid", "1"},
    {"getMacAdress", "02:00:00:00:00:01"},
    {"getIpAdress", "127.0.0.1"},
    {"setScreenLightOn", true},
    {"setScreenLightOff", true},
};

// The envelope has the shape that `answerStore` reads too. Without data it carries an empty
// object, not null.
void call(const char* method, const Json::Value& data = Json::Value(Json::objectValue)) {
    Json::Value envelope;
    envelope["method"] = method;
    envelope["data"] = data;
    ChannelSdk::onCallback(json::write(envelope));
}

/// The store tells the game, and by way of the web service the game server, which pushes what was bought.
void offerPayment(const Json::Value& request) {
    // Holds a copy of the request, since `answerStore` parses the question into a local that is
    // gone by the time somebody pays.
    auto onPaid = [request] {
        call("OnPaySuc");
        engine::HttpClient::getInstance().send(
            {.url = GameSettings::getInstance().accountHost + "/store/paid", .body = json::write(request)});
    };
    showPopup(engine::create<StoreSheet>(request, onPaid), stacking::kConfirmation - 1);
}

}  // namespace

Phone::Phone() {
    for (auto& [method, answer] : FACTS)
        JavaCalls::standIn(ACTIVITY, method, [answer](const JavaArguments&) { return answer; });
    // The result is copied when the question is asked: a later change of `updateResult` counts
    // from the next check on, and the posted task needs nothing of the phone.
    JavaCalls::standIn(ACTIVITY, "lb_checkUpdate", [this](const JavaArguments&) {
        // The real check takes its time: its answer never comes within the question.
        engine::Director::getInstance().getScheduler().post([result = updateResult] {
            UpgradeController::writeVersion("1.0.0");
            UpgradeController::onLbCheckUpgradeDone(result);
        });
        return JavaValue();
    });
    JavaCalls::standIn(STORE, "call", [this](const JavaArguments& arguments) {
        answerStore(std::get<std::string>(arguments.at(0)));
        return JavaValue();
    });
}

Phone::~Phone() {
    for (auto& [method, answer] : FACTS)
        JavaCalls::standIn(ACTIVITY, method, {});
    JavaCalls::standIn(ACTIVITY, "lb_checkUpdate", {});
    JavaCalls::standIn(STORE, "call", {});
}

void Phone::answerStore(const std::string& envelope) {
    Json::Value question;
    json::parse(envelope, question);
    std::string method = json::getString(question, "method");
    if (method == "init") call("OnInitSuc");
    if (method == "login") reportLogin(false);
    if (method == "pay") offerPayment(json::get(question, "data"));
    // Cleared before "OnLogout" goes out: if the game logs in again from within that callback, the
    // new login must not be overwritten.
    if (method == "logout") mLoggedIn = false;
    if (method == "logout" && confirmsLogout) call("OnLogout");
}

// A refusal goes out as "OnLoginSuc" too, with "isSuc" false, and isn't counted. User 10001
// becomes "player10001" with "token-10001".
void Phone::reportLogin(bool switched) {
    mLoggedIn = !refusesLogin;
    if (mLoggedIn) ++mLogins;
    std::string id = std::to_string(userId);
    Json::Value data;
    data["isSuc"] = mLoggedIn;
    data["isSwitchAccount"] = switched;
    data["userID"] = data["sdkUserID"] = id;
    data["username"] = data["sdkUsername"] = "player" + id;
    data["token"] = "token-" + id;
    call("OnLoginSuc", data);
}

// Unlike the game's own logout, this one is reported whatever `confirmsLogout` says, but only if
// somebody is logged in.
void Phone::logOut() {
    if (!mLoggedIn) return;
    mLoggedIn = false;
    call("OnLogout");
}

// The id has to change first, because `reportLogin` reads it. It stays changed even if the login
// is refused.
void Phone::switchAccount(int newUserId) {
    userId = newUserId;
    reportLogin(true);
}
