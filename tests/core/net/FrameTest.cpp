/*
 * Checks the byte-level layers beneath the connection: the TEA cipher, the framing of messages and
 * the big-endian buffer. The cipher is first held to known words and then run there and back, each
 * result being read from the TEACrypt object after the call and copied before the next one. The
 * message tests compare whole frames with their parts. The buffer tests write, call flip and read
 * in the same order, because puts and gets move one shared position.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/net/ByteBuffer.h"
#include "core/net/Message.h"
#include "core/net/TEACrypt.h"

namespace {

constexpr unsigned kKey[4] = {0x00112233, 0x44556677, 0x8899AABB, 0xCCDDEEFF};

// Copies by size and not up to a terminator, since cipher text may hold zero bytes.
std::string output(const TEACrypt& crypt) {
    return {crypt.getBuffer(), crypt.getBufferSize()};
}

TEST(TEACrypt, agreesWithThePublishedCipher) {
    TEACrypt crypt;
    unsigned words[2] = {0x01234567, 0x89ABCDEF};
    crypt.encrypt(words, kKey);
    EXPECT_EQ(words[0], 0x126C6B92u);
    EXPECT_EQ(words[1], 0xC0653A3Eu);
}

TEST(TEACrypt, givesBackEveryPlainText) {
    TEACrypt crypt;
    crypt.setKey(kKey);
    std::mt19937 random(7);
    // The sizes run through each remainder of 8 many times, and 0 stands for a text without any
    // block.
    for (unsigned size = 0; size < 600; ++size) {
        std::string plain(size, '\0');
        for (char& c : plain)
            c = static_cast<char>(random());
        crypt.encrypt(plain.data(), size);
        std::string cipher = output(crypt);
        // Cipher text is one byte holding size % 8, then whole blocks of eight. Size 9 gives (9 +
        // 7) / 8 * 8 = 16 and so 17 bytes, the first of them 1; size 0 gives a single zero byte.
        ASSERT_EQ(cipher.size(), 1 + (size + 7) / 8 * 8);
        ASSERT_EQ(cipher[0], static_cast<char>(size % 8));
        crypt.decrypt(cipher.data(), cipher.size());
        ASSERT_EQ(output(crypt), plain);
        // A terminator stands one past the size, so the plain text can also be read as a C string.
        ASSERT_EQ(crypt.getBuffer()[size], '\0');
    }
}

TEST(TEACrypt, givesNothingForWhatIsNoCipherText) {
    TEACrypt crypt;
    crypt.setKey(kKey);
    // In turn: nothing at all, a first byte without blocks, the remainders 8 and 255 where 0 to 7
    // are possible, and 7 and 15 bytes behind the first one, which are no whole blocks.
    const std::string cases[] = {"",
                                 "\x01",
                                 std::string("\x08") + std::string(8, 'x'),
                                 "\xFF" + std::string(8, 'x'),
                                 std::string(8, '\0'),
                                 "\x03" + std::string(15, 'x')};
    for (const std::string& cipher : cases) {
        // Fills the buffer beforehand, so that the empty result shows that decrypt itself cleared
        // it.
        crypt.encrypt("left over", 9);
        // A copy of the exact size lets the address sanitizer see a read past its end.
        std::vector<char> exact(cipher.begin(), cipher.end());
        crypt.decrypt(exact.data(), exact.size());
        EXPECT_EQ(crypt.getBufferSize(), 0u);
        EXPECT_EQ(crypt.getBuffer()[0], '\0');
    }
}

TEST(Message, frameOfTheHeartbeat) {
    TEACrypt crypt;
    crypt.setKey(kKey);
    crypt.encrypt("", 0);
    auto message = Message::createMessage(crypt.getBuffer(), crypt.getBufferSize(), 1);
    // The length field at offset 9 is 5, the one body byte and 4 more; the command 1 follows at
    // offset 13 and the body at 17. The body is the cipher text of nothing, a single zero byte.
    EXPECT_EQ(message->getBuffer(),
              std::string("\x4E\x25\x26\x30\x09\x00\x00\x00\x00\x00\x00\x00\x05\x00\x00\x00\x01\x00", 18));
    EXPECT_EQ(message->datalength(), 18u);
    EXPECT_EQ(message->getReferenceCount(), 1);
}

TEST(Message, whatIsSentIsWhatIsReceived) {
    // Nine bytes behind a header of 17 make 26. The buffer of the sent message is the whole frame,
    // that of the received one just the body, yet both report 26. The negative command shows that
    // the sign survives.
    auto sent = Message::createMessage("ninebytes", 9, -70000)->clone();
    EXPECT_EQ(sent->datalength(), 26u);
    auto received = Message::createReceived(sent->getBuffer().data(), sent->getBuffer().size());
    EXPECT_EQ(received->getCommand(), -70000);
    EXPECT_EQ(received->getBuffer(), "ninebytes");
    EXPECT_EQ(received->datalength(), 26u);
}

TEST(ByteBuffer, readsWhatWasWritten) {
    ByteBuffer buffer(100);
    buffer.putShort(-2);
    buffer.putInt(0x12345678);
    buffer.putLong(-3000000000);
    buffer.putFloat(1.5f);
    buffer.putBoolean(true);
    buffer.putUTF("中文");
    buffer.putArray(std::vector<std::string>{"a", "", "bc"});
    buffer.putArray(std::vector<int>{-1, 7});
    EXPECT_EQ(static_cast<unsigned char>(buffer.getBuffer()[2]), 0x12) << "big-endian";
    buffer.flip();
    EXPECT_EQ(buffer.getShort(), -2);
    // Looks ahead from the current position, here 2, without moving it: getInt reads the same four
    // bytes afterwards.
    EXPECT_EQ(buffer.getLength(0), 0x12345678);
    EXPECT_EQ(buffer.getInt(), 0x12345678);
    EXPECT_EQ(buffer.getLong(), -3000000000);
    EXPECT_EQ(buffer.getFloat(), 1.5f);
    EXPECT_TRUE(buffer.getBoolean());
    EXPECT_EQ(buffer.getUTF(), "中文");
    std::vector<std::string> texts;
    buffer.getArray(texts);
    EXPECT_EQ(texts, (std::vector<std::string>{"a", "", "bc"}));
    std::vector<int> numbers;
    buffer.getArray(numbers);
    EXPECT_EQ(numbers, (std::vector<int>{-1, 7}));
    EXPECT_EQ(buffer.remaining(), 0);
}

TEST(ByteBuffer, staysInsideItsBounds) {
    ByteBuffer buffer(6);
    buffer.putInt(0x7FFFFFFF);
    // Four of six bytes are taken, so neither this int nor the three letters fit. Both are left
    // out whole, and the short still finds its two bytes.
    buffer.putInt(5);
    buffer.put("abc", 0, 3);
    EXPECT_EQ(buffer.getPosition(), 4) << "what doesn't fit isn't written";
    buffer.putShort(9);
    buffer.flip();
    std::vector<int> numbers;
    buffer.getArray(numbers);
    EXPECT_TRUE(numbers.empty()) << "a count of two thousand million with two bytes behind it";
    // Asking for four bytes with two left fills the target with zeros and leaves the position
    // alone, so the 9 can still be read.
    char target[4] = {'x', 'x', 'x', 'x'};
    buffer.get(target, 4);
    EXPECT_EQ(std::string(target, 4), std::string(4, '\0'));
    EXPECT_EQ(buffer.getShort(), 9);

    buffer.clear();
    // The short serves as the length of a text: five bytes are promised and three follow. getUTF
    // then puts the position back to before the length.
    buffer.putShort(5);
    buffer.put("abc", 0, 3);
    buffer.flip();
    EXPECT_EQ(buffer.getUTF(), "") << "the text is cut off";
    EXPECT_EQ(buffer.getPosition(), 0);
}

TEST(ByteBuffer, compactKeepsTheRest) {
    ByteBuffer buffer(8);
    buffer.put("abcdef", 0, 6);
    buffer.flip();
    buffer.getInt();
    buffer.compact();
    EXPECT_EQ(buffer.getPosition(), 2);
    EXPECT_EQ(buffer.remaining(), 6);
    buffer.put("gh", 0, 2);
    buffer.flip();
    // The line spans all eight bytes, beyond the four that flip made readable. The second "ef" is
    // what compact left at its old place when it moved those bytes to the front.
    EXPECT_EQ(buffer.getLine(), std::string("efghef") + std::string(2, '\0'));
}

}  // namespace
