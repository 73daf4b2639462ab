/// The client's one connection to the game server: frames and enciphers requests, hands out replies, and
/// keeps the connection alive through everything that a phone's network does to it.
///
/// It works on the main thread and on the unscaled time, whatever the battle's pace.
#pragma once

#include <json/forwards.h>

#include <functional>
#include <map>
#include <memory>
#include <optional>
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
    bool isWaiting() const { return !mMsgCache.empty() || !mHeld.empty() || !mUnanswered.empty(); }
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
    /// Nobody waits for what is sent in the call: no busy indicator covers the screen, and no box asks about it.
    void quietly(const std::function<void()>& send);

    // An answer that never came leaves the game with an account that isn't the player's. Its line is given up too,
    // so that it can't come late; the next one begins with a whole login, which loads the account anew.

    /// Whether the next login has to load the account anew.
    bool isAccountStale() const { return mStale; }
    /// Whether the line was down since the account was loaded last: nobody knows what the server told meanwhile.
    bool mayHaveMissedNews() const { return mMissedNews; }
    /// Has that done now, as soon as nothing else is under way; the player waits for it, or goes on.
    void renewAccount(bool awaited);
    /// Until the account is loaded, and what the screen asks for again on that occasion is answered.
    bool isRenewing() const;
    /// The login has done it, with the answer in hand. What had none is asked again if the account is `untouched` by
    /// it; then the listeners hear `kAccountRenewed`.
    void onAccountLoaded(bool untouched) { mLoadedAccount = untouched; }
    void neverRepeat(int command) { mNeverRepeated.insert(command); }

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
    void reconnectQuietly();
    void giveUp();
    void onLoginAnswered(const std::string& reply);

    void startMsgTimeOut();
    void closeMsgTimeOut();
    void msgTimeOut(float);

    void ask(const char* question);
    void onAnswer(bool retry);

    /// Who waits for an answer.
    enum class Patience {
        Player,       ///< the busy indicator covers the screen
        UntilPressed, ///< nobody, until he presses something: it belongs to an account that is loaded by the way
        Nobody,
    };
    struct Request {
        engine::Own<Message> frame;
        Patience patience;
    };

    /// Whether the player waits for an answer.
    bool isAwaited() const;
    bool isSought(Patience patience) const;
    void hold(int command, Request request);
    void sendHeld();
    void repeatUnanswered(bool untouched);
    void send(int command, Request request);
    void removeMsgCache(int command);
    void dropRequests();
    void showWaiting();

    std::unique_ptr<SocketClient> mClient;
    TEACrypt mCrypt;
    std::map<int, Request> mMsgCache;                  // sent, and without a reply yet; by command
    std::map<int, engine::Own<Message>> mUnanswered;  // the player's, sent on a connection that has ended since
    /// Asked since the connection was lost, in order; several may share a command.
    std::vector<std::pair<int, Request>> mHeld;
    std::set<int> mNeverRepeated;
    std::map<int, int> mOwedAnswers;  // on this connection, by command
    std::pair<int, std::string> mLastAnswer;
    const char* mQuestion = nullptr;  // what the player is asked, until he answers
    int mAttempts = 0;                // to reconnect, since the last success or the last box
    int mMissedHeartbeats = 0;
    bool mConnected = false;  // seen connected, and the role login sent
    bool mLoggedIn = false;   // and accepted
    bool mReconnects = true;  // a lost connection is sought again at once, not at the next request
    bool mLockedOut = false;
    std::optional<bool> mLoadedAccount;  // in this frame; whether it is untouched
    bool mStale = false;                 // an answer is missing, or a day has begun
    std::optional<bool> mRenewal;        // the account is to be loaded anew; whether the player waits for it
    bool mMissedNews = false;
    bool mQuiet = false;  // the connection is sought, and the account loaded, by the way
    Patience mPatience = Patience::Player;  // for what is sent now
};
