/*
 * Adds itself to the listeners of `SocketCommunicator` when constructed and leaves them when
 * destroyed.
 */
#include "core/GameServerListener.h"

#include "core/SocketCommunicator.h"

GameServerListener::GameServerListener() {
    SocketCommunicator::getInstance()->addListener(this);
}

GameServerListener::~GameServerListener() {
    SocketCommunicator::getInstance()->removeListener(this);
}
