/// What the roads to the game server and to the web services share: the listeners, who hear every message.
#pragma once

#include "core/net/ICommListener.h"
#include "engine/base/Ref.h"

class AbstractCommunicator : public engine::Ref {
public:
    /// Listeners are not owned: they leave by themselves when they die. Adding one again changes nothing.
    virtual void addListener(ICommListener* listener);
    virtual void removeListener(ICommListener* listener);

    /// Hands a message to all listeners, in the order in which they came. Text that is no JSON object reaches
    /// none.
    virtual void recvMessage(int command, const char* json);
    virtual void sendMessage(int command, const char* json);

    /// A message's text as a JSON object, or null. The one being handed out is parsed once for all listeners.
    static std::shared_ptr<const Json::Value> read(const char* json);

    /// A failure on this side, told to the listeners as a message of its own.
    void constructErrorMessage(int command, const char* text);

private:
    Listeners<ICommListener> mListeners;
};
