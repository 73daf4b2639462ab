#include "core/net/GameServerListener.h"

#include "core/net/SocketCommunicator.h"

GameServerListener::GameServerListener() {
    SocketCommunicator::getInstance()->addListener(this);
}

GameServerListener::~GameServerListener() {
    SocketCommunicator::getInstance()->removeListener(this);
}
