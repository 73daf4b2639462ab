/// One frame of the game server's protocol: 17 bytes of header, then the enciphered body. All numbers are
/// big-endian and kept as they travel.
#pragma once

#include <string>

#include "engine/base/Ref.h"

class Message : public engine::Ref {
public:
    static constexpr unsigned kHeaderSize = 17;
    /// Where the header's length field stands, and what has to be added to its value for the whole frame.
    static constexpr unsigned kLengthOffset = 9;
    static constexpr unsigned kLengthBase = 13;

    /// An outbound frame around an enciphered body. Its buffer holds header and body, ready to send.
    static engine::Own<Message> createMessage(const char* body, unsigned bodyLength, int command);
    /// An inbound frame, cut out of the stream: header and body, `size` bytes, at least the header's. Its
    /// buffer holds the body alone.
    static engine::Own<Message> createReceived(const char* frame, unsigned size);

    ~Message() override = default;

    /// A copy with its own buffer.
    engine::Own<Message> clone() const;

    int getCommand() const;
    /// The whole frame's size as its length field states it.
    unsigned datalength() const;
    /// A zero byte that isn't counted follows the buffer.
    const std::string& getBuffer() const { return mBuffer; }

private:
    Message() = default;

    char mHeader[kHeaderSize] = {};
    std::string mBuffer;
};
