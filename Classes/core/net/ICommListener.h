/// What a module's controller implements to hear the servers.
#pragma once

#include <json/forwards.h>

#include "core/Listeners.h"

class ICommListener : public ListenerBase {
public:
    virtual ~ICommListener() = default;

    /// Called for every reply and every push, also those of other modules: the command tells whose it is.
    virtual void onRecvMessage(int command, const char* json) = 0;

    /// False when the reply is a success. Otherwise shows the server's message to the player; the caller then
    /// drops the reply.
    virtual bool throwException(const Json::Value& root);
};
