/// Asks the game server for the player's tasks and claims their rewards.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class MainTaskController : public Singleton<MainTaskController>, public GameServerListener {
public:
    /// MainModel tells its observers of kReceive.
    enum Command { kPush = 11005, kReceive = 11006, kList = 11007 };

    void sendGetTaskListMsg();
    void sendTaskReceiveMsg(int taskId);

private:
    friend class Singleton<MainTaskController>;
    MainTaskController();
    ~MainTaskController() override = default;

    void parseTaskReceiveMsg(const Json::Value& data);
};
