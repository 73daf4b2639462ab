/// What the roads to the game server and to the web services share: the listeners, who hear every message.
#pragma once

#include <vector>

#include "engine/base/Ref.h"

class ICommListener;

class AbstractCommunicator : public engine::Ref {
public:
    /// Listeners are not owned: they leave in their destructors. Adding one again changes nothing.
    virtual void addListener(ICommListener* listener);
    virtual void removeListener(ICommListener* listener);

    /// Hands a message to all listeners, in the order in which they came. Text that is no JSON object reaches
    /// none.
    virtual void recvMessage(int command, const char* json);
    virtual void sendMessage(int command, const char* json);

    /// A failure on this side, told to the listeners as a message of its own.
    void constructErrorMessage(int command, const char* text);

private:
    std::vector<ICommListener*> mListeners;
};
