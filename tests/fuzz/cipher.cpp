// The cipher: any bytes can be deciphered, and whatever is enciphered comes back.

#include <cstdint>
#include <cstdlib>
#include <string_view>
#include <vector>

#include "core/net/TEACrypt.h"

// Deciphers the raw input, whatever comes of it, then checks that the same bytes survive being
// enciphered and deciphered.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    constexpr unsigned kKey[4] = {1, 2, 3, 4};
    auto* bytes = reinterpret_cast<const char*>(data);
    TEACrypt crypt;
    crypt.setKey(kKey);
    crypt.decrypt(bytes, size);

    crypt.encrypt(bytes, size);
    // Copied out first, since the next decrypt uses the same object's buffer for its result.
    std::vector<char> cipher(crypt.getBuffer(), crypt.getBuffer() + crypt.getBufferSize());
    crypt.decrypt(cipher.data(), cipher.size());
    if (std::string_view(crypt.getBuffer(), crypt.getBufferSize()) != std::string_view(bytes, size))
        std::abort();
    return 0;
}
