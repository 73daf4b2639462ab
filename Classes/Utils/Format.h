/// Texts with numbers and names in them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

/// As printf, of any length. Only for patterns that stand in the code.
[[gnu::format(printf, 1, 2)]] std::string format(const char* pattern, ...);

/// For patterns from a table or a server: each "%d", "%s", "%.1f" and the like takes the next value as it is,
/// "%%" is a percent sign, and everything else stays, a mark without a value too.
std::string fillIn(std::string_view pattern, const std::vector<std::string>& values);
