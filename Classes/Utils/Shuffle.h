/// The order in which the results of a draw are shown.
#pragma once

#include <cstdlib>
#include <utility>
#include <vector>

/// By the program's one random generator.
template <class T>
void shuffle(std::vector<T>& list) {
    for (size_t i = 1; i < list.size(); ++i)
        std::swap(list[i], list[static_cast<size_t>(lrand48()) % (i + 1)]);
}
