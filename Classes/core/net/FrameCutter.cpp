/*
 * Reads what has arrived, appends the complete frames and moves the incomplete rest to the front.
 * Between calls the buffer is ready for writing, right behind that rest.
 */
#include "core/net/FrameCutter.h"

namespace {

// A command and the cipher text of an empty body, which is one byte.
constexpr unsigned kSmallestLength = 5;
constexpr unsigned kLargestLength = FrameCutter::kLargestFrame - Message::kLengthBase;
constexpr int kSmallestFrame = kSmallestLength + Message::kLengthBase;

}  // namespace

bool FrameCutter::take(int count, std::deque<engine::Own<Message>>& frames) {
    mBuffer.setPosition(mBuffer.getPosition() + count);
    mBuffer.flip();
    while (mBuffer.remaining() >= kSmallestFrame) {
        auto length = static_cast<unsigned>(mBuffer.getLength(Message::kLengthOffset));
        // As an unsigned number a negative length becomes huge and fails here too, before
        // kLengthBase is added.
        if (length < kSmallestLength || length > kLargestLength) return false;
        auto size = static_cast<int>(length + Message::kLengthBase);
        if (mBuffer.remaining() < size) break;
        frames.push_back(Message::createReceived(mBuffer.getBuffer() + mBuffer.getPosition(), size));
        mBuffer.setPosition(mBuffer.getPosition() + size);
    }
    // The rest is shorter than one permitted frame, so at least one byte stays free.
    mBuffer.compact();
    return true;
}
