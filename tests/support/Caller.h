/// A player who speaks the game server's protocol by hand, one request and one reply at a time.
#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/net/Inflate.h"
#include "core/net/Message.h"
#include "core/net/TEACrypt.h"

// Frames are read in the order they arrive and kept by command until someone asks for them, so a
// push that comes before a reply isn't lost. Sending and reading share one cipher object, so each
// takes its result from the buffer before the other runs.
class Caller {
public:
    explicit Caller(int port) : mSocket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        timeval patience{5, 0};
        // Limits each single recv() to 5 seconds. When it runs out, take() gives nothing and
        // receive() returns null instead of hanging the test.
        setsockopt(mSocket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        mConnected = connect(mSocket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
        mCrypt.setKey(GameSettings::getInstance().cipherKey.data());
    }
    ~Caller() { close(mSocket); }

    bool isConnected() const { return mConnected; }

    void send(int command, const std::string& body = "") {
        mCrypt.encrypt(body.data(), body.size());
        auto message = Message::createMessage(mCrypt.getBuffer(), mCrypt.getBufferSize(), command);
        ::send(mSocket, message->getBuffer().data(), message->getBuffer().size(), MSG_NOSIGNAL);
    }

    /// The oldest unread frame of that command; null when the connection ends or nothing comes.
    Json::Value receive(int command) {
        // Frames of other commands met on the way stay in mUnread for later calls.
        while (!mUnread.count(command))
            if (!readFrame()) return {};
        // A multimap keeps equal keys in the order of insertion, so lower_bound() finds the
        // oldest. Extracting it also lowers countUnread().
        return mUnread.extract(mUnread.lower_bound(command)).mapped();
    }

    /// How many frames of that command have come before the last one received, and wait.
    size_t countUnread(int command) const { return mUnread.count(command); }

    Json::Value ask(int command, const std::string& body = "") {
        send(command, body);
        return receive(command);
    }

private:
    bool readFrame() {
        std::string head = take(Message::kHeaderSize);
        if (head.empty()) return false;
        unsigned length = TEACrypt::charToUint32(&head[Message::kLengthOffset]);
        // The length field doesn't count the frame's first kLengthBase bytes. Adding them and
        // taking off the header already read leaves what is still to come.
        std::string frame = head + take(length + Message::kLengthBase - Message::kHeaderSize);
        auto message = Message::createReceived(frame.data(), frame.size());
        mCrypt.decrypt(message->getBuffer().data(), message->getBuffer().size());
        // Received bodies are decrypted first and then inflated, while send() encrypts its body
        // without compressing it.
        std::string text = inflateText({mCrypt.getBuffer(), mCrypt.getBufferSize()});
        Json::Value root;
        EXPECT_TRUE(json::parse(text, root));
        mUnread.emplace(message->getCommand(), root);
        return true;
    }

    // Gives exactly this many bytes, or an empty string if the connection ends or times out; a
    // part already read is dropped then.
    std::string take(size_t size) {
        std::string bytes;
        char buffer[4096];
        while (bytes.size() < size) {
            // Never asks for more than is missing, as the surplus would belong to the next frame.
            ssize_t count = recv(mSocket, buffer, std::min(size - bytes.size(), sizeof buffer), 0);
            if (count <= 0) return "";
            bytes.append(buffer, count);
        }
        return bytes;
    }

    int mSocket;
    bool mConnected;
    TEACrypt mCrypt;
    std::multimap<int, Json::Value> mUnread;
};
