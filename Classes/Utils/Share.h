/// How much of a whole a part is, for bars.
#pragma once

#include <algorithm>

/// 0 to 1; 0 of a whole that is 0 or less.
inline float share(double part, double whole) {
    return whole > 0 ? static_cast<float>(std::clamp(part / whole, 0.0, 1.0)) : 0;
}
