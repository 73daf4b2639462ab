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

SocketCommunicator::~SocketCommunicator() {
    clear();
}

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
    for (auto& [command, frame] : std::exchange(mMsgCache, {})) {
        if (isLogin(command)) continue;  // every connection begins with one
        mUnanswered[command] = std::move(frame);
        if (!mQuiet) mDoubtful.insert(command);
        mStale = true;
    }
}

void SocketCommunicator::clear() {
    scheduler().unschedule(this, kUpdateTimer);
    closeMsgTimeOut();
    stopSocket();
    mUnanswered.clear();
    mDoubtful.clear();
    mHeld.clear();
    mPostponed.clear();
    mLoadedAccount.reset();
    mQuestion = nullptr;
    mReconnects = true;
    mLockedOut = mStale = mRenews = mRenewed = mMissedNews = mQuiet = false;
    mAttempts = 0;
    mMissedHeartbeats = 0;
}

void SocketCommunicator::lockOut() {
    clear();
    mLockedOut = true;
    surroundings::hideWaiting();
}

void SocketCommunicator::reconnection() {
    showWaiting();
    closeMsgTimeOut();
    mReconnects = true;
    if (++mAttempts <= kMostAttempts)
        startSocket();
    else
        giveUp();
}

void SocketCommunicator::reconnectQuietly() {
    mQuiet = true;
    reconnection();
}

void SocketCommunicator::giveUp() {
    surroundings::hideWaiting();
    mPostponed.clear();
    mAttempts = 0;
    mReconnects = false;
    // With nobody waiting the next request tries again.
    mQuiet && !surroundings::awaitsPayment() ? dropRequests() : ask(kNoNetwork);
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
    if (mQuiet && !mSendsQuietly && !isLogin(command)) {
        mQuiet = false;
        if (isWaiting()) startMsgTimeOut();  // from now on the player waits for the rest too
    }
    const bool lost = !mClient || mClient->getConnectState() == SocketClient::kClosed;
    if (lost || (isInDoubt(command) && isRenewing()) || (!mLoggedIn && !isLogin(command))) {
        hold(command, std::move(frame));
        if (!lost || mQuestion == kNoNetwork) return;  // it is on its way, or the player's to seek
        if (mClient && mClient->hasReceivedMessage())
            mReconnects = true;  // as soon as the server's last words are read
        else
            reconnection();
        return;
    }
    send(command, std::move(frame));
}

void SocketCommunicator::quietly(const std::function<void()>& send) {
    if (!isWaiting()) mQuiet = true;
    const bool outer = std::exchange(mSendsQuietly, true);
    send();
    mSendsQuietly = outer;
}

bool SocketCommunicator::isWaitingFor(int command) const {
    return mMsgCache.contains(command) || mUnanswered.contains(command) ||
           std::ranges::any_of(mHeld, [=](auto& request) { return request.first == command; });
}

void SocketCommunicator::hold(int command, engine::Own<Message> frame) {
    if (isLogin(command)) return;  // every connection begins with one
    mMsgCache.erase(command);
    mUnanswered.erase(command);
    if (isInDoubt(command))
        mUnanswered[command] = std::move(frame);
    else
        mHeld.emplace_back(command, std::move(frame));
    showWaiting();
}

bool SocketCommunicator::isInDoubt(int command) const {
    return mDoubtful.contains(command) && !mSendsQuietly;
}

void SocketCommunicator::sendHeld() {
    for (auto& [command, frame] : std::exchange(mHeld, {}))
        send(command, std::move(frame));
}

void SocketCommunicator::send(int command, engine::Own<Message> frame) {
    mUnanswered.erase(command);
    ++mOwedAnswers[command];
    mMsgCache[command] = frame->clone();
    mClient->pushSendMessage(std::move(frame));
    showWaiting();
    startMsgTimeOut();
}

void SocketCommunicator::removeMsgCache(int command) {
    // A push that comes while nothing is pending frees the screen too.
    if (isWaiting() && (!mMsgCache.erase(command) || isWaiting())) return;
    closeMsgTimeOut();
    if (mQuestion == kLate) mQuestion = nullptr;
    surroundings::hideWaiting();
}

void SocketCommunicator::renewAccount() {
    if (mClient && isRenewing()) return;
    mRenews = true;
    if (!mClient) mStale = true;  // also when a request is faster, and seeks the line
}

bool SocketCommunicator::isRenewing() const {
    return mRenews || ((mStale || mRenewed) && (isWaiting() || (mClient && !mLoggedIn)));
}

void SocketCommunicator::repeatUnanswered(bool untouched) {
    mStale = false;
    mDoubtful.clear();
    for (auto& [command, frame] : std::exchange(mUnanswered, {}))
        if (untouched && !mNeverRepeated.contains(command)) send(command, std::move(frame));
    if (isWaiting()) return;
    closeMsgTimeOut();
    surroundings::hideWaiting();
}

void SocketCommunicator::dropRequests() {
    // A late answer mustn't meet what the player does next.
    stopSocket();
    closeMsgTimeOut();
    mUnanswered.clear();
    mHeld.clear();
}

void SocketCommunicator::showWaiting() {
    // It would cover the box, and nothing would take it away.
    if (mQuestion != kNoNetwork && !mQuiet && !mSendsQuietly) surroundings::showWaiting();
}

// --- a frame of the game

void SocketCommunicator::update(float) {
    // The box goes with its scene, which may have given way to another.
    if (mQuestion) ask(mQuestion);
    if (mRenews && !mQuestion && !(mClient && isWaiting())) {
        mRenews = mQuiet = false;
        mStale = true;
        reconnection();
    }
    if (!isRenewing()) {
        mRenewed = false;
        for (auto& action : std::exchange(mPostponed, {}))
            action();
    }
    if (!mClient && !mQuestion && surroundings::awaitsPayment()) reconnectQuietly();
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
    int command = frame.getCommand();
    removeMsgCache(command);
    const std::string& body = frame.getBuffer();
    // Heard twice, an answer would be booked twice. Pushes may repeat themselves.
    if (int& owed = mOwedAnswers[command]; owed > 0) {
        --owed;
        mLastAnswer = {command, body};
    } else if (mLastAnswer == std::pair(command, body)) {
        return;
    }
    mCrypt.decrypt(body.data(), static_cast<unsigned>(body.size()));
    std::string text = inflateText({mCrypt.getBuffer(), mCrypt.getBufferSize()});
    mCrypt.clear();
    if (text.empty()) return;
    recvMessage(command, text.c_str());
    if (isLogin(command) && mClient && !mLoggedIn) onLoginAnswered(text);
    if (const auto untouched = std::exchange(mLoadedAccount, std::nullopt); untouched && mClient) {
        repeatUnanswered(*untouched);
        mRenews = mMissedNews = false;
        mRenewed = true;
        if (!*untouched) mPostponed.clear();
        quietly([&] { recvMessage(kAccountRenewed, *untouched ? "{}" : R"({"changed":true})"); });
    }
}

void SocketCommunicator::onLoginAnswered(const std::string& reply) {
    mReconnects = false;
    mAttempts = 0;
    const auto root = read(reply.c_str());
    mLoggedIn = root && json::getBool(*root, "result");
    if (!mLoggedIn) {
        dropRequests();
        surroundings::hideWaiting();
        return;
    }
    if (!surroundings::isLoadingAccount()) repeatUnanswered(true);
    sendHeld();
}

void SocketCommunicator::followState() {
    int state = mClient->getConnectState();
    if (state == SocketClient::kClosed) {
        // What the server sent before it closed would go with the client.
        if (mClient->hasReceivedMessage()) return;
        mReconnects ? reconnection() : stopSocket();
    } else if (state == SocketClient::kConnected && !mConnected) {
        surroundings::hideWaiting();
        mConnected = true;
        startHeartbeat();
        surroundings::onConnected();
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
        stopSocket();
}

void SocketCommunicator::startMsgTimeOut() {
    scheduler().schedule(this, kTimeOutTimer, [this](float time) { msgTimeOut(time); },
                         {.times = 1, .delay = kReplyTimeOut, .realTime = true});
}

void SocketCommunicator::closeMsgTimeOut() {
    scheduler().unschedule(this, kTimeOutTimer);
}

void SocketCommunicator::msgTimeOut(float) {
    if (!isWaiting()) return;
    mPostponed.clear();
    if (mQuiet) return dropRequests();
    ask(kLate);
    surroundings::hideWaiting();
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
        mQuiet = false;
        reconnection();
    } else if (question == kLate) {
        dropRequests();
        if (mStale) reconnectQuietly();
    } else {
        clear();
        surroundings::chooseServer();
    }
}
