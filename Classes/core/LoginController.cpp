/*
 * Sends the role login over the socket and notes from the reply whether the player has a role.
 * loginRole() reads the user id and token from LoginModel, so they must be set before. Once a
 * reply has set mRoleLoggedIn, the next call sends 9999 instead of 11000.
 */
#include "core/LoginController.h"

#include <json/value.h>

#include "core/JsonRead.h"
#include "core/LoginModel.h"
#include "core/SocketCommunicator.h"
#include "core/TextNumbers.h"

LoginController* LoginController::getInstance() {
    static auto* controller = new LoginController;
    return controller;
}

LoginController::LoginController() {
    SocketCommunicator::getInstance()->addListener(this);
}

void LoginController::loginRole() {
    const LoginModel& model = *LoginModel::getInstance();
    Json::Value request;
    request["userId"] = leadingInt(model.getChannelUserId());
    request["token"] = model.getToken();
    int command = mRoleLoggedIn ? 9999 : 11000;
    SocketCommunicator::getInstance()->sendMessage(command, json::write(request).c_str());
}

void LoginController::onRecvMessage(int command, const char* json) {
    switch (command) {
        case 10000:
        case 11000:
        case 10001:
        case 98001:
            return processLoginRoleData(json);
    }
}

void LoginController::processLoginRoleData(const char* json) {
    Json::Value root;
    if (!json::parse(json, root) || throwException(root)) return;
    // Without a true hasRole the flag stays as it was.
    if (json::getBool(root, "hasRole")) mRoleLoggedIn = true;
}
