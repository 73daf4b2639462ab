/// The carnival's requests and its push; all go to `NewAreaActivityModel`.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class NewAreaActivityController : public Singleton<NewAreaActivityController>, public GameServerListener {
public:
    void sendGetMainInfoMsg();
    /// Claims a task, or buys a pack.
    void sendGetRewardMsg(int taskId);

private:
    friend class Singleton<NewAreaActivityController>;
    NewAreaActivityController();

    void parseGetMainInfoMsg(const Json::Value& data);
    void parseGetRewardMsg(const Json::Value& data);
    void parseNewAreaActPushMsg(const Json::Value& data);
};
