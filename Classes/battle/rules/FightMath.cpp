/*
 * Scales lrand48 draws into fractions, chances, spread factors and indexes, all from one shared
 * sequence.
 */
#include "battle/rules/FightMath.h"

#include <cstdlib>

float rollFight() {
    return static_cast<float>(lrand48()) * 0x1p-31f;
}

int rollTenThousandths() {
    return static_cast<int>(rollFight() * 10000.0f);
}

float rollSpread() {
    return rollFight() * 0.099999964f + 0.95f;
}

unsigned rollIndex(unsigned count) {
    // `count` must not be 0, as it is the divisor.
    return static_cast<unsigned>(lrand48()) % count;
}
