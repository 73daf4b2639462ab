/// Asks the game server for the player's tasks and claims their rewards.
#pragma once

#include "core/ICommListener.h"

class MainTaskController : public ICommListener {
public:
    static MainTaskController* getInstance();
    static void destroyInstance();

    void sendGetTaskListMsg();
    void sendTaskReceiveMsg(int taskId);

    void onRecvMessage(int command, const char* json) override;

private:
    MainTaskController();
    ~MainTaskController() override;

    void parseTaskReceiveMsg(const Json::Value& data);

    static MainTaskController* mInstance;
};
