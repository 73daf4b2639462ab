/*
 * Builds texts in two ways: format leaves the work to vsnprintf, while fillIn walks over the
 * pattern itself and puts in ready-made strings.
 */
#include "Utils/Format.h"

#include <cstdarg>
#include <cstdio>

std::string format(const char* pattern, ...) {
    va_list values, again;
    va_start(values, pattern);
    // The measuring call uses up its argument list, so the writing call needs a copy.
    va_copy(again, values);
    const int length = std::vsnprintf(nullptr, 0, pattern, values);
    // A negative length reports an error and gives an empty text.
    std::string text(length > 0 ? length : 0, '\0');
    std::vsnprintf(text.data(), text.size() + 1, pattern, again);
    va_end(again);
    va_end(values);
    return text;
}

std::string fillIn(std::string_view pattern, const std::vector<std::string>& values) {
    constexpr std::string_view kKinds = "dsfiu";
    std::string text;
    auto value = values.begin();
    for (size_t i = 0; i < pattern.size(); ++i) {
        // Skips width, precision and "l" to reach the letter: for "%.1f" this is the "f".
        const size_t kind =
            pattern[i] == '%' ? pattern.find_first_not_of("0123456789.l", i + 1) : pattern.npos;
        if (kind != pattern.npos && kKinds.find(pattern[kind]) != kKinds.npos && value != values.end()) {
            text += *value++;
            i = kind;
            continue;
        }
        text += pattern[i];
        // The first "%" was just added; the second is skipped.
        if (pattern.substr(i, 2) == "%%") ++i;
    }
    return text;
}
