// What goes into web addresses: encoded texts, digests, and the facts that the Java side knows.
#include <gtest/gtest.h>

#include "Utils/MD5/MD5Checksum.h"
#include "Utils/SystemUtils.h"
#include "core/net/UrlEncode.h"
#include "engine/system/Files.h"
#include "engine/system/JavaCalls.h"
#include "support/TempFolder.h"

namespace {

TEST(WebTextTest, EncodesEveryByteAndReadsItBack) {
    // A blank becomes a plus, the hex digits are small letters, and a letter beyond ASCII is
    // written as its UTF-8 bytes, three for 英.
    EXPECT_EQ(UrlEncode::Encode("az AZ09-._~ &=#%+/英"), "az+AZ09-._~+%26%3d%23%25%2b%2f%e8%8b%b1");
    // The zero byte is among them, so neither direction may stop at it as at the end of a C
    // string.
    std::string all;
    for (int byte = 0; byte < 256; ++byte)
        all += static_cast<char>(byte);
    EXPECT_EQ(UrlEncode::Decode(UrlEncode::Encode(all)), all);
    // Hex digits are read in either case. A percent sign without two hex digits behind it stays as
    // it stands, also at the very end of the text.
    EXPECT_EQ(UrlEncode::Decode("%E8%8b%B1 100%, %g1 %4"), "英 100%, %g1 %4");
}

TEST(WebTextTest, DigestsAreThoseOfTheStandard) {
    // The standard's own test suite.
    std::pair<std::string, const char*> cases[] = {
        {"", "d41d8cd98f00b204e9800998ecf8427e"},
        {"a", "0cc175b9c0f1b6a831c399e269772661"},
        {"message digest", "f96b697d7cb7938d525a2f31aaf161d0"},
        {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789",
         "d174ab98d277d9f5a5611c2c9f419d9f"},
        {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
         "57edf4a22be3c955ac49da2e2107b67a"}};
    for (auto& [text, digest] : cases)
        EXPECT_EQ(MD5Checksum::GetMD5OfString(text), digest) << text;
}

TEST(WebTextTest, AFileHasTheDigestOfItsBytes) {
    TempFolder folder;
    // Ends beside the block, the buffer and the padding's edges.
    for (size_t size : {0, 55, 56, 63, 64, 1023, 1024, 5000}) {
        // MD5 works in blocks of 64 bytes and needs nine more for the mark and the length: 55
        // bytes still fit into one block with them, 56 need a second one.
        std::string bytes(size, 'x');
        ASSERT_TRUE(engine::Files::write(folder.path() + "file", bytes));
        EXPECT_EQ(MD5Checksum::GetMD5(folder.path() + "file"), MD5Checksum::GetMD5OfString(bytes)) << size;
    }
    // A missing file and a folder give an empty text, which can't be mistaken for the digest of an
    // empty file, as that has 32 digits.
    EXPECT_EQ(MD5Checksum::GetMD5(folder.path() + "none"), "");
    EXPECT_EQ(MD5Checksum::GetMD5(folder.path()), "");
}

TEST(WebTextTest, TheJavaSideMayKnowNothing) {
    constexpr char kActivity[] = "com/vantu/lorvel/AppActivity";
    auto say = [&](const char* method, engine::JavaValue value) {
        engine::JavaCalls::standIn(kActivity, method, [=](auto&) { return value; });
    };
    // Nobody answers for these methods yet, so the defaults show: 1001 for the channel, zero and
    // an empty text for the others.
    EXPECT_EQ(SystemUtils::getChannelId(), 1001);
    EXPECT_EQ(SystemUtils::getUaid(), 0);
    EXPECT_EQ(SystemUtils::getMAC(), "");
    // The number comes as text, and the blank behind it does no harm.
    say("getChannelId", "1002 ");
    say("getMacAdress", "02:00:00:00:00:01");
    EXPECT_EQ(SystemUtils::getChannelId(), 1002);
    EXPECT_EQ(SystemUtils::getMAC(), "02:00:00:00:00:01");
    say("getChannelId", "none");
    // An answer that holds no number gives 0. The default of 1001 is only for when there is no
    // answer.
    EXPECT_EQ(SystemUtils::getChannelId(), 0);
    for (const char* method : {"getChannelId", "getMacAdress"})
        engine::JavaCalls::standIn(kActivity, method, nullptr);
}

}  // namespace
