/// Odds and ends for files and texts.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/net/ByteBuffer.h"

class Common {
public:
    /// All texts of the game are UTF-8 already.
    static std::string GBKToUTF8(std::string text) { return text; }
    static std::string UTF8ToGBK(std::string text) { return text; }
};

/// Two upper-case digits a byte.
std::string byteToHexStr(const unsigned char* data, int length);
double distance(double x1, double y1, double x2, double y2);
/// The smallest power of two that isn't below the number; 0 for 0.
unsigned long msNextPOT(unsigned long number);
/// The pieces before each ","; what follows the last one is left out.
std::vector<std::string> splitStr(const std::string& text);
/// Letters and digits, or digits alone.
std::string createRandString(int length, bool digitsOnly);

/// The path without its leading "/".
const char* fullpathFromRelatePath(const char* path);
std::string getWriteableFullPath(const char* path);
bool writeSaveData(const char* path, const char* data, int length);
/// The whole file, or null when it can't be read.
std::unique_ptr<ByteBuffer> readSaveData(const char* path);
void deleteSaveData(const char* path);
void makeDirectory(const std::string& path);
