/// The block cipher of the game server's frames and of the config tables: TEA on 8-byte blocks, behind one
/// byte that says how much of the last block counts.
#pragma once

#include <string>

class TEACrypt {
public:
    /// The key is four words; it is copied.
    void setKey(const unsigned* key);
    void setLoop(int loop) { mLoop = loop; }

    /// Each call replaces the output of the one before.
    void encrypt(const char* plain, unsigned size);
    /// What can't be a cipher text gives an empty output. A zero byte that isn't counted follows the output.
    void decrypt(const char* cipher, unsigned size);

    const char* getBuffer() const { return mBuffer.c_str(); }
    unsigned getBufferSize() const { return static_cast<unsigned>(mBuffer.size()); }
    /// Frees the output.
    void clear();

    /// One block in place: eight bytes, two big-endian words.
    void encrypt(char* block) const;
    void decrypt(char* block) const;
    /// The cipher itself, on two words under a key of four.
    void encrypt(unsigned* words, const unsigned* key) const;
    void decrypt(unsigned* words, const unsigned* key) const;

    static unsigned charToUint32(const char* bytes);
    static void uint32ToChar(const unsigned* words, char* bytes);

private:
    void decryptBlocks(const char* cipher, char* plain, size_t blocks) const;

    unsigned mKey[4] = {};
    int mLoop = 32;
    std::string mBuffer;
};
