/// Asks the game server for the player's tasks and claims their rewards.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class MainTaskController : public Singleton<MainTaskController>, public GameServerListener {
public:
    void sendGetTaskListMsg();
    void sendTaskReceiveMsg(int taskId);

private:
    friend class Singleton<MainTaskController>;
    MainTaskController();
    ~MainTaskController() override = default;

    void parseTaskReceiveMsg(const Json::Value& data);
};
