#include "core/net/HttpCommunicator.h"

#include "core/GameSettings.h"
#include "core/net/Surroundings.h"

namespace {

constexpr int kMostSends = 3;

}  // namespace

HttpCommunicator* HttpCommunicator::getInstance() {
    static HttpCommunicator communicator;
    return &communicator;
}

void HttpCommunicator::sendHttpLoginMsg(int command, const char* json) {
    sendToAccountHost(command, json, "/userver/game/login");
}

void HttpCommunicator::sendHttpRegisterMsg(int command, const char* json) {
    sendToAccountHost(command, json, "/userver/game/regUser");
}

void HttpCommunicator::sendHttpTryGameMsg(int command, const char* json) {
    sendToAccountHost(command, json, "/userver/game/regTasteUser");
}

void HttpCommunicator::sendHttpModifyPwdMsg(int command, const char* json) {
    sendToAccountHost(command, json, "/userver/game/changePwd");
}

void HttpCommunicator::sendHttpAtivateMsg(int command, const char* json) {
    sendToAccountHost(command, json, "/userver/game/activeUser");
}

void HttpCommunicator::sendGetZoneListMsg(int command, const char* json) {
    sendToAccountHost(command, json, "/userver/game/getSvrList");
}

void HttpCommunicator::sendToAccountHost(int command, const char* json, const char* path) {
    sendMessage(command, json, (GameSettings::getInstance().accountHost + path).c_str());
}

void HttpCommunicator::sendMessage(int command, const char* json, const char* url) {
    surroundings::showWaiting();
    // A second request of the same command shares the count of the first.
    mSendCounts.try_emplace(command, 1);
    post(command, {.url = url, .body = std::string("data=") + json});
}

void HttpCommunicator::post(int command, const engine::HttpRequest& request) {
    engine::HttpClient::getInstance().send(request, [=, this](const engine::HttpResponse& response) {
        onHttpResponse(command, request, response);
    });
}

void HttpCommunicator::onHttpResponse(int command, const engine::HttpRequest& request,
                                      const engine::HttpResponse& response) {
    // A public network may answer with the page of its own login.
    const bool answered = response.succeeded && read(response.body.c_str());
    auto count = mSendCounts.find(command);
    if (!answered && count != mSendCounts.end() && count->second < kMostSends) {
        ++count->second;
        post(command, request);
        return;
    }
    if (count != mSendCounts.end()) mSendCounts.erase(count);
    surroundings::hideWaiting();
    if (answered)
        recvMessage(command, response.body.c_str());
    else
        constructErrorMessage(kFailed, "net http error");
}
