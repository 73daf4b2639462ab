#include "core/net/TEACrypt.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr unsigned kDelta = 0x9E3779B9;
constexpr unsigned kDecipherStart = 0xC6EF3720;  // 32 cycles of delta
constexpr size_t kBlock = 8;

/// Four blocks side by side in the vector unit, and two such groups at a time: the tables are megabytes, and
/// the player waits for them.
using Lanes = unsigned __attribute__((vector_size(16)));
constexpr size_t kLanes = 4;
constexpr size_t kGroups = 2;

template <class Word>
inline Word mix(const Word& word, unsigned sum, unsigned left, unsigned right) {
    return ((word << 4) + left) ^ (word + sum) ^ ((word >> 5) + right);
}

}  // namespace

void TEACrypt::setKey(const unsigned* key) {
    std::copy_n(key, 4, mKey);
}

void TEACrypt::clear() {
    mBuffer.clear();
    mBuffer.shrink_to_fit();
}

void TEACrypt::encrypt(const char* plain, unsigned size) {
    size_t blocks = (size_t{size} + kBlock - 1) / kBlock;
    mBuffer.assign(1 + blocks * kBlock, '\0');
    mBuffer[0] = static_cast<char>(size % kBlock);
    if (size) std::memcpy(&mBuffer[1], plain, size);
    for (size_t i = 0; i < blocks; ++i)
        encrypt(&mBuffer[1 + i * kBlock]);
}

void TEACrypt::decrypt(const char* cipher, unsigned size) {
    mBuffer.clear();
    if (size == 0) return;
    auto rest = static_cast<unsigned char>(cipher[0]);
    size_t body = size - 1;
    if (rest >= kBlock || body % kBlock || (rest && !body)) return;
    mBuffer.resize(body);
    decryptBlocks(cipher + 1, mBuffer.data(), body / kBlock);
    if (rest) mBuffer.resize(body - kBlock + rest);
}

void TEACrypt::decryptBlocks(const char* cipher, char* plain, size_t blocks) const {
    constexpr size_t kTogether = kLanes * kGroups;
    size_t i = 0;
    for (; i + kTogether <= blocks; i += kTogether) {
        Lanes first[kGroups], second[kGroups];
        for (size_t block = 0; block < kTogether; ++block) {
            const char* bytes = cipher + (i + block) * kBlock;
            first[block / kLanes][block % kLanes] = charToUint32(bytes);
            second[block / kLanes][block % kLanes] = charToUint32(bytes + 4);
        }
        unsigned sum = kDecipherStart;
        for (int cycle = 0; cycle < mLoop; ++cycle, sum -= kDelta) {
            for (size_t group = 0; group < kGroups; ++group)
                second[group] -= mix(first[group], sum, mKey[2], mKey[3]);
            for (size_t group = 0; group < kGroups; ++group)
                first[group] -= mix(second[group], sum, mKey[0], mKey[1]);
        }
        for (size_t block = 0; block < kTogether; ++block) {
            unsigned words[2] = {first[block / kLanes][block % kLanes],
                                 second[block / kLanes][block % kLanes]};
            uint32ToChar(words, plain + (i + block) * kBlock);
        }
    }
    if (i == blocks) return;
    std::memmove(plain + i * kBlock, cipher + i * kBlock, (blocks - i) * kBlock);
    for (; i < blocks; ++i)
        decrypt(plain + i * kBlock);
}

void TEACrypt::encrypt(char* block) const {
    unsigned words[2] = {charToUint32(block), charToUint32(block + 4)};
    encrypt(words, mKey);
    uint32ToChar(words, block);
}

void TEACrypt::decrypt(char* block) const {
    unsigned words[2] = {charToUint32(block), charToUint32(block + 4)};
    decrypt(words, mKey);
    uint32ToChar(words, block);
}

void TEACrypt::encrypt(unsigned* words, const unsigned* key) const {
    unsigned sum = 0;
    for (int cycle = 0; cycle < mLoop; ++cycle) {
        sum += kDelta;
        words[0] += mix(words[1], sum, key[0], key[1]);
        words[1] += mix(words[0], sum, key[2], key[3]);
    }
}

void TEACrypt::decrypt(unsigned* words, const unsigned* key) const {
    unsigned sum = kDecipherStart;
    for (int cycle = 0; cycle < mLoop; ++cycle) {
        words[1] -= mix(words[0], sum, key[2], key[3]);
        words[0] -= mix(words[1], sum, key[0], key[1]);
        sum -= kDelta;
    }
}

unsigned TEACrypt::charToUint32(const char* bytes) {
    auto* b = reinterpret_cast<const unsigned char*>(bytes);
    return unsigned{b[0]} << 24 | unsigned{b[1]} << 16 | unsigned{b[2]} << 8 | b[3];
}

void TEACrypt::uint32ToChar(const unsigned* words, char* bytes) {
    for (int i = 0; i < 8; ++i)
        bytes[i] = static_cast<char>(words[i / 4] >> (24 - i % 4 * 8));
}
