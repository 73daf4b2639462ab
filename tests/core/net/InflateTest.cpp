/*
 * Checks inflateText on streams that zlib packs here, in both formats, whole and cut off, and on
 * one that grows far too large. An empty string is the sign of failure.
 */
#include "core/net/Inflate.h"

#include <gtest/gtest.h>
#include <zlib.h>

namespace {

/// A zlib stream, or a gzip one.
std::string deflated(const std::string& text, bool gzip) {
    z_stream stream{};
    // Adding 16 to the window bits makes zlib write a gzip header and trailer in place of its own.
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, MAX_WBITS + (gzip ? 16 : 0), 9, Z_DEFAULT_STRATEGY);
    // With room for the worst case, the single deflate call below can finish the stream.
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

TEST(InflateTest, ReadsBothKindsOfAnySizeAndNothingThatIsCutOff) {
    std::string noise;
    while (noise.size() < 5000)
        noise += static_cast<char>(lrand48());
    for (const std::string& text : {std::string("x"), noise, std::string(1 << 20, 'a')}) {
        for (bool gzip : {false, true}) {
            std::string packed = deflated(text, gzip);
            EXPECT_TRUE(inflateText(packed) == text) << text.size();
            // Tries each length up to 50, then strides that grow by a fiftieth, which keeps long
            // streams quick.
            for (size_t size = 0; size < packed.size(); size += 1 + size / 50)
                EXPECT_EQ(inflateText({packed.data(), size}), "") << size << " of " << packed.size();
        }
    }
}

TEST(InflateTest, GivesUpOnWhatInflatesWithoutEnd) {
    // 60 MiB of spaces pack into less than 64 KiB, so the input's size gives no warning.
    std::string bomb = deflated(std::string(60 << 20, ' '), false);
    EXPECT_LT(bomb.size(), 65536u);
    EXPECT_EQ(inflateText(bomb), "");
}

}  // namespace
