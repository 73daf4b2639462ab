#include "core/net/Inflate.h"

#include <zlib.h>

#include <algorithm>

namespace {

/// A whole account with every hero and item stays below a tenth of it.
constexpr size_t kLargestText = 16 << 20;

}  // namespace

std::string inflateText(std::string_view packed) {
    z_stream stream{};
    constexpr int kZlibOrGzip = MAX_WBITS + 32;
    if (inflateInit2(&stream, kZlibOrGzip) != Z_OK) return "";
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());

    std::string text(std::clamp<size_t>(packed.size() * 10, 1024, kLargestText), '\0');
    int result = Z_OK;
    while (result == Z_OK) {
        if (stream.total_out == text.size()) {
            if (text.size() == kLargestText) break;
            text.resize(std::min(text.size() * 2, kLargestText));
        }
        stream.next_out = reinterpret_cast<Bytef*>(text.data()) + stream.total_out;
        stream.avail_out = static_cast<uInt>(text.size() - stream.total_out);
        result = inflate(&stream, Z_NO_FLUSH);
    }
    text.resize(result == Z_STREAM_END ? stream.total_out : 0);
    inflateEnd(&stream);
    return text;
}
