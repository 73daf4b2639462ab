/// The goods that a role is offered in the shops of the market and the refinery. A shop is the rows of "SHOP"
/// with its kind as "module"; rows that share a "pos" take turns in that slot by chance.
#pragma once

#include "world/Module.h"

namespace shelves {

/// "storeItemList", and the "seconds" until it changes. Goods change only here, when their time is up or
/// `fresh` ones are paid for, so that a purchase always means what the player was shown.
Json::Value list(Role& role, int kind, bool fresh);
/// Sells the request's "pos", and gives the reply's "data". `money` is the shop's own currency.
Json::Value buy(Request& request, int kind, int money);

}  // namespace shelves
