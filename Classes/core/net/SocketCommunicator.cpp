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
    for (auto& [command, request] : std::exchange(mMsgCache, {})) {
        // Every connection begins with a login.
        if (isLogin(command) || request.patience == Patience::Nobody) continue;
        if (request.patience == Patience::Player) mUnanswered[command] = std::move(request.frame);
        mStale = true;
    }
}

void SocketCommunicator::clear() {
    scheduler().unschedule(this, kUpdateTimer);
    closeMsgTimeOut();
    stopSocket();
    mUnanswered.clear();
    mHeld.clear();
    mLoadedAccount.reset();
    mQuestion = nullptr;
    mReconnects = true;
    mRenewal.reset();
    mLockedOut = mStale = mMissedNews = mQuiet = false;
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
    // Whoever seeks the connection waits for the login too.
    Request request{std::move(frame), isLogin(command) && mQuiet ? Patience::UntilPressed : mPatience};
    if (request.patience == Patience::Player) mQuiet = false;
    const bool lost = !mClient || mClient->getConnectState() == SocketClient::kClosed;
    if (!lost && (mLoggedIn || isLogin(command))) return send(command, std::move(request));
    if (lost && !isAwaited() && request.patience != Patience::Player) mQuiet = true;
    hold(command, std::move(request));
    if (!lost || mQuestion == kNoNetwork) return;  // it is on its way, or the player's to seek
    if (mClient && mClient->hasReceivedMessage())
        mReconnects = true;  // as soon as the server's last words are read
    else
        reconnection();
}

void SocketCommunicator::quietly(const std::function<void()>& send) {
    const Patience outer = std::exchange(mPatience, Patience::Nobody);
    send();
    mPatience = outer;
}

bool SocketCommunicator::isSought(Patience patience) const {
    const auto isSo = [=](auto& request) { return request.second.patience == patience; };
    return std::ranges::any_of(mMsgCache, isSo) || std::ranges::any_of(mHeld, isSo);
}

bool SocketCommunicator::isAwaited() const {
    return !mUnanswered.empty() || isSought(Patience::Player);
}

bool SocketCommunicator::isWaitingFor(int command) const {
    return mMsgCache.contains(command) || mUnanswered.contains(command) ||
           std::ranges::any_of(mHeld, [=](auto& request) { return request.first == command; });
}

void SocketCommunicator::hold(int command, Request request) {
    if (isLogin(command)) return;  // every connection begins with one
    mMsgCache.erase(command);
    mUnanswered.erase(command);
    const bool awaited = request.patience == Patience::Player;
    mHeld.emplace_back(command, std::move(request));
    if (!awaited) return;
    showWaiting();
    if (mConnected) startMsgTimeOut();  // for the login
}

void SocketCommunicator::sendHeld() {
    for (auto& [command, request] : std::exchange(mHeld, {}))
        send(command, std::move(request));
}

void SocketCommunicator::send(int command, Request request) {
    mUnanswered.erase(command);
    ++mOwedAnswers[command];
    const Patience patience = request.patience;
    mMsgCache[command] = {request.frame->clone(), patience};
    mClient->pushSendMessage(std::move(request.frame));
    if (patience == Patience::Player) showWaiting();
    startMsgTimeOut();
}

void SocketCommunicator::removeMsgCache(int command) {
    mMsgCache.erase(command);
    // A push that comes while nothing is pending frees the screen too.
    if (isAwaited()) return;
    if (!isWaiting()) closeMsgTimeOut();
    if (mQuestion == kLate) mQuestion = nullptr;
    surroundings::hideWaiting();
}

void SocketCommunicator::renewAccount(bool awaited) {
    if (mRenewal || !mClient || !isRenewing()) {
        mRenewal = awaited || mRenewal.value_or(false);
        if (!mClient) mStale = true;  // also when a request is faster, and seeks the line
        return;
    }
    if (!awaited) return;
    // It is under way, and from now on he waits for it.
    mQuiet = false;
    for (auto& [command, request] : mMsgCache)
        if (request.patience == Patience::UntilPressed) request.patience = Patience::Player;
    showWaiting();
    if (mConnected) startMsgTimeOut();
}

bool SocketCommunicator::isRenewing() const {
    return mRenewal || isSought(Patience::UntilPressed) || (mStale && (isWaiting() || (mClient && !mLoggedIn)));
}

void SocketCommunicator::repeatUnanswered(bool untouched) {
    mStale = false;
    for (auto& [command, frame] : std::exchange(mUnanswered, {}))
        if (untouched && !mNeverRepeated.contains(command)) send(command, {std::move(frame), Patience::Player});
    if (isAwaited()) return;
    if (!isWaiting()) closeMsgTimeOut();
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
    if (mQuestion != kNoNetwork && !mQuiet) surroundings::showWaiting();
}

// --- a frame of the game

void SocketCommunicator::update(float) {
    // The box goes with its scene, which may have given way to another.
    if (mQuestion) ask(mQuestion);
    if (mRenewal && !mQuestion && !(mClient && isAwaited())) {
        mQuiet = !*std::exchange(mRenewal, std::nullopt);
        mStale = true;
        reconnection();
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
    // What the listeners ask on this occasion is awaited as the connection is.
    const Patience outer = std::exchange(mPatience, mQuiet ? Patience::UntilPressed : Patience::Player);
    recvMessage(command, text.c_str());
    if (isLogin(command) && mClient && !mLoggedIn) onLoginAnswered(text);
    if (const auto untouched = std::exchange(mLoadedAccount, std::nullopt); untouched && mClient) {
        repeatUnanswered(*untouched);
        mRenewal.reset();
        mMissedNews = false;
        recvMessage(kAccountRenewed, *untouched ? "{}" : R"({"changed":true})");
        mQuiet = false;
    }
    mPatience = outer;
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
    if (!surroundings::isLoadingAccount()) {
        repeatUnanswered(true);
        mQuiet = false;
    }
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
    if (!isAwaited()) return isSought(Patience::UntilPressed) ? dropRequests() : mMsgCache.clear();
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
