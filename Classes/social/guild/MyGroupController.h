/// Talks to the server about the player's own guild, and hears when he has joined or left one.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class MyGroupController : public Singleton<MyGroupController>, public GameServerListener {
private:
    friend class Singleton<MyGroupController>;
    MyGroupController();

    void parseExitGroupMsg(const Json::Value& data);
};
