// An update's archive: random names in a proper archive, with some of its bytes changed afterwards.

#include <unistd.h>

#include <cstdint>
#include <filesystem>
#include <sstream>

#include "core/update/Unpack.h"
#include "engine/system/Files.h"
#include "support/ZipWriter.h"

namespace fs = std::filesystem;

/// Three times a place and a byte to mix in there; then one name a line.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    constexpr size_t kHead = 6;
    static const std::string root = "/tmp/fuzz-archive-" + std::to_string(getpid()) + "/";
    if (size < kHead) return 0;
    ZipEntries entries;
    std::istringstream names(std::string(data + kHead, data + size));
    for (std::string name; entries.size() < 8 && std::getline(names, name);)
        entries.emplace_back(name, name + name);
    std::string archive = zipOf(entries);
    for (size_t i = 0; i < kHead; i += 2)
        archive[archive.size() - 1 - data[i] % archive.size()] ^= static_cast<char>(data[i + 1]);

    engine::Files::makeFolder(root + "game/update");
    engine::Files::write(root + "game/pack", archive);
    const bool unpacked = unpackArchive(root + "game/pack", root + "game/update/");
    auto count = [](const std::string& folder) { return std::distance(fs::directory_iterator(folder), {}); };
    if (count(root) != 1 || count(root + "game") != 2 || (!unpacked && count(root + "game/update") != 0))
        __builtin_trap();
    fs::remove_all(root);
    return 0;
}
