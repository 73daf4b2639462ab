/// The client's one connection to the game server: frames and enciphers requests, hands out replies, and
/// keeps the connection alive through everything that a phone's network does to it.
///
/// It works on the main thread and on the unscaled time, whatever the battle's pace.
#pragma once

#include <json/forwards.h>

#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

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
    bool isWaiting() const { return !mMsgCache.empty() || !mHeld.empty(); }
    bool isWaitingFor(int command) const;
    /// Back to the first day: no connection, nothing pending. The logout calls it.
    void clear();
    /// The role may go on only after a new login: until `clear` nothing is sent and nothing reconnects.
    void lockOut();
    bool isLockedOut() const { return mLockedOut; }

    /// Sends a request; one that is still waiting for its reply under the same command is replaced. What is asked
    /// before the role is logged in on the connection waits for that, and seeks a new one if need be.
    void sendMessage(int command, const char* json) override;
    void sendMessage(int command, const Json::Value& body);
    /// For replies that don't tell which request they answer: once the player has been asked about a late one,
    /// it goes on over a new connection, on which the old reply can't come.
    void renewLineWhenLate(int command) { mRenewsLine.insert(command); }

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
    void onLoginAnswered(const std::string& reply);

    void startMsgTimeOut();
    void closeMsgTimeOut();
    void msgTimeOut(float);

    void ask(const char* question);
    void onAnswer(bool retry);

    bool wantsNewLine() const;
    void hold(int command, engine::Own<Message> frame);
    void sendHeld();
    void addMsgCache(int command, engine::Own<Message> frame);
    void removeMsgCache(int command);
    void sendMsgCache();
    void dropRequests();
    void showWaiting();

    std::unique_ptr<SocketClient> mClient;
    TEACrypt mCrypt;
    std::map<int, engine::Own<Message>> mMsgCache;  // sent, and without a reply yet, by command
    /// Asked since the connection was lost, in order; several may share a command.
    std::vector<std::pair<int, engine::Own<Message>>> mHeld;
    std::set<int> mRenewsLine;        // commands whose late replies end the connection
    const char* mQuestion = nullptr;  // what the player is asked, until he answers
    int mAttempts = 0;                // to reconnect, since the last success or the last box
    int mMissedHeartbeats = 0;
    bool mConnected = false;  // seen connected, and the role login sent
    bool mLoggedIn = false;   // and accepted
    bool mReconnects = true;  // a lost connection is sought again at once, not at the next request
    bool mLockedOut = false;
};
