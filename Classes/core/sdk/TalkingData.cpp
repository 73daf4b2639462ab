#include "core/sdk/TalkingData.h"

#include "engine/system/JavaCalls.h"

namespace {

#define TEXT "Ljava/lang/String;"

void report(const char* method, const char* signature, const engine::JavaArguments& arguments) {
    engine::JavaCalls::call("com/vantu/lorvel/Analytics", method, signature, arguments);
}

}  // namespace

void TalkingData::loginTalkingData(std::string roleIdentity, std::string serverId, std::string roleName) {
    report("loginTalkingData", "(" TEXT TEXT TEXT ")V", {roleIdentity, serverId, roleName});
}

void TalkingData::setLevel(int level) {
    report("setLevel", "(I)V", {level});
}

void TalkingData::onReward(double amount, std::string reason) {
    report("onReward", "(D" TEXT ")V", {amount, reason});
}

void TalkingData::onPurchase(std::string item, int count, double price) {
    report("onPurchase", "(" TEXT "ID)V", {item, count, price});
}

void TalkingData::onUse(std::string item, int count) {
    report("onUse", "(" TEXT "I)V", {item, count});
}

void TalkingData::onBegin(std::string mission) {
    report("onBegin", "(" TEXT ")V", {mission});
}

void TalkingData::onCompleted(std::string mission) {
    report("onCompleted", "(" TEXT ")V", {mission});
}

void TalkingData::onFailed(std::string mission, std::string cause) {
    report("onFailed", "(" TEXT TEXT ")V", {mission, cause});
}

void TalkingData::onEvent(std::string id, std::map<std::string, std::string> params) {
    report("onEvent", "(" TEXT "Ljava/util/HashMap;)V", {id, params});
}
