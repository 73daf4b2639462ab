/// The arithmetic and the rolls of a battle. The same numbers come out on every machine: single precision in
/// the written order, truncation toward zero, and one generator for the whole program.
#pragma once

/// Toward zero; what doesn't fit stops at ±2147483647, and what is no number is 0.
int truncateToInt(double value);

/// Draws a number from 0 to 1.
float rollFight();
/// Draws a number from 0 to 10000, to be held against a chance.
int rollTenThousandths();
/// Draws the factor by which equal blows differ: 0.95 to 1.05.
float rollSpread();
/// Draws one of `count` places.
unsigned rollIndex(unsigned count);
