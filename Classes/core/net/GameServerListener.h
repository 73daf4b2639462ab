/// A controller that hears the game server for as long as it lives.
#pragma once

#include "core/net/ICommListener.h"

class GameServerListener : public ICommListener {
public:
    GameServerListener(const GameServerListener&) = delete;
    GameServerListener& operator=(const GameServerListener&) = delete;

protected:
    GameServerListener();
    ~GameServerListener() override;
};
