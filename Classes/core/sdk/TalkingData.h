/// Reports what the player does to the analytics service, through the Java side. Without one nothing happens.
#pragma once

#include <map>
#include <string>

class TalkingData {
public:
    static void loginTalkingData(std::string roleIdentity, std::string serverId, std::string roleName);
    static void setLevel(int level);
    static void onReward(double amount, std::string reason);
    static void onPurchase(std::string item, int count, double price);
    static void onUse(std::string item, int count);
    static void onBegin(std::string mission);
    static void onCompleted(std::string mission);
    static void onFailed(std::string mission, std::string cause);
    static void onEvent(std::string id, std::map<std::string, std::string> params);
};
