/*
 * Keeps small values in the engine's settings as scrambled hexadecimal text. Every setter turns
 * its value into text and ends in `setStringForKeyValue`; every getter starts from
 * `getStringForKeyValue`, which undoes the scrambling. `EncryptData` and `CrevasseData` are
 * inverses and must change together, or values already stored become unreadable.
 */
#include "core/CLocalData.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "core/HexDigits.h"
#include "core/TextNumbers.h"
#include "engine/base/Clock.h"
#include "engine/system/Settings.h"

namespace {

// Key 5 is stored as "data_5", so renumbering a key loses its old value.
std::string settingsKey(int key) {
    return "data_" + std::to_string(key);
}

unsigned char hexByte(const char* digits) {
    return FromHex(digits[0]) << 4 | FromHex(digits[1]);
}

}  // namespace

const CLocalData* CLocalData::getInstance() {
    static const CLocalData instance;
    return &instance;
}

void CLocalData::setStringForKeyValue(int key, const std::string& value) const {
    engine::Settings::setString(settingsKey(key), EncryptData(value.c_str()));
}

void CLocalData::setIntegerForKeyValue(int key, int value) const {
    setStringForKeyValue(key, std::to_string(value));
}

void CLocalData::setFloatForKeyValue(int key, float value) const {
    // Writes six decimals; finer fractions are lost.
    setStringForKeyValue(key, std::to_string(value));
}

void CLocalData::setBoolForKeyValue(int key, bool value) const {
    setStringForKeyValue(key, value ? "1" : "0");
}

std::string CLocalData::getStringForKeyValue(int key, const std::string& fallback) const {
    std::string value = CrevasseData(engine::Settings::getString(settingsKey(key)).c_str());
    // A stored empty text can't be told from a missing one: both give the fallback.
    return value.empty() ? fallback : value;
}

int CLocalData::getIntegerForKeyValue(int key, int fallback) const {
    std::string value = getStringForKeyValue(key);
    return value.empty() ? fallback : leadingInt(value);
}

float CLocalData::getFloatForKeyValue(int key, double fallback) const {
    std::string value = getStringForKeyValue(key);
    return static_cast<float>(value.empty() ? fallback : leadingDouble(value));
}

bool CLocalData::getBoolForKeyValue(int key, bool fallback) const {
    // The fallback travels as 1 or 0.
    return getIntegerForKeyValue(key, fallback) != 0;
}

std::string CLocalData::EncryptData(const char* text) const {
    srand48(engine::Clock::wallSeconds());
    auto length = static_cast<unsigned char>(std::strlen(text));
    std::string scrambled;
    for (int i = 0; i < length; ++i) {
        char digits[5];
        // Each byte becomes four digits: the length, then the length XOR the byte. "ab" has length
        // 2 and gives "02630260".
        std::snprintf(digits, sizeof digits, "%02x%02x", length,
                      length ^ static_cast<unsigned char>(text[i]));
        scrambled += digits;
    }
    return scrambled;
}

std::string CLocalData::CrevasseData(const char* text) const {
    size_t size = text ? std::strlen(text) : 0;
    // The first pair must name the length that the text really has: "02630260" says 2, and 2 × 4
    // is its size of 8.
    if (size < 4 || std::strspn(text, "0123456789abcdefABCDEF") != size || hexByte(text) * size_t{4} != size)
        return "";
    std::string value;
    for (size_t i = 0; i < size; i += 4)
        value += static_cast<char>(hexByte(text + i) ^ hexByte(text + i + 2));
    return value;
}
