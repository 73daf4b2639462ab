/// Cuts the byte stream of a game server into frames, however the network split or joined them.
#pragma once

#include <deque>

#include "core/net/ByteBuffer.h"
#include "core/net/Message.h"

class FrameCutter {
public:
    /// No frame is larger, header included; the buffer holds exactly one of that size.
    static constexpr int kLargestFrame = 65536;

    FrameCutter() : mBuffer(kLargestFrame) {}

    /// Where the next bytes of the stream belong, and how many fit. There is always room for one.
    char* getSpace() { return mBuffer.getBuffer() + mBuffer.getPosition(); }
    int getSpaceSize() const { return mBuffer.remaining(); }

    /// Takes the bytes that were put there and appends every frame that is complete now. False when the
    /// stream announces a frame that can't be: nothing after it has a meaning.
    bool take(int count, std::deque<engine::Own<Message>>& frames);

private:
    ByteBuffer mBuffer;
};
