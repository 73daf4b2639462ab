#include "core/net/SocketClient.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <system_error>

#include "engine/base/Log.h"

namespace {

constexpr int kConnectTimeOut = 6000;  // ms
constexpr int kPollTimeOut = 2000;     // ms

/// The socket's buffers are full or empty: the same bytes go on their way next time.
bool isPassing(int error) {
    return error == EAGAIN || error == EINTR || error == EINPROGRESS || error == ENOBUFS;
}

}  // namespace

SocketClient::SocketClient()
    : mInterrupt(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)), mSendBuffer(FrameCutter::kLargestFrame) {}

SocketClient::~SocketClient() {
    clear();
    if (mInterrupt >= 0) close(mInterrupt);
}

int SocketClient::startSocket(const std::string& host, int port) {
    if (mState != kClosed || mStopped || host.empty() || port <= 0 || port > 65535) return mState;
    mHost = host;
    mPort = port;
    mState = kRequested;
    try {
        mSendThread = std::thread([this] { sendLoop(); });
        mReceiveThread = std::thread([this] { receiveLoop(); });
    } catch (const std::system_error& error) {
        engine::logError("SocketClient", "can't start a thread: %s", error.what());
        stopThreads();
        return mState;
    }
    return kRequested;
}

void SocketClient::pushSendMessage(engine::Own<Message> message) {
    if (!message) return;
    {
        std::lock_guard lock(mSendMutex);
        mSendQueue.push_back(std::move(message));
    }
    std::lock_guard lock(mWakeMutex);
    ++mUnsent;
    mWake.notify_all();
}

engine::Own<Message> SocketClient::popReceivedMessage() {
    std::lock_guard lock(mReceiveMutex);
    if (mReceiveQueue.empty()) return nullptr;
    auto message = std::move(mReceiveQueue.front());
    mReceiveQueue.pop_front();
    return message;
}

bool SocketClient::hasReceivedMessage() {
    std::lock_guard lock(mReceiveMutex);
    return !mReceiveQueue.empty();
}

void SocketClient::stopThreads() {
    stop();
    if (mReceiveThread.joinable()) mReceiveThread.join();
    if (mSendThread.joinable()) mSendThread.join();
}

int SocketClient::closeSocket() {
    stopThreads();
    if (mSocket >= 0) close(mSocket);
    return mSocket = -1;
}

void SocketClient::clear() {
    closeSocket();
    mReceiveQueue.clear();
    mSendQueue.clear();
}

void SocketClient::stop() {
    std::lock_guard lock(mWakeMutex);
    mStopped = true;
    mState = kClosed;
    mWake.notify_all();
    eventfd_write(mInterrupt, 1);
}

void SocketClient::changeState(State state) {
    std::lock_guard lock(mWakeMutex);
    if (mStopped) return;
    mState = state;
    mWake.notify_all();
}

bool SocketClient::waitForSocket(short event, int milliseconds) {
    pollfd waits[] = {{mSocket, event, 0}, {mInterrupt, POLLIN, 0}};
    int ready;
    do {
        ready = poll(waits, 2, milliseconds);
    } while (ready < 0 && errno == EINTR);
    // An error of the socket counts as ready: the call that follows reports it.
    return ready > 0 && waits[0].revents != 0;
}

void SocketClient::sendLoop() {
    changeState(kConnecting);
    if (connectSocket()) {
        changeState(kConnected);
        while (waitForFrames() && (!waitForSocket(POLLOUT, kPollTimeOut) || sendFrame())) {
        }
    } else if (!mStopped) {
        engine::logInfo("SocketClient", "can't connect to %s:%d", mHost.c_str(), mPort);
    }
    stop();
}

bool SocketClient::connectSocket() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(mPort));
    if (inet_pton(AF_INET, mHost.c_str(), &address.sin_addr) != 1) return false;
    mSocket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (mSocket < 0) return false;
    // Requests are small and each waits for its answer: they mustn't wait for each other on the way out.
    int on = 1;
    setsockopt(mSocket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);

    if (connect(mSocket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) return true;
    if (errno != EINPROGRESS && errno != EINTR) return false;
    if (!waitForSocket(POLLOUT, kConnectTimeOut)) return false;
    // A refused connection makes the socket writable too.
    int error = 0;
    socklen_t size = sizeof error;
    return getsockopt(mSocket, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
}

bool SocketClient::waitForFrames() {
    std::unique_lock lock(mWakeMutex);
    mWake.wait(lock, [this] { return mStopped || mUnsent > 0; });
    return !mStopped;
}

bool SocketClient::sendFrame() {
    std::lock_guard lock(mSendMutex);
    if (mSendBuffer.getPosition() == 0) {
        const std::string& frame = mSendQueue.front()->getBuffer();
        if (frame.size() > static_cast<size_t>(mSendBuffer.getCapacity())) {
            engine::logError("SocketClient", "a request is too large: %zu bytes", frame.size());
            return false;
        }
        mSendBuffer.put(frame.data(), 0, static_cast<int>(frame.size()));
    }
    mSendBuffer.flip();
    ssize_t sent = send(mSocket, mSendBuffer.getBuffer(), mSendBuffer.remaining(), MSG_NOSIGNAL);
    int error = errno;
    if (sent > 0) mSendBuffer.setPosition(static_cast<int>(sent));
    mSendBuffer.compact();
    if (sent < 0) return isPassing(error);
    if (mSendBuffer.getPosition() == 0) {
        mSendQueue.pop_front();
        --mUnsent;
    }
    return true;
}

void SocketClient::receiveLoop() {
    {
        std::unique_lock lock(mWakeMutex);
        mWake.wait(lock, [this] { return mStopped || mState == kConnected; });
    }
    while (!mStopped && (!waitForSocket(POLLIN, kPollTimeOut) || receive())) {
    }
    stop();
}

bool SocketClient::receive() {
    // The space belongs to this thread; the main thread has only the queue.
    ssize_t received = recv(mSocket, mCutter.getSpace(), mCutter.getSpaceSize(), 0);
    if (received < 0) return isPassing(errno);
    if (received == 0) return false;
    std::lock_guard lock(mReceiveMutex);
    if (mCutter.take(static_cast<int>(received), mReceiveQueue)) return true;
    engine::logError("SocketClient", "the server sent a frame that can't be");
    return false;
}
