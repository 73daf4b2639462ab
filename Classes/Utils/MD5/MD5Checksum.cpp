/*
 * Computes MD5 over data that arrives in pieces of any size. Update gathers bytes in mBlock and
 * has Transform mix each full block of 64 into mState; Final pads the message, adds its length and
 * writes the state out as text. The two static calls run this whole sequence on an object of their
 * own. Final doesn't reset the state, so an object serves for one digest.
 */
#include "Utils/MD5/MD5Checksum.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <fstream>

#include "core/HexDigits.h"

namespace {

constexpr uint32_t kSines[64] = {
    0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
    0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
    0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
    0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
    0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
    0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
    0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
    0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391};

// A row for each round of 16 steps, its four shifts taken in turn: step 17 uses row 1, column 1,
// which is 9.
constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

}  // namespace

std::string MD5Checksum::GetMD5(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return "";
    MD5Checksum checksum;
    char bytes[1024];
    // The last read usually falls short and fails, yet its bytes count: 1500 bytes come as 1024
    // and then 476.
    while (file.read(bytes, sizeof bytes) || file.gcount() > 0)
        checksum.Update(reinterpret_cast<unsigned char*>(bytes), static_cast<unsigned>(file.gcount()));
    // Reaching the end is no error; only a failed read makes the digest worthless.
    return file.bad() ? "" : checksum.Final();
}

std::string MD5Checksum::GetMD5OfString(std::string text) {
    MD5Checksum checksum;
    checksum.Update(reinterpret_cast<unsigned char*>(text.data()), static_cast<unsigned>(text.size()));
    return checksum.Final();
}

void MD5Checksum::Update(const unsigned char* bytes, unsigned count) {
    // The place in the block follows from the bits counted so far, so it must be worked out before
    // the count grows.
    size_t filled = mBits / 8 % 64;
    mBits += uint64_t{count} * 8;
    while (count > 0) {
        auto taken = std::min<unsigned>(count, 64 - filled);
        std::memcpy(mBlock + filled, bytes, taken);
        bytes += taken;
        count -= taken;
        filled = (filled + taken) % 64;
        // A full block is used at once, so mBlock holds at most 63 waiting bytes between calls.
        if (filled == 0) Transform(mBlock);
    }
}

std::string MD5Checksum::Final() {
    // The length is that of the message alone. It is saved first because Update counts the padding
    // too.
    unsigned char length[8];
    for (int i = 0; i < 8; ++i)
        length[i] = static_cast<unsigned char>(mBits >> 8 * i);
    const unsigned char padding[64] = {0x80};
    // Fills up to 56 bytes of a block, leaving 8 for the length, and adds at least the 0x80 byte.
    // With 55 bytes waiting that is 1 byte, with 56 it is 64.
    Update(padding, 1 + (119 - mBits / 8 % 64) % 64);
    Update(length, 8);

    std::string digest;
    for (uint32_t word : mState) {
        // Lowest byte first, but the high digit first within a byte: 0x67452301 is written as
        // "01234567".
        for (int shift = 0; shift < 32; shift += 8) {
            digest += static_cast<char>(ToHex(word >> shift >> 4 & 15));
            digest += static_cast<char>(ToHex(word >> shift & 15));
        }
    }
    return digest;
}

void MD5Checksum::Transform(const unsigned char* block) {
    uint32_t words[16];
    for (int i = 0; i < 16; ++i) {
        const unsigned char* bytes = block + 4 * i;
        // Put together byte by byte, lowest first, so the byte order of the machine doesn't
        // matter. The top byte is made unsigned before its shift, which could otherwise reach the
        // sign bit.
        words[i] = bytes[0] | bytes[1] << 8 | bytes[2] << 16 | uint32_t{bytes[3]} << 24;
    }
    // These are copies: the old state must survive the 64 steps to be added to their result.
    auto [a, b, c, d] = mState;
    for (int i = 0; i < 64; ++i) {
        uint32_t mixed;
        int word;
        switch (i / 16) {
            case 0:
                mixed = (b & c) | (~b & d), word = i;
                break;
            case 1:
                // Each round reads the 16 words in another order; step 17 takes word 86 % 16 = 6.
                mixed = (d & b) | (~d & c), word = (5 * i + 1) % 16;
                break;
            case 2:
                mixed = b ^ c ^ d, word = (3 * i + 5) % 16;
                break;
            default:
                mixed = c ^ (b | ~d), word = 7 * i % 16;
        }
        mixed += a + kSines[i] + words[word];
        // The order counts: each variable is handed on before it is overwritten, and b changes
        // last.
        a = d;
        d = c;
        c = b;
        b += std::rotl(mixed, kShifts[i / 16][i % 4]);
    }
    mState[0] += a;
    mState[1] += b;
    mState[2] += c;
    mState[3] += d;
}
