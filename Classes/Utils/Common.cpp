/*
 * Helpers that turn bytes, numbers and texts into one another, and a thin layer over engine::Files
 * for save data. Writing, reading and deleting a save all send the path through
 * getWriteableFullPath, so that the same argument names the same file in each. makeDirectory hands
 * its path on as given.
 */
#include "Utils/Common.h"

#include <bit>
#include <cmath>
#include <cstdlib>
#include <filesystem>

#include "engine/system/Files.h"

std::string byteToHexStr(const unsigned char* data, int length) {
    static constexpr char kDigits[] = "0123456789ABCDEF";
    std::string text;
    // The high half of a byte comes first: 0x3F becomes "3F".
    for (int i = 0; i < length; ++i) {
        text += kDigits[data[i] >> 4];
        text += kDigits[data[i] & 15];
    }
    return text;
}

double distance(double x1, double y1, double x2, double y2) {
    return std::hypot(x1 - x2, y1 - y2);
}

unsigned long msNextPOT(unsigned long number) {
    constexpr unsigned long kLargest = ~0ul / 2 + 1;
    // std::bit_ceil is undefined when its result doesn't fit the type, so anything above the
    // highest power of two gives 0. 5 becomes 8, and 8 stays 8.
    return number == 0 || number > kLargest ? 0 : std::bit_ceil(number);
}

std::vector<std::string> splitStr(const std::string& text) {
    std::vector<std::string> pieces;
    size_t start = 0;
    // Pieces may be empty: ",a," gives "" and "a".
    for (size_t end; (end = text.find(',', start)) != text.npos; start = end + 1)
        pieces.push_back(text.substr(start, end - start));
    return pieces;
}

std::string createRandString(int length, bool digitsOnly) {
    static constexpr char kCharacters[] = "0123456789abcdefghijklmnopqrstuvwxyz";
    std::string text;
    for (int i = 0; i < length; ++i)
        text += kCharacters[lrand48() % (digitsOnly ? 10 : 36)];
    return text;
}

const char* fullpathFromRelatePath(const char* path) {
    // Takes off one slash at most. The result points into the argument and lives no longer than
    // it.
    return *path == '/' ? path + 1 : path;
}

std::string getWriteableFullPath(const char* path) {
    return fullpathFromRelatePath(path);
}

bool writeSaveData(const char* path, const char* data, int length) {
    return engine::Files::write(getWriteableFullPath(path), std::string(data, length));
}

std::unique_ptr<ByteBuffer> readSaveData(const char* path) {
    auto bytes = engine::Files::read(std::filesystem::absolute(getWriteableFullPath(path)));
    if (!bytes) return nullptr;
    return std::make_unique<ByteBuffer>(bytes->data(), 0, static_cast<int>(bytes->size()));
}

void deleteSaveData(const char* path) {
    engine::Files::remove(getWriteableFullPath(path));
}

void makeDirectory(const std::string& path) {
    engine::Files::makeFolder(path);
}
