/// The number that a text begins with, read the way the tables and stored values are meant: white space
/// before it is skipped, what follows it is ignored, a text without digits is 0, and too large a number stops
/// at the type's end.
#pragma once

#include <string_view>

int leadingInt(std::string_view text);
double leadingDouble(std::string_view text);
