#include "core/update/BinaryPatch.h"

#include <bzlib.h>

#include <cerrno>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <memory>
#include <new>
#include <string>

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace {

constexpr int kHeaderSize = 32;
constexpr const char* kTag = "bspatch";

/// Ends the patching; the text is what is told on the error stream.
struct Failure {
    std::string text;
};

[[noreturn]] void failFile(const std::string& what) {
    throw Failure{what + ": " + std::strerror(errno)};
}

[[noreturn]] void failCorrupt() {
    throw Failure{"Corrupt patch"};
}

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, CloseFile>;

struct Bytes {
    explicit Bytes(size_t size) : size(size), data(new(std::nothrow) uint8_t[size + 1]) {
        if (!data) failFile("memory");
    }
    size_t size;
    std::unique_ptr<uint8_t[]> data;
};

/// Little-endian magnitude with the sign in the top bit of the last byte; only the low 32 bits count.
int32_t readNumber(const uint8_t* bytes) {
    uint32_t magnitude = bytes[0] | bytes[1] << 8 | bytes[2] << 16 | uint32_t{bytes[3]} << 24;
    return static_cast<int32_t>(bytes[7] & 0x80 ? 0u - magnitude : magnitude);
}

/// One of the patch's three compressed blocks.
class Block {
public:
    Block(const char* path, int64_t offset) : mFile(std::fopen(path, "rb")) {
        std::string name = path;
        if (!mFile) failFile("fopen(" + name + ")");
        if (fseeko(mFile.get(), offset, SEEK_SET))
            failFile("fseeko(" + name + ", " + std::to_string(offset) + ")");
        int error = BZ_OK;
        mStream = BZ2_bzReadOpen(&error, mFile.get(), 0, 0, nullptr, 0);
        if (!mStream) throw Failure{"BZ2_bzReadOpen, bz2err = " + std::to_string(error)};
    }
    ~Block() {
        int error = BZ_OK;
        BZ2_bzReadClose(&error, mStream);
    }
    Block(const Block&) = delete;
    Block& operator=(const Block&) = delete;

    void read(uint8_t* to, int32_t count) {
        if (count == 0) return;
        int error = BZ_OK;
        int read = BZ2_bzRead(&error, mStream, to, count);
        if (read != count || (error != BZ_OK && error != BZ_STREAM_END)) failCorrupt();
    }

private:
    File mFile;
    BZFILE* mStream = nullptr;
};

struct Header {
    int32_t controlSize, diffSize, newSize;
};

Header readHeader(File patch, const char* path) {
    uint8_t bytes[kHeaderSize];
    if (std::fread(bytes, 1, kHeaderSize, patch.get()) < kHeaderSize) {
        if (std::feof(patch.get())) failCorrupt();
        failFile("fread(" + std::string(path) + ")");
    }
    engine::logInfo(kTag, "Point 2");
    if (std::memcmp(bytes, "BSDIFF40", 8) != 0) failCorrupt();
    engine::logInfo(kTag, "Point 3");
    Header header{readNumber(bytes + 8), readNumber(bytes + 16), readNumber(bytes + 24)};
    if (header.controlSize < 0 || header.diffSize < 0 || header.newSize < 0) failCorrupt();
    engine::logInfo(kTag, "Point 4");
    return header;
}

void apply(Block& control, Block& diff, Block& extra, const std::string& oldBytes, Bytes& newBytes) {
    const auto oldSize = static_cast<int64_t>(oldBytes.size()), newSize = static_cast<int64_t>(newBytes.size);
    int64_t oldPosition = 0, newPosition = 0;
    while (newPosition < newSize) {
        uint8_t triple[24];
        control.read(triple, sizeof triple);
        int32_t added = readNumber(triple), copied = readNumber(triple + 8),
                skipped = readNumber(triple + 16);

        if (added < 0 || added > newSize - newPosition) failCorrupt();
        uint8_t* target = newBytes.data.get() + newPosition;
        diff.read(target, added);
        for (int64_t i = 0; i < added; ++i)
            if (int64_t from = oldPosition + i; from >= 0 && from < oldSize)
                target[i] = static_cast<uint8_t>(target[i] + static_cast<uint8_t>(oldBytes[from]));
        newPosition += added;
        oldPosition += added;

        if (copied < 0 || copied > newSize - newPosition) failCorrupt();
        extra.read(newBytes.data.get() + newPosition, copied);
        newPosition += copied;
        oldPosition += skipped;
    }
}

void patchFile(File patch, const char* oldPath, const char* newPath, const char* patchPath) {
    Header header = readHeader(std::move(patch), patchPath);
    const int64_t diffAt = int64_t{kHeaderSize} + header.controlSize;
    Block control(patchPath, kHeaderSize), diff(patchPath, diffAt),
        extra(patchPath, diffAt + header.diffSize);
    engine::logInfo(kTag, "Point 5");

    // Like the other two paths: as it is given, not in the asset folders.
    std::error_code error;
    auto oldBytes = engine::Files::read(std::filesystem::absolute(oldPath, error));
    if (!oldBytes) failFile(oldPath);
    Bytes newBytes(static_cast<size_t>(header.newSize));
    engine::logInfo(kTag, "Point 6");

    apply(control, diff, extra, *oldBytes, newBytes);
    engine::logInfo(kTag, "Point 7");
    engine::logInfo(kTag, "Point 8");

    if (!engine::Files::write(newPath, {reinterpret_cast<char*>(newBytes.data.get()), newBytes.size}))
        failFile(newPath);
    engine::logInfo(kTag, "Point 9");
    engine::logInfo(kTag, "Point 10");
    engine::logInfo(kTag, "patch end");
}

}  // namespace

int bspatch(const char* const arguments[4]) {
    for (int i = 0; i < 4; ++i)
        engine::logInfo(kTag, "%s", arguments[i]);
    engine::logInfo(kTag, "Point 0");
    const char* patchPath = arguments[3];
    File patch(std::fopen(patchPath, "rb"));
    if (!patch) {
        engine::logInfo("bspatch ERROR", "%s", patchPath);
        return -1;
    }
    engine::logInfo(kTag, "Patch is opened");
    engine::logInfo(kTag, "Point 1");
    try {
        patchFile(std::move(patch), arguments[1], arguments[2], patchPath);
        return 0;
    } catch (const Failure& failure) {
        std::fprintf(stderr, "%s\n", failure.text.c_str());
    } catch (const std::bad_alloc&) {
        std::fprintf(stderr, "%s: out of memory\n", arguments[1]);
    }
    return 1;
}
