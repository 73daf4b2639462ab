/// One TCP connection to a game server and the two threads that move frames over it. It connects once: when
/// it has closed, its owner deletes it and makes a new one.
#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>

#include "core/net/ByteBuffer.h"
#include "core/net/FrameCutter.h"
#include "core/net/Message.h"

class SocketClient {
public:
    enum State { kConnected = 0, kRequested = 1, kConnecting = 2, kClosed = 3 };

    SocketClient();
    ~SocketClient();
    SocketClient(const SocketClient&) = delete;
    SocketClient& operator=(const SocketClient&) = delete;

    /// The host is a dotted IPv4 address; names are not looked up. Gives the state.
    int startSocket(const std::string& host, int port);
    int getConnectState() const { return mState; }
    bool isNetAvailable() const { return mState != kClosed; }

    /// Frames wait for the connection, and go out in the order of the calls.
    void pushSendMessage(engine::Own<Message> message);
    /// The oldest frame received, or null.
    engine::Own<Message> popReceivedMessage();
    bool hasReceivedMessage();

    /// Ends both threads at once, whatever they wait for.
    void stopThreads();
    /// Ends the connection; gives -1.
    int closeSocket();
    /// Ends the connection and drops all frames.
    void clear();

private:
    void sendLoop();
    bool connectSocket();
    bool waitForFrames();
    bool sendFrame();

    void receiveLoop();
    bool receive();

    bool waitForSocket(short event, int milliseconds);
    void changeState(State state);
    void stop();

    std::atomic<int> mState{kClosed};
    std::atomic<bool> mStopped{false};
    std::string mHost;
    int mPort = 0;
    int mSocket = -1;
    int mInterrupt = -1;  // readable once the threads are to stop, so that no wait outlasts it

    std::mutex mSendMutex;  // guards the two below
    std::deque<engine::Own<Message>> mSendQueue;
    ByteBuffer mSendBuffer;  // what is left of the frame at the head of the queue

    std::mutex mReceiveMutex;  // guards the two below
    std::deque<engine::Own<Message>> mReceiveQueue;
    FrameCutter mCutter;

    std::mutex mWakeMutex;  // whatever the threads wait for changes under it; held with no other mutex
    std::condition_variable mWake;
    std::atomic<int> mUnsent{0};  // frames in the send queue

    std::thread mSendThread;
    std::thread mReceiveThread;
};
