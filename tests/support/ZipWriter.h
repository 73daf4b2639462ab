/// Zip archives written byte by byte, so that they can hold what no honest program would write.
#pragma once

#include <zlib.h>

#include <string>
#include <utility>
#include <vector>

/// Names with their contents.
using ZipEntries = std::vector<std::pair<std::string, std::string>>;

inline std::string zipOf(const ZipEntries& entries, int level = Z_DEFAULT_COMPRESSION) {
    auto little = [](uint64_t value, int size) {
        std::string bytes;
        for (int i = 0; i < size; ++i, value >>= 8)
            bytes += static_cast<char>(value & 0xff);
        return bytes;
    };
    std::string files, directory;
    for (const auto& [name, content] : entries) {
        const auto* bytes = reinterpret_cast<const Bytef*>(content.data());
        uLongf size = compressBound(content.size());
        std::string packed(size, '\0');
        compress2(reinterpret_cast<Bytef*>(packed.data()), &size, bytes, content.size(), level);
        packed = packed.substr(2, size - 6);  // without zlib's own head and check sum

        // Version needed, flags, method, time, check sum, the two sizes, and the lengths of name and extras.
        const std::string facts = little(20, 2) + little(0, 2) + little(Z_DEFLATED, 2) + little(0, 4) +
                                  little(crc32_z(0, bytes, content.size()), 4) + little(packed.size(), 4) +
                                  little(content.size(), 4) + little(name.size(), 2) + little(0, 2);
        directory += "PK\1\2" + little(20, 2) + facts + little(0, 10) + little(files.size(), 4) + name;
        files += "PK\3\4" + facts + name + packed;
    }
    const std::string count = little(entries.size(), 2);
    return files + directory + "PK\5\6" + little(0, 4) + count + count + little(directory.size(), 4) +
           little(files.size(), 4) + little(0, 2);
}
