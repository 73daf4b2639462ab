/// The client of the account web service: JSON requests as form posts, answers to the same kind of listeners
/// as the game server's.
#pragma once

#include <map>
#include <string>

#include "core/net/AbstractCommunicator.h"
#include "engine/net/HttpClient.h"

class HttpCommunicator : public AbstractCommunicator {
public:
    /// The listeners hear this command when a request has failed for good.
    static constexpr int kFailed = 0xFFF003;

    static HttpCommunicator* getInstance();

    void sendHttpLoginMsg(int command, const char* json);
    void sendHttpRegisterMsg(int command, const char* json);
    void sendHttpTryGameMsg(int command, const char* json);
    void sendHttpModifyPwdMsg(int command, const char* json);
    void sendHttpAtivateMsg(int command, const char* json);
    void sendGetZoneListMsg(int command, const char* json);

    using AbstractCommunicator::sendMessage;
    /// The answer comes under the same command. A request that fails is sent three times in all.
    void sendMessage(int command, const char* json, const char* url);

private:
    HttpCommunicator() = default;

    void sendToAccountHost(int command, const char* json, const char* path);
    void post(int command, const engine::HttpRequest& request);
    void onHttpResponse(int command, const engine::HttpRequest& request,
                        const engine::HttpResponse& response);

    std::map<int, int> mSendCounts;  // of the requests under way, by command
};
