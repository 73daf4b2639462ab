/*
 * Adds up the price of several challenges, each one priced by how many were bought before it.
 */
#include "modes/arena/PvpRules.h"

#include <algorithm>

std::optional<int64_t> getChallengesCost(const std::vector<int>& prices, int boughtToday, int count) {
    if (prices.empty()) return {};
    int64_t cost = 0;
    for (int64_t i = 0; i < count; ++i)
        cost += prices[std::clamp<int64_t>(boughtToday + i, 0, std::ssize(prices) - 1)];
    return cost;
}
