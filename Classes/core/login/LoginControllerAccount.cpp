// The game's own accounts: signed requests to the account web service, and its answers.
#include <random>

#include "Utils/MD5/MD5Checksum.h"
#include "Utils/SystemUtils.h"
#include "core/CLocalData.h"
#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/login/ILoginView.h"
#include "core/login/LoginController.h"
#include "core/login/LoginModel.h"
#include "core/net/HttpCommunicator.h"
#include "core/net/LoginCommand.h"
#include "engine/base/Clock.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

constexpr int kAppId = 1;

// The name goes into the hash, so one password gives different hashes under different names. Each
// request must therefore hash with the very name that it sends as username.
std::string hashPassword(const std::string& name, const std::string& password) {
    return MD5Checksum::GetMD5OfString(name + password);
}

/// Signs the fields named, in this order, under the account service's key.
std::string signedBody(Json::Value body, std::initializer_list<const char*> signedFields) {
    // Both must be in the body before the text is built, because every caller lists them among the
    // signed fields.
    body["appID"] = kAppId;
    body["channelID"] = SystemUtils::getChannelId();
    std::string text;
    // The pairs follow one another without a separator, so the order of the list decides the
    // signature. Every caller gives the field names in alphabetical order. Fields outside the list
    // are still sent, just not signed, such as userID when registering.
    for (const char* field : signedFields)
        text += std::string(field) + "=" + json::getString(body, field);
    // The key is added to the hashed text alone and never enters the body. The sign itself comes
    // last, as it can't cover itself.
    body["sign"] = MD5Checksum::GetMD5OfString(text + GameSettings::getInstance().accountSigningKey);
    return json::write(body);
}

}  // namespace

void LoginController::sendRegAndLoginMsg(const std::string& name, const std::string& password) {
    Json::Value body;
    body["idfa"] = getIdentify();
    body["password"] = hashPassword(name, password);
    body["username"] = name;
    body["userID"] = 0;
    HttpCommunicator::getInstance()->sendHttpRegisterMsg(
        kRegister, signedBody(body, {"appID", "channelID", "idfa", "password", "username"}).c_str());
}

// Both hashes use the same name, so the old one equals what sendRegAndLoginMsg sends for that name
// and password. The idfa travels along unsigned here.
void LoginController::sendModifyPasswordMsg(const std::string& name, const std::string& oldPassword,
                                            const std::string& newPassword) {
    Json::Value body;
    body["password"] = hashPassword(name, oldPassword);
    body["newPassword"] = hashPassword(name, newPassword);
    body["username"] = name;
    body["userID"] = 0;
    body["idfa"] = getIdentify();
    HttpCommunicator::getInstance()->sendHttpModifyPwdMsg(
        kChangePassword,
        signedBody(body, {"appID", "channelID", "newPassword", "password", "username"}).c_str());
}

void LoginController::sendTryGameMsg(int userId) {
    // Until an identity is stored, getTryGameIdentify makes a new one on each call. The one sent
    // is kept here so that processAccountData stores exactly that one when the login succeeds.
    mGuestIdentity = getTryGameIdentify();
    Json::Value body;
    body["idfa"] = mGuestIdentity;
    body["password"] = "";
    body["username"] = "";
    body["userID"] = userId;
    // A guest with an id logs in again and signs that id. With 0 a new guest is asked for, and the
    // identity is signed in its place.
    if (userId != 0)
        HttpCommunicator::getInstance()->sendHttpLoginMsg(
            kGuestLogin, signedBody(body, {"appID", "channelID", "userID"}).c_str());
    else
        HttpCommunicator::getInstance()->sendHttpTryGameMsg(
            kNewGuest, signedBody(body, {"appID", "channelID", "idfa"}).c_str());
}

// Gives an existing guest, named by userId, a name and a password. The hash is made with the new
// name, as later logins under it will need.
void LoginController::sendActAccountMsg(int userId, const std::string& name, const std::string& password) {
    Json::Value body;
    body["userID"] = userId;
    body["password"] = hashPassword(name, password);
    body["username"] = name;
    body["idfa"] = getTryGameIdentify();
    HttpCommunicator::getInstance()->sendHttpAtivateMsg(
        kNameGuest, signedBody(body, {"appID", "channelID", "password", "userID", "username"}).c_str());
}

std::string LoginController::getTryGameIdentify() {
    std::string stored = CLocalData::getInstance()->getStringForKeyValue(CLocalData::GuestIdentity);
    if (!stored.empty()) return stored;
    // Kept once a guest login has succeeded with it. The program's own generator starts from the time as well:
    // two guests of the same second would be one.
    return std::to_string(engine::Clock::wallSeconds()) + std::to_string(std::random_device()() % 10000);
}

void LoginController::processAccountData(int command, const Json::Value& root) {
    const int result = json::getInt(root, "result");
    const std::string message = json::getString(root, "msg");
    const Json::Value& data = json::get(root, "data");
    // The id and the token are stored before the view hears of the success, so it can already read
    // them from LoginModel. With any other result the model stays as it was.
    if (result == 1) {
        LoginModel::getInstance()->setUserId(json::getInt(data, "userID"));
        LoginModel::getInstance()->setSessionId(json::getString(data, "token"));
        mLoggedOut = false;
    }
    const bool guest = command == kGuestLogin || command == kNewGuest;
    if (mView && result == 1 && guest)
        CLocalData::getInstance()->setStringForKeyValue(CLocalData::GuestIdentity, mGuestIdentity);
    if (mView && result == 1 && command == kNameGuest)
        CLocalData::getInstance()->setStringForKeyValue(CLocalData::GuestIdentity, "");

    using Answer = void (ILoginView::*)(int, const char*);
    // The command picks the one view method that gets the answer. The last branch takes whatever
    // the others leave, so a new command needs a branch of its own before it.
    Answer answer = command == kAccountLogin     ? &ILoginView::onRecvLoginData
                    : command == kRegister       ? &ILoginView::onRecvRegisterData
                    : command == kChangePassword ? &ILoginView::onRecvModifyPwdData
                    : guest                      ? &ILoginView::onRecvTryGameData
                                                 : &ILoginView::onRecvActivateData;
    if (mView) (mView->*answer)(result, message.c_str());
    // This runs after failures too, and without a view; otherwise the waiting box would stay up.
    LayerWaiting::hideWaiting();
}
