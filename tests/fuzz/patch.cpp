// A binary patch: random steps, sizes and blocks behind a proper head and proper compression.

#include <unistd.h>

#include <cstdint>

#include "core/update/BinaryPatch.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "support/PatchWriter.h"

/// Two bytes: the new file's size and the number of steps; then three bytes a number, small ones mostly; the
/// rest is what is added and inserted.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const std::string folder = "/tmp/fuzz-patch-" + std::to_string(getpid());
    static const std::string oldFile = folder + ".old", newFile = folder + ".new",
                             patchFile = folder + ".patch";
    if (size < 2) return 0;
    engine::setLogSink([](const std::string&) {});
    engine::Files::write(oldFile, "what the old file holds");
    std::string steps;
    size_t at = 2;
    for (int left = data[1] % 16 * 3; left > 0 && at + 3 <= size; --left, at += 3) {
        int64_t value = data[at];
        if (data[at + 1] & 1) value |= int64_t{data[at + 2]} << 24;
        steps += number(data[at + 1] & 2 ? -value : value);
    }
    const std::string rest(reinterpret_cast<const char*>(data + at), size - at);
    const std::string control = packed(steps), blocks = packed(rest);
    engine::Files::write(patchFile, "BSDIFF40" + number(control.size()) + number(blocks.size()) +
                                        number(data[0]) + control + blocks + blocks);
    const char* arguments[] = {"bspatch", oldFile.c_str(), newFile.c_str(), patchFile.c_str()};
    if (bspatch(arguments) == 0 && engine::Files::read(newFile).value_or("").size() != data[0])
        __builtin_trap();
    return 0;
}
