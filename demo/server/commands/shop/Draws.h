/// What the inn's draws and those of the limited-time event have in common.
#pragma once

#include "world/Module.h"

namespace draws {

/// Any hero who can be recruited, of a quality between these two.
Good anyHero(int lowestQuality, int highestQuality);
/// One pick from what a silver draw (kCoin) or a gold draw (kGold) holds.
Good anyPrize(int money);
/// Gives the prizes, and tells of them as a reply's "newItemList" and "changeInfo".
Json::Value award(Request& request, const Goods& prizes);

}  // namespace draws
