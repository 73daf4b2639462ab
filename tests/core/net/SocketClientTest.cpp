/*
 * Runs SocketClient against a scripted server on the loopback address, with a real socket between
 * them. A test starts the client, queues messages with pushSendMessage and polls
 * popReceivedMessage and getConnectState, since neither of these waits. The server's function
 * reads and writes raw bytes, so it can cut frames, join them or spoil them. A client that has
 * closed stays closed, which is why each case makes a new one.
 */
#include "core/net/SocketClient.h"

#include <gtest/gtest.h>

#include <chrono>

#include "support/LoopbackServer.h"
#include "support/waitFor.h"

using Peer = LoopbackServer::Peer;

namespace {

std::string frame(int command, const std::string& body) {
    return Message::createMessage(body.data(), static_cast<unsigned>(body.size()), command)->getBuffer();
}

/// "command:body" of the next frame, or "" when none comes.
std::string next(SocketClient& client) {
    // Declared outside the polling function, so that the message it fetched is still held when the
    // wait is over.
    engine::Own<Message> message;
    waitFor([&] { return (message = client.popReceivedMessage()) != nullptr; });
    return message ? std::to_string(message->getCommand()) + ":" + message->getBuffer() : "";
}

bool waitForState(SocketClient& client, int state) {
    return waitFor([&] { return client.getConnectState() == state; });
}

TEST(SocketClientTest, FramesComeWholeHoweverTheNetworkCutsThem) {
    std::string ping = frame(1, "?");
    LoopbackServer server([&](Peer& peer) {
        peer.write(frame(11000, "first") + frame(1, "2"));
        // Each piece waits until the client asks for it.
        std::string rest = frame(12001, "third") + frame(12002, "fourth");
        // The two frames have 22 and 23 bytes. The pieces are the bytes 0 to 9, which end inside
        // the first header, 10 to 29, which finish the first frame and bring 8 bytes of the
        // second, and the remaining 15.
        for (size_t from : {0, 10, 30}) {
            peer.read(ping.size());
            peer.write(rest.substr(from, from == 0 ? 10 : from == 10 ? 20 : rest.npos));
        }
        peer.waitForEnd();
    });
    SocketClient client;
    EXPECT_EQ(client.startSocket("127.0.0.1", server.port()), SocketClient::kRequested);
    EXPECT_EQ(next(client), "11000:first");
    EXPECT_EQ(next(client), "1:2");
    auto ask = [&] { client.pushSendMessage(Message::createMessage("?", 1, 1)); };
    ask();
    // Gives the first ten bytes time to arrive; they must not be handed out as a message.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_EQ(client.popReceivedMessage().get(), nullptr);
    ask();
    EXPECT_EQ(next(client), "12001:third");
    // Eight bytes of the fourth frame are there already, too few for its header.
    EXPECT_EQ(client.popReceivedMessage().get(), nullptr);
    ask();
    EXPECT_EQ(next(client), "12002:fourth");
}

TEST(SocketClientTest, SendsEverythingInOrderToASlowServer) {
    constexpr int kFrames = 100;
    std::string expected;
    // The server waits for this flag before it looks at the expected text, which the test is still
    // putting together until then.
    std::atomic<bool> go = false;
    std::string received;
    LoopbackServer server([&](Peer& peer) {
        waitFor([&] { return go.load(); });
        received = peer.read(expected.size());
        peer.write(frame(1, "done"));
        peer.waitForEnd();
    });
    // Far more than the system buffers between the two, in frames up to the largest.
    std::vector<std::string> bodies;
    for (int i = 0; i < kFrames; ++i) {
        // A header takes 17 bytes, so the first body fills the largest frame exactly and each
        // later one is 7 bytes shorter. The filling differs from frame to frame, so a swapped or
        // lost one shows in the comparison.
        bodies.push_back(std::string(FrameCutter::kLargestFrame - 17 - i * 7, static_cast<char>(i)));
        expected += frame(i, bodies[i]);
    }
    SocketClient client;
    for (int i = 0; i < kFrames; ++i) {
        // Some wait for the connection, the others come while it works.
        if (i == kFrames / 2) client.startSocket("127.0.0.1", server.port());
        client.pushSendMessage(Message::createMessage(bodies[i].data(), bodies[i].size(), i));
    }
    go = true;
    ASSERT_EQ(next(client), "1:done");
    EXPECT_TRUE(received == expected);
}

TEST(SocketClientTest, AddressesThatCannotBeReachedClose) {
    struct Case {
        const char* host;
        // Besides a refused port there are the ports 0 and one above 65535, a host name, an
        // address with a space behind it and an empty one.
        int port;
    } cases[] = {{"127.0.0.1", LoopbackServer::refusedPort()},
                 {"127.0.0.1", 0},
                 {"127.0.0.1", 65536 + LoopbackServer::refusedPort()},
                 {"localhost", 80},
                 {"127.0.0.1 ", 80},
                 {"", 80}};
    for (auto& c : cases) {
        SocketClient client;
        client.startSocket(c.host, c.port);
        bool connected = false;
        EXPECT_TRUE(waitFor([&] {
            int state = client.getConnectState();
            // Remembers a connected state seen on the way, which looking at the final state alone
            // would miss.
            connected |= state == SocketClient::kConnected;
            return state == SocketClient::kClosed;
        })) << c.host;
        EXPECT_FALSE(connected) << c.host << ":" << c.port;
    }
}

TEST(SocketClientTest, ClosesWithTheServerAndOnBrokenFrames) {
    std::string good = frame(7, "good");
    // The length field is the body's and 4 more; the largest frame has 65536 bytes in all.
    for (std::string length :
         {std::string("\0\0\0\0", 4), std::string("\0\0\0\4", 4), std::string("\x80\0\0\5", 4),
          std::string("\xff\xff\xff\xff", 4), std::string("\0\0\xff\xf4", 4), std::string()}) {
        std::string broken = frame(8, "broken");
        broken.replace(9, 4, length);
        LoopbackServer server([&](Peer& peer) {
            peer.write(good);
            // Waits for the client's message, which is sent after the good frame was taken, so the
            // break can't overtake that frame.
            peer.read(1);
            if (length.empty()) return;
            peer.write(broken + good);
            peer.waitForEnd();
        });
        SocketClient client;
        client.startSocket("127.0.0.1", server.port());
        EXPECT_EQ(next(client), "7:good");
        client.pushSendMessage(Message::createMessage("", 0, 1));
        EXPECT_TRUE(waitForState(client, SocketClient::kClosed));
        // The good frame behind the broken one must not come through: after a wrong length nobody
        // knows where the next frame begins.
        EXPECT_EQ(client.popReceivedMessage().get(), nullptr);
        EXPECT_EQ(client.startSocket("127.0.0.1", server.port()), SocketClient::kClosed);
    }
}

TEST(SocketClientTest, ClosesAtOnceWhileConnecting) {
    // Holds the client in its connecting state, so that it is destroyed in the middle of the
    // attempt.
    SilentPort silent;
    auto client = std::make_unique<SocketClient>();
    client->startSocket("127.0.0.1", silent.port());
    client->pushSendMessage(Message::createMessage("", 1, 1));
    EXPECT_TRUE(waitForState(*client, SocketClient::kConnecting));
    auto start = std::chrono::steady_clock::now();
    client.reset();
    // A connection is given six seconds: the game mustn't stand still for them.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
}

}  // namespace
