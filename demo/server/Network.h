/// The demo server's sockets: listeners on loopback and the links that come in through them, all served by
/// one loop on one thread.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// One connection. What arrived and wasn't read yet is in `in`.
class Link {
public:
    static constexpr int kWeb = -1;

    Link(int socket, int server) : mSocket(socket), mServer(server) {}
    ~Link();
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;

    void send(const std::string& bytes) { mOut += bytes; }
    /// Closes the connection as soon as everything is sent.
    void closeWhenSent() { mClosing = true; }
    /// Closes it now.
    void drop() { mDropped = true; }
    /// Whom it speaks to: a game server by its number, or kWeb.
    int server() const { return mServer; }

    std::string in;
    /// Whose connection it is, once he has said so; 0 before.
    int userId = 0;

private:
    friend class Network;

    int mSocket;
    int mServer;
    std::string mOut;
    bool mClosing = false;
    bool mDropped = false;
};

class Network {
public:
    using Links = std::vector<std::unique_ptr<Link>>;

    ~Network();

    /// Listens on the port, 0 for any free one. Gives the real port, or 0 when it can't be had.
    int listen(int port, int server);
    /// From now on a connection to that server is refused, until it listens again.
    void refuse(int server);

    /// Serves until the parent's pipe is closed at its far end (-1 = there is no such pipe). The first function is
    /// called for a link that has something new to read, the second once a second; when that gives false, it ends
    /// as well.
    void run(const std::function<void(Link&)>& onData, const std::function<bool()>& onSecond, int parent);

    Links& links() { return mLinks; }

    // Misbehaviour of the game's servers, not of the web's.
    /// At most so many bytes go out in one piece, a moment apart; 0 = as many as fit.
    size_t pieceSize = 0;
    /// They hang: nothing is read, and nothing told.
    bool stalled = false;

private:
    struct Listener {
        int socket;
        int server;
    };

    bool inPieces(const Link& link) const;
    void accept(const Listener& listener);
    void receive(Link& link, const std::function<void(Link&)>& onData);
    void transmit(Link& link);

    std::vector<Listener> mListeners;
    Links mLinks;
};
