/*
 * Serves the listeners and links from a single poll loop. Bytes that arrive are appended to the
 * link's `in` and handed to onData; what is sent in return gathers in mOut and goes out when poll
 * finds the socket writable. Dropping and closing only set flags, and the loop removes such links
 * after it has served them all.
 */
#include "Network.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <ctime>
#include <utility>

namespace {

constexpr int kPieceGapMilliseconds = 5;

bool tryAgain() {
    // Neither error means that the connection is broken: the link stays, and the next round of
    // poll tries again.
    return errno == EAGAIN || errno == EINTR;
}

}  // namespace

Link::~Link() {
    close(mSocket);
}

Network::~Network() {
    for (const Listener& listener : mListeners)
        close(listener.socket);
}

int Network::listen(int port, int server) {
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    int yes = 1;
    // Lets a port be taken again while old connections to it still linger in the system, as when a
    // refused server listens anew.
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // getsockname replaces the requested port with the real one, which matters when 0 was asked
    // for.
    if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(socket, 64) != 0 ||
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
        close(socket);
        return 0;
    }
    mListeners.push_back({socket, server});
    return ntohs(address.sin_port);
}

void Network::refuse(int server) {
    std::erase_if(mListeners, [server](const Listener& listener) {
        if (listener.server == server) close(listener.socket);
        return listener.server == server;
    });
}

void Network::run(const std::function<void(Link&)>& onData, const std::function<bool()>& onSecond,
                  int parent) {
    for (std::time_t second = 0;;) {
        // `second` starts at 0, so onSecond runs in the first round too. The poll below waits a
        // second at most, which keeps the calls coming when nothing else happens.
        if (std::time_t now = std::time(nullptr); std::exchange(second, now) != now && !onSecond()) return;
        // poll skips a negative descriptor, so a parent of -1 never ends the loop.
        std::vector<pollfd> polled{{parent, 0, 0}};  // POLLHUP comes unasked
        for (const Listener& listener : mListeners)
            polled.push_back({listener.socket, POLLIN, 0});
        size_t firstLink = polled.size();
        bool pieces = false;
        for (const auto& link : mLinks) {
            // A closing link isn't read any more, so no further request gets in while its answer
            // goes out.
            bool read = !link->mClosing && !(stalled && link->mServer >= 0);
            bool write = !link->mOut.empty();
            pieces = pieces || (write && inPieces(*link));
            polled.push_back(
                {link->mSocket, static_cast<short>((read ? POLLIN : 0) | (write ? POLLOUT : 0)), 0});
        }
        if (poll(polled.data(), polled.size(), 1000) < 0) continue;
        if (polled[0].revents & (POLLHUP | POLLERR)) return;

        // polled[i] belongs to mLinks[i - firstLink], so mLinks must keep its size and order
        // during this loop. That is why links are erased and accepted only afterwards.
        for (size_t i = firstLink; i < polled.size(); ++i) {
            Link& link = *mLinks[i - firstLink];
            if (polled[i].revents & (POLLHUP | POLLERR)) link.drop();
            if (polled[i].revents & POLLIN) receive(link, onData);
            if (polled[i].revents & POLLOUT) transmit(link);
        }
        std::erase_if(mLinks, [](const auto& link) {
            return link->mDropped || (link->mClosing && link->mOut.empty());
        });
        // Listeners may have changed while the links were served: the polled ones are looked up again.
        for (size_t i = 1; i < firstLink; ++i)
            for (const Listener& listener : mListeners)
                if (listener.socket == polled[i].fd && polled[i].revents & POLLIN) accept(listener);
        // The pause holds up the whole loop, so that the next piece leaves as a separate write a
        // little later.
        if (pieces) usleep(kPieceGapMilliseconds * 1000);
    }
}

bool Network::inPieces(const Link& link) const {
    return pieceSize > 0 && link.mServer >= 0;
}

void Network::accept(const Listener& listener) {
    int socket = accept4(listener.socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    int yes = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    // From here on the Link owns the socket and closes it in its destructor.
    mLinks.push_back(std::make_unique<Link>(socket, listener.server));
}

void Network::receive(Link& link, const std::function<void(Link&)>& onData) {
    char buffer[65536];
    // One read a round: if more than the buffer holds is waiting, poll reports the socket again. A
    // count of 0 means that the other side has closed.
    ssize_t count = recv(link.mSocket, buffer, sizeof buffer, 0);
    if (count > 0) {
        link.in.append(buffer, count);
        onData(link);
    } else if (count == 0 || !tryAgain()) {
        link.drop();
    }
}

void Network::transmit(Link& link) {
    size_t size = inPieces(link) ? std::min(pieceSize, link.mOut.size()) : link.mOut.size();
    // Without MSG_NOSIGNAL, writing to a connection closed at the far end would raise SIGPIPE and
    // end the process. The socket may take less than offered; only what it took is erased.
    ssize_t count = ::send(link.mSocket, link.mOut.data(), size, MSG_NOSIGNAL);
    if (count > 0)
        link.mOut.erase(0, count);
    else if (!tryAgain())
        link.drop();
}
