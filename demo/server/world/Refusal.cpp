/*
 * Builds replies with result 1 or 0, and throws the Refusal that World::attempt turns into the
 * latter.
 */
#include "world/Refusal.h"

Json::Value success(const Json::Value& data) {
    Json::Value root;
    root["result"] = 1;
    root["msg"] = "";
    root["data"] = data;
    return root;
}

Json::Value refusal(const std::string& message) {
    Json::Value root;
    root["result"] = 0;
    root["msg"] = message;
    return root;
}

void refuse(const std::string& message) {
    throw Refusal{message};
}
