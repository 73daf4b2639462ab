/// The client's one connection to the game server: frames and enciphers requests, hands out replies, and
/// keeps the connection alive through everything that a phone's network does to it.
///
/// It works on the main thread and on the unscaled time, whatever the battle's pace.
#pragma once

#include <json/forwards.h>

#include <map>
#include <memory>

#include "core/net/AbstractCommunicator.h"
#include "core/net/Message.h"
#include "core/net/TEACrypt.h"

class SocketClient;

class SocketCommunicator : public AbstractCommunicator {
public:
    /// Creating it opens nothing.
    static SocketCommunicator* getInstance();

    /// Connects to the server that the player chose; an older connection ends.
    void startSocket();
    void stopSocket();
    /// Whether there is a connection, or one is being sought.
    bool isOpen() const { return mClient != nullptr; }
    /// Whether a request has no reply yet. None has when the player gave up on them.
    bool isWaiting() const { return !mMsgCache.empty(); }
    bool isWaitingFor(int command) const { return mMsgCache.contains(command); }
    /// Back to the first day: no connection, nothing pending. The logout calls it.
    void clear();

    /// Sends a request; one that is still waiting for its reply under the same command is replaced. Without a
    /// connection it waits for the next one.
    void sendMessage(int command, const char* json) override;
    void sendMessage(int command, const Json::Value& body);

private:
    SocketCommunicator();
    ~SocketCommunicator() override;

    void readKey();

    void update(float);
    void receive(const Message& frame);
    void followState();

    void startHeartbeat();
    void closeHeartbeat();
    void heartbeat(float);

    void reconnection();
    void giveUp();

    void startMsgTimeOut();
    void closeMsgTimeOut();
    void msgTimeOut(float);

    void addMsgCache(int command, engine::Own<Message> frame);
    void removeMsgCache(int command);
    void sendMsgCache();
    void dropMsgCache();

    std::unique_ptr<SocketClient> mClient;
    TEACrypt mCrypt;
    std::map<int, engine::Own<Message>> mMsgCache;  // requests without a reply yet, by command
    int mAttempts = 0;                              // to reconnect, since the last success or the last box
    int mMissedHeartbeats = 0;
    bool mConnected = false;  // seen connected, and the role login sent
    bool mReconnects = true;  // a lost connection is sought again at once, not at the next request
};
