/// Single hexadecimal digits, as web addresses write them.
#pragma once

/// 0 to 15 as '0' to '9' and 'a' to 'f'.
constexpr unsigned char ToHex(unsigned char value) {
    return value < 10 ? value + '0' : value - 10 + 'a';
}

/// Either case is read.
constexpr unsigned char FromHex(unsigned char digit) {
    if (digit >= 'A' && digit <= 'Z') return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'z') return digit - 'a' + 10;
    return digit - '0';
}
