#include "core/net/SocketCommunicator.h"

#include <algorithm>
#include <cstring>

#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/net/FrameCutter.h"
#include "core/net/Inflate.h"
#include "core/net/LoginCommand.h"
#include "core/net/SocketClient.h"
#include "core/net/Surroundings.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace {

constexpr int kHeartbeat = 1;

constexpr float kHeartbeatInterval = 5;
constexpr int kMostMissedHeartbeats = 3;
constexpr float kReplyTimeOut = 18;
constexpr int kMostAttempts = 3;

constexpr char kNoNetwork[] = "网络连接失败，请重试";
constexpr char kLate[] = "消息超时，是否重试？";

constexpr char kUpdateTimer[] = "SocketCommunicator::update";
constexpr char kHeartbeatTimer[] = "SocketCommunicator::heartbeat";
constexpr char kTimeOutTimer[] = "SocketCommunicator::msgTimeOut";

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
}

bool isLogin(int command) {
    return command == kLogin || command == kLoginAgain;
}

}  // namespace

SocketCommunicator* SocketCommunicator::getInstance() {
    static SocketCommunicator communicator;
    return &communicator;
}

SocketCommunicator::SocketCommunicator() {
    readKey();
}

SocketCommunicator::~SocketCommunicator() = default;

// --- the connection

void SocketCommunicator::readKey() {
    mCrypt.setKey(GameSettings::getInstance().cipherKey.data());
}

void SocketCommunicator::startSocket() {
    stopSocket();
    readKey();
    const auto server = surroundings::getChosenServer();
    mClient = std::make_unique<SocketClient>();
    mClient->startSocket(server.host, server.port);
    scheduler().schedule(this, kUpdateTimer, [this](float time) { update(time); }, {.realTime = true});
}

void SocketCommunicator::stopSocket() {
    // The old connection's silence mustn't end the next one.
    closeHeartbeat();
    mMissedNews = mMissedNews || mLoggedIn;
    mConnected = mLoggedIn = false;
    mClient.reset();
    mOwedAnswers.clear();
    mLastAnswer = {};
    for (auto& [command, request] : std::exchange(mMsgCache, {})) {
        // Every connection begins with a login.
        if (isLogin(command) || request.waiter == Waiter::Nobody) continue;
        mRenewalDue = true;
        if (request.waiter == Waiter::Player) mHeld.push_back({command, std::move(request.frame), true});
    }
}

void SocketCommunicator::clear() {
    scheduler().unschedule(this, kUpdateTimer);
    dropRequests();
    mQuestion = nullptr;
    mLockedOut = mRenewalDue = mMissedNews = mRenewsInBackground = false;
}

void SocketCommunicator::lockOut() {
    clear();
    mLockedOut = true;
}

void SocketCommunicator::reconnection() {
    closeMsgTimeOut();
    if (++mAttempts > kMostAttempts) return giveUp();
    startSocket();
    showWaiting();
}

/// A login, the account and the requests that wait for these have the line sought again at once. A request that was
/// sent on it doesn't: it waits for the player's word, which its time-out asks for. While he is being asked, so does
/// all else.
void SocketCommunicator::onLineLost() {
    !mQuestion && (isRenewing() || !mHeld.empty()) ? reconnection() : stopSocket();
}

void SocketCommunicator::giveUp() {
    // With nobody waiting, whoever comes next tries again.
    if (!isAwaited() && !surroundings::awaitsPayment()) return dropRequests();
    stopSocket();
    mAttempts = 0;
    surroundings::hideWaiting();
    ask(kNoNetwork);
}

// --- requests

void SocketCommunicator::sendMessage(int command, const Json::Value& body) {
    sendMessage(command, json::write(body).c_str());
}

void SocketCommunicator::sendMessage(int command, const char* json) {
    if (mLockedOut) return;
    mCrypt.encrypt(json, static_cast<unsigned>(std::strlen(json)));
    auto frame = Message::createMessage(mCrypt.getBuffer(), mCrypt.getBufferSize(), command);
    mCrypt.clear();
    if (frame->datalength() > FrameCutter::kLargestFrame) {
        // Kept, it would end every connection on which it's sent again.
        engine::logError("SocketCommunicator", "request %d is too large", command);
        return;
    }
    if (command == kHeartbeat) {
        if (mClient) mClient->pushSendMessage(std::move(frame));
        return;
    }
    if (isLogin(command) || mWaiter != Waiter::Player) {
        if (mClient && (mLoggedIn || isLogin(command))) send(command, std::move(frame), mWaiter);
        return;
    }
    if (mLoggedIn && !mRenewalDue && mClient->getConnectState() != SocketClient::kClosed)
        return send(command, std::move(frame), mWaiter);
    mHeld.push_back({command, std::move(frame), false});
    if (mQuestion == kNoNetwork) return;  // it is the player's to seek
    if (!mClient) return reconnection();
    showWaiting();
    startMsgTimeOut();
}

void SocketCommunicator::quietly(const std::function<void()>& send) {
    sendFor(Waiter::Nobody, send);
}

void SocketCommunicator::sendFor(Waiter waiter, const std::function<void()>& send) {
    const Waiter outer = std::exchange(mWaiter, waiter);
    send();
    mWaiter = outer;
}

bool SocketCommunicator::isWaitingFor(int command) const {
    return mMsgCache.contains(command) || std::ranges::count(mHeld, command, &Held::command) > 0;
}

bool SocketCommunicator::hasRequestFor(Waiter waiter) const {
    return std::ranges::any_of(mMsgCache, [=](auto& entry) { return entry.second.waiter == waiter; });
}

bool SocketCommunicator::isAwaited() const {
    return !mHeld.empty() || hasRequestFor(Waiter::Player) || (isRenewing() && !mRenewsInBackground);
}

void SocketCommunicator::send(int command, engine::Own<Message> frame, Waiter waiter) {
    ++mOwedAnswers[command];
    mClient->pushSendMessage(frame->clone());
    if (auto earlier = mMsgCache.find(command); earlier != mMsgCache.end())
        waiter = std::min(waiter, earlier->second.waiter);
    mMsgCache[command] = {std::move(frame), waiter};
    showWaiting();
    startMsgTimeOut();
}

void SocketCommunicator::sendHeld(bool untouched) {
    mAttempts = 0;
    for (Held& request : std::exchange(mHeld, {}))
        if (!request.wasSent || (untouched && !mNeverRepeated.contains(request.command)))
            send(request.command, std::move(request.frame), Waiter::Player);
}

void SocketCommunicator::dropRequests() {
    stopSocket();
    closeMsgTimeOut();
    mHeld.clear();
    mAttempts = 0;
    surroundings::hideWaiting();
}

void SocketCommunicator::renewAccount(bool awaited) {
    if (mLockedOut) return;
    if (!isRenewalDue()) mRenewalDue = true;
    mRenewsInBackground = !awaited;
    if (mClient)
        showWaiting();
    else if (!mQuestion)
        reconnection();
}

void SocketCommunicator::onAccountLoaded(bool untouched) {
    if (!mLoggedIn) return;
    mRenewalDue = mMissedNews = false;
    sendHeld(untouched);
    sendFor(Waiter::Account, [&] { recvMessage(kAccountRenewed, untouched ? "{}" : R"({"changed":true})"); });
    hideWaiting();
}

void SocketCommunicator::showWaiting() {
    // It would cover the box, and nothing would take it away.
    if (isAwaited() && mQuestion != kNoNetwork) surroundings::showWaiting();
}

void SocketCommunicator::hideWaiting() {
    if (isAwaited()) return;
    if (!isWaiting()) closeMsgTimeOut();
    if (mQuestion == kLate) mQuestion = nullptr;
    surroundings::hideWaiting();
}

// --- a frame of the game

void SocketCommunicator::update(float) {
    // The box goes with its scene, which may have given way to another.
    if (mQuestion) ask(mQuestion);
    if (mLoggedIn && mRenewalDue && !hasRequestFor(Waiter::Player) && !hasRequestFor(Waiter::Account))
        reconnection();
    if (!mClient && !mRenewalDue && surroundings::awaitsPayment()) renewAccount(false);
    if (!mClient) return;
    if (auto frame = mClient->popReceivedMessage()) {
        mMissedHeartbeats = 0;
        if (frame->getCommand() == kHeartbeat) return;
        receive(*frame);
    }
    // A listener may have ended the connection.
    if (mClient) followState();
}

void SocketCommunicator::receive(const Message& frame) {
    const int command = frame.getCommand();
    const std::string& body = frame.getBuffer();
    // Heard twice, an answer would be booked twice. Pushes may repeat themselves.
    if (int& owed = mOwedAnswers[command]; owed > 0) {
        --owed;
        mLastAnswer = {command, body};
    } else if (mLastAnswer == std::pair(command, body)) {
        return;
    }
    mCrypt.decrypt(body.data(), static_cast<unsigned>(body.size()));
    const std::string text = inflateText({mCrypt.getBuffer(), mCrypt.getBufferSize()});
    mCrypt.clear();

    const auto request = mMsgCache.find(command);
    const Waiter waiter = request == mMsgCache.end() ? Waiter::Player : request->second.waiter;
    if (isLogin(command) || waiter == Waiter::Account) {
        // The game can't go on without it: what can't be read is no answer.
        const auto root = read(text.c_str());
        if (!root) return;
        if (isLogin(command)) mLoggedIn = json::getBool(*root, "result");
    }
    mMsgCache.erase(command);
    hideWaiting();  // also for a push that comes while nothing is pending
    sendFor(waiter, [&] { recvMessage(command, text.c_str()); });
    if (isLogin(command) && mClient) onLoginAnswered(command);
}

void SocketCommunicator::onLoginAnswered(int command) {
    if (!mLoggedIn) return dropRequests();
    if (command == kLogin) mRenewalDue = surroundings::isLoadingAccount();
    if (mRenewalDue) return;
    sendHeld(true);
    hideWaiting();
}

void SocketCommunicator::followState() {
    const int state = mClient->getConnectState();
    if (state == SocketClient::kClosed) {
        // What the server sent before it closed would go with the client.
        if (!mClient->hasReceivedMessage()) onLineLost();
    } else if (state == SocketClient::kConnected && !mConnected) {
        mConnected = true;
        startHeartbeat();
        sendFor(mRenewalDue ? Waiter::Account : Waiter::Player, surroundings::onConnected);
    }
}

// --- silence

void SocketCommunicator::startHeartbeat() {
    mMissedHeartbeats = 0;
    scheduler().schedule(this, kHeartbeatTimer, [this](float time) { heartbeat(time); },
                         {.interval = kHeartbeatInterval, .realTime = true});
}

void SocketCommunicator::closeHeartbeat() {
    scheduler().unschedule(this, kHeartbeatTimer);
}

void SocketCommunicator::heartbeat(float) {
    if (++mMissedHeartbeats <= kMostMissedHeartbeats)
        sendMessage(kHeartbeat, "");
    else
        onLineLost();
}

void SocketCommunicator::startMsgTimeOut() {
    scheduler().schedule(this, kTimeOutTimer, [this](float time) { msgTimeOut(time); },
                         {.times = 1, .delay = kReplyTimeOut, .realTime = true});
}

void SocketCommunicator::closeMsgTimeOut() {
    scheduler().unschedule(this, kTimeOutTimer);
}

void SocketCommunicator::msgTimeOut(float) {
    if (isAwaited()) {
        ask(kLate);
        surroundings::hideWaiting();
    } else if (isRenewing()) {
        // Whoever has paid waits for his gold.
        surroundings::awaitsPayment() ? reconnection() : dropRequests();
    } else {
        mMsgCache.clear();
    }
}

// --- the player's word

void SocketCommunicator::ask(const char* question) {
    mQuestion = question;
    surroundings::ask(question, [this](bool retry) { onAnswer(retry); });
}

void SocketCommunicator::onAnswer(bool retry) {
    // A late reply or a login elsewhere may have settled it.
    const char* question = std::exchange(mQuestion, nullptr);
    if (!question) return;
    if (retry) {
        mRenewsInBackground = false;
        reconnection();
    } else if (question == kLate && !isWaitingFor(kLogout)) {
        dropRequests();
        if (mRenewalDue) renewAccount(false);
    } else {
        clear();
        surroundings::chooseServer();
    }
}
