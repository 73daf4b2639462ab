/// A controller that hears the game server for as long as it lives.
#pragma once

#include "core/ICommListener.h"

class GameServerListener : public ICommListener {
public:
    GameServerListener(const GameServerListener&) = delete;
    GameServerListener& operator=(const GameServerListener&) = delete;

protected:
    GameServerListener();
    ~GameServerListener() override;
};
