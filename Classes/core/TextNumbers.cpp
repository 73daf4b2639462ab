#include "core/TextNumbers.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <string>

namespace {

template <class T>
T leadingNumber(std::string_view text) {
    size_t start = text.find_first_not_of(" \t\n\v\f\r");
    if (start == text.npos) return 0;
    text.remove_prefix(start);
    if (text.starts_with('+')) text.remove_prefix(1);
    const bool negative = text.starts_with('-');
    // The library takes words for numbers too: "nan", "infinity".
    if (text.substr(negative, 1).find_first_of(".0123456789") == text.npos) return 0;
    T value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc::result_out_of_range)
        return value;
    // A fraction can also be out of range because it is too close to 0.
    if (std::is_floating_point_v<T> && std::abs(std::strtod(std::string(text).c_str(), nullptr)) < 1)
        return 0;
    return negative ? std::numeric_limits<T>::lowest() : std::numeric_limits<T>::max();
}

}  // namespace

int leadingInt(std::string_view text) {
    return leadingNumber<int>(text);
}

double leadingDouble(std::string_view text) {
    return leadingNumber<double>(text);
}
