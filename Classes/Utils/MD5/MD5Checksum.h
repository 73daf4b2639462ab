/// MD5 digests (RFC 1321) as 32 lower-case hexadecimal characters.
#pragma once

#include <cstdint>
#include <string>

class MD5Checksum {
public:
    virtual ~MD5Checksum() = default;

    /// Of a file; "" when it can't be read.
    static std::string GetMD5(const std::string& path);
    static std::string GetMD5OfString(std::string text);

    /// Piece by piece: any number of updates, then the digest.
    void Update(const unsigned char* bytes, unsigned count);
    std::string Final();

private:
    void Transform(const unsigned char* block);

    unsigned char mBlock[64] = {};
    uint64_t mBits = 0;
    uint32_t mState[4] = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
};
