/// A word for the shell, such as a path that may hold blanks.
#pragma once

#include <string>

inline std::string quoted(std::string word) {
    for (size_t at = 0; (at = word.find('\'', at)) != word.npos; at += 4)
        word.replace(at, 1, R"('\'')");
    return "'" + word + "'";
}
