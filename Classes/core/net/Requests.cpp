#include "core/net/Requests.h"

#include "core/net/SocketCommunicator.h"

Json::Value jsonObject(JsonMembers members) {
    Json::Value object(Json::objectValue);
    for (auto& [name, value] : members)
        object[name] = value;
    return object;
}

void sendRequest(int command) {
    SocketCommunicator::getInstance()->sendMessage(command, "");
}

void sendRequest(int command, JsonMembers body) {
    sendRequest(command, jsonObject(body));
}

void sendRequest(int command, const Json::Value& body) {
    SocketCommunicator::getInstance()->sendMessage(command, body);
}

bool isRequestPending(int command) {
    return SocketCommunicator::getInstance()->isWaitingFor(command);
}
