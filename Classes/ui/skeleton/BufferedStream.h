/// The bytes of a skeleton file and how far they have been read. Reading past the end gives 255s, and is
/// noted.
#pragma once

#include <cstdint>

class BufferedStream {
public:
    BufferedStream(const unsigned char* bytes, int32_t length) : mBytes(bytes), mLength(length) {}

    uint8_t readByte() {
        if (mPosition < mLength) return mBytes[mPosition++];
        mPastEnd = true;
        return 255;
    }
    int32_t getPosition() const { return mPosition; }
    int32_t getBytesLeft() const { return mLength - mPosition; }
    bool isPastEnd() const { return mPastEnd; }

private:
    const unsigned char* mBytes;
    int32_t mLength;
    int32_t mPosition = 0;
    bool mPastEnd = false;
};
