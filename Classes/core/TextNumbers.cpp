#include "core/TextNumbers.h"

#include <charconv>
#include <limits>

namespace {

template <class T>
T leadingNumber(std::string_view text) {
    size_t start = text.find_first_not_of(" \t\n\v\f\r");
    if (start == text.npos) return 0;
    text.remove_prefix(start);
    if (text.starts_with('+')) text.remove_prefix(1);
    T value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc::result_out_of_range)
        return value;
    return text.starts_with('-') ? std::numeric_limits<T>::lowest() : std::numeric_limits<T>::max();
}

}  // namespace

int leadingInt(std::string_view text) {
    return leadingNumber<int>(text);
}

double leadingDouble(std::string_view text) {
    return leadingNumber<double>(text);
}
