/// A TCP server on loopback with the manners that a test gives it: for every connection, one after the other,
/// it runs a script on a thread of its own.
#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class LoopbackServer {
public:
    /// The client's end of a connection, as the server sees it.
    class Peer {
    public:
        explicit Peer(int socket) : mSocket(socket) {}

        /// Waits for that many bytes; fewer only when the client has gone.
        std::string read(size_t count);
        /// A whole request with its headers and body.
        std::string readHttp();
        void write(const std::string& bytes);
        void answerHttp(const std::string& body, const std::string& status = "200 OK");
        void waitForEnd();

    private:
        int mSocket;
    };
    using Script = std::function<void(Peer&)>;

    explicit LoopbackServer(Script script);
    ~LoopbackServer();

    int port() const { return mPort; }
    std::string url() const { return "http://127.0.0.1:" + std::to_string(mPort); }

    /// A port on which nobody listens.
    static int refusedPort();

private:
    void run(const Script& script);

    int mListener;
    int mPort;
    std::mutex mMutex;  // guards the two below
    int mPeer = -1;
    bool mStopped = false;
    std::thread mThread;
};

/// A port on which connections wait for ever.
class SilentPort {
public:
    SilentPort();
    ~SilentPort();
    SilentPort(const SilentPort&) = delete;
    SilentPort& operator=(const SilentPort&) = delete;

    int port() const { return mPort; }

private:
    int mPort;
    std::vector<int> mSockets;
};
