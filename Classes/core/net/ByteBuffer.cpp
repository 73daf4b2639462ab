/*
 * Moves numbers, texts and raw bytes through a vector whose size stays fixed. Puts are checked
 * against the capacity and leave the limit alone, so flip must come before reading what was
 * written; compact or clear turns back to writing.
 */
#include "core/net/ByteBuffer.h"

#include <algorithm>
#include <bit>
#include <cstring>

ByteBuffer::ByteBuffer(int capacity) : mBytes(std::max(capacity, 0)), mLimit(getCapacity()) {}

// The limit stands at the end of the copy and the position at 0, so it can be read without flip.
ByteBuffer::ByteBuffer(const char* source, int offset, int length)
    : mBytes(source + offset, source + offset + std::max(length, 0)), mLimit(getCapacity()) {}

void ByteBuffer::put(const char* source, int offset, int length) {
    if (length <= 0 || length > getCapacity() - mPosition) return;
    std::memcpy(&mBytes[mPosition], source + offset, length);
    mPosition += length;
}

void ByteBuffer::putFloat(float value) {
    putNumber(std::bit_cast<uint32_t>(value));
}

void ByteBuffer::putUTF(const std::string& text) {
    auto length = static_cast<int>(text.size());
    // Checks the two length bytes and the text together, so no length is written without its text:
    // with 10 bytes left, 8 characters fit and 9 don't.
    if (text.size() > INT16_MAX || length + 2 > getCapacity() - mPosition) return;
    putShort(static_cast<int16_t>(length));
    put(text.data(), 0, length);
}

void ByteBuffer::setIntAt(int value, int index) {
    if (index < 0 || index > getCapacity() - 4) return;
    auto bytes = intToByte(value);
    std::copy(bytes.begin(), bytes.end(), mBytes.begin() + index);
}

float ByteBuffer::getFloat() {
    return std::bit_cast<float>(getNumber<uint32_t>());
}

std::string ByteBuffer::getUTF() {
    int start = mPosition, length = getShort();
    if (length < 1) return "";
    if (length > remaining()) {
        // getShort has already moved past the length. Going back leaves the position unchanged,
        // which getArray takes as the sign to stop.
        mPosition = start;
        return "";
    }
    std::string text(&mBytes[mPosition], length);
    mPosition += length;
    return text;
}

void ByteBuffer::get(char* target, int offset, int length) {
    if (length <= 0) return;
    if (length > remaining()) {
        std::memset(target + offset, 0, length);
        return;
    }
    std::memcpy(target + offset, &mBytes[mPosition], length);
    mPosition += length;
}

int ByteBuffer::getLength(int offset) const {
    // The offset counts from the position: with 10 bytes remaining, 6 is the last one that works.
    if (offset < 0 || offset > remaining() - 4) return 0;
    return bytesToInt(reinterpret_cast<const signed char*>(&mBytes[mPosition + offset]));
}

std::string ByteBuffer::getLine() {
    auto begin = mBytes.begin() + mPosition;
    auto end = std::find(begin, mBytes.end(), '\n');
    std::string line(begin, end);
    mPosition = static_cast<int>(end - mBytes.begin()) + (end != mBytes.end());
    // The search runs to the capacity and may pass the limit, which is raised so that remaining()
    // doesn't turn negative.
    mLimit = std::max(mLimit, mPosition);
    return line;
}

int ByteBuffer::bytesToInt(const signed char* bytes) {
    uint32_t value = 0;
    // Each byte is made unsigned first, or a negative one would set all higher bits: 0, 0, 1, -128
    // gives 256 + 128 = 384.
    for (int i = 0; i < 4; ++i)
        value = value << 8 | static_cast<uint8_t>(bytes[i]);
    return static_cast<int>(value);
}

std::array<signed char, 4> ByteBuffer::intToByte(int value) {
    std::array<signed char, 4> bytes;
    for (int i = 0; i < 4; ++i)
        bytes[i] = static_cast<signed char>(static_cast<uint32_t>(value) >> (24 - 8 * i));
    return bytes;
}

void ByteBuffer::setPosition(int position) {
    mPosition = std::clamp(position, 0, mLimit);
}

void ByteBuffer::flip() {
    mLimit = mPosition;
    mPosition = 0;
}

// With position 3 and limit 10, seven bytes move to the front and writing goes on at 7.
void ByteBuffer::compact() {
    int count = remaining();
    std::copy(mBytes.begin() + mPosition, mBytes.begin() + mLimit, mBytes.begin());
    mPosition = count;
    mLimit = getCapacity();
}

void ByteBuffer::clear() {
    mPosition = 0;
    mLimit = getCapacity();
}
