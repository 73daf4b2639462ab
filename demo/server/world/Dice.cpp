/*
 * Draws everything from one shared generator, so the order of the calls shapes the results as much
 * as the seed does.
 */
#include "world/Dice.h"

#include <random>

namespace dice {

namespace {
std::mt19937 gEngine;
}

void seed(unsigned value) {
    gEngine.seed(value);
}

// A range of one value or none gives the lowest without a draw.
int roll(int lowest, int highest) {
    return highest <= lowest ? lowest : std::uniform_int_distribution(lowest, highest)(gEngine);
}

bool chance(double probability) {
    return std::uniform_real_distribution()(gEngine) < probability;
}

size_t weighted(const std::vector<int>& weights) {
    return std::discrete_distribution<size_t>(weights.begin(), weights.end())(gEngine);
}

}  // namespace dice
