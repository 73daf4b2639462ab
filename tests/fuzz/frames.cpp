// The stream of a game server, arriving in pieces of random sizes. The first bytes of the input name the
// sizes.

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <deque>

#include "core/net/FrameCutter.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    constexpr size_t kSizes = 4;
    if (size < kSizes) return 0;
    const uint8_t* sizes = data;
    data += kSizes;
    size -= kSizes;

    FrameCutter cutter;
    std::deque<engine::Own<Message>> frames;
    size_t received = 0, cut = 0;
    for (size_t turn = 0; received < size; ++turn) {
        size_t wanted = 1 + sizes[turn % kSizes] * 16;
        auto count = std::min({wanted, size - received, static_cast<size_t>(cutter.getSpaceSize())});
        if (count == 0) std::abort();  // there is always room for one more byte
        std::memcpy(cutter.getSpace(), data + received, count);
        received += count;
        if (!cutter.take(static_cast<int>(count), frames)) break;
    }
    for (const auto& frame : frames)
        cut += frame->getBuffer().size() + Message::kHeaderSize;
    if (cut > received) std::abort();
    return 0;
}
