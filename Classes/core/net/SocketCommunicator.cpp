#include "core/net/SocketCommunicator.h"

#include <cstring>

#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/net/FrameCutter.h"
#include "core/net/Inflate.h"
#include "core/net/SocketClient.h"
#include "core/net/Surroundings.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace {

constexpr int kHeartbeat = 1;
constexpr int kLoginAgain = 9999;
constexpr int kLogin = 11000;

constexpr float kHeartbeatInterval = 5;
constexpr int kMostMissedHeartbeats = 3;
constexpr float kReplyTimeOut = 18;
constexpr int kMostAttempts = 3;

constexpr char kUpdateTimer[] = "SocketCommunicator::update";
constexpr char kHeartbeatTimer[] = "SocketCommunicator::heartbeat";
constexpr char kTimeOutTimer[] = "SocketCommunicator::msgTimeOut";

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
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
    mConnected = false;
    mClient.reset();
}

void SocketCommunicator::clear() {
    scheduler().unschedule(this, kUpdateTimer);
    closeMsgTimeOut();
    stopSocket();
    mMsgCache.clear();
    mReconnects = true;
    mAttempts = 0;
    mMissedHeartbeats = 0;
}

void SocketCommunicator::reconnection() {
    surroundings::showWaiting();
    closeMsgTimeOut();
    mReconnects = true;
    if (++mAttempts <= kMostAttempts)
        startSocket();
    else
        giveUp();
}

void SocketCommunicator::giveUp() {
    surroundings::hideWaiting();
    mAttempts = 0;
    mReconnects = false;
    surroundings::tell("网络连接失败，请重试", [this] { reconnection(); });
}

// --- requests

void SocketCommunicator::sendMessage(int command, const Json::Value& body) {
    sendMessage(command, json::write(body).c_str());
}

void SocketCommunicator::sendMessage(int command, const char* json) {
    mCrypt.encrypt(json, static_cast<unsigned>(std::strlen(json)));
    auto frame = Message::createMessage(mCrypt.getBuffer(), mCrypt.getBufferSize(), command);
    mCrypt.clear();
    if (frame->datalength() > FrameCutter::kLargestFrame) {
        // Kept, it would end every connection on which it's sent again.
        engine::logError("SocketCommunicator", "request %d is too large", command);
        return;
    }
    if (command != kHeartbeat) addMsgCache(command, frame->clone());

    int state = mClient ? mClient->getConnectState() : SocketClient::kClosed;
    if (mClient) mClient->pushSendMessage(std::move(frame));
    if (command == kHeartbeat) return;
    if (state == SocketClient::kConnected) startMsgTimeOut();
    if (state != SocketClient::kClosed) return;
    if (mClient && mClient->hasReceivedMessage())
        mReconnects = true;  // as soon as the server's last words are read
    else
        reconnection();
}

void SocketCommunicator::addMsgCache(int command, engine::Own<Message> frame) {
    mMsgCache[command] = std::move(frame);
    surroundings::showWaiting();
}

void SocketCommunicator::removeMsgCache(int command) {
    // A push that comes while nothing is pending frees the screen too.
    if (!mMsgCache.empty() && (!mMsgCache.erase(command) || !mMsgCache.empty())) return;
    closeMsgTimeOut();
    surroundings::hideWaiting();
}

void SocketCommunicator::sendMsgCache() {
    if (!mClient || mMsgCache.empty()) return;
    for (auto& [command, frame] : mMsgCache)
        mClient->pushSendMessage(frame->clone());
    surroundings::showWaiting();
    startMsgTimeOut();
}

void SocketCommunicator::dropMsgCache() {
    // The server ignores a connection that hasn't logged in, and only a new one sends the login again.
    if (mMsgCache.contains(kLogin) || mMsgCache.contains(kLoginAgain)) stopSocket();
    mMsgCache.clear();
}

// --- a frame of the game

void SocketCommunicator::update(float) {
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
    mCrypt.decrypt(body.data(), static_cast<unsigned>(body.size()));
    std::string text = inflateText({mCrypt.getBuffer(), mCrypt.getBufferSize()});
    mCrypt.clear();
    if (text.empty()) return;
    recvMessage(command, text.c_str());
    if (command == kLoginAgain) sendMsgCache();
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
        mReconnects = false;
        mAttempts = 0;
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
    if (mMsgCache.empty()) return;
    auto answer = [this](bool retry) {
        if (!retry)
            dropMsgCache();
        else if (mConnected)
            sendMsgCache();
        else
            reconnection();
    };
    surroundings::ask("消息超时，是否重试？", answer);
    surroundings::hideWaiting();
}
