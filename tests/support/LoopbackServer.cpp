/*
 * Gives tests real TCP ports on loopback that answer by script, refuse or stay silent. The server
 * binds a port that the system picks, then one thread accepts connections in turn and runs the
 * script on each. The destructor shuts the sockets down to wake that thread from a blocking call,
 * joins it, and only then closes the listener. The mutex guards the current connection and the
 * stop flag, which both threads use.
 */
#include "support/LoopbackServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>

namespace {

/// A socket bound to a free port.
int bindAnywhere(int& port) {
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // The address leaves the port at 0, which lets the system choose a free one; getsockname()
    // then tells which.
    if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0) std::abort();
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    return socket;
}

}  // namespace

std::string LoopbackServer::Peer::read(size_t count) {
    std::string bytes(count, '\0');
    size_t filled = 0;
    while (filled < count) {
        ssize_t received = recv(mSocket, &bytes[filled], count - filled, 0);
        if (received <= 0) break;
        filled += static_cast<size_t>(received);
    }
    bytes.resize(filled);
    return bytes;
}

std::string LoopbackServer::Peer::readHttp() {
    std::string head;
    // Goes byte by byte so that nothing of the body is taken before its length is known.
    while (!head.ends_with("\r\n\r\n")) {
        std::string byte = read(1);
        if (byte.empty()) return head;
        head += byte;
    }
    size_t length = head.find("Content-Length: ");
    // 16 is the length of "Content-Length: ", and the number ends at the line break. Without that
    // exact header, the request counts as having no body.
    return length == head.npos ? head : head + read(std::strtoul(&head[length + 16], nullptr, 10));
}

void LoopbackServer::Peer::write(const std::string& bytes) {
    size_t written = 0;
    while (written < bytes.size()) {
        // MSG_NOSIGNAL makes a vanished client an error here rather than a signal that would end
        // the test program.
        ssize_t sent = send(mSocket, &bytes[written], bytes.size() - written, MSG_NOSIGNAL);
        if (sent <= 0) return;
        written += static_cast<size_t>(sent);
    }
}

void LoopbackServer::Peer::answerHttp(const std::string& body, const std::string& status) {
    write("HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
          "\r\n\r\n" + body);
}

void LoopbackServer::Peer::waitForEnd() {
    // Discards what still comes, until the client closes or the server's destructor shuts the
    // connection.
    while (!read(1).empty()) {
    }
}

// mListener is declared before mPort, so its initialiser sets mPort early. A default value on
// mPort would be applied afterwards and wipe out the port.
LoopbackServer::LoopbackServer(Script script) : mListener(bindAnywhere(mPort)) {
    listen(mListener, 16);
    mThread = std::thread([this, script = std::move(script)] { run(script); });
}

LoopbackServer::~LoopbackServer() {
    {
        std::lock_guard lock(mMutex);
        mStopped = true;
        // Wakes a thread blocked in accept4(), as the next line wakes one blocked in a script's
        // read. Closing has to wait for the join, since the thread still uses the listener.
        shutdown(mListener, SHUT_RDWR);
        if (mPeer >= 0) shutdown(mPeer, SHUT_RDWR);
    }
    mThread.join();
    close(mListener);
}

int LoopbackServer::refusedPort() {
    int port;
    // Once the bound socket is closed, nothing listens on its port and connections to it are
    // refused.
    close(bindAnywhere(port));
    return port;
}

void LoopbackServer::run(const Script& script) {
    while (true) {
        int socket = accept4(mListener, nullptr, nullptr, SOCK_CLOEXEC);
        {
            std::lock_guard lock(mMutex);
            mPeer = socket;
            // The connection is recorded before the flag is checked, so one accepted during the
            // stop is never served, and is closed after the loop.
            if (mStopped || socket < 0) break;
        }
        Peer peer(socket);
        script(peer);
        // Forgetting and closing happen under one lock, so the destructor can't shut down a
        // descriptor that is already closed.
        std::lock_guard lock(mMutex);
        mPeer = -1;
        close(socket);
    }
    if (mPeer >= 0) close(mPeer);
}

SilentPort::SilentPort() {
    mSockets.push_back(bindAnywhere(mPort));
    listen(mSockets[0], 0);
    // Nobody accepts: once the queue is full, the next connection gets no answer.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(mPort));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    for (int i = 0; i < 4; ++i) {
        // Non-blocking, so that connect() returns at once even when the queue is full. The sockets
        // stay open until the destructor to keep their places.
        mSockets.push_back(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
        (void)connect(mSockets.back(), reinterpret_cast<sockaddr*>(&address), sizeof address);
    }
}

SilentPort::~SilentPort() {
    for (int socket : mSockets)
        close(socket);
}
