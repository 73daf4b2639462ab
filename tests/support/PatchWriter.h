/// Writes binary patches byte by byte, whole ones and any other.
#pragma once

#include <bzlib.h>

#include <cstdint>
#include <stdexcept>
#include <string>
#include <vector>

inline std::string number(int64_t value) {
    std::string bytes(8, '\0');
    uint64_t magnitude = static_cast<uint64_t>(value < 0 ? -value : value);
    for (int i = 0; i < 8; ++i)
        bytes[i] = static_cast<char>(magnitude >> (8 * i));
    if (value < 0) bytes[7] = static_cast<char>(bytes[7] | 0x80);
    return bytes;
}

inline std::string packed(std::string text) {
    std::string out(text.size() + 1000, '\0');
    auto size = static_cast<unsigned>(out.size());
    if (BZ2_bzBuffToBuffCompress(out.data(), &size, text.data(), static_cast<unsigned>(text.size()), 1, 0,
                                 0) != BZ_OK)
        throw std::runtime_error("can't pack " + std::to_string(text.size()) + " bytes");
    out.resize(size);
    return out;
}

struct PatchStep {
    int64_t add, copy, skip;
};

inline std::string patchOf(int64_t newSize, std::vector<PatchStep> steps, const std::string& diff,
                           const std::string& extra) {
    std::string control;
    for (auto& step : steps)
        control += number(step.add) + number(step.copy) + number(step.skip);
    control = packed(control);
    std::string diffBlock = packed(diff);
    return "BSDIFF40" + number(static_cast<int64_t>(control.size())) +
           number(static_cast<int64_t>(diffBlock.size())) + number(newSize) + control + diffBlock +
           packed(extra);
}
