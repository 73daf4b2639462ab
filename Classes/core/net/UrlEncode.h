/// Texts as parts of a web address.
#pragma once

#include <string>

class UrlEncode {
public:
    /// Letters, digits and "-._~" stay, a space becomes "+", every other byte "%" and two digits.
    static std::string Encode(const std::string& text);
    /// The way back; a "%" without two hexadecimal digits behind it stays as it is.
    static std::string Decode(const std::string& text);
};
