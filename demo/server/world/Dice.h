/// All of the server's luck. From one seed it always falls the same way.
#pragma once

#include <iterator>
#include <vector>

namespace dice {

void seed(unsigned value);
/// Both ends included.
int roll(int lowest, int highest);
/// True with that probability, from 0 to 1.
bool chance(double probability);
/// An index, each as likely as its weight; one of them must be above 0.
size_t weighted(const std::vector<int>& weights);

/// One of a list that isn't empty.
template <class List>
auto pick(const List& list) {
    return list[roll(0, static_cast<int>(std::size(list)) - 1)];
}

}  // namespace dice
