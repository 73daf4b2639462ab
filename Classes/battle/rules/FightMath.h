/// The rolls of a battle. Its numbers come out the same on every machine: single precision in the written
/// order, truncation toward zero, and one generator for the whole program.
#pragma once

/// Draws a number from 0 to 1.
float rollFight();
/// Draws a number from 0 to 10000, to be held against a chance.
int rollTenThousandths();
/// Draws the factor by which equal blows differ: 0.95 to 1.05.
float rollSpread();
/// Draws one of `count` places.
unsigned rollIndex(unsigned count);
