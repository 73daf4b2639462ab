/// The client's one connection to the game server: frames and enciphers requests, hands out replies, and
/// keeps the connection alive through everything that a phone's network does to it.
///
/// It works on the main thread and on the unscaled time, whatever the battle's pace.
#pragma once

#include <json/forwards.h>

#include <functional>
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
    /// Gives up on them all. A late answer mustn't meet what the player does next: the connection ends too.
    void dropRequests();
    /// Back to the first day: no connection, nothing pending. The logout calls it.
    void clear();
    /// The role may go on only after a new login: until `clear` nothing is sent and nothing reconnects.
    void lockOut();
    bool isLockedOut() const { return mLockedOut; }

    /// Sends a request; one that is still waiting for its reply under the same command is replaced. Without a
    /// connection it seeks one, and waits there until the role is logged in and its account known.
    void sendMessage(int command, const char* json) override;
    void sendMessage(int command, const Json::Value& body);
    /// Nobody misses an answer to what is sent in the call. Without a connection it isn't sent.
    void quietly(const std::function<void()>& send);

    // After an answer that never came the game's account may not be the player's any more, nor on another day, for
    // which somebody calls `renewAccount`. It is loaded anew: the next connection begins with a whole login.

    /// From then on until that is done, and what the screens ask for again on that occasion is answered.
    bool isRenewalDue() const { return mRenewalDue || hasRequestFor(Waiter::Account); }
    /// Whether the line was down since the account was loaded last: nobody knows what the server told meanwhile.
    bool mayHaveMissedNews() const { return mMissedNews; }
    /// Has it done as soon as nothing else is under way. The player waits for it, or goes on meanwhile.
    void renewAccount(bool awaited);
    /// Whether it is under way, be it only the login.
    bool isRenewing() const { return mClient && (!mLoggedIn || isRenewalDue()); }
    /// It has been done. What had no answer is asked again if the account is `untouched` by it; then the listeners
    /// hear `kAccountRenewed`.
    void onAccountLoaded(bool untouched);
    void neverRepeat(int command) { mNeverRepeated.insert(command); }

private:
    /// Who waits for an answer. What is asked upon one is awaited as that was.
    enum class Waiter {
        Player,   ///< the busy indicator covers the screen
        Account,  ///< nobody but those who show it, until the player presses what needs it
        Nobody,
    };
    struct Request {
        engine::Own<Message> frame;
        Waiter waiter;
    };
    struct Held {
        int command;
        engine::Own<Message> frame;
        bool wasSent;  ///< on a connection that has ended since: it may have been done
    };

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
    void onLineLost();
    void giveUp();
    void onLoginAnswered(int command);

    void startMsgTimeOut();
    void closeMsgTimeOut();
    void msgTimeOut(float);

    void ask(const char* question);
    void onAnswer(bool retry);

    bool hasRequestFor(Waiter waiter) const;
    bool isAwaited() const;
    void sendFor(Waiter waiter, const std::function<void()>& send);
    void send(int command, engine::Own<Message> frame, Waiter waiter);
    void sendHeld(bool untouched);
    void showWaiting();
    void hideWaiting();

    std::unique_ptr<SocketClient> mClient;
    TEACrypt mCrypt;
    std::map<int, Request> mMsgCache;  // sent, and without a reply yet; by command
    std::vector<Held> mHeld;           // the player's, until there is a connection that knows his account
    std::set<int> mNeverRepeated;
    std::map<int, int> mOwedAnswers;  // on this connection, by command
    std::pair<int, std::string> mLastAnswer;
    const char* mQuestion = nullptr;  // what the player is asked, until he answers
    int mAttempts = 0;                // to reconnect, since the last success or the last box
    int mMissedHeartbeats = 0;
    bool mConnected = false;  // seen connected, and the role login sent
    bool mLoggedIn = false;   // and accepted
    bool mLockedOut = false;
    bool mRenewalDue = false;  // an answer is missing, or `renewAccount` was called
    bool mMissedNews = false;
    bool mRenewsInBackground = false;  // the player goes on while the account is loaded
    Waiter mWaiter = Waiter::Player;   // for what is sent now
};
