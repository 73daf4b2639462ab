/// Bytes of a fixed capacity with a position and a limit, read and written as big-endian numbers. A put that
/// doesn't fit writes nothing; a get past the limit gives 0 and doesn't move.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

class ByteBuffer {
public:
    explicit ByteBuffer(int capacity);
    /// Holds a copy of `length` bytes of the source.
    ByteBuffer(const char* source, int offset, int length);

    void put(const char* source, int offset, int length);
    void put(int value) { putNumber(static_cast<uint8_t>(value)); }
    void putByte(signed char value) { putNumber(value); }
    void putBoolean(bool value) { putNumber(static_cast<uint8_t>(value)); }
    void putShort(int16_t value) { putNumber(value); }
    void putInt(int32_t value) { putNumber(value); }
    void putLong(int64_t value) { putNumber(value); }
    void putFloat(float value);
    /// A length of 16 bits, then the text.
    void putUTF(const std::string& text);
    /// Changes four bytes at a fixed place; the position stays.
    void setIntAt(int value, int index);

    int get() { return getNumber<uint8_t>(); }
    signed char getByte() { return getNumber<int8_t>(); }
    bool getBoolean() { return getNumber<uint8_t>() != 0; }
    int16_t getShort() { return getNumber<int16_t>(); }
    int32_t getInt() { return getNumber<int32_t>(); }
    int64_t getLong() { return getNumber<int64_t>(); }
    float getFloat();
    std::string getUTF();
    /// Fills the target with zeros when fewer bytes remain.
    void get(char* target, int offset, int length);
    void get(char* target, int length) { get(target, 0, length); }
    void getAsBytes(signed char* target) { get(reinterpret_cast<char*>(target), 4); }
    /// The number `offset` bytes ahead; the position stays.
    int getLength(int offset) const;
    /// Up to the next line feed, which is skipped, or to the capacity.
    std::string getLine();

    /// Arrays of signed bytes, booleans, shorts, ints, longs and texts: a count of 32 bits, then the
    /// elements.
    template <class T>
    void putArray(const std::vector<T>& elements) {
        putInt(static_cast<int32_t>(elements.size()));
        for (const T& element : elements)
            putElement(element);
    }
    template <class T>
    void getArray(std::vector<T>& elements) {
        getArray(elements, getInt());
    }
    /// Reads no further than the limit, whatever the count says.
    template <class T>
    void getArray(std::vector<T>& elements, int count) {
        for (int i = 0; i < count; ++i) {
            int before = mPosition;
            T element{};
            getElement(element);
            if (mPosition == before) return;
            elements.push_back(std::move(element));
        }
    }

    /// The bytes before the position.
    std::vector<char> toByteArray() const { return {mBytes.begin(), mBytes.begin() + mPosition}; }

    static int bytesToInt(const signed char* bytes);
    static std::array<signed char, 4> intToByte(int value);

    int getPosition() const { return mPosition; }
    /// Kept between 0 and the limit.
    void setPosition(int position);
    int getLimit() const { return mLimit; }
    int getCapacity() const { return static_cast<int>(mBytes.size()); }
    char* getBuffer() { return mBytes.data(); }
    int remaining() const { return mLimit - mPosition; }

    /// From writing to reading: what was put can be got.
    void flip();
    /// From reading to writing: what wasn't read yet moves to the front.
    void compact();
    void clear();
    void reset() { clear(); }
    void rewind() { mPosition = 0; }

private:
    template <class T>
    void putNumber(T value) {
        if (mPosition + static_cast<int>(sizeof(T)) > getCapacity()) return;
        for (int shift = 8 * (sizeof(T) - 1); shift >= 0; shift -= 8)
            mBytes[mPosition++] = static_cast<char>(static_cast<uint64_t>(value) >> shift);
    }
    template <class T>
    T getNumber() {
        if (remaining() < static_cast<int>(sizeof(T))) return 0;
        uint64_t value = 0;
        for (size_t i = 0; i < sizeof(T); ++i)
            value = value << 8 | static_cast<uint8_t>(mBytes[mPosition++]);
        return static_cast<T>(value);
    }

    template <class T>
    void putElement(T value) {
        putNumber(value);
    }
    void putElement(const std::string& text) { putUTF(text); }
    template <class T>
    void getElement(T& value) {
        value = getNumber<T>();
    }
    void getElement(bool& value) { value = getBoolean(); }
    void getElement(std::string& text) { text = getUTF(); }

    std::vector<char> mBytes;
    int mPosition = 0;
    int mLimit = 0;
};
