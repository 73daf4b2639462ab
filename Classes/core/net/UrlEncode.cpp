#include "core/net/UrlEncode.h"

#include <cstring>

#include "core/HexDigits.h"

namespace {

// Not the library's tests: those depend on the locale.
bool isHexDigit(char c) {
    return c && std::strchr("0123456789abcdefABCDEF", c);
}

bool isKept(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
           (c && std::strchr("-._~", c));
}

}  // namespace

std::string UrlEncode::Encode(const std::string& text) {
    std::string result;
    for (char c : text) {
        if (isKept(c)) {
            result += c;
        } else if (c == ' ') {
            result += '+';
        } else {
            auto byte = static_cast<unsigned char>(c);
            result += '%';
            result += static_cast<char>(ToHex(byte >> 4));
            result += static_cast<char>(ToHex(byte & 15));
        }
    }
    return result;
}

std::string UrlEncode::Decode(const std::string& text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size() && isHexDigit(text[i + 1]) && isHexDigit(text[i + 2])) {
            result += static_cast<char>(FromHex(text[i + 1]) << 4 | FromHex(text[i + 2]));
            i += 2;
        } else {
            result += text[i] == '+' ? ' ' : text[i];
        }
    }
    return result;
}
