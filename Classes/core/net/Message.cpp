#include "core/net/Message.h"

#include <cstring>

#include "core/net/TEACrypt.h"

namespace {

constexpr char kMagic[] = {0x4E, 0x25, 0x26, 0x30, 0x09};
constexpr unsigned kCommandOffset = 13;
constexpr unsigned kCommandSize = 4;  // the length field counts it with the body

/// The caller's handle is the only one.
engine::Own<Message> adopt(Message* message) {
    engine::Own<Message> own(message);
    message->release();
    return own;
}

}  // namespace

engine::Own<Message> Message::createMessage(const char* body, unsigned bodyLength, int command) {
    auto* message = new Message;
    unsigned fields[2] = {bodyLength + kCommandSize, static_cast<unsigned>(command)};
    std::memcpy(message->mHeader, kMagic, sizeof kMagic);
    TEACrypt::uint32ToChar(fields, message->mHeader + kLengthOffset);
    message->mBuffer.reserve(kHeaderSize + bodyLength);
    message->mBuffer.assign(message->mHeader, kHeaderSize).append(body, bodyLength);
    return adopt(message);
}

engine::Own<Message> Message::createReceived(const char* frame, unsigned size) {
    auto* message = new Message;
    std::memcpy(message->mHeader, frame, kHeaderSize);
    message->mBuffer.assign(frame + kHeaderSize, size - kHeaderSize);
    return adopt(message);
}

engine::Own<Message> Message::clone() const {
    auto* copy = new Message;
    std::memcpy(copy->mHeader, mHeader, kHeaderSize);
    copy->mBuffer = mBuffer;
    return adopt(copy);
}

int Message::getCommand() const {
    return static_cast<int>(TEACrypt::charToUint32(mHeader + kCommandOffset));
}

unsigned Message::datalength() const {
    return TEACrypt::charToUint32(mHeader + kLengthOffset) + kLengthBase;
}
