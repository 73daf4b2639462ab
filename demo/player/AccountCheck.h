/// Whether what the game says that the player owns is true: purse, VIP level, the day's counts, heroes, backpack and
/// campaign, against the server's record.
#pragma once

#include "player/Tour.h"

/// Throws `Tour::Failure` with the first differences, such as "gold is 100 here and 50 at the server". All requests
/// are answered. What the game hasn't loaded yet isn't compared.
void checkAccount(Tour& tour);
