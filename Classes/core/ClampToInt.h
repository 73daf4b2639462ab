/// Sums, products and fractions of numbers that a server or a table gives, which may be anything: they stop
/// at an int's end.
#pragma once

#include <algorithm>
#include <climits>
#include <cstdint>

inline int clampToInt(int64_t value) {
    return static_cast<int>(std::clamp<int64_t>(value, INT_MIN, INT_MAX));
}

/// Drops the fraction. The result can be negated; what is no number is 0.
inline int truncateToInt(double value) {
    return value == value ? static_cast<int>(std::clamp<double>(value, -INT_MAX, INT_MAX)) : 0;
}
